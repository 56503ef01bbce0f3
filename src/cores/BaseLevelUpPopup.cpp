/*
 * Plays the level-up sequence: an animation clip fires named events, the first of which counts up
 * the raised limits one by one and the second of which opens the treasure chest. The popup
 * compares each limit at the level before with the player's present level and shows an entry just
 * for those that grew. The clip is halted while a routine waits for each entry in turn, so the
 * chest can't open early. Entries and rows come from the object pool and go back to it on Hide.
 * The screen button appears when the chest request has ended, and until then the popup refuses the
 * back button. A separate tooltip shows progress to the next level.
 */
#include "cores/BaseLevelUpPopup.h"

#include "account/AccountDataStore.h"
#include "account/PlayerDataField.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/character/GrowthTables.h"
#include "data/world/QuestLookup.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "framework/GameObjectPool.h"
#include "records/AccountRecords.h"
#include "shop/ChestTreasureBoxItem.h"
#include "ui/QXEffectItem.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(BaseLevelUpIncreaseLicenseLinker,
           FIELDS(m_ImageIcon, m_TextName, m_BeforeText, m_AfterText, m_MaxWealthIconSpriteSet),
           HEADING(m_AfterText, "→"), SET(self.rect, "center 280x80"))
SCENE_DATA(BaseLevelUpPopup,
           FIELDS(m_AnimationObject, m_AnimationEventer, m_Animator, m_ScreenButtonObject,
                  m_WealthItemListPrefab, m_WealthItemRowPrefab, m_MaxWealthColumn),
           IN(m_AnimationObject, m_LevelText, m_WealthItemRoot, m_ChestTreasureBoxItem),
           ON(m_AnimationEventer, m_AnimationObject), ON(m_Animator, m_AnimationObject),
           SET(m_Animator.clips,
               {{"LevelUp", 0.4, "Show_TextLicense@0.1", "Show_TresureBoxOpen@0.3"}}),
           WITH(m_WealthItemRoot, ColumnLayout), BIND(m_ScreenButtonObject, OnClickScreenButton),
           LABEL(m_ScreenButtonObject, COMMON_TOUCHSCREEN), LABEL(self, BATTLE_RESULT_LEVELUP),
           SET(m_IsPauseEventAction, true))
SCENE_DATA(BaseExpToolTipLinker, FIELDS(m_CurrentExpText, m_RemainExpText))

// ----- a raised limit -----

using License = BaseLevelUpLicenseType;

// Both numbers come from the same lookup, once for level - 1 and once for level. Quest slots have
// their own lookup; the other limits are columns of the level's row.
std::pair<int32_t, int32_t> BaseLevelUpIncreaseLicenseLinker::ValuesOf(License type,
                                                                       int32_t level) {
  const auto at = [type](int32_t level) {
    if (type == License::QuestSlot) return Datatable::GetQuestSlotByLevel(level);
    const auto row = Datatable::dtLevelData[level];
    // A level without a row counts as 0. At level 1 the earlier level is 0, so if the table has no
    // such row the limits count up from 0.
    if (!row) return 0;
    switch (type) {
      case License::Gold:
        return row->RefillGold;
      case License::Ether:
        return row->MaxEther;
      case License::DungeonToken:
        return row->MaxDungeonToken;
      default:
        return row->MaxEnergyCharge;
    }
  };
  return {at(level - 1), at(level)};
}

void BaseLevelUpIncreaseLicenseLinker::Init() {
  const int32_t type = ToInt(m_BaseLevelUpLicenseType);
  std::tie(m_BeforeValue, m_AfterValue) =
      ValuesOf(m_BaseLevelUpLicenseType, PlayerDataStore::PlayerData.PlayerLv);
  // The license type serves as an offset from the gold sprite, and below from the gold text. The
  // three enums must therefore keep the same order: a type inserted in one of them shifts the
  // icons or names of those after it.
  m_ImageIcon->SetSprite(m_MaxWealthIconSpriteSet->GetSprite(
      To<SpriteType>(ToInt(SpriteType::Max_Wealth_Item_Gold) + type)));
  m_TextName->SetText(
      Datatable::GetUIText(To<UITextEnum>(ToInt(UITextEnum::POPUP_BASELVUP_FREEGOLD) + type)));
}

std::string BaseLevelUpIncreaseLicenseLinker::GetFormatText() const {
  switch (m_BaseLevelUpLicenseType) {
    case License::Gold:
      return QXExtensions::GetFormatText(PlayerDataFieldType::Gold);
    case License::Ether:
      return QXExtensions::GetFormatText(PlayerDataFieldType::Ether);
    case License::DungeonToken:
      return QXExtensions::GetFormatText(PlayerDataFieldType::DungeonToken);
    case License::Energy:
      return QXExtensions::GetFormatText(PlayerDataFieldType::Energy);
    case License::QuestSlot:
      break;
  }
  return "{0:N0}";
}

void BaseLevelUpIncreaseLicenseLinker::ShowAnimation() {
  // Pooled entries are used again, so the count left by an earlier run has to go; otherwise Show
  // would end at once.
  m_CurrentAnimationEndCount = 0;
  m_BeforeText->SetText(Util::ConvertToPriceMark(m_BeforeValue));
  // The after text starts from the old value, for example 1,000, and then runs up to 12,500.
  m_AfterText->ChangeNumberInit(m_BeforeValue, GetFormatText());
  DelayedCall(0.05, Bound(this, [this] {
                // The same action is given to the number and to the scaling, so EndChecker runs
                // twice. The number takes 0.4 and the scaling 0.2 + 0.1, which makes an entry last
                // about 0.45 with the delay.
                const Action<> end(this, &BaseLevelUpIncreaseLicenseLinker::EndChecker);
                m_AfterText->ChangeNumberAnimation(m_AfterValue, GetFormatText(), 0.4f, end);
                auto scale = MakeSequence();
                scale.Append(ScaleTo(object(), 1.5f, 0.2))
                    .Append(ScaleTo(object(), 1, 0.1))
                    .OnComplete(end);
              }));
}

