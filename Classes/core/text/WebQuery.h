#pragma once
// The address of a web service with its parameters, encoded so that no value can change the request:
//     WebQuery("http://host/login.php").add("email", typed).addIssued("session", session).text()
// With "" for the page it builds the body of a form.
#include <string>
#include <string_view>

namespace zav {

// Of a host as the settings name it: http, unless it says "https://" itself.
inline std::string webAddress(const std::string& host) { return host.find("://") == host.npos ? "http://" + host : host; }

class WebQuery {
public:
    explicit WebQuery(std::string page) : text_(std::move(page)), separator_(text_.empty() ? "" : "?") {}

    // Typed by the player or told by the device: letters, digits and "@.-_:/," stay, all else is encoded.
    WebQuery& add(std::string_view name, std::string_view value);
    WebQuery& add(std::string_view name, int64_t value) { return add(name, std::to_string(value)); }
    WebQuery& addAsForm(std::string_view name, std::string_view value);  // the same with "+" for a blank
    // Handed out by a service or a kit, and perhaps encoded there: its "%", "+" and "=" stay.
    WebQuery& addIssued(std::string_view name, std::string_view value);

    const std::string& text() const { return text_; }

private:
    WebQuery& append(std::string_view name, std::string_view value, bool (*stays)(char));

    std::string text_;
    const char* separator_;
};

}  // namespace zav
