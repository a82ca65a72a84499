#pragma once
// Turns materials into something new: a fragment into its item, or with a recipe equipment into better equipment. The product
// stands on the left, what it takes on the right.
#include "Components/windows/WindowFrame.h"
#include "core/AlertGoldType.h"
#include "core/ui/LiveWindow.h"
#include "items/bag/PlayerItemsManager.h"

namespace zav {

class RowList;

struct WornEquipment {
    uint64_t uid = 0;  // 0: what is to be improved lies in the bag
    uint32_t partnerId = 0;
};

class UIItemCompose : public LiveWindow<UIItemCompose, WindowFrame> {
public:
    explicit UIItemCompose(const Player_Item& source, WornEquipment worn = {});  // one with a row in the table
    static void open(uint64_t sourceUid, WornEquipment worn = {});

    static void composeForGold(const AlertParameters& parameters);  // the player has said yes

private:
    struct Material {
        uint32_t id, needed, owned;
    };
    bool isRecipe() const { return source_.type == ITEM_TYPE::recipe; }
    const ItemTemplate* product() const;
    const Player_Item* baseEquipment() const;
    std::vector<Material> materials() const;
    bool lacksSomething() const;
    bool goldCanHelp() const;

    void showProduct();
    void showMaterials();
    void compose();
    void askForGold();
    void findMaterial(uint32_t id);

    const uint64_t sourceUid_;
    const ItemTemplate& source_;
    const WornEquipment worn_;
    RowList* materials_ = nullptr;
};

}  // namespace zav
