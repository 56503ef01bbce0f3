/*
 * Fills small cells with a face, a caption and a level. Both kinds of cell share the helpers for
 * the face and the level text, and a tower of the account is first resolved to its table id and
 * level, then drawn by the overload that reads the table.
 */
#include "pvp/GameTarnListItem.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/character/CharacterLookup.h"
#include "engine/Caption.h"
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

static void ShowFace(const Ref<QXRawImage>& image, const std::string& face,
                     const std::string& name) {
  // A cell without an image gets neither face nor caption, but its level text is still set by the
  // caller.
  if (!image) return;
  Util::SetFaceSprite(*image, AssetBundleManager::GetFaceSprite(face));
  SetCaption(*image, name);
}

void GameTarnListItem::SetData(int32_t idTarn, int32_t level) {
  ShowFace(m_FaceRawImage, Datatable::GetTarnFaceImage(idTarn), Datatable::GetTarnName(idTarn));
  m_TextLevel->SetText(LevelText(level));
  m_CoverObject->SetActive(false);
}

void GameTowerListItem::SetData(int32_t idTower) {
  // The argument is the key among the account's towers; tower->idTower is the id that the other
  // overload looks up in the table.
  const auto tower = AccountDataStore::instance()->towers.at(idTower);
  SetData(tower->idTower, tower->level);
  // Runs even if the table had no row and the overload returned early.
  m_CoverObject->SetActive(false);
}
void GameTowerListItem::SetData(int32_t idDTTower, int32_t level) {
  const auto row = Datatable::dtTowerData[idDTTower];
  if (!row) return;
  ShowFace(m_FaceRawImage, Datatable::GetCharFaceImage(row->CharID), row->Name());
  m_TextLevel->SetText(LevelText(level));
}

}  // namespace Tarn
