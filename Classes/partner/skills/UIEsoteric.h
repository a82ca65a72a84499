#pragma once
// The window of the esoteric arts, twelve to a page. A tap on one tells what it does and costs; its button raises it.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

#include <map>
#include <optional>

namespace zav {

class EsotericCell;
class PagedStrip;

class UIEsoteric : public LiveWindow<UIEsoteric, UIWindow2> {
public:
    UIEsoteric();
    static void open();  // as a pop-up, unless it is open
    static void forgetPage() { lastPage_ = 0; }

    void OnAddToParent() override;  // shows a newly opened art

private:
    engine::Ref<engine::Node> makePage(int page);
    std::optional<uint64_t> artAt(engine::Point at) const;
    void onTap(uint8_t id, engine::Point at);
    void raise(uint8_t id);
    void showTip(uint8_t id);
    void ShowFocusImg(uint8_t id);
    void clearMarks();
    int slotOf(uint8_t id) const;      // -1: not shown
    EsotericCell* turnTo(uint8_t id);  // its page; null: not shown

    inline static int lastPage_ = 0;
    std::vector<uint8_t> arts_;               // in the order of their slots
    std::map<uint8_t, EsotericCell*> cells_;  // of the pages that were seen
    PagedStrip* strip_ = nullptr;
    engine::Weak<engine::Node> tip_, newArtFrame_;
};

}  // namespace zav
