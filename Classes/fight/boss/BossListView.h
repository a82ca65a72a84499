#pragma once
// The three who have hurt the boss most, the hero's own damage under them, and the switch that lets him fight by himself.
#include "Components/windows/Form.h"

#include <map>

namespace zav {

class RankItem;

class BossListView : public Form {
public:
    BossListView();

private:
    void addAutoFightBox();
    void changeList();

    std::map<uint64_t, RankItem*> rows_;  // by player
};

}  // namespace zav
