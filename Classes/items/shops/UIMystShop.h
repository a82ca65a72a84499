#pragma once
// The mysterious merchant's window: who has bought what, his six goods, when new ones come and what they cost at once.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class RowList;

class UIMystShop : public LiveWindow<UIMystShop, UIBagParent> {
public:
    UIMystShop();

private:
    void addRefreshing();
    void RefreshItemListCtrl();
    void RefreshBuyRecords();

    engine::Node* cells_ = nullptr;
    RowList* log_ = nullptr;
};

}  // namespace zav
