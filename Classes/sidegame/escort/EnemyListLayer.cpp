#include "sidegame/escort/EnemyListLayer.h"

#include "Components/lists/RowList.h"
#include "core/text/commonTexts.h"
#include "sidegame/escort/Convoy.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 4031;
constexpr Size kPanel{330, 247}, kRow{299, 29};

Ref<Form> enemyRow(const ConvoyEnemy& enemy)
{
    constexpr float y = 16;
    auto row = make<Form>(kRow);
    row->label({18, y}, enemy.name);
    row->label({96, y}, formatText("Lv. %d", enemy.level), {.color = kGreenText});
    if (enemy.guildId != 0) row->label({140, y}, formatText("<%s>", enemy.guildName), {.color = kRedText});
    row->picture({kRow.width / 2, 1}, "dividingLine2")->setScale(1.45f, 0.6f);
    auto* remove = row->button({260, y}, text(kDeleteCaption), [id = enemy.playerId] { Convoy::CmdDelEnemy(id); },
                               {.waitsFor = Convoy::kDelEnemy});
    remove->setScale(0.85f);
    remove->setName("delete " + enemy.name);
    return row;
}

}  // namespace

EnemyListLayer::EnemyListLayer() : LiveWindow(kPanel, text(kTitle))
{
    box({15.5f, 39, kRow.width, 166}, "bgPanel_B2");
    list_ = put({15.5f, 42}, make<RowList>(Size{kRow.width, 160}));
    button({kPanel.width / 2, 21}, text(kCloseCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    observe(this, kConvoyEnemiesChanged, [this] { setDisplay(); });
}

void EnemyListLayer::setDisplay()
{
    list_->clear();
    for (const ConvoyEnemy& enemy : g_Convoy.enemies) list_->addRow(enemyRow(enemy));
}

}  // namespace zav
