// What the windows of the features are put together from: money bar, pages, carrying, heads, bars and sparks.
#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/FillBar.h"
#include "Components/pictures/figures.h"
#include "Components/texts/floatText.h"
#include "Components/windows/PartnerTips.h"
#include "Components/windows/UIWindow2.h"
#include "core/data/Deadline.h"
#include "core/data/PlayerDataProxy.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/samplePage.h"
#include "engine/draw/Particles.h"

namespace desktop {

using namespace zav;
using namespace engine;

namespace {

constexpr Size kView{220, 100};
constexpr int kHeadsOnPage = 3;

class SampleTeam : public UIWindow2 {
public:
    SampleTeam()
    {
        setTitle("任务");
        moneyBar({Purse::gold(), Purse::silver(), Purse::prestige()}, 90, 90);
        addHeads();
        addOddsAndEnds();
    }

    PagedStrip* strip = nullptr;
    Node* leader = nullptr;

private:
    static Ref<Node> head(uint64_t model) { return make<HeadWithLevel>(uint32_t(model), int(model % 5 + 1), int(model * 9)); }

    static Ref<Node> page(int index)
    {
        auto page = make<Form>(kView);
        for (int i = 0; i < kHeadsOnPage; ++i) {
            const int model = index * kHeadsOnPage + i + 1;
            page->put({40.f + 70 * float(i), 55}, head(uint64_t(model)))->setTag(model);
        }
        return page;
    }

    std::optional<uint64_t> modelAt(Point at) const
    {
        const Node* hit = findNode(strip, [&](Node& node) { return node.tag() > 0 && isHit(node, at); });
        return hit ? std::optional(uint64_t(hit->tag())) : std::nullopt;
    }

    void lead(uint64_t model)
    {
        if (leader) leader->removeSelf();
        leader = put({385, 165}, figureWithShadow(uint32_t(model)));
    }

    void addHeads()
    {
        box({10, 150, 280, 120}, "bgPanel_A");
        box({300, 150, 170, 120}, "bgPanel_A");
        strip = put({40, 162}, make<PagedStrip>(kView, 2, page));
        put({150, 165}, strip->dots());
        put({26, 217}, strip->arrow(PagedStrip::back, {.turnsPage = true}));
        put({274, 217}, strip->arrow(PagedStrip::forth, {.frame = "InheritArrow", .rotation = 90, .turnsPage = true}));
        lead(1);
        add(make<PressRecogniser>(PressRules{.liftsAfter = 0.2f},
                                  PressHandlers{.thingAt = [this](Point at) { return modelAt(at); },
                                                .ghost = [](const Press& press) { return head(press.thing); },
                                                .onDrop =
                                                    [this](const Press& press) {
                                                        lead(press.thing);
                                                        floatText(*leader, {50, 30}, "出战", {.color = kGreen, .fontSize = 12});
                                                    }}));
    }

    void addOddsAndEnds()
    {
        box({10, 12, 460, 128}, "bgPanel_A");
        put({20, 110}, make<MoneyBar>(std::vector{Purse::beastPower(), Purse::shadowPills()}));
        rewardRow({20, 75}, {{.type = 0, .count = 20}, {.type = 1, .count = 3500}, {.type = 2, .value = 1001, .count = 4}}, 50,
                  {0, 0.5f});
        countdown({22, 30}, [end = Deadline::in(3725)] { return end.left(); }, {.color = 9});
        bitmapLabel({130, 30}, "奖励", "torvik");

        for (auto start : {FillBar::fromLeft, FillBar::fromRight}) {
            const Point at{360, start == FillBar::fromLeft ? 120.f : 100.f};
            picture(at, "EducateProgressSlot");
            put(at, make<FillBar>(getUISpriteFrame("EducateProgressValueFull"), start))->setPercent(65, 0.2f);
        }
        auto portrait = make<Sprite>(getIconSource("hero2"));
        auto mask = make<Sprite>(getUISpriteFrame("tip_icon1"));
        portrait->setScale(1.3f);
        portrait->setPosition(mask->size().center());
        put({220, 55}, Util::maskSpriteWithSprite(portrait, mask));
        pictureButton({290, 55}, "tip_icon2", "", [](MenuItem& item) {
            item.add(make<Particles>("UI/iconParticle.plist"), item.size().center())->setScale(1.5f);
        });
        pictureButton({360, 55}, "tip_icon4", "", {}, {.enabledIf = [] { return false; }});
        helpButton({430, 55}, [this] { UIMountainTips::show(this, "按住头像，把伙伴拖到右边就能出战。左右滑动可以翻页。"); });
    }
};

}  // namespace

void piecesTour(Tour& tour)
{
    tour.reachStartPage();
    samplePage();
    auto* team = PopUpManager::addPopUp(make<SampleTeam>());
    PlayerDataProxy::changeGold(1280);
    PlayerDataProxy::changeSilver(3'560'000);
    tour.see("金币:1280");
    tour.picture("the first page");

    const Point head = tour.at("Lv.18") + Point{0, 20}, stand = team->leader->toWorld({0, 30});
    tour.drag(head, head - Point{60, 0});
    tour.turn(0.2f);
    tour.seeNo("Lv.18");
    tour.see("Lv.45");

    const Node* before = team->leader;
    touchBegan(0, head);
    tour.turn(0.3f);
    touchMoved(0, stand - Point{60, 0});
    tour.snapshot("a head is carried");
    touchEnded(0, stand);
    tour.expect(team->leader != before && team->strip->page() == 1, "the head was dropped, and no page turned");
    tour.tap("back");
    tour.tap("tip_icon2");
    tour.turn(0.4f);
    tour.see<Particles>();
    tour.snapshot("a floating text and sparks");
    tour.turn(1.5f);
    tour.expect(!tour.find<Particles>() && !tour.sees("出战"), "sparks and text are gone");

    tour.tap("help");
    tour.picture("the small help");
    tour.tap(Point{10, 10});
    tour.expect(!UIMountainTips::live(), "a touch closes the help");
}

}  // namespace desktop
