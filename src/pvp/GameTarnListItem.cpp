#include "pvp/GameTarnListItem.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/character/CharacterLookup.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/TarnTowerData.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

SCENE_DATA(GameTarnListItem, FIELDS(m_FaceRawImage, m_CoverObject, m_TextLevel, m_GrayScaleGroup),
           ON(m_GrayScaleGroup, self), SET(self.rect, "topleft 140x170"))
SCENE_DATA(GameTowerListItem, FIELDS(m_FaceRawImage, m_CoverObject, m_TextLevel),
           OFF(m_CoverObject), SET(self.rect, "topleft 140x170"))

static std::string LevelText(int32_t level) {
  return Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, level);
}

void GameTarnListItem::SetData(int32_t level, const std::string& faceImage) {
  if (m_FaceRawImage)
    Util::SetFaceSprite(*m_FaceRawImage, AssetBundleManager::GetFaceSprite(faceImage));
  m_TextLevel->SetText(LevelText(level));
  m_CoverObject->SetActive(false);
}

void GameTowerListItem::SetData(int32_t idTower) {
  const auto tower = AccountDataStore::instance()->towers.at(idTower);
  Fill(tower->faceImage(), tower->level);
  m_CoverObject->SetActive(false);
}
void GameTowerListItem::SetData(int32_t idDTTower, int32_t level) {
  if (const auto row = Datatable::dtTowerData[idDTTower])
    Fill(Datatable::GetCharFaceImage(row->CharID), level);
}
void GameTowerListItem::Fill(const std::string& faceImage, int32_t level) {
  if (m_FaceRawImage)
    Util::SetFaceSprite(*m_FaceRawImage, AssetBundleManager::GetFaceSprite(faceImage));
  m_TextLevel->SetText(LevelText(level));
}

}  // namespace Tarn
