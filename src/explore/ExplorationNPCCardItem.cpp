/*
 * Turns the data of one card into somebody to visit: the base class takes the data first, and
 * face, name, background and title are then read back from m_epData.
 */
#include "explore/ExplorationNPCCardItem.h"

#include "data/character/CharacterTables.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "records/TarnEPData.h"
#include "shell/AssetBundleManager.h"
#include "ui/InfoTooltipComponentItem.h"

namespace Tarn {

SCENE_DATA(ExplorationNPCCardItem,
           FIELDS(m_backgroundImage, m_npcFaceImage, m_frameImage, m_TitleText),
           EXPLAINED_AS(self, "Somebody who trades with you and makes things for you."))

void ExplorationNPCCardItem::SetData(Rec<TarnEPData> epData) {
  Super::SetData(std::move(epData));
  // Data of another category leaves the pictures as they were.
  if (m_epData->category != EP_CATEGORY::NPC) return;
  m_npcFaceImage->SetSprite(AssetBundleManager::GetFaceSprite(m_epData->faceImage()));
  SetCaption(*m_npcFaceImage, m_epData->nickname());
  m_backgroundImage->SetSprite(CardSprite(SpriteType::CardBackground_Merchant));
  // An id without a row gives an empty title.
  const auto npc = Datatable::dtNPCData[m_epData->value];
  m_TitleText->SetText(npc ? npc->Title() : "");
}

}  // namespace Tarn
