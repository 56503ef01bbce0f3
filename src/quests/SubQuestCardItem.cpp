/*
 * Fills the cards that show one objective of a quest: a title, a count and, depending on the kind,
 * a picture coloured by rank. Each derived SetData calls the base version first, which writes the
 * texts and works out whether the objective is complete, and then adds its own images. The
 * completion effect stays off until SetEffect is called, so the owner can time it. Cards are
 * reused, so a SetData must also overwrite or clear what the previous quest left.
 */
#include "quests/SubQuestCardItem.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/items/ItemLookup.h"
#include "data/world/QuestLookup.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "quests/QuestObjectiveTexts.h"
#include "shell/AssetBundleManager.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(SubQuestCardItem,
           FIELDS(m_BackgroundImage, m_FrameImage, m_ObjectiveText, m_CountText, m_CompleteEffect,
                  m_ObjectiveSpriteSet),
           SET(self.rect, "topleft 200x280"))
SCENE_DATA(SubQuestETCCardItem, FIELDS(m_TypeIconImage))
SCENE_DATA(SubQuestItemCardItem, FIELDS(m_ItemIconImage))
SCENE_DATA(SubQuestStageCardItem, FIELDS(m_FaceImage, m_HeadIconImage, m_LevelText))

Util::QuestIconData SubQuestCardItem::IconOf(const Datatable::SubQuest& subQuest, int32_t index) {
  // The objective type belongs to the whole quest, while the target differs by index.
  return Util::GetQuestIconData(static_cast<QUEST_OBJECTIVE>(subQuest.ObjType),
                                Datatable::GetObjective(subQuest, index).target);
}

Ref<SubQuestCardItem> SubQuestCardItem::SetData(Row<Datatable::SubQuest> subQuest, int32_t index) {
  m_IDQuest = subQuest->ID;
  const auto type = static_cast<QUEST_OBJECTIVE>(subQuest->ObjType);
  const auto [target, number] = Datatable::GetObjective(*subQuest, index);
  SetCount(GetSubObjectiveString(type, target),
           Store().GetSubQuestProgressValue(m_IDQuest, index, type, target, number), number);
  return this;
}
Ref<SubQuestCardItem> SubQuestCardItem::SetData(Row<Datatable::DailyQuest> dailyQuest) {
  m_IDQuest = dailyQuest->ID;
  // A daily quest has a single objective here, hence no index and only ObjNumber_0.
  SetCount(GetDailyObjectiveString(*dailyQuest), Store().GetDailyQuestProgressValue(m_IDQuest),
           dailyQuest->ObjNumber_0);
  return this;
}

// Reaching the number is enough: 3 of 5 is incomplete, 5 of 5 and 7 of 5 are complete, and the
// last is shown uncapped as (7/5). The effect is switched off because a reused card may still have
// it on.
void SubQuestCardItem::SetCount(const std::string& title, int32_t progress, int32_t number) {
  m_ObjectiveText->SetText(title);
  m_CountText->SetText(ZU::Util::StringFormat("({0}/{1})", progress, number));
  m_IsComplete = progress >= number;
  m_CompleteEffect->object()->SetActive(false);
}
// Relies on the flag from the latest SetData, so it has to be called after it.
void SubQuestCardItem::SetEffect() { m_CompleteEffect->object()->SetActive(m_IsComplete); }

void SubQuestCardItem::SetRankColor(const Util::QuestIconData& icon) {
  const ColorType color = GetRankColor(icon);
  QXExtensions::SetGameColor(m_FrameImage, color);
  QXExtensions::SetGameColor(m_BackgroundImage, color);
}

// ----- its kinds -----

Ref<SubQuestCardItem> SubQuestETCCardItem::SetData(Row<Datatable::SubQuest> subQuest,
                                                   int32_t index) {
  Super::SetData(subQuest, index);
  const auto icon = IconOf(*subQuest, index);
  m_TypeIconImage->SetSprite(m_ObjectiveSpriteSet->GetSprite(icon.iconSpriteType));
  SetRankColor(icon);
  return this;
}
Ref<SubQuestCardItem> SubQuestETCCardItem::SetData(Row<Datatable::DailyQuest> dailyQuest) {
  Super::SetData(dailyQuest);
  // Daily objectives have their own enum and icon lookup, so IconOf cannot serve them.
  const auto icon = Util::GetDailyQuestIconData(
      static_cast<DAILY_QUEST_OBJECTIVE>(dailyQuest->ObjType), dailyQuest->ObjTarget);
  m_TypeIconImage->SetSprite(m_ObjectiveSpriteSet->GetSprite(icon.iconSpriteType));
  SetRankColor(icon);
  return this;
}

Ref<SubQuestCardItem> SubQuestItemCardItem::SetData(Row<Datatable::SubQuest> subQuest,
                                                    int32_t index) {
  Super::SetData(subQuest, index);
  // Only the frame takes the rank colour; the background is left as it is, unlike on the other
  // kinds.
  QXExtensions::SetGameColor(m_FrameImage, GetRankColor(IconOf(*subQuest, index)));
  m_ItemIconImage->AsyncLoadTexture(
      Datatable::GetItemIcon(Datatable::GetObjective(*subQuest, index).target));
  return this;
}

Ref<SubQuestCardItem> SubQuestStageCardItem::SetData(Row<Datatable::SubQuest> subQuest,
                                                     int32_t index) {
  Super::SetData(subQuest, index);
  const auto icon = IconOf(*subQuest, index);
  const auto character = Datatable::GetCharData(icon.objCharType, icon.objTarget);
  // With no character row the sprite is set to null, so the face of an earlier quest does not stay
  // on the card.
  m_FaceImage->SetSprite(character ? AssetBundleManager::GetFaceSprite(character->FaceImage)
                                   : nullptr);
  m_HeadIconImage->object()->SetActive(icon.isBoss);
  // Level 0 means there is none to show. The text is then emptied explicitly, again because of
  // reuse.
  if (icon.lv != 0)
    Util::SetCommonLevel(*m_LevelText, icon.lv, 35);
  else
    m_LevelText->SetText("");
  SetRankColor(icon);
  return this;
}

}  // namespace Tarn
