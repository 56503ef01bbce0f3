/*
 * Lets the player choose how many levels to buy at once for a hero or a Tarn, and sends the
 * purchase. SetData takes the current level and experience, InitValue offers one level more, and
 * plus and minus move m_AddLevel, from which the cost and the goal are derived. An m_AddLevel of 0
 * stands for nothing to buy. After a success SetData runs again, so the choice starts over from
 * the new level.
 */
#include "heroes/UICharacterLevelUpHandler.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/character/GrowthLookup.h"
#include "engine/SceneData.h"
#include "heroes/HeroListItem.h"
#include "records/TarnBaseData.h"
#include "records/TarnHeroData.h"
#include "records/TarnTarnData.h"
#include "records/TarnUserData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "server/TownRequests.h"
#include "shell/SoundManager.h"
#include "town/PlantCharListItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UICharacterLevelUpHandler,
           FIELDS(m_ExpGauge, m_ExpPercentText, m_LevelText, m_GoalLevelText, m_IconSpriteSet),
           HANDLERS(OnClickBtn_Minus, OnClickBtn_Plus, OnClickBtn_LevelUp),
           IN(OnClickBtn_LevelUp, m_Cost), LABEL(OnClickBtn_Minus, "-"),
           LABEL(OnClickBtn_Plus, "+"), LABEL(OnClickBtn_LevelUp, COMMON_LEVELUP),
           PAYS_AGAIN(OnClickBtn_LevelUp))

void UICharacterLevelUpHandler::SetData(const Ref<HeroListItem>& item) {
  m_HeroItem = item;
  // Just one of the two items is held at a time; the lock, the star limit and the request all go
  // by which one it is.
  m_TarnItem = {};
  const auto hero = item->GetHeroData();
  InitValue(CHARACTER_TYPE::HERO, hero->level, hero->exp);
  // InitValue offers a level without looking at the lock, so the offer is taken back here, before
  // the controls read it.
  if (IsLocked()) m_AddLevel = m_CostValue = 0;
  InitControls(true);
  UpdateControls();
}
void UICharacterLevelUpHandler::SetData(const Ref<TarnListItem>& item) {
  m_HeroItem = {};
  m_TarnItem = item;
  const auto tarn = item->GetTarnData();
  InitValue(CHARACTER_TYPE::TARN, tarn->level, tarn->exp);
  InitControls(false);
  UpdateControls();
}

// ----- what levels cost -----

int32_t UICharacterLevelUpHandler::GetCostValue(int32_t addLevel) const {
  // The experience already gained is deducted once, however many levels are added. At level 10
  // with 300 experience, adding 2 asks for the requirement of level 12; if that is 1000, the cost
  // is 700.
  return Datatable::GetRequireExp(m_CharType, m_CurLevel + addLevel) - m_CurExp;
}
bool UICharacterLevelUpHandler::CheckCost(int32_t addLevel) const {
  const auto store = AccountDataStore::instance();
  const int64_t has = m_CharType == CHARACTER_TYPE::TARN   ? int64_t{store->baseData->darkether}
                      : m_CharType == CHARACTER_TYPE::HERO ? int64_t{store->user->ether}
                                                           : -1;
  // Other character types get -1 above and can never pay, not even a cost of zero or less.
  return has >= 0 && has >= GetCostValue(addLevel);
}
bool UICharacterLevelUpHandler::IsPossibleLevelUp(int32_t addLevel, bool isCheckCost) const {
  return Datatable::IsPossibleLevelUp(m_CharType, m_CurLevel + addLevel) &&
         (!isCheckCost || CheckCost(addLevel));
}
bool UICharacterLevelUpHandler::IsLocked() const {
  return m_HeroItem && m_HeroItem->GetHeroData()->isLocked;
}
// Only heroes have this limit. With a maxLevel of 60, a hero at level 58 may add 2 but not 3; for
// a Tarn the answer is always true.
bool UICharacterLevelUpHandler::IsWithinStars(int32_t addLevel) const {
  return !m_HeroItem || m_CurLevel + addLevel <= m_HeroItem->GetHeroData()->maxLevel();
}

// The next level is offered even while the player can't pay for it.
void UICharacterLevelUpHandler::InitValue(CHARACTER_TYPE charType, int32_t level, int32_t exp) {
  m_CharType = charType;
  m_CurLevel = level;
  m_CurExp = exp;
  m_AddLevel = IsPossibleLevelUp(1, false) ? 1 : 0;
  m_CostValue = m_AddLevel > 0 ? GetCostValue() : 0;
}

