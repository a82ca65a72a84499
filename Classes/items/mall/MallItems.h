#pragma once
// One goods of the mall as it stands now: what it is, its price, how often and how long it can be had, and the button or the
// reason why there is none. Its countdowns run by themselves; after any other change a new cell takes its place.
#include "Components/windows/Form.h"
#include "items/mall/MallData.h"

namespace zav {

class MallItems : public Form {
public:
    static constexpr engine::Size kSize{104, 233};

    explicit MallItems(const MallGoods& goods);  // one that the table knows

    static std::string reasonAgainst(const MallGoods& goods);             // "": the hero meets its condition
    static std::string refreshTime(unsigned seconds, bool untilSaleEnd);  // else until the sale begins

private:
    void addGoods();
    void addFullPrice();
    void addRebate();
    void addLimit();
    void addTime();
    void addBuying();
    void buy() const;

    const MallGoods goods_;
    const MALLCONFIGDATA& row_;
};

}  // namespace zav
