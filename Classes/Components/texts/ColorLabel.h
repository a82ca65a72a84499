#pragma once
// A line of text whose parts in square brackets have colours of their own; the rest is white.
#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

namespace zav {

class ColorLabel : public engine::Node {
public:
    using Colors = std::vector<engine::Color>;
    struct Segment {
        std::string text;
        engine::Color color;
    };
    ColorLabel() = default;
    // Segments side by side; an empty one ends the line.
    explicit ColorLabel(const std::vector<Segment>& segments, float fontSize = 10) { show(segments, fontSize); }
    explicit ColorLabel(const std::string& text) { setString(text); }
    ColorLabel(const std::string& text, uint8_t messageId) { setString(text, messageId); }
    ColorLabel(const std::string& text, const Colors& colors) { setString(text, colors); }

    // An empty text changes nothing.
    void setString(const std::string& text);                        // all white, brackets and all
    void setString(const std::string& text, uint8_t messageId);     // the colours of a row of the messages table
    void setString(const std::string& text, const Colors& colors);  // the n-th bracket takes the n-th
    engine::Size getStringSize() const { return size(); }

private:
    void show(const std::vector<Segment>& segments, float fontSize = 10);
    void showBrackets(const std::string& text, size_t colors, const std::function<engine::Color(size_t index)>& colorOf);
};

}  // namespace zav
