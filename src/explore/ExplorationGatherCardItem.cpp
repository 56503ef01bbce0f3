/*
 * Draws a gathering card from its record in one of two states. An open card shows the time it
 * costs and the rewards it offers; a cleared one is grey, has no time, and shows the hero who is
 * still out for it.
 */
#include "explore/ExplorationGatherCardItem.h"

#include "account/AccountDataStore.h"
#include "data/GameTime.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "heroes/GameCharListItem.h"
#include "records/TarnEPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnRewardData.h"
#include "shell/AssetBundleManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ExplorationGatherCardItem,
           FIELDS(m_BackgroundImage, m_FaceImage, m_FrameImage, m_CostTimeText, m_ItemSlotItemList,
                  m_CharListPrefabGenerator, m_ClearImage, m_GrayScaleGroup),
           KIND(m_CharListPrefabGenerator.m_Prefab, GameCharListItem),
           SET(m_CharListPrefabGenerator.m_Prefab.m_TouchBtn, nullptr),
           SET(m_CharListPrefabGenerator.m_IsMakeOnAwake, false), ON(m_GrayScaleGroup, self),
           HEADING(m_CharListPrefabGenerator, GATHER_WORKING),
           EXPLAINED_AS(self, "Send a hero: he gathers this while the others fight on."))

void ExplorationGatherCardItem::SetData(Rec<TarnEPData> epData) {
  Super::SetData(std::move(epData));
  // The argument has been moved away by now, so everything below reads the stored record.
  const auto& ep = *m_epData;
  m_FaceImage->SetSprite(AssetBundleManager::GetFaceSprite(ep.faceImage()));
  SetCaption(*m_FaceImage, ep.nickname());
  m_FrameImage->SetSprite(CardSprite(SpriteType::RankFrame_Default, ep.grade()));
  m_BackgroundImage->SetSprite(CardSprite(SpriteType::RankBackground_Default, ep.grade()));
  m_ClearImage->object()->SetActive(ep.clear);
  // The hero is looked up only for a cleared card. If the account no longer has him, or he isn't
  // out any more, the place for him stays hidden.
  const auto hero = ep.clear ? AccountDataStore::instance()->heroes.Get(ep.idHero) : nullptr;
  const bool isOut = hero && hero->isGatherDispatch();
  m_CharListPrefabGenerator->object()->SetActive(isOut);
  if (isOut) m_CharListPrefabGenerator->Get<GameCharListItem>()->SetHeroData(hero);
  // An open card lists what its record offers, a cleared one what Rewards() returns.
  ShowRewards(m_ItemSlotItemList, ep.clear ? Rewards() : ep.rewards());
  m_GrayScaleGroup->SetActive(ep.clear);
  m_CostTimeText->SetText(ep.clear ? "" : Util::GetFormattedTime(ep.gatherCostTime(), 35));
}

}  // namespace Tarn
