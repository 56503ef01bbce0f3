/*
 * Fills the rows of the help: a topic keeps its id for the click action, a paragraph keeps its
 * table row.
 */
#include "shell/GameHelpListItem.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(GameHelpListItem, HANDLERS(OnClickBtnItem), IN(OnClickBtnItem, m_Title))
SCENE_DATA(GameHelpDetailListItem, FIELDS(m_TextDesc))

void GameHelpListItem::SetData(int32_t idHelpGroup, Action<int32_t> action) {
  m_IDHelpGroup = idHelpGroup;
  clickButtonAction = std::move(action);
  m_Title->SetText(Datatable::dtHelpGroup[idHelpGroup]->Title());
}

void GameHelpDetailListItem::SetData(Row<Datatable::HelpText> helpData) {
  m_HelpData = helpData;
  m_TextDesc->SetText(helpData->Text());
  // The text must be set first, as the height is measured from it.
  SetHeight(m_TextDesc->PreferredHeight());
}

}  // namespace Tarn
