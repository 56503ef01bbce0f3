/*
 * Shows one achievement with its stars, next reward and lock, and plays the claim of a step.
 * SetData ties a reused row to an id, and UpdateUI then reads the state afresh from the tables and
 * the account store. A click only passes the id to the owner's action; the owner later calls
 * DoReceiveStart and, after a pause, DoReceiveEnd. UpdateUI leaves the stars and the scale of the
 * amount alone, so it may run between those two without disturbing them.
 */
#include "social/AchievementListItem.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/types/SpecialItemID.h"
#include "data/world/AchievementLookup.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "shop/RewardBoxManager.h"
#include "ui/QXTween.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(AchievementListItem,
           FIELDS(m_ImageBG, m_TextName, m_UnLockObject, m_LockObject, m_IconSpriteSet,
                  m_HeroSkillListSpriteSet),
           IN(m_UnLockObject, m_TextDesc, m_ImageStar1, m_ImageStar2, m_ImageStar3, m_CostLinker,
              m_RewardPos, m_ReceiveEffect, m_BtnReward, m_ClearFlag),
           IN(m_LockObject, m_TextLockMessage), ON(m_RewardPos, m_CostLinker),
           SET(self.rect, "topleft 600x100"), BIND(m_BtnReward, OnClickButtonComplete),
           WITH(m_BtnReward, MaxResourceObserver), CHILD(m_LockObject / Lock),
           LABEL(m_CostLinker, COMMON_REWARD_FORMAT_DEFAULT), LABEL(m_BtnReward, QUEST_GETREWARD),
           EXPECTED(m_BtnReward))

void AchievementListItem::SetData(int32_t id, Action<int32_t> action) {
  // An unknown id leaves the row as it was, its former id and action included.
  if (!Datatable::dtAchievement.contains(id)) return;
  m_OnClickAction = std::move(action);
  m_AchievementID = id;
  m_ClearLevel = 0;
  // The row may have shown a claim whose end never came.
  KillTweens(Ref<SceneObject>(m_CostLinker->object()));
  m_CostLinker->object()->SetLocalScale(Vector3(1));
  // UpdateUI has to come first: it sets m_ClearLevel, from which the stars are lit.
  UpdateUI();
  InitRewardImage();
}

void AchievementListItem::UpdateUI() {
  const auto row = Datatable::dtAchievement[m_AchievementID];
  m_TextName->SetText(row->Name());
  m_TextDesc->SetText(DatatableExtensions::GetAchievementProgressDesc(row));
  m_ClearFlag->SetActive(false);
  m_ClearLevel = Store().GetAchievementClearLevel(m_AchievementID);
  // The clear level counts the steps already claimed, so it also points to the next reward. At
  // level 1 the first step is done and RewardItemVal_1 is shown. At level 3 the amount is hidden
  // further down.
  m_RewardVal = m_ClearLevel == 2   ? row->RewardItemVal_2
                : m_ClearLevel == 1 ? row->RewardItemVal_1
                                    : row->RewardItemVal_0;
  m_CostLinker->SetText(Util::ConvertToPriceMark(m_RewardVal), false);

  constexpr struct {
    int32_t idItem;
    SpriteType icon;
    ColorType color;
  } kRewards[] = {{SpecialItemID::Ether, SpriteType::Icon_Ether, ColorType::Ether},
                  {SpecialItemID::Cash, SpriteType::Icon_Cash, ColorType::Cash},
                  {SpecialItemID::Gold, SpriteType::Icon_Gold, ColorType::Gold}};
  for (const auto& reward : kRewards) {
    if (reward.idItem != row->RewardItemID) continue;
    m_IDReward = reward.idItem;
    m_CostLinker->SetSpriteType(reward.icon);
    m_CostLinker->SetTextColorType(reward.color);
  }

  const bool isLocked = Datatable::IsAchievementLocked(m_AchievementID);
  // Three steps make an achievement, so level 3 means that nothing is left to claim. A locked row
  // counts neither as done nor as claimable, whatever its progress.
  const bool isDone = !isLocked && m_ClearLevel > 2;
  m_RewardAvailable = !isLocked && Store().IsAchievementClear(m_AchievementID);
  m_BtnReward->object()->SetActive(m_RewardAvailable);
  m_LockObject->SetActive(isLocked);
  m_UnLockObject->SetActive(!isLocked);
  if (isLocked) {
    // The lock message names the achievement that has to come first, or has an empty name if the
    // table lacks that row.
    const auto other = Datatable::dtAchievement[row->AchievementIDForUnlock];
    m_TextLockMessage->SetText(Datatable::GetUIText(UITextEnum::COMMON_ACHIEVEMENT_LOCK_MESSAGE,
                                                    other ? other->Name() : ""));
  }
  m_ClearFlag->SetActive(isDone);
  m_CostLinker->object()->SetActive(!isDone);
  m_ImageBG->SetSprite(m_HeroSkillListSpriteSet->GetSprite(
      isDone ? SpriteType::Hero_SkillListItem_BG_1 : SpriteType::Hero_SkillListItem_BG_0));
  m_ReceiveEffect->Stop();
}

void AchievementListItem::SetStar(const Ref<QXImage>& star, bool isLit) {
  star->SetSprite(m_IconSpriteSet->GetSprite(isLit ? SpriteType::Icon_FeverStar_Large
                                                   : SpriteType::Icon_FeverStar_Disable));
}
void AchievementListItem::InitRewardImage() {
  // Stars light up from the left, one for each claimed step: level 2 lights the first two.
  SetStar(m_ImageStar1, m_ClearLevel >= 1);
  SetStar(m_ImageStar2, m_ClearLevel >= 2);
  SetStar(m_ImageStar3, m_ClearLevel >= 3);
}

void AchievementListItem::OnClickButtonComplete() {
  // The store is asked again, since m_RewardAvailable is only as fresh as the last UpdateUI.
  if (Store().IsAchievementClear(m_AchievementID)) m_OnClickAction(m_AchievementID);
}

// What was just received is still on the row.
void AchievementListItem::DoReceiveStart() {
  m_BtnReward->object()->SetActive(false);
  // Read from the store because m_ClearLevel can still be the level before the claim. After the
  // second step it is 2, and the second star lights up.
  const int32_t level = Store().GetAchievementClearLevel(m_AchievementID);
  if (level >= 1 && level <= 3) {
    const auto& star = level == 3 ? m_ImageStar3 : level == 2 ? m_ImageStar2 : m_ImageStar1;
    SetStar(star, true);
    QXTween::DOQXPunchScale(star->object(), Vector3(1.5f), 1);
  }
  m_ReceiveEffect->Play();
  // Flattened to no height, the amount can change to that of the next step unseen, until
  // DoReceiveEnd unfolds it.
  m_CostLinker->object()->SetLocalScale({1, 0, 1});
  if (auto boxes = RewardBoxManager::Inst())
    boxes->OpenTreasureNormal(m_IDReward, m_RewardVal, m_RewardPos->position());
}
void AchievementListItem::DoReceiveEnd() {
  // The texts are renewed before the scaling, so that the amount unfolding is already the next
  // one.
  UpdateUI();
  ScaleTo(m_CostLinker->object(), Goal::Y(1), 1);
}

}  // namespace Tarn
