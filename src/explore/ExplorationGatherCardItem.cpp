#include "explore/ExplorationGatherCardItem.h"

#include "engine/SceneData.h"
#include "framework/GameTime.h"
#include "records/TarnEPData.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

SCENE_DATA(ExplorationGatherCardItem,
           FIELDS(m_BackgroundImage, m_FaceImage, m_FrameImage, m_CostTimeText, m_ClearImage,
                  m_GrayScaleGroup),
           ON(m_GrayScaleGroup, self))

void ExplorationGatherCardItem::SetData(Rec<TarnEPData> epData) {
  Super::SetData(std::move(epData));
  const auto& ep = *m_epData;
  m_FaceImage->SetSprite(AssetBundleManager::GetFaceSprite(ep.faceImage()));
  m_FrameImage->SetSprite(CardSprite(SpriteType::RankFrame_Default, ep.grade()));
  m_BackgroundImage->SetSprite(CardSprite(SpriteType::RankBackground_Default, ep.grade()));
  m_ClearImage->object()->SetActive(ep.clear);
  m_GrayScaleGroup->SetActive(ep.clear);
  m_CostTimeText->SetText(ep.clear ? "" : Util::GetFormattedTime(ep.gatherCostTime(), 35));
}

}  // namespace Tarn
