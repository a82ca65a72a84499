#pragma once
// The left half of the mark tab: a page for each partner, who stands in the ring of his slots, and last the extension bag.
#include "Components/windows/Form.h"

namespace zav {

class MarkCell;
class PagedStrip;

class UIRoleFateGrid : public Form {
public:
    UIRoleFateGrid();

    void SetCurPartner(uint32_t id);  // one who has no page changes nothing
    uint32_t curPartner() const;      // kExtensionBag on the last page
    const MarkCell* cellAt(engine::Point world) const;

private:
    void InitRoleFateGrid();

    std::vector<uint32_t> owners_;  // of the pages
    PagedStrip* strip_;
};

}  // namespace zav
