#pragma once
#include <vector>

#include "guild/GuildFormEditTarnListItem.h"
#include "ui/QXEffectItem.h"
#include "ui/QXScrollRectItem.h"

namespace Tarn {

class GameFormEditPlusListItem;

// A slot of the own battle tower: who defends it with what, an empty place, or one that a higher
// tower opens.
class GuildBattleTarnSlotListItem : public QXScrollRectItem {
  SCENE_CLASS(GuildBattleTarnSlotListItem, QXScrollRectItem)
 public:
  void SetData(int32_t index, Action<int32_t> selectAction, Action<int32_t> removeAction);
  void UpdateUI(bool isModifyMode);
  void SetSelect(bool isSelect, bool isRemoveMode);
  void ShowChangeAnimation() { m_ChangeAnimationItem->Play(); }
  void OnClickSelectSlot() { m_SelectAction(m_Index); }
  void OnClickBtnRemove() { m_RemoveAction(m_Index); }

 private:
  void ShowUnlockLevel();
  void ShowTarn(const TarnSlot& slot, bool isModifyMode);

  Ref<SceneObject> m_LockObject, m_ActiveObject, m_TarnEmptyObject, m_TarnActiveObject;
  Ref<SceneObject> m_SelectObject, m_RemoveBtnObject;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Ref<GuildFormEditTarnListItem> m_TarnListItem;
  std::vector<Ref<GameFormEditPlusListItem>> m_GameFormEditPlusItems;  // by socket
  Ref<QXAnimationItem> m_ChangeAnimationItem;
  Ref<QXText> m_EmptyNumberText, m_LockNumberText, m_LockInfoText, m_AuthorityText, m_NicknameText;
  int32_t m_Index = 0;  // from 1
  Action<int32_t> m_SelectAction, m_RemoveAction;
};

}  // namespace Tarn
