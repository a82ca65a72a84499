#pragma once
// The weapons that nobody wears, on eight pages, 231 x 237. It follows every change by itself; its window says what a tap and a
// drop do.
#include "Components/windows/Form.h"
#include "holyweapon/BagPlaces.h"

namespace zav {

class PagedStrip;

enum class eBAGTYPE : uint8_t {
    tab,   // the best first
    food,  // the worst first, with what each is worth, and without those that are locked
};

class ArticaftBag : public Form {
public:
    struct Use {
        eBAGTYPE type = eBAGTYPE::tab;
        uint64_t without = 0;
        std::function<void(uint64_t uid)> onTap;
        std::function<void(uint64_t uid, engine::Point inWorld)> onDrop = {};  // none: nothing lifts
        std::function<bool(uint64_t uid)> isGrey = {};                         // asked on every refresh()
    };
    explicit ArticaftBag(Use use);

    // Gives the first cell. Under the tutorial's mask it can only be tapped, or only be carried.
    engine::Node& gameGuide(bool blockTaps);

private:
    std::vector<uint64_t> sortHW() const;
    void followWeapons();
    engine::Ref<engine::Node> CreateOneBagPage(int page);
    void watchPresses();
    void OnClick(uint64_t uid);

    const Use use_;
    BagPlaces places_;
    PagedStrip* strip_ = nullptr;
    bool tapBlocked_ = false;
};

}  // namespace zav
