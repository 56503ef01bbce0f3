/*
 * Fills one row of a quest list, either from a hero and a sub quest or from a daily quest. Both
 * overloads of SetData ask the account store for the quest's state, then go through the same
 * helpers for buttons, rewards, icon and lock. A hero's quest can be barred by the hero or by a
 * closed area, while a daily quest counts as fit. Clicks pass the quest's id to the owner's
 * actions, except on the lock, which shows a message itself. A row can be filled again, so the
 * helpers set both states of what they touch.
 */
#include "heroes/HeroQuestItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/types/Constant.h"
#include "data/world/AreaLookup.h"
#include "data/world/QuestLookup.h"
#include "data/world/QuestTables.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "quests/QuestObjectiveTexts.h"
#include "quests/SubQuestInfoPopup.h"
#include "records/TarnHeroData.h"
#include "shop/RewardSlotItem.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(HeroQuestItem,
           FIELDS(m_Sprites_Bg, m_Img_Bg, m_Text_QuestName, m_Obj_AreaTextBG, m_Obj_Condition,
                  m_RewardItems, m_Obj_Progress, m_Obj_Reward, m_Obj_GiveUp, m_Obj_Lock,
                  m_QuestSpriteSet),
           IN(m_Obj_AreaTextBG, m_Text_AreaName), IN(m_Obj_Condition, m_Text_Condition),
           SET(m_Sprites_Bg, {"Hero_SkillListItem_BG_0", "Hero_SkillListItem_BG_1"}),
           SET(m_RewardItems, 2), HANDLERS(OnClickImg_Icon),
           IN(OnClickImg_Icon, m_Img_RankBackground, m_Img_Face, m_RawImg_Icon, m_Img_IconFrame),
           BIND(m_Obj_Progress, OnClickBtn_Progress), BIND(m_Obj_Reward, OnClickBtn_Reward),
           WITH(m_Obj_Reward, MaxResourceObserver), BIND(m_Obj_GiveUp, OnClickBtn_GiveUp),
           BIND(m_Obj_Lock, OnClickBtn_Lock),
           LABEL(OnClickImg_Icon, BASE_NAVIGATION_BUTTON_TYPE_INFO),
           LABEL(m_Obj_GiveUp, QUEST_GIVEUP), LABEL(m_Obj_Lock, COMMON_LOCK),
           LABEL(m_Obj_Progress, QUEST_PROGRESS), LABEL(m_Obj_Reward, QUEST_GETREWARD),
           EXPECTED(m_Obj_Reward))

void HeroQuestItem::OnCreated() {
  // The scene's own colour has to be read before the first SetData, since both overloads repaint
  // this text.
  m_Col_AreaTextOrg = m_Text_AreaName->color();
  m_Btn_Progress = m_Obj_Progress->GetInChildren<QXButton>(true);
}

Ref<HeroQuestItem> HeroQuestItem::SetOnClickInfo(Action<int32_t> a) {
  m_OnClickInfo = std::move(a);
  return this;
}
Ref<HeroQuestItem> HeroQuestItem::SetOnClickGiveUp(Action<int32_t, Action<>> a) {
  m_OnClickGiveUp = std::move(a);
  return this;
}
Ref<HeroQuestItem> HeroQuestItem::SetOnClickAccept(Action<int32_t> a) {
  m_OnClickAccept = std::move(a);
  return this;
}
Ref<HeroQuestItem> HeroQuestItem::SetOnClickComplete(Action<int32_t> a) {
  m_OnClickComplete = std::move(a);
  return this;
}

// This is the unfiltered list: it can hold entries with id 0 and more rewards than the row has
// slots for.
std::vector<CheckedItem> HeroQuestItem::OnNeedCheckItems() {
  return SubQuestInfoPopup::RewardsOf(m_idQuest);
}
void HeroQuestItem::OnClickBtn_Lock() {
  AccountHooks::ShowMessage(Datatable::GetSubQuestNotFitMessage(m_idQuest));
}

// ----- a hero's quest -----

