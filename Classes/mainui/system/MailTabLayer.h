#pragma once
// The mail page of the system window: the list, and beside it the mail that was opened last, with its goods.
#include "Components/windows/Form.h"
#include "core/data/RewardVO.h"

#include <optional>

namespace engine {
class ScrollView;
class TableView;
}  // namespace engine

namespace zav {

class RowList;
struct Mail;

class MailTabLayer : public Form {
public:
    MailTabLayer();

private:
    void addList();
    void addReadingPane();
    void addButtons();
    const Mail* current() const;
    bool hasGoods() const;
    void setScrollViewList();
    void showMailContent(std::optional<uint32_t> id);
    void emptyContent();
    void showGoods(const std::vector<RewardVO>& goods);

    std::optional<uint32_t> currentId_;
    engine::TableView* list_ = nullptr;
    RowList* content_ = nullptr;
    engine::ScrollView* goods_ = nullptr;
};

}  // namespace zav
