#pragma once
// The chosen player of a page of the friends window: who he is, and what can be done with him. It keeps itself up to date.
#include "Components/windows/Form.h"
#include "mainui/friends/Relation.h"

namespace zav {

class RelationDetail : public Form {
public:
    static constexpr engine::Size kSize{205, 250};
    RelationDetail(RelationList list, const Relation& player, std::function<void()> onFlowers);

private:
    void addRow(float y, std::function<std::string(const Relation&)> words);
    Text about(std::function<std::string(const Relation&)> words) const;
    engine::Node* addIconButton(const std::string& frame, const std::string& caption, std::function<void()> onTap,
                                const Usable& usable = {});
    void addTextButtons(const std::string& name);

    const RelationList list_;
    const uint64_t id_;
};

}  // namespace zav
