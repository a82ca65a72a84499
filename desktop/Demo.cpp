#include "desktop/Demo.h"

#include "engine/engine.h"

namespace desktop {

using namespace engine;

namespace {

Ref<NineSlice> slice(const char* frame, Size size = {}) { return make<NineSlice>(frames().find(frame), size); }

Ref<Button> button(const char* caption, Button::Tap onTap, int priority = Button::kPriority)
{
    auto made = make<Button>(make<BitmapLabel>(caption, "Fonts/btnFnt.fnt"), slice("button_1.png"), std::move(onTap), priority);
    made->setBackground(slice("buttonHighlighted_1.png"), ButtonState::highlighted);
    made->setSize({60, 28});
    return made;
}

// Taps on the road send the hero there.
class Village : public Layer {
public:
    Village()
    {
        for (float x = 0; const char* part : {"01", "02", "03", "04", "05"}) {
            auto* land = add(make<Sprite>("Map/village_" + std::string(part) + ".pvr.ccz"), {x, 0});
            land->setAnchor({0, 0});
            x += land->size().width;
        }
        hero_ = add(make<Sprite>(), {200, 90});
        hero_->setScale(0.8f);
        stand();
        name_ = hero_->add(make<Label>("阿海", 13), {hero_->size().width / 2, hero_->size().height});
        name_->setOutline(1);
        takeTouches(0);
    }
    void callHero(const std::string& name) { name_->setText(name); }

    bool touchBegan(const Touch&) override { return true; }
    void touchEnded(const Touch& touch) override { walkTo({touch.position.x, std::clamp(touch.position.y, 60.f, 140.f)}); }

private:
    void play(const std::string& move, int count, float secondsPerFrame)
    {
        std::vector<Ref<SpriteFrame>> pictures;
        for (int i = 1; i <= count; ++i) pictures.push_back(frames().find("hero1_" + move + "_" + std::to_string(i) + ".png"));
        hero_->stopActions();
        hero_->setFrame(pictures[0]);
        hero_->run(repeatForever(animate(std::move(pictures), secondsPerFrame)));
    }
    void stand() { play("proidle", 12, 0.1f); }
    void walkTo(Point place)
    {
        constexpr float kSpeed = 120;
        play("run", 8, 0.08f);
        hero_->setFlipX(place.x < hero_->position().x);
        hero_->run(sequence(moveTo(distance(hero_->position(), place) / kSpeed, place), call([this] { stand(); })));
    }

    Sprite* hero_;
    Label* name_;
};

// Who may join: a list that scrolls, grey where the hero's level is too low. Slides in, and out again.
class Companions : public TouchNode {
public:
    Companions()
    {
        constexpr Size kSize{230, 230};
        setSize(kSize);
        setAnchor({0.5f, 0.5f});
        takeTouches(-129);
        add(slice("bgPanel_A.png", kSize), kSize.center());
        add(make<BitmapLabel>("招募伙伴", "Fonts/titleFnt.fnt"), {kSize.width / 2, kSize.height - 18});
        auto* close = add(make<Button>(
            nullptr, slice("UIWndClose.png"), [this] { leave(); }, -130));
        close->setName("close");
        close->setPosition(kSize.width - 16, kSize.height - 16);

        static constexpr std::pair<const char*, const char*> kPeople[] = {
            {"hero2", "铃兰 治疗"}, {"hero3", "青岚 剑术"}, {"elder", "村长 智慧"}, {"merchant", "商人 买卖"},
            {"smith", "铁匠 锻造"}, {"hero4", "疾风 突袭"}, {"hero5", "影丸 潜行"}, {"healer", "医师 丹药"},
        };
        auto* list = add(make<TableView>(Size{200, 180}, TableView::Source{std::size(kPeople), {200, 50}, [](size_t i, Node*) {
                                                                               auto [picture, text] = kPeople[i];
                                                                               return row(picture, text, i < 5);
                                                                           }}));
        list->setPosition(15, 12);
        list->takeTouches(-130, false);

        setPosition(director().center() + Point{0, director().size().height});
        run(easeBackOut(moveTo(0.4f, director().center())));
    }

    bool touchBegan(const Touch&) override { return true; }

private:
    static Ref<Node> row(const std::string& picture, const std::string& text, bool mayJoin)
    {
        auto row = make<Node>();
        row->setSize({200, 50});
        row->add(slice("taskRightBg.png", {198, 46}), {100, 25});
        auto* head = row->add(make<Sprite>("Icon/" + picture + ".png"), {28, 25});
        head->setScale(42 / head->size().height);
        if (!mayJoin) head->setShader(grayShader());
        auto* label = row->add(make<Label>(text, 13), {60, 25});
        label->setAnchor({0, 0.5f});
        label->setColor(mayJoin ? Color{255, 226, 170} : kGray);
        return row;
    }
    void leave() { run(sequence(moveBy(0.2f, {0, director().size().height}), vanish())); }
};

class Demo : public Scene {
public:
    Demo()
    {
        for (const char* sheet : {"commonUI", "UIAssets_1", "UIAssets_2"})
            frames().addSheet("UI/" + std::string(sheet) + ".plist");
        frames().addSheet("s_src/hero1.plist", "s_src/hero1.pvr.ccz");
        auto* village = add(make<Village>());

        add(button("伙伴", [this] { add(make<Companions>(), 1); }), {40, 24});
        add(button("消息", [] { showMessage("村口来了一位商人，他的货物只卖到日落。", "村长的消息"); }), {110, 24});

        auto* name = add(make<EditBox>(Size{110, 28}, slice("editBox_bg.png")), {210, 24});
        name->setPlaceholder("改名");
        name->setLongest(6);
        name->setEvents({.changed = [village](EditBox& box) { village->callHero(box.text()); }});

        auto part = [](const char* frame) { return make<Sprite>(frames().find(frame)); };
        auto* speed =
            add(make<Slider>(part("sliderTrack.png"), part("sliderProgress.png"), part("RadioBtnSel.png")), {375, 24});
        speed->setRange(0.5f, 3);
        speed->setValue(1);
        speed->onChange([](Slider& slider) { setTimeScale(slider.value()); });

        audio().playMusic("Sound/town.m4a");
    }
};

}  // namespace

Ref<Scene> demoScene() { return make<Demo>(); }

}  // namespace desktop
