#pragma once
// One page of the friends window: a list of players, and beside it the chosen one, or his equipment. The choice changes by the
// player's hand alone, and when the chosen one leaves the list.
#include "Components/windows/Form.h"
#include "mainui/friends/Relation.h"

namespace engine {
class TableView;
}

namespace zav {

class RelationPage : public Form {
public:
    static constexpr engine::Size kSize{460, 260};
    static constexpr engine::Point kBelowList{335, 26};  // the middle of the room for buttons
    explicit RelationPage(RelationList list);

    void chooseFirst();
    void closeFlowers();

private:
    void showRows();
    engine::Ref<engine::Node> makeRow(size_t index) const;
    void onListChanged();
    void choose(uint64_t id);
    void mark(uint64_t id);
    void showDetail(uint64_t id);
    void showEquipment(uint64_t id);
    void closeEquipment();

    const RelationList list_;
    std::vector<uint64_t> rows_;
    engine::TableView* table_;
    uint64_t marked_ = 0;    // the row with the frame: at once on a tap
    uint64_t detailed_ = 0;  // follows with the reply
    engine::Weak<engine::Node> detail_, viewer_, flowers_;
};

}  // namespace zav