Routine BaseLevelUpIncreaseLicenseLinker::Show() {
  Init();
  ShowAnimation();
  // The routine also ends when the entry itself is gone, which is why it holds a Ref and tests it
  // before reading the count.
  co_await WaitUntil([self = Ref(this)] { return !self || self->m_CurrentAnimationEndCount >= 2; });
}

// ----- the popup -----

void BaseLevelUpPopup::OnCreated() {
  Super::OnCreated();
  m_AnimationEventer->SetOnAnimationEventAction({this, &BaseLevelUpPopup::OnAnimationCB});
  m_AnimationObject->SetActive(false);
}

void BaseLevelUpPopup::Show(const Args& values) {
  Super::Show(values);
  // This button's active state is also the answer to WillHidePopupByBackButtonManager, so hiding
  // it blocks both ways of closing.
  m_ScreenButtonObject->SetActive(false);
  m_LevelText->SetText(std::to_string(PlayerDataStore::PlayerData.PlayerLv));
  m_ChestTreasureBoxItem->Init();
  m_ChestTreasureBoxItem->SetTreasureChest(*Store().treasureChest);
  // A run cut short while the limits were counting leaves the animator disabled, so it is enabled
  // again for each showing. The object is activated last, when the texts and the chest are filled
  // in.
  m_Animator->SetEnabled(true);
  m_AnimationObject->SetActive(true);
}
void BaseLevelUpPopup::Hide(const Args& values) {
  m_AnimationObject->SetActive(false);
  ClearWealthItems();
  CompleteHideAnimation();
}

// The names must match those in the LevelUp clip of the scene data, where they stand at 0.1 and
// 0.3. A name known to neither side's branch is just logged.
void BaseLevelUpPopup::OnAnimationCB(const std::string& animationStr) {
  if (animationStr == "Show_TextLicense")
    ShowIncreaseWealthAnimation();
  else if (animationStr == "Show_TresureBoxOpen")
    ShowTresureBoxRewardItem();
  else
    LogWarning(animationStr + " is not define");
}

// Halting the clip at its first event holds back the chest event. If no limit has risen, the
// routine has nothing to wait for and lets the clip go on right away.
void BaseLevelUpPopup::ShowIncreaseWealthAnimation() {
  m_Animator->SetEnabled(false);  // until all of them have been shown
  m_IncreaseItemList.clear();
  for (auto type : {License::Gold, License::Ether, License::DungeonToken, License::Energy,
                    License::QuestSlot}) {
    const auto [before, after] =
        BaseLevelUpIncreaseLicenseLinker::ValuesOf(type, PlayerDataStore::PlayerData.PlayerLv);
    if (after > before) m_IncreaseItemList.push_back(type);
  }
  StartRoutine(ShowAnimation());
}

Ref<SceneObject> BaseLevelUpPopup::MakeRow() {
  return m_ListWealthRowItem.emplace_back(
      GameObjectPool::Pop(m_WealthItemRowPrefab, m_WealthItemRoot)->object());
}

Routine BaseLevelUpPopup::ShowAnimation() {
  auto row = MakeRow();
  int32_t column = 0;
  // The routine works on a copy, since it is suspended at each entry and the member list may be
  // refilled meanwhile. With two columns, three raised limits give a full row and a second row
  // with one entry.
  for (const auto types = m_IncreaseItemList; auto type : types) {
    // Testing before an entry is added, not after, avoids an empty row at the end when the count
    // fills the last row exactly.
    if (column == m_MaxWealthColumn) {
      row = MakeRow();
      column = 0;
    }
    ++column;
    auto item = GameObjectPool::Pop(m_WealthItemListPrefab, row);
    // Noted before the wait, so that a Hide in the middle of the count-up still returns this entry
    // to the pool.
    m_ListWealthItem.push_back(item->object());
    item->SetData(type);
    co_await item->Show();
  }
  m_Animator->SetEnabled(true);
}

// Entries go back before the rows that hold them. The exchange empties each list first, so a
// second call can't push the same object twice.
void BaseLevelUpPopup::ClearWealthItems() {
  for (auto* list : {&m_ListWealthItem, &m_ListWealthRowItem})
    for (auto& item : std::exchange(*list, {})) GameObjectPool::Push(item);
}

void BaseLevelUpPopup::ShowTresureBoxRewardItem() {
  const Action<> end(this, &BaseLevelUpPopup::OnChestOpened);
  m_ChestTreasureBoxItem->GetReward(end, end);  // refused, the chest is for the next time
}
void BaseLevelUpPopup::OnChestOpened() {
  m_ScreenButtonObject->SetActive(true);
  CompleteShowAnimation();
}

// ----- BaseExpToolTipLinker -----

bool BaseExpToolTipLinker::Init() {
  // Nothing remaining is taken as the last level: the tooltip hides itself and tells the caller so
  // by returning false. Otherwise it makes itself visible again.
  const int32_t remaining = Datatable::baseLevelRemainExp();
  object()->SetActive(remaining != 0);
  if (remaining == 0) return false;
  m_CurrentExpText->SetText(
      Datatable::GetUIText(UITextEnum::LOBBY_MAIN_CURRENT_EXP, Datatable::baseLevelExpCurrent()));
  m_RemainExpText->SetText(Datatable::GetUIText(UITextEnum::LOBBY_MAIN_REMAIN_EXP, remaining));
  return true;
}

}  // namespace Tarn
