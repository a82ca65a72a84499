#include "partner/skills/UIEsoOpenTip.h"

#include "Components/pictures/UIImage2.h"
#include "Components/pictures/playFrames.h"
#include "engine/base/Log.h"
#include "map/guide/Tutorial.h"
#include "map/scene/MapScene.h"
#include "partner/skills/PlayerEsoteric.h"
#include "partner/skills/UIEsoteric.h"

namespace zav {

using namespace engine;

UIEsoOpenTip::UIEsoOpenTip(uint8_t artId) : NewsCard("恭喜您！开启新秘传！")
{
    const EsotitleTemplate* art = g_EsotitleTemplateMgr.GetEsoTitleTpl(artId);
    if (!art) return;
    const auto showArt = [this] {
        removeSelf();  // the art stays new until its window has shown it
        UIEsoteric::open();
    };
    touchable({kMiddle, 120}, make<UIImage2>(getIconSource(art->icon)), showArt)->setName("art");
    label({kMiddle, 88}, art->esoname, {.color = kBlackText, .fontSize = 12, .anchor = kCentred})->setShadow(false);
    playForever(put({kMiddle, 64}, make<Sprite>()), SpriteFrameManager::getFightFrames("EsoOpenGuide"), 0.195f);
}

void UIEsoOpenTip::announceNewArt()
{
    const auto tell = [] {
        const uint8_t id = *g_PlayerEsoteric.newArt();
        log("新密传开启%d", id);
        return g_MapScene->getMainUiLayer()->add(make<UIEsoOpenTip>(id));
    };
    Tutorial::tellInTown("new art", tell, [] { return g_PlayerEsoteric.newArt().has_value(); });
}

void UIEsoOpenTip::close()
{
    g_PlayerEsoteric.ResetEsoOpenState();
    NewsCard::close();
}

}  // namespace zav