void UICharacterLevelUpHandler::InitControls(bool isHero) {
  const float rate = Datatable::GetCharExpRate(m_CharType, m_CurExp, m_CurLevel);
  m_ExpPercentText->SetText("<size=50>" + std::to_string(static_cast<int32_t>(rate * 100)) +
                            "</size>%");
  m_ExpGauge->SetFillAmount(rate);
  m_Cost->SetSprite(
      m_IconSpriteSet->GetSprite(isHero ? SpriteType::Icon_Ether : SpriteType::Icon_DarkEther));
  // Plus and minus don't set this state again. Plus admits only levels that can be paid and lie
  // within the stars, and minus never goes below 1.
  m_Cost->SetEnableAndEnough(m_AddLevel > 0 && IsWithinStars(m_AddLevel), CheckCost(m_AddLevel));
}

void UICharacterLevelUpHandler::UpdateControls() {
  const std::string level = Datatable::GetUIText(UITextEnum::COMMON_LEVEL, m_CurLevel, 75);
  // The arrow leads to the goal level, so it is left out at the maximum, where the other text says
  // so instead.
  m_LevelText->SetText(IsLocked() ? "" : m_AddLevel < 1 ? level : level + " →");
  if (IsLocked())
    m_GoalLevelText->SetText(Datatable::GetUIText(UITextEnum::COMMON_NOT_HAVE_HERO));
  else if (m_AddLevel < 1)
    m_GoalLevelText->SetText(Datatable::GetUIText(UITextEnum::COMMON_MAXLEVEL, 75));
  else
    Util::SetCommonLevel(*m_GoalLevelText, m_CurLevel + m_AddLevel, 75);
  m_Cost->SetText(m_CostValue, true);
  m_Cost->object()->SetActive(!IsLocked());
}

// ----- touches -----

void UICharacterLevelUpHandler::SetAddLevel(int32_t addLevel) {
  m_AddLevel = addLevel;
  m_CostValue = GetCostValue();
  UpdateControls();
}
void UICharacterLevelUpHandler::OnClickBtn_Plus() {
  // Cost and table limit come first and end without a word, so the message about the stars appears
  // only if the extra level could be paid for.
  if (m_AddLevel < 1 || !IsPossibleLevelUp(m_AddLevel + 1, true)) return;
  if (!IsWithinStars(m_AddLevel + 1)) return Say(UITextEnum::HERO_LEVELUP_MAXLEVEL_MSG);
  SetAddLevel(m_AddLevel + 1);
}
void UICharacterLevelUpHandler::OnClickBtn_Minus() {
  // Stops at 1, since 0 would read as the maximum level in UpdateControls.
  if (m_AddLevel > 1) SetAddLevel(m_AddLevel - 1);
}

void UICharacterLevelUpHandler::OnClickBtn_LevelUp() {
  if (IsLocked()) return Say(UITextEnum::COMMON_NOT_HAVE_HERO);
  if (m_AddLevel < 1) return;
  // Needed although plus checks it too: the first level is offered by InitValue without regard to
  // the stars.
  if (!IsWithinStars(m_AddLevel)) return Say(UITextEnum::HERO_LEVELUP_MAXLEVEL_MSG);
  Rec<QXRequest> request;
  if (m_HeroItem)
    request = TarnHandler::doEtherLevelUpHero(m_HeroItem->GetID(), m_AddLevel);
  else if (m_TarnItem)
    request = TarnHandler::doEtherLevelUpTarn(m_TarnItem->GetID(), m_AddLevel, 0);
  if (request) request->SetSuccessAction({this, &UICharacterLevelUpHandler::DoLevelUpResult});
}

void UICharacterLevelUpHandler::DoLevelUpResult() {
  AccountDataStore::instance()->CheckQuest();
  // The answer may arrive after the page was left. Quests are checked in any case, but the redraw,
  // the sound and the triggers are skipped.
  if (!object()->ActiveInScene()) return;
  // Reads the new level and experience from the item and resets the choice. Only one of the two
  // calls runs, as each SetData clears the other item.
  if (m_HeroItem) SetData(m_HeroItem);
  if (m_TarnItem) SetData(m_TarnItem);
  SoundManager::PlayEffect(SoundEffect::HeroLevelup);
  AccountHooks::CheckTrigger(EVENT_TRIGGER::ANY_HERO_REACHED_LV);
  AccountHooks::CheckTrigger(EVENT_TRIGGER::HERO_LV);
}

}  // namespace Tarn
