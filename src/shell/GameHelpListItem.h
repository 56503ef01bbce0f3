#pragma once
#include "data/HelpTables.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"

namespace Tarn {

// A topic of the help.
class GameHelpListItem : public QXScrollRectItem {
  SCENE_CLASS(GameHelpListItem, QXScrollRectItem)
 public:
  void SetData(int32_t idHelpGroup, Action<int32_t> action);
  void OnClickBtnItem() { clickButtonAction(m_IDHelpGroup); }

 private:
  Ref<QXText> m_Title;
  Action<int32_t> clickButtonAction;
  int32_t m_IDHelpGroup = 0;
};

// A paragraph of a topic, as high as its text.
class GameHelpDetailListItem : public QXScrollRectItem {
  SCENE_CLASS(GameHelpDetailListItem, QXScrollRectItem)
 public:
  void SetData(Row<Datatable::HelpText> helpData);
  Row<Datatable::HelpText> HelpData() const { return m_HelpData; }

 private:
  Ref<QXText> m_TextDesc;
  Row<Datatable::HelpText> m_HelpData;
};

}  // namespace Tarn
