#include "partner/formation/UIPhalanxOpenTip.h"

#include "map/guide/Tutorial.h"
#include "map/scene/MapScene.h"
#include "partner/formation/MyPhalanxs.h"
#include "partner/formation/UIPhalanx.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kOpened = 2254, kOpenedWithNumber = 2255, kTouchHere = 2256;
constexpr int kMostNumberedCells = 5;
constexpr int kOverMainScreen = 255;
}  // namespace

UIPhalanxOpenTip::UIPhalanxOpenTip(int cell, int shownValue) : LiveWindow("恭喜您！开启队形新站位！")
{
    const bool isNumbered = g_MyPhalanxs.getFreePos() <= kMostNumberedCells;
    picture({kMiddle, 122}, "NewPhalanxGuide");
    label({kMiddle, 62}, isNumbered ? text(kOpenedWithNumber, shownValue, cell + 1) : text(kOpened, shownValue),
          {.color = kGreenText, .anchor = kCentred})
        ->setOutline(0.75f);
    label({kMiddle, 36}, text(kTouchHere), {.color = kRedText, .anchor = kCentred})->setShadow(false);

    news_ = put({kMiddle - 110, 26}, make<Node>());
    news_->setSize({220, 162});
}

void UIPhalanxOpenTip::show(int cell, int shownValue)
{
    Tutorial::tellInTown("new cell", [=] {
        return g_MapScene->getMainUiLayer()->add(make<UIPhalanxOpenTip>(cell, shownValue), kOverMainScreen);
    });
}

bool UIPhalanxOpenTip::touchBegan(const Touch& touch)
{
    if (news_->holds(touch.position)) {
        close();
        UIPhalanx::open();
    }
    return true;
}

}  // namespace zav
