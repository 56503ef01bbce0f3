#pragma once
#include <string>
#include <vector>

#include "data/types/ItemTypes.h"
#include "data/types/UITextEnum.h"
#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

class SelectSummonListItem;

// A ticket that came by mail: the player chooses a hero, a core or an item.
//   {int32_t idItem, std::string idPost}
class SelectSummonPopup : public PopupUI {
  SCENE_CLASS(SelectSummonPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  Ref<SelectSummonPopup> SetOnSummon(Action<> onSummon);  // when the choice was handed out

  void ShowPopup(int32_t idItem, const std::string& idPost);
  void OnClickGetButton();
  void OnClickCloseButton() { HideNoArgument(); }

 private:
  void ShowSelect(int32_t idSelect);
  void MakeScrollView();
  int32_t RoleOf(int32_t id) const;
  void AddRow(int32_t id);
  void OnClickTabButton(int32_t index);
  void OnClickItem(Ref<SelectSummonListItem> item);
  void ClearSelectItem();
  UITextEnum Title() const;
  void ShowReward();

  Ref<QXText> m_TitleText, m_CautionText;
  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<QXScrollRect> m_ScrollRect;
  Template<SelectSummonListItem> m_ListItemPrefab;
  Ref<QXGrayScaleGroup> m_ReceiveButtonGrayScaleGroup;
  Ref<SceneObject> m_EmptyListObject;

  Action<> m_OnSummon;
  Ref<SelectSummonListItem> m_SelectItem;
  std::string m_IDPost;
  int32_t m_FilterRole = 0;        // the tab; 0: all
  std::vector<int32_t> m_TempIDs;  // keys of the table that belongs to the type
  ITEM_TYPE m_ItemType{};
};

}  // namespace Tarn
