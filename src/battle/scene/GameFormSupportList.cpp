/*
 * Hands hero data, health and greying on to the parts of a support hero's card and remembers
 * whether it can be touched. Resetting goes through the virtual SetEnableTouch, so a derived
 * card's own version runs too.
 */
#include "battle/scene/GameFormSupportList.h"

#include "engine/SceneData.h"
#include "heroes/GameCharListItem.h"
#include "ui/QXGauge.h"

namespace Tarn {

SCENE_DATA(GameFormSupportList, FIELDS(gameCharListItem, hpGauge, disableObj), OFF(disableObj),
           SET(gameCharListItem.m_TouchBtn.interactable, false),
           SET(gameCharListItem.m_LevelText, nullptr), SET(gameCharListItem.m_RoleImage, nullptr),
           SET(gameCharListItem.m_EvoStarItem, nullptr), SET(self.rect, "center 120x150"))

void GameFormSupportList::SetData(const Rec<TarnHeroData>& data) {
  gameCharListItem->SetHeroData(data);
}

void GameFormSupportList::ResetControls() {
  SetGrayScale(false);
  SetEnableTouch(true, false);
}

void GameFormSupportList::SetEnableTouch(bool isEnable, bool isByReuseTime) {
  isEnableTouch = isEnable;
  // Waiting for reuse (false, true) leaves the card uncovered; a plain disable (false, false)
  // covers it.
  disableObj->SetActive(!isEnable && !isByReuseTime);
}

void GameFormSupportList::SetHPGauge(float percent) { hpGauge->SetFillAmount(percent); }
void GameFormSupportList::SetGrayScale(bool isActive) { gameCharListItem->SetGrayScale(isActive); }

}  // namespace Tarn
