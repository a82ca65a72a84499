#pragma once
// A cell with an item: its frame, its picture and how many there are.
#include "Components/pictures/RewardPicture.h"
#include "Components/texts/ShaderLabelFX.h"

namespace zav {

class UIIcon : public engine::Node {  // as large as its frame
public:
    explicit UIIcon(engine::Ref<engine::Sprite> frame);
    explicit UIIcon(const std::string& frameFile) : UIIcon(engine::make<UIImage2>(frameFile)) {}

    // One that does not exist empties the cell. A single piece shows no number.
    void SetItem(uint64_t uid);                      // of the hero's bag
    void SetItemId(uint32_t itemId, uint8_t count);  // of all items there are
    void SetStack(int count);                        // shows any number; a negative one changes nothing
    void AddStack(int more) { SetStack(stack_ + more); }

    uint64_t uid() const { return uid_; }  // 0: empty, or shown by SetItemId()
    uint32_t itemId() const { return itemId_; }
    int stack() const { return stack_; }

private:
    void show(const RewardVO& item);

    RewardPicture* picture_;
    ShaderLabelFX* count_;
    uint64_t uid_ = 0;
    uint32_t itemId_ = 0;
    int stack_ = 1;
};

}  // namespace zav
