#include "holyweapon/gems/GemSlot.h"

namespace zav {

using namespace engine;

static Ref<SpriteFrame> frameOf(const hwGemTemplate* gem) { return gem ? getUISpriteFrame(gem->iconid) : nullptr; }

Ref<Sprite> gemPicture(uint32_t gemId) { return make<Sprite>(frameOf(g_HolyTemplateMgr.GetGemTpl(gemId))); }

GemSlot::GemSlot()
{
    auto* setting = add(make<Sprite>(getUISpriteFrame("gemstoneSlot")));
    setSize(setting->size());
    setAnchor(kCentred);
    setting->setPosition(size().center());
    icon_ = add(make<Sprite>(), size().center());
    count_ = add(make<ShaderLabelFX>("", 8.f), {size().width - 3, 2});
    count_->setAnchor({1, 0});
    count_->setOutline(1);
    name_ = add(make<ShaderLabelFX>("", 8.f), {size().width / 2, 0});
    name_->setAnchor({0.5f, 1});
}

void GemSlot::show(const ElementStone& stack)
{
    const hwGemTemplate* gem = stack.config();
    icon_->setFrame(frameOf(gem));
    count_->setText(stack.gemId ? std::to_string(stack.count) : "");
    name_->setText(gem ? gem->gemname : "");
}

}  // namespace zav
