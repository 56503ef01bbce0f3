#pragma once
#include <functional>
#include <vector>

#include "cores/CoreListFilterButtonItem.h"
#include "cores/CorePageTypes.h"
#include "records/CoreFilterFlag.h"
#include "ui/PopupUI.h"

namespace Tarn {

struct TarnCoreData;

// Picks many cores at once, for sale or as materials of an enchantment: all that fit the ticks, as
// far as there is room.
//   {true, CoreIds chosen} or {false, CoreIds chosen, Rec<TarnCoreData> base}
class CoreBatchPopup : public PopupUI {
  SCENE_CLASS(CoreBatchPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  Ref<CoreBatchPopup> SetOnConfirmButton(Action<const std::vector<int32_t>&> onClick);

  void OnClickFilterItem(Ref<CoreListFilterButtonItem> item);
  void OnClickResetButton();
  void OnClickConfirmButton();
  void OnClickCloseButton() { HideNoArgument(); }

 private:
  void UpdateUI();
  void RunSaleBatch();
  void RunEnchantBath();
  void Select(int32_t limit, const std::function<bool(const TarnCoreData&)>& isFit);
  void SayWhyNone() const;
  static bool SortCoreList(const Rec<TarnCoreData>& a, const Rec<TarnCoreData>& b);

  Ref<SceneObject> m_EvoRow, m_RankRow;
  std::vector<Ref<CoreListFilterButtonItem>> m_EvoFilterButtons, m_RankFilterButtons,
      m_EnchantFilterButtons, m_EnchantPigEvoFilterButtons;
  Ref<SceneObject> m_EnchantPigObject, m_ContentRectTransform;

  bool m_IsSaleCore = true;
  CoreBatchFilterFlag m_TempBatchFilterFlag;
  CoreIds m_AlreadySelectCoreList;
  Rec<TarnCoreData> m_EnchatBaseCoreData;
  std::vector<int32_t> m_SelectCoreList;
  Action<const std::vector<int32_t>&> m_OnClickConfirmButton;
};

}  // namespace Tarn
