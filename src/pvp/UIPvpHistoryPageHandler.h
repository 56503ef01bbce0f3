#pragma once
#include <vector>

#include "pvp/PvpHistoryListItem.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

// The battles that the player has fought, or that others have fought against the defence.
class UIPvpHistoryPageHandler : public Component {
  SCENE_CLASS(UIPvpHistoryPageHandler, Component)
 public:
  void InitUI(bool isAttackTab);
  void Clear();

 private:
  Ref<QXScrollRect> m_ScrollRect;
  Template<PvpHistoryListItem> m_PvpHistoryListItemPrefab;
  Ref<SceneObject> m_EmptyObject;
  Ref<QXText> m_TextEmpty;
  std::vector<Ref<PvpHistoryListItem>> m_ListItem;
};

}  // namespace Tarn
