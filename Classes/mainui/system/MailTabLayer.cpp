#include "mainui/system/MailTabLayer.h"

#include "Components/lists/RowList.h"
#include "Components/pictures/DrawnShapes.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "Components/questions/Alert.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "engine/base/Notifications.h"
#include "engine/ui/TableView.h"
#include "mainui/system/SysData.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kTake = 1182, kDeleted = 12592, kTaken = 12594;
constexpr int kListedTheme = 12, kLongestTheme = 40, kLongestContent = 255;  // characters
constexpr float kCellHeight = 34;
constexpr ColorStyle kInk = kBlackText;

// Until the mail that was tapped last is shown, the buttons would concern the one before it.
bool isOneShown() { return !isUnanswered(SysData::kReadMail); }

std::string dateOf(uint32_t seconds)
{
    const std::tm at = Util::getLocalTime(seconds);
    const auto secondOfDay = unsigned((at.tm_hour * 60 + at.tm_min) * 60 + at.tm_sec);
    return formatText("%d-%d-%d %s", at.tm_year + 1900, at.tm_mon + 1, at.tm_mday,
                      Util::getCountdownTimeStr(secondOfDay, true));
}

class MailList : public Form {
public:
    MailList(const Mail& mail, bool isSelected)
    {
        setName("mail " + toString64(mail.id));
        setSize(layOut("UIStudio/MailListCell.json").size());
        if (isSelected) put("SelectedBg", make<NineSlice>(getUISpriteFrame("taskItembg_touched"), widget("SelectedBg").size()));
        if (!mail.isGet) addMark("Gift", "DTRClassD3")->setScale(0.6f);
        if (!mail.isRead) addMark("New", "newMark")->setScale(0.7f);
        label("Title", Util::splitStringByLength(mail.mailTheme, kListedTheme, true));
        label("Date", dateOf(mail.time), {.color = kSandText, .fontSize = 8});
    }

private:
    Sprite* addMark(const char* place, const char* frame)
    {
        Sprite* mark = picture(place, frame);
        mark->setName(frame);
        return mark;
    }
};

Ref<ShaderLabelFX> written(const std::string& words, float fontSize, float width)
{
    auto label = make<ShaderLabelFX>(words, fontSize, getLabelColorByType(kInk));
    label->setStringSize({width, 0});
    label->setShadow(false);
    label->setAnchor({0, 1});
    return label;
}

}  // namespace

MailTabLayer::MailTabLayer()
{
    useSheet("gamstone");  // for gems among the goods
    setSize(layOut("UIStudio/MailTabLayer.json").size());
    addList();
    addReadingPane();
    addButtons();

    observe<uint32_t>(this, kMailOpened, &MailTabLayer::showMailContent);
    observe<uint32_t>(this, kMailGoodsTaken, [this](auto mailId) {
        showMailContent(mailId);
        Alert::show(text(kTaken));
    });
    observe(this, kMailDeleted, [this] {
        setScrollViewList();
        Alert::show(text(kDeleted));
    });
    observe(this, kMailAdded, [this] { setScrollViewList(); });
    observe(this, kMailListArrived, [this] { setScrollViewList(); });
}

void MailTabLayer::addList()
{
    const Size view = widget("MailListScrollview").size();
    const TableView::Source cells{
        .count = g_SysData.mails().size(),
        .cell = {view.width, kCellHeight},
        .make =
            [this](size_t index, Node*) {
                const Mail& mail = g_SysData.mails().at(index);
                return make<MailList>(mail, mail.id == currentId_);
            },
        .tapped = [](size_t index, Node&) { SysData::readMailProtocol(g_SysData.mails().at(index).id); }};
    list_ = widget("MailListScrollview").inside().add(make<TableView>(view, cells));
}

void MailTabLayer::addReadingPane()
{
    const DrawSquareBg::Paint black{kBlack, 70};
    auto rule = make<DrawSquareBg>(Size{widget("StripPanel").size().width, 1}, black, black);
    rule->setAnchor(kCentred);
    put("StripPanel", rule);

    auto* theme = put("ThemeDetailPanel", written("", 12, widget("ThemeDetailPanel").size().width));
    keepFresh([=, this] { theme->setText(current() ? Util::splitStringByLength(current()->mailTheme, kLongestTheme) : ""); });
    content_ = widget("DetailPanel").inside().add(make<RowList>(widget("DetailPanel").size()));
    goods_ =
        widget("AccessoryPanel").inside().add(make<ScrollView>(widget("AccessoryPanel").size(), nullptr, Scroll::horizontal));
    showIf(&widget("ImageViewBG"), [this] { return hasGoods(); });
}

void MailTabLayer::addButtons()
{
    showIf(button("DeleteBtnPanel", text(kDeleteCaption), [this] { SysData::sendDeleteMailProtocol(*currentId_); },
                  {.style = ButtonStyle::quit, .enabledIf = isOneShown, .waitsFor = SysData::kDeleteMail}),
           [this] { return current() != nullptr; });
    showIf(button("GetBtnPanel", text(kTake), [this] { SysData::sendGetGoodsProtocol(*currentId_); },
                  {.enabledIf = isOneShown, .waitsFor = SysData::kTakeGoods}),
           [this] { return hasGoods(); });
    refreshOn(kAwaitedChanged);
}

const Mail* MailTabLayer::current() const { return currentId_ ? g_SysData.findMail(*currentId_) : nullptr; }
bool MailTabLayer::hasGoods() const { return current() && !current()->isGet; }

void MailTabLayer::setScrollViewList()
{
    list_->setCount(g_SysData.mails().size());
    list_->scrollToTop();
    if (!current()) showMailContent(std::nullopt);
}

void MailTabLayer::showMailContent(std::optional<uint32_t> id)
{
    currentId_ = id;
    list_->reload();
    refresh();
    emptyContent();
    goods_->container()->removeAll();
    goods_->setVisible(hasGoods());
    const Mail* mail = current();
    if (!mail) return;
    content_->addRow(written(Util::splitStringByLength(mail->content, kLongestContent), 10, content_->size().width));
    if (hasGoods()) showGoods(mail->goods);
}

// Without goods the text may use their room too.
void MailTabLayer::emptyContent()
{
    const Widget& pane = widget("DetailPanel");
    const float more = hasGoods() ? 0 : std::max(pane.toWorld({0, 0}).y - goods_->toWorld({0, 0}).y, 0.f);
    content_->setPosition(0, -more);
    content_->setViewSize({pane.size().width, pane.size().height + more});
    content_->clear();
}

void MailTabLayer::showGoods(const std::vector<RewardVO>& goods)
{
    const float side = goods_->size().height;
    float x = side / 2;
    for (const RewardVO& reward : goods) {
        goods_->container()->add(make<UIRewardItemNode>(reward), {x, side / 2})->showBorder(false);
        x += side - 5;
    }
    goods_->setContentSize({x - side / 2 + 5, side});
    goods_->setOffset({});
}

}  // namespace zav
