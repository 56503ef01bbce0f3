/*
 * Fills one map slot with a target's name, stars, rewards and progress. Both SetData overloads
 * take the same path: SetStage for the common part, then the status, the rewards and the label,
 * and UpdateStatus last to turn the status into visible objects. They differ in their source,
 * which is the main quest tables and logs or the dungeon's floor data. The boss slot runs the same
 * path first and then puts its faces and label on top.
 */
#include "quests/TargetProgressSlotItem.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "data/world/DungeonTables.h"
#include "data/world/QuestTables.h"
#include "data/world/StageLookup.h"
#include "engine/SceneData.h"
#include "explore/ExplorationCardItem.h"
#include "framework/StringFormat.h"
#include "records/TarnAreaData.h"
#include "shell/AssetBundleManager.h"
#include "shop/RewardSlotItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(TargetProgressSlotItem,
           FIELDS(m_ScaleRoot, m_DescText, m_NameText, m_StarImages, m_NotClearObject,
                  m_ClearObject, m_CurrStageObject, m_SelectObject, m_RewardAnimationObject,
                  m_IconSpriteSet),
           IN(m_ScaleRoot, OnClickSlot), IN(m_RewardAnimationObject, m_RewardSlotGenerators),
           SET(m_RewardSlotGenerators, 4), SET(m_RewardSlotGenerators.m_Prefab, "RewardSlotItem"),
           UNDER(OnClickSlot, *), LABEL(m_CurrStageObject, POPUP_TARGET_DETAIL_INFO_NEXT_TARGET),
           SET(self.rect, "center 140x140"))
SCENE_DATA(TargetProgressBossSlotItem, FIELD_AS(m_BossBackgrounds, m_BossFaceImages),
           SET(m_BossBackgrounds, 2))

void TargetProgressSlotItem::SetStage(int32_t idSearch, int32_t idStage, Vector3 scale) {
  // Kept for the tap, for the tooltip and for the owner, which finds the selected slot by its
  // stage ID.
  m_IDSearch = idSearch, m_IDStage = idStage;
  m_ScaleRoot->SetLocalScale(scale);
  m_NameText->SetText(Datatable::GetStageEnemyName(idStage));
  const int32_t stars = Store().GetStageStar(idSearch, idStage);
  int32_t i = 0;
  // Each image is set either way, so a slot reused from the pool shows no stars of its last
  // target. With two stars, i is 0 and 1 for the lit images and 2 for the first disabled one.
  for (auto& star : m_StarImages)
    star->SetSprite(m_IconSpriteSet->GetSprite(i++ < stars ? SpriteType::Icon_FeverStar_Small
                                                           : SpriteType::Icon_FeverStar_Disable));
}

void TargetProgressSlotItem::SetRewards(const std::vector<Reward>& rewards) {
  size_t used = 0;
  for (const auto& [idItem, count] : rewards) {
    // An entry without an item is skipped without using up a generator, and entries beyond the
    // last generator are dropped. Items 0, 101, 0 and 102 thus fill generators 0 and 1.
    if (idItem < 1 || used >= m_RewardSlotGenerators.size()) continue;
    auto& generator = m_RewardSlotGenerators[used++];
    generator->object()->SetActive(true);
    generator->Get<RewardSlotItem>()->SetData(idItem, count, false, true);
  }
  // Carries on from where the filling stopped, hiding what an earlier target may have left on. In
  // the example above, these are generators 2 and 3.
  for (; used < m_RewardSlotGenerators.size(); ++used)
    m_RewardSlotGenerators[used]->object()->SetActive(false);
}

