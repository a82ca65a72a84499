#pragma once
// A portrait on a plate in the colour of its quality. While it is carried around, a bright edge shows where it is.
#include "Components/pictures/UIImage2.h"

namespace zav {

class UIHeadImage : public engine::Node {  // as large as its plate
public:
    UIHeadImage(engine::Ref<engine::Sprite> portrait, int quality);  // 1 to 5; another one gets a plain plate
    UIHeadImage(const std::string& file, int quality) : UIHeadImage(engine::make<UIImage2>(file), quality) {}

    void ShowDraggingBk(bool show) { dragging_->setVisible(show); }
    void SetOpacity(uint8_t opacity);  // of all but the portrait

private:
    engine::Sprite *plate_, *dragging_;
};

}  // namespace zav
