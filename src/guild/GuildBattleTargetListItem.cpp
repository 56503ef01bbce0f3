/*
 * Fills the row of one target guild from the store and plays its removal. The scroll rect may hand
 * out a used row again, so SetData first restores its look, and UpdateUI then adds the slot
 * numbers it lacks.
 */
#include "guild/GuildBattleTargetListItem.h"

#include "account/AccountDataStore.h"
#include "engine/Graphic.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/GuildBattleData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildBattleTargetListItem, FIELDS(m_AnimationRoot, m_CanvasGroup, m_AnimationItem),
           HANDLERS(OnClickItem), FIELDS(m_RemoveObject),
           IN(OnClickItem, m_SelectImage, m_GuildLevelText, m_GuildNameText, m_GuildTarnNumList),
           UNDER(m_AnimationRoot, *), SET(m_GuildTarnNumList, 1), BIND(m_RemoveObject, OnClickItem),
           LABEL(m_RemoveObject, "Strike off"), HEADING(m_GuildLevelText, COMMON_MASTER_LEVEL),
           HEADING(m_GuildTarnNumList[0].m_NumberText, "Tarns"), ON(m_CanvasGroup, m_AnimationRoot),
           ON(m_AnimationItem, self), SET(m_AnimationItem.m_PlayOnAwake, false),
           SET(m_AnimationItem.m_Animator.clips, {{"Remove", 0.4}}), OFF(m_SelectImage))

void GuildBattleTargetListItem::SetData(const std::string& idTargetGuild,
                                        Action<std::string> selectAction) {
  // The removal animation moves and fades the row, so a reused one would otherwise start out of
  // place or invisible.
  m_CanvasGroup->SetAlpha(1);
  m_AnimationRoot->SetLocalPosition(Vector3(0));
  SetSelect(false);
  m_IdTargetGuild = idTargetGuild;
  m_SelectAction = std::move(selectAction);
}

void GuildBattleTargetListItem::UpdateUI(bool isRemoveMode) {
  const auto target = AccountDataStore::instance()->guildBattleTargetDic.at(m_IdTargetGuild);
  m_GuildNameText->SetText(target->name);
  m_GuildLevelText->SetText(std::to_string(target->level));
  // The scene supplies one number, and the rest are made under the same parent: a guild with 5
  // slots adds 4. A reused row keeps the numbers it has, and the loop below passes the guild to
  // those above the total too.
  while (std::ssize(m_GuildTarnNumList) < target->totalSlotCount)
    Util::MakeListItem(TemplateOf<GuildTarnNumberListItem>(),
                       m_GuildTarnNumList[0]->object()->parent(), m_GuildTarnNumList);
  for (int32_t slot = 1; const auto& number : m_GuildTarnNumList)
    number->SetData(m_IdTargetGuild, slot++);
  m_RemoveObject->SetActive(isRemoveMode);
}

void GuildBattleTargetListItem::DoRemoveAnimation(Action<> onComplete) {
  m_AnimationItem->Play()->SetOnlyCompleteAction(std::move(onComplete));
}

}  // namespace Tarn
