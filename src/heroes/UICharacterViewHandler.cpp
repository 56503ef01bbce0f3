/*
 * Puts a character's name, level and model on the screen, or clears all three. SetData goes
 * through the Tarn table, and a character of another type gets an empty row there, which leads to
 * the reset.
 */
#include "heroes/UICharacterViewHandler.h"

#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(UICharacterViewHandler, FIELDS(m_CharacterDetailViewItem, m_NameText, m_LevelText))

void UICharacterViewHandler::SetData(CHARACTER_TYPE charType, int32_t idData, int32_t level) {
  const auto tarn =
      charType == CHARACTER_TYPE::TARN ? Datatable::dtTarnData[idData] : Row<Datatable::TarnData>();
  // idData finds the row, but the model goes by the CharID in that row.
  if (tarn)
    UpdateControls(tarn->CharID, level, 0, tarn->Name());
  else
    ResetControls();
}

void UICharacterViewHandler::UpdateControls(int32_t idCharData, int32_t level,
                                            int32_t /*limitBreak*/, const std::string& name) {
  m_NameText->SetText(name);
  m_LevelText->SetText(Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, level));
  m_CharacterDetailViewItem->Show(idCharData, false);
}

void UICharacterViewHandler::ResetControls() {
  m_LevelText->SetText("");
  m_NameText->SetText("");
  m_CharacterDetailViewItem->Hide();
}

}  // namespace Tarn
