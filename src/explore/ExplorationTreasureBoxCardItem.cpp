/*
 * Draws a treasure box card and plays its opening. SetData stops whatever an earlier opening left
 * running and draws the card anew; the box and its shadow are drawn for normal treasure alone,
 * while background, frame and backlight are set for other categories too. PlayReleaseAnimation
 * greys the card, swaps in the open box from a callback and passes the rewards to the banners. It
 * does not change the event point, so the account data must come from elsewhere.
 */
#include "explore/ExplorationTreasureBoxCardItem.h"

#include <algorithm>

#include "data/GameRules.h"
#include "data/items/ItemLookup.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "records/TarnEPData.h"
#include "records/TarnRewardData.h"
#include "shop/TreasureBoxRewardPanelLinker.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXExtensions.h"
#include "ui/QXTween.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ExplorationTreasureBoxCardItem,
           FIELDS(m_backgroundImage, m_frameImage, m_backlightImage, m_shadowImage,
                  m_treasureBoxImage, m_TakenObject, m_OpenEffect),
           LABEL(m_TakenObject, "Taken"), OFF(m_TakenObject),
           EXPLAINED_AS(self, "Open it: what is inside is yours."))

static bool IsCoreSummon(int32_t idItem) {
  return Datatable::GetItemType(idItem) == ITEM_TYPE::CORE_SUMMON;
}

void ExplorationTreasureBoxCardItem::OnCreated() {
  Super::OnCreated();
  m_touchButton->SetIsChainTouch(true);
}

void ExplorationTreasureBoxCardItem::SetData(Rec<TarnEPData> epData) {
  Super::SetData(std::move(epData));
  // Stopped before the sprites are chosen, or a late callback could put the grey open box on the
  // new card. The effect comes after the tweens, because the callback of the opening starts it.
  EndPunch();
  KillTweens(m_treasureBoxImage->object(), true);  // an open box, which is redrawn below
  m_OpenEffect->Stop();

  const auto& ep = *m_epData;
  // Just a normal treasure box can look taken; in other categories a set clear flag changes
  // nothing here.
  const bool isBox = ep.category == EP_CATEGORY::TREASURE_NORMAL, isClear = isBox && ep.clear;
  const bool isFever = ep.isFever();
  m_TakenObject->SetActive(isClear);
  for (auto& image : {m_backgroundImage, m_frameImage, m_treasureBoxImage})
    QXExtensions::SetGrayScale(image, isClear);
  m_backgroundImage->SetSprite(
      CardSprite(isFever ? SpriteType::CardBackground_Fever : SpriteType::CardBackground_Normal));
  m_frameImage->SetSprite(
      CardSprite(isFever ? SpriteType::RankFrame_Fever : SpriteType::RankFrame_Item));
  // A box is lit until it is taken, another card unless it is a fever one.
  m_backlightImage->object()->SetActive(isBox ? !isClear : !isFever);
  if (!isBox) return;
  // Grades count from 1 and the sprites from 0, so grade 3 takes the sprite two after the first.
  const int32_t grade = ep.grade();
  m_shadowImage->SetSprite(CardSprite(SpriteType::IconTreasureBox_Shadow_0, grade - 1));
  m_treasureBoxImage->SetSprite(CardSprite(
      isClear ? SpriteType::IconTreasureBox_Open_0 : SpriteType::IconTreasureBox_0, grade - 1));
}

void ExplorationTreasureBoxCardItem::PlayReleaseAnimation(const std::vector<int32_t>& ids) {
  m_TakenObject->SetActive(true);
  PunchCard();
  QXTween::DOGrayScale(m_backgroundImage, 0.75);
  QXTween::DOGrayScale(m_frameImage, 0.75);
  // The open sprite and the effect wait for the callback, while the taken mark above shows at
  // once.
  QXTween::DoBoxOpen(m_treasureBoxImage->object(), Bound(this, [this] {
                       m_OpenEffect->Play();
                       SetOpenTreasureBoxSprite();
                     }));
  PlayRewardAnimation(ids);
}

void ExplorationTreasureBoxCardItem::PlayRewardAnimation(const std::vector<int32_t>& ids) {
  const auto isLeftOut = [&](int32_t id) { return std::ranges::find(ids, id) != ids.end(); };
  TreasureBoxRewardData data{m_epData->grade(), m_treasureBoxImage->object()->position(), {}};
  for (const auto& [id, entry] : m_epData->item) {
    // An item is left out by its own id, or as a core when the id for the core inventory is in the
    // list. That one id therefore drops all core entries and leaves the other items in.
    if (isLeftOut(id) || (IsCoreSummon(id) && isLeftOut(SpecialItemID::CoreInventory))) continue;
    data.rewards.push_back(
        Rec<TarnRewardData>::New(Util::GetRewardTypeNameByIDItem(id), id, entry->quantity));
  }
  if (auto banners = TreasureBoxRewardPanelLinker::inst()) banners->Show(data);
}

void ExplorationTreasureBoxCardItem::SetOpenTreasureBoxSprite() {
  m_treasureBoxImage->SetSprite(
      CardSprite(SpriteType::IconTreasureBox_Open_0, m_epData->grade() - 1));
  QXExtensions::SetGrayScale(m_treasureBoxImage, true);
}

int32_t ExplorationTreasureBoxCardItem::coreSummonCount() const {
  // Counts entries, not quantities: one core entry with a quantity of 5 counts as 1.
  return static_cast<int32_t>(std::ranges::count_if(
      m_epData->item, [](auto& entry) { return IsCoreSummon(entry.second->idItem); }));
}

}  // namespace Tarn
