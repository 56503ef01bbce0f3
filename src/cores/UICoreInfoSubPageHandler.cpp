/*
 * Shows the core touched in the list in one info item and keeps that item in step when the core is
 * changed, broken down or smelted. A touch moves the selection and attaches callbacks holding the
 * list and the touched position; they rebuild the list and touch that position again, or show the
 * same core anew.
 */
#include "cores/UICoreInfoSubPageHandler.h"

#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/TarnCoreData.h"

namespace Tarn {

SCENE_DATA(UICoreInfoSubPageHandler, FIELDS(m_InfoItemPrefab))

void UICoreInfoSubPageHandler::OnClickCoreItem(const Ref<CoreList>& list,
                                               const Ref<CoreListItem>& item) {
  // This has to run before m_IdSelectCore is overwritten, as the old id finds the cell to
  // unselect.
  if (const auto last = list->GetCoreListItemById(m_IdSelectCore)) last->Unselect();
  Util::MakeItem(m_InfoItemPrefab, object(), m_CoreInfoItem)->object()->SetActive(true);
  m_IdSelectCore = item->Core()->idCore;
  list->SetIdSelect(m_IdSelectCore);
  item->SetSelectItem(CoreListItemSelectType::InfoSelect);

  // What takes the place of a core that is gone is shown next.
  const int32_t index = list->GetIndexById(m_IdSelectCore);
  m_CoreInfoItem->SetSubPageData(m_IdSelectCore)
      ->SetOnChangeEvoElement(
          Bound(this, [this, list, index](int32_t) { ClickAgain(list, index); }))
      ->SetOnDecomposition(Bound(this, [this, list, index] { ClickAgain(list, index); }))
      ->SetOnSmeltCore(Bound(this, [this, list](int32_t) {
        m_CoreInfoItem->SetSubPageData(m_IdSelectCore);
        HideWithoutCores(list);
      }));
}

void UICoreInfoSubPageHandler::ClickAgain(const Ref<CoreList>& list, int32_t index) {
  list->Init(CoreListType::Normal);
  // The index is cut to the last position: with five cores and index 4, losing one leaves size 4,
  // so min(4, 3) touches index 3.
  list->ClickItem(std::min(index, static_cast<int32_t>(list->coreLists().size()) - 1));
  HideWithoutCores(list);
}
void UICoreInfoSubPageHandler::HideWithoutCores(const Ref<CoreList>& list) {
  if (list->coreLists().empty()) m_CoreInfoItem->object()->SetActive(false);
}
void UICoreInfoSubPageHandler::OnDisabled() {
  if (m_CoreInfoItem) m_CoreInfoItem->object()->SetActive(false);
}

}  // namespace Tarn