void TargetProgressSlotItem::SetData(const MainQuestStageData& stage, int32_t idSearch,
                                     int32_t index, Vector3 scale) {
  SetStage(idSearch, stage.idStage, scale);
  // The log is asked first, so a quest that is already logged counts as cleared even while it is
  // still the current one.
  m_Status = Store().mainQuestLogs.contains(stage.idMainQuest) ? TargetProgressStatus::Clear
             : Store().GetCurrentAreaMainQuest() == stage.idMainQuest
                 ? TargetProgressStatus::CurrStage
                 : TargetProgressStatus::NotClear;
  const auto quest = Datatable::dtMainQuest[stage.idMainQuest];
  SetRewards({{quest->RewardItemID_0, quest->RewardItemVal_0},
              {quest->RewardItemID_1, quest->RewardItemVal_1},
              {quest->RewardItemID_2, quest->RewardItemVal_2},
              {quest->RewardItemID_3, quest->RewardItemVal_3}});
  // The index starts at 0 and the label at 1: index 0 in area 3 reads "3-1".
  m_DescText->SetText(ZU::Util::StringFormat("{0}-{1}", Datatable::GetIDArea(idSearch), index + 1));
  UpdateStatus();
}

void TargetProgressSlotItem::SetData(Rec<TarnDungeonTargetData> target, int32_t idSearch,
                                     int32_t floor, Vector3 scale) {
  SetStage(idSearch, target->id, scale);
  // The floor that follows has its turn once this one's target is beaten.
  const auto area = Store().GetAreaData(idSearch);
  // With nowFloor 5 and nextFloor 6, floor 5 is the current one until its target is beaten, and
  // then floor 6 is.
  const int32_t next = area->isClearTarget() ? area->nextFloor : area->nowFloor;
  // A cleared target stays cleared even if its floor equals next.
  m_Status = target->clear == 1 ? TargetProgressStatus::Clear
             : next == floor    ? TargetProgressStatus::CurrStage
                                : TargetProgressStatus::NotClear;
  const auto row = Datatable::dtDungeonFloorData[Datatable::GetDungeonFloorDataID(idSearch, floor)];
  // A floor without a row passes an empty list, which hides all the generators.
  SetRewards(row ? std::vector<Reward>{{row->RewardItemID_0, row->RewardItemVal_0},
                                       {row->RewardItemID_1, row->RewardItemVal_1},
                                       {row->RewardItemID_2, row->RewardItemVal_2}}
                 : std::vector<Reward>());
  m_DescText->SetText(Datatable::GetUIText(UITextEnum::COMMON_DUNGEON_FLOOR_ONLY, floor));
  UpdateStatus();
}

std::string TargetProgressSlotItem::Explanation() const {
  return ExplainStage(m_IDSearch, m_IDStage);
}

void TargetProgressSlotItem::UpdateStatus() {
  const bool isNext = m_Status == TargetProgressStatus::CurrStage;
  m_NotClearObject->SetActive(m_Status == TargetProgressStatus::NotClear);
  m_ClearObject->SetActive(m_Status == TargetProgressStatus::Clear);
  m_CurrStageObject->SetActive(isNext);
  // Status alone never selects a slot, so filling it again or deselecting it also removes the
  // mark.
  m_SelectObject->SetActive(false);
  // Only the next target shows its rewards unasked; the others show them while they are selected.
  m_RewardAnimationObject->SetActive(isNext);
}
void TargetProgressSlotItem::SetSelect(bool value) {
  // Deselecting redraws from m_Status instead of hiding the rewards, because the next target has
  // to keep showing its own.
  if (!value) return UpdateStatus();
  m_SelectObject->SetActive(true);
  m_RewardAnimationObject->SetActive(true);
}

// ----- the boss -----

void TargetProgressBossSlotItem::SetData(const MainQuestStageData& stage, int32_t idSearch,
                                         int32_t index, Vector3 scale) {
  // Has to come first: SetBoss reads the stage ID stored there and replaces the label written
  // there.
  Super::SetData(stage, idSearch, index, scale);
  SetBoss();
}
void TargetProgressBossSlotItem::SetData(Rec<TarnDungeonTargetData> target, int32_t idSearch,
                                         int32_t floor, Vector3 scale) {
  Super::SetData(target, idSearch, floor, scale);
  SetBoss();
}
void TargetProgressBossSlotItem::SetBoss() {
  const auto face = AssetBundleManager::GetFaceSprite(Datatable::GetStageEnemyFaceImage(idStage()));
  for (auto& image : m_BossFaceImages) image->SetSprite(face);
  // Takes the place of the area number or floor that the base class has just set.
  m_DescText->SetText(Datatable::GetUIText(UITextEnum::COMMON_BOSS));
}

}  // namespace Tarn
