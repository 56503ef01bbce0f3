/*
 * Lists the deck slots of one formation type, each with its heroes and combat points or with what
 * it takes to unlock it. The page handler picks one of two scroll lists, looks up the unlock count
 * and the save of each slot and hands them to a reused list item, which rebuilds itself in
 * SetData. A click on an unlocked item opens the deck panel when the battle type is None, and
 * otherwise reports the index.
 */
#include "pvp/GameFormSettingPageHandler.h"

#include "account/AccountDataStore.h"
#include "data/GameRules.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/ArenaTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "pvp/Formation.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnHeroData.h"
#include "stats/CombatPoint.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameFormSettingListItem,
           FIELDS(m_UnlockObject, m_GameFormNumberText, m_SelectObject, m_AutoExplorationObject,
                  m_GameFormEditCharSlotPrefab, m_LockObject),
           IN(m_UnlockObject, m_CombatPointText, m_GameFormEditCharSlotParent, m_EditObject),
           IN(m_LockObject, m_LockText), WITH(m_GameFormEditCharSlotParent, RowLayout),
           HANDLERS(OnClickItem), BIND(m_EditObject, OnClickEditBtn),
           SET(self.rect, "topleft 1400x180"), LABEL(m_EditObject, COMMON_EDIT),
           HEADING(m_GameFormNumberText, GAMEFORMSETTING_DECK_NAME),
           LABEL(m_AutoExplorationObject, GAMEFORMSETTING_AUTO_EXPLORATION),
           EXPLAINED_AS(OnClickItem, "A team for later battles. Edit it to choose who fights."))
SCENE_DATA(GameFormSettingPageHandler, FIELDS(m_Deck5ScrollRect, m_Deck10ScrollRect, m_ListItem))

void GameFormSettingListItem::SetData(GameFormBattleType battleType, GameFormType type,
                                      int32_t index, int32_t unlockCount,
                                      const Rec<GameFormData>& data, bool isAutoIndex,
                                      bool isCurrent) {
  // Items are reused, so the heroes of the last deck must go first. A locked item returns before
  // ShowHeroes and would otherwise keep them.
  Clear();
  m_GameFormBattleType = battleType;
  m_GameFormType = type;
  m_GameFormIndex = index;
  m_GameFormData = data;
  m_isGameFormAutoIndex = isAutoIndex;
  m_GameFormNumberText->SetText(std::to_string(index + 1));
  m_AutoExplorationObject->SetActive(isAutoIndex);
  m_SelectObject->SetActive(isCurrent);
  // An unlockCount of 10 locks the item at 9 heroes and opens it at 10.
  const bool isLocked = Store().GetHeroCount() < unlockCount;
  m_LockObject->SetActive(isLocked);
  m_UnlockObject->SetActive(!isLocked);
  if (isLocked)
    return m_LockText->SetText(Datatable::GetUIText(UITextEnum::GAMEFORMSETTING_LOCK, unlockCount));
  m_EditObject->SetActive(battleType == GameFormBattleType::None);
  ShowHeroes();
}

void GameFormSettingListItem::ShowHeroes() {
  const auto add = [this](int32_t count, bool isElite, int32_t first) {
    GameFormEditCharListItem::Add(m_Items, m_GameFormEditCharSlotPrefab,
                                  m_GameFormEditCharSlotParent, count, isElite, first, {});
  };
  add(GetElitePlaceCount(), true, 0);
  // Only Deck10 has support places; their indexes start at FirstSupport instead of following on
  // from the count of elite places.
  if (m_GameFormType == GameFormType::Deck10)
    add(Datatable::settingData->MaxSupportHeroNum, false, Formation::FirstSupport());

  double sum = 0;
  size_t count = 0;
  for (const auto& item : m_Items) {
    // The saved hero is found by slotIndex, not by the position in m_Items. A missing save, a list
    // that is too short and an id of 0 all leave the place empty.
    const auto i = static_cast<size_t>(item->slotIndex);
    const bool isSaved = m_GameFormData && i < m_GameFormData->idHeroes.size();
    const int32_t idHero = isSaved ? m_GameFormData->idHeroes[i] : 0;
    if (idHero == 0) continue;
    const auto hero = Store().GetHeroData(idHero);
    item->SetData(hero, true);
    // Whether a hero is away on dispatch matters only when a team is picked for a battle; with
    // None no hero is greyed.
    if (m_GameFormBattleType != GameFormBattleType::None)
      item->SetGrayScale(hero->isGatherDispatch());
    sum += Util::GetMyHeroCombatPoint(hero);
    ++count;
  }
  // Empty places are in neither figure: heroes of 5000 and 7000 in five places give a sum of 12000
  // and a count of 2.
  m_CombatPointText->SetText(Formation::AverageCombatPoint(sum, count));
}

void GameFormSettingListItem::Clear() { GameFormEditCharListItem::Release(m_Items); }

void GameFormSettingListItem::OnClickItem() {
  // Tested first, because SetData leaves a locked item before it sets m_EditObject, which may
  // still be active from an earlier deck.
  if (m_LockObject->active()) return;
  m_EditObject->active() ? OnClickEditBtn() : m_OnClickItemAction(m_GameFormIndex);
}
void GameFormSettingListItem::OnClickEditBtn() {
  PanelManager::inst()->PushPanel(PanelType::DeckSetting, false,
                                  {m_GameFormBattleType, m_GameFormType, m_GameFormIndex,
                                   m_GameFormData, m_isGameFormAutoIndex});
}

// ----- GameFormSettingPageHandler -----

void GameFormSettingPageHandler::SetData(GameFormBattleType battleType, int32_t currentIndex,
                                         Action<int32_t> action) {
  SetData(battleType, GetGameFormType(battleType), currentIndex, std::move(action));
}
void GameFormSettingPageHandler::SetData(GameFormBattleType battleType, GameFormType type,
                                         int32_t currentIndex, Action<int32_t> action) {
  // Types beyond Pvp draw no list, though the action is stored all the same.
  if (type <= GameFormType::Pvp) ShowDeck(battleType, type, currentIndex);
  m_OnClickItemAction = std::move(action);
}

void GameFormSettingPageHandler::ShowDeck(GameFormBattleType battleType, GameFormType type,
                                          int32_t currentIndex) {
  const bool isTen = type == GameFormType::Deck10;
  m_Deck5ScrollRect->object()->SetActive(!isTen);
  m_Deck10ScrollRect->object()->SetActive(isTen);
  const auto& list = isTen ? m_Deck10ScrollRect : m_Deck5ScrollRect;
  list->Clear();
  for (int32_t i = 0; i < static_cast<int32_t>(Datatable::dtDeckSlot.size()); ++i) {
    // Rows are numbered from 1 and saves from 0: i = 0 reads row 1, loads save 0 and is shown as
    // number 1. The table's ids therefore have to run from 1 without gaps.
    const auto row = Datatable::dtDeckSlot[i + 1];
    // Each type has its own column of hero counts. Whatever is neither Deck5 nor Deck10 takes the
    // Pvp column, SetData having kept out the types beyond it.
    const int32_t unlockCount = type == GameFormType::Deck5 ? row->Battle5
                                : isTen                     ? row->Battle10
                                                            : row->Pvp;
    const auto form = DeviceSaveManager::Inst()->LoadGameFormData(type, i);
    const auto item = list->GetReuseItem(m_ListItem);
    item->SetData(battleType, type, i, unlockCount, form.data, form.isAutoIndex, i == currentIndex);
    item->SetOnClickItem({this, &GameFormSettingPageHandler::OnClickListItem});
  }
  list->ScrollToFirst();
}

}  // namespace Tarn
