#pragma once
// One tile of the helper hub: icon, title and description, tapped as a whole. It is named after its row.
#include "Components/pictures/ShaderSprite.h"
#include "Components/windows/Form.h"
#include "activity/helper/HelperConfig.h"

namespace zav {

class HelperMenu : public Form {
public:
    static constexpr engine::Size kSize{202.5f, 67.5f};
    static constexpr int kOnAPage = 6;
    // Where the row with this id lies: two tiles side by side, from the top of the hub's frame.
    static int pageOf(uint8_t id) { return (id - 1) / kOnAPage; }
    static engine::Point placeOf(uint8_t id);

    HelperMenu(const stHelperInfo& row, std::function<void()> onTap);
    void setTitle(const std::string& title);
    void setColors(ColorStyle title, ColorStyle description);
    void setGray(bool gray = true);

private:
    std::vector<GraySprite*> pictures_;
    ShaderLabelFX *title_, *description_;
};

// A picture with a few words on its lower edge.
engine::Ref<GraySprite> captionedIcon(std::string_view frame, const std::string& caption);

}  // namespace zav