Ref<HeroQuestItem> HeroQuestItem::SetData(Rec<TarnHeroData> heroData,
                                          Row<Datatable::SubQuest> subQuest, bool isProgress,
                                          int32_t seq) {
  m_HeroData = std::move(heroData);
  m_SubQuest = subQuest;
  m_Seq = seq;
  m_idQuest = subQuest->ID;
  // Area 0 means that the quest belongs to no area. It counts as open, and the area label is
  // hidden below.
  const bool isAreaOpen = subQuest->Area == 0 || Store().IsExistAreaByArea(subQuest->Area);
  m_Text_QuestName->SetText(subQuest->Name());
  m_Text_AreaName->SetText(Datatable::GetAreaNumberNameByArea(subQuest->Area));
  m_Text_AreaName->SetColor(m_Col_AreaTextOrg);
  if (!isAreaOpen) QXExtensions::SetGameColor(m_Text_AreaName, ColorType::Warning);
  m_Obj_AreaTextBG->SetActive(subQuest->Area != 0);

  // One that runs goes on whatever the hero lacks.
  const bool isGrown = !m_HeroData->isLocked && m_HeroData->level >= subQuest->HeroLv;
  const bool isEvolved = m_HeroData->evo >= subQuest->HeroEvo;
  const bool isFit = isProgress || (isGrown && isAreaOpen && isEvolved);
  // The reason covers the hero's shortcomings. If just the area is closed, this text stays empty
  // and the warning colour on the area's name tells the player instead.
  m_Text_Condition->SetText(isGrown && isEvolved ? ""
                                                 : Datatable::GetSubQuestNotFitReason(m_idQuest));
  SetButtonsUI(Store().IsCompleteSubQuest(m_idQuest), isProgress, isFit);
  SetRewardItems();
  SetIcon(Util::GetQuestIconData(static_cast<QUEST_OBJECTIVE>(subQuest->ObjType),
                                 subQuest->ObjTarget_0),
          isFit);
  SetLock(!isFit);
  // The marker is offset by the row's place, so seq 2 gives the base value plus 2 and rows with
  // different places can be told apart.
  m_Btn_Progress->SetMarker(Constant::Marker_Hero_Quest_Progress + seq);
  return this;
}

// ----- a quest of the day -----

Ref<HeroQuestItem> HeroQuestItem::SetData(Row<Datatable::DailyQuest> dailyQuest) {
  m_idQuest = dailyQuest->ID;
  const auto searchType = static_cast<SEARCH_TYPE>(dailyQuest->SearchType);
  const std::string area = Datatable::GetDailyQuestSearchTypeName(searchType);
  m_Text_QuestName->SetText(dailyQuest->Name());
  m_Text_AreaName->SetText(area);
  m_Text_AreaName->SetColor(Datatable::GetDailyQuestSearchTypeColor(searchType));
  m_Obj_AreaTextBG->SetActive(!area.empty());
  m_Text_Condition->SetText("");
  SetButtonsUI(Store().IsCompleteDailyQuest(m_idQuest), Store().IsProgressDailyQuest(m_idQuest),
               true);
  SetRewardItems();
  SetIcon(Util::GetDailyQuestIconData(static_cast<DAILY_QUEST_OBJECTIVE>(dailyQuest->ObjType),
                                      dailyQuest->ObjTarget),
          true);
  SetLock(false);
  // A row that showed a hero's quest before would otherwise keep that quest's marker.
  m_Btn_Progress->RemoveAllMarkers();
  return this;
}

// ----- what both have -----

void HeroQuestItem::SetButtonsUI(bool isComplete, bool isProgress, bool isFit) {
  // A running quest shows give up until it is complete, then the reward button takes its place.
  // Progress needs a quest that is fit and not yet running.
  m_Obj_Reward->SetActive(isComplete);
  m_Obj_Progress->SetActive(isFit && !isProgress);
  m_Obj_GiveUp->SetActive(isProgress && !isComplete);
}

void HeroQuestItem::SetLock(bool isLocked) {
  m_Img_Bg->SetSprite(m_Sprites_Bg.at(isLocked ? 1 : 0));
  m_Obj_Lock->SetActive(isLocked);
}

// From the right.
void HeroQuestItem::SetRewardItems() {
  auto rewards = SubQuestInfoPopup::RewardsOf(m_idQuest);
  // Unused reward columns have id 0. They go first, or they would take up slots and leave gaps.
  std::erase_if(rewards, [](const CheckedItem& reward) { return reward.idItem == 0; });
  // Counts the hidden slots on the left. With 2 slots and 1 reward it is 1, so slot 0 is hidden
  // and slot 1 shows rewards[0]. With 3 rewards the min caps the count at 2, which keeps the
  // unsigned subtraction from wrapping, and the third is not shown.
  const size_t empty = m_RewardItems.size() - std::min(rewards.size(), m_RewardItems.size());
  for (size_t i = 0; i < m_RewardItems.size(); ++i) {
    m_RewardItems[i]->object()->SetActive(i >= empty);
    if (i >= empty)
      m_RewardItems[i]->SetData(rewards[i - empty].idItem, rewards[i - empty].count, false, true);
  }
}

void HeroQuestItem::SetIcon(const Util::QuestIconData& icon, bool isFit) {
  ShowQuestIcon(icon, m_Img_RankBackground, m_Img_Face, m_RawImg_Icon, m_QuestSpriteSet);
  for (auto& image : {m_Img_RankBackground, m_Img_IconFrame}) {
    // White goes on first, so that an unfit row does not keep the rank colour from an earlier
    // fill.
    image->SetColor(Color(1));
    if (isFit) QXExtensions::SetGameColor(image, GetRankColor(icon));
  }
  QXExtensions::SetGrayScale(m_Img_Face, !isFit);
  QXExtensions::SetGrayScale(m_RawImg_Icon, !isFit);
  QXExtensions::SetGrayScale(m_Img_IconFrame, !isFit);
}

}  // namespace Tarn
