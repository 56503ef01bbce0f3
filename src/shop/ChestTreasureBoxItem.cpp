/*
 * Shows a chest of a given grade, asks the server to open it and plays the opening.
 * SetTreasureChest arms it, and a touch or GetReward sends the request. Success leads to Open,
 * which disarms the chest, shows the rewards and runs the caller's action; a refusal leaves it
 * armed for another try.
 */
#include "shop/ChestTreasureBoxItem.h"

#include "account/AccountDataStore.h"
#include "data/types/RewardTypeName.h"
#include "engine/SceneData.h"
#include "engine/Selectable.h"
#include "records/AccountRecords.h"
#include "records/TarnRewardData.h"
#include "server/QXRequest.h"
#include "server/ShopRequests.h"
#include "server/TarnHandler.h"
#include "shop/TreasureBoxRewardPanelLinker.h"
#include "ui/QXTween.h"

namespace Tarn {

SCENE_DATA(ChestTreasureBoxItem,
           FIELDS(m_BoxShadowImage, m_BoxImage, m_BoxOpenSpriteSet, m_RewardPositionObject),
           SET(m_RewardPositionObject, nullptr), BIND(m_BoxImage, OnClickBtn_Touch))

Ref<Sprite> ChestTreasureBoxItem::BoxSprite(SpriteType first) const {
  // Grades count from 1, so grade 3 takes the sprite two places after the first. The SpriteType
  // values of a kind must therefore follow each other by grade.
  return m_BoxOpenSpriteSet->GetSprite(To<SpriteType>(ToInt(first) + m_iGrade - 1));
}

void ChestTreasureBoxItem::SetTreasureChest(const TarnTreasureChestData& data) {
  m_bIsEnable = true;
  m_iGrade = data.grade;
  Update_();
}
void ChestTreasureBoxItem::Update_() {
  m_BoxImage->SetSprite(BoxSprite(SpriteType::IconTreasureBox_0));
  m_BoxShadowImage->SetSprite(BoxSprite(SpriteType::IconTreasureBox_Shadow_0));
  m_BoxImage->object()->Get<Selectable>()->SetEnabled(true);
  object()->SetActive(true);
}

// Both actions are stored before the touch is imitated, as the answer uses them. On a chest that
// is not armed neither of them runs.
void ChestTreasureBoxItem::GetReward(Action<> cb, Action<> onRefused) {
  m_RewardEndCB = std::move(cb);
  m_RefusedCB = std::move(onRefused);
  OnClickBtn_Touch();
}
void ChestTreasureBoxItem::OnClickBtn_Touch() {
  if (!m_bIsEnable) return;
  TarnHandler::doTakeMasterLevelUpTreasureChest()
      ->SetSuccessAction({this, &ChestTreasureBoxItem::Open})
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        TarnHandler::DefaultRequestFailure(error);
        m_RefusedCB();
      }));
}

void ChestTreasureBoxItem::Open() {
  m_bIsEnable = false;
  m_BoxImage->object()->Get<Selectable>()->SetEnabled(false);
  OpenBoxAnimation();
  PlayRewardAnimation();
  SetOpenTreasureBoxSprite();
  m_RewardEndCB();
}
void ChestTreasureBoxItem::OpenBoxAnimation() { QXTween::DoBoxOpen(m_BoxImage->object(), {}); }
void ChestTreasureBoxItem::SetOpenTreasureBoxSprite() {
  m_BoxImage->SetSprite(BoxSprite(SpriteType::IconTreasureBox_Open_0));
}

void ChestTreasureBoxItem::PlayRewardAnimation() {
  const auto banners = TreasureBoxRewardPanelLinker::inst();
  // Without the banner panel the rewards are not shown, but Open still finishes and runs the
  // caller's action.
  if (!banners) return;
  auto rewards = AccountDataStore::instance()->GetRewardDataList();
  // Heroes get no banner here. The list is a local copy, so the account's own list keeps them.
  std::erase_if(rewards, [](auto& reward) { return reward->type == RewardTypeName::Hero; });
  const auto from = m_RewardPositionObject ? m_RewardPositionObject : Ref(m_BoxImage->object());
  banners->Show({m_iGrade, from->position(), std::move(rewards)});
}

}  // namespace Tarn
