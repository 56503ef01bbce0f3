/*
 * Shows one chest of the world boss and passes on a touch while it can be claimed. SetData()
 * derives the state from the user record and stores it for OnClickItem(), so it has to be called
 * again after a claim. Both setters return the item for chaining.
 */
#include "pvp/WorldBossBaseRewardItem.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "records/TarnUserData.h"
#include "ui/QXButton.h"
#include "ui/QXText.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(WorldBossBaseRewardItem,
           FIELDS(m_GrayScaleGroup, m_CountText, m_EnableReceiveObject, m_AlreadyReceiveObject),
           ON(m_GrayScaleGroup, self), HANDLERS(OnClickItem), UNDER(OnClickItem, *),
           SET(self.rect, "topleft 200x200"), HEADING(m_CountText, WORLD_BOSS_BASE_REWARD),
           LABEL(m_EnableReceiveObject, PURCHASE_RECEIVE_REWARD),
           LABEL(m_AlreadyReceiveObject, PURCHASE_RECEIVE_COMPLETE))

Ref<WorldBossBaseRewardItem> WorldBossBaseRewardItem::SetData(int32_t grade, int32_t targetCount) {
  const auto& user = *AccountDataStore::instance()->user;
  m_Grade = grade;
  m_IsAlreadyReceive = user.WorldBossAlreadyReceive(grade);
  m_IsEnableReceive = user.WorldBossEnableReceive(targetCount);
  // A chest is ready when the target is reached and the reward not yet taken. One that was taken
  // turns grey like one out of reach, but also shows the received label.
  const bool isReady = m_IsEnableReceive && !m_IsAlreadyReceive;
  m_GrayScaleGroup->SetActive(!isReady);
  const auto button = object()->GetInChildren<QXButton>();
  button->SetInteractable(isReady);
  button->object()->SetTag(isReady ? "Expected" : "");
  m_EnableReceiveObject->SetActive(isReady);
  m_AlreadyReceiveObject->SetActive(m_IsAlreadyReceive);
  m_CountText->SetText(
      Datatable::GetUIText(UITextEnum::WORLD_BOSS_BASE_REWARD_COUNT_FORMAT, targetCount));
  return this;
}
Ref<WorldBossBaseRewardItem> WorldBossBaseRewardItem::SetOnClickItem(Action<int32_t> onClickItem) {
  m_OnClickItem = std::move(onClickItem);
  return this;
}
void WorldBossBaseRewardItem::OnClickItem() {
  // Tests the stored state again, so a call that doesn't come through the button can't claim a
  // chest that isn't ready.
  if (m_IsEnableReceive && !m_IsAlreadyReceive) m_OnClickItem(m_Grade);
}

}  // namespace Tarn
