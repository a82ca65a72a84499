#include "desktop/DesktopShell.h"

#include "core/resources/GameConfiguration.h"
#include "core/text/WebQuery.h"
#include "core/text/formatText.h"
#include "desktop/MessageBox.h"
#include "engine/draw/Label.h"
#include "engine/io/Http.h"
#include "engine/scene/Director.h"

#include <climits>
#include <filesystem>

namespace desktop {

using namespace engine;

namespace {

constexpr const char* kPayment = "Practice payment, no money";

class Page : public ColorLayer {
public:
    Page(Size size) : ColorLayer({90, 100, 120}, 255, size)
    {
        takeTouches(INT_MIN + 1);  // after message boxes, which lie over every page
        const Size paper{size.width - 4, size.height - 4};
        add(make<ColorLayer>(kWhite, 255, paper), {2, 2});
        address_ = add(make<Label>("", 9), size.center());
        address_->setColor({60, 70, 90});
        address_->setBox({paper.width - 8, 0});
    }
    void show(const std::string& url) { address_->setText(url); }
    bool touchBegan(const Touch& touch) override { return holds(touch.position); }

private:
    Label* address_;
};

}  // namespace

bool DesktopShell::removeFile(const std::string& path)
{
    std::error_code error;
    return std::filesystem::remove_all(path, error) > 0 && !error;
}

void DesktopShell::buy(const Purchase& purchase)
{
    const auto pay = [bill = purchase.bill] {
        static Owner always;
        const std::string host = zav::webAddress(zav::GameConfiguration::getInstance()->getServerIP());
        http().post(&always, zav::WebQuery(host + "/pay/practice.php").add("billno", bill).text(), "",
                    [](const HttpResponse& answer) {
                        if (!answer.ok || answer.body != "paid") showMessage("The payment has failed.", kPayment);
                    });
    };
    askQuestion(zav::formatText("%s\n%.2f", purchase.name, purchase.price), kPayment, "Pay", pay);
}

void DesktopShell::showWebView(int x, int y, int width, int height)
{
    removeWebView();
    const Point low = director().toDesign({float(x), float(y + height)}),
                high = director().toDesign({float(x + width), float(y)});
    page_ = director().overlay().add(make<Page>(Size{high.x - low.x, high.y - low.y}), low, -1);
}

void DesktopShell::setWebViewUrl(const std::string& url)
{
    if (auto* page = dynamic_cast<Page*>(page_.get())) page->show(url);
}

void DesktopShell::removeWebView()
{
    if (page_) page_->removeSelf();
}

}  // namespace desktop
