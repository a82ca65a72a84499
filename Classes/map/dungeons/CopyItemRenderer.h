#pragma once
// One copy on a page of a panel: its picture or number, name, yield and stars. Its place is its middle.
#include "Components/windows/Form.h"
#include "core/data/Records.h"

namespace zav {

class CopyItemRenderer : public Form {
public:
    // The tables know the copy. Without `onSweep` it has no such button.
    CopyItemRenderer(const MapCopyVO& copy, int number, std::function<void()> onEnter, std::function<void()> onSweep);

    void changeAtkNum(uint8_t entriesLeft);
    void showGuide() const;  // masks all but its sweep button

private:
    void addPicture(const ConfigCopyVO& row, int number);
    void addStars();
    bool isUsedUp() const;  // for today

    MapCopyVO copy_;
    engine::Node* sweep_ = nullptr;
};

}  // namespace zav
