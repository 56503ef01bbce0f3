/*
 * Keeps the page of the selected Tarn current: changed records refresh its sub page and list
 * clicks select another, both only while the page is active in the scene.
 */
#include "town/UIBaseDetailTarnPageHandler.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "records/TarnTarnData.h"

namespace Tarn {

SCENE_DATA(UIBaseDetailTarnPageHandler, SET(m_SubPageHandlers, 1),
           KIND(m_SubPageHandlers, UITarnSubPageHandler), SET(m_TabButtonGroup, nullptr),
           SET(m_SubTabNotiObjs, 0))
SCENE_DATA(UITarnSubPageHandler)

void UIBaseDetailTarnPageHandler::OnCreated() {
  AccountDataStore::instance()->tarns.updateDelegate.Add(
      this, &UIBaseDetailTarnPageHandler::UpdateTarnData);
}
// Key and record are ignored, so a change to another Tarn refreshes the page too.
void UIBaseDetailTarnPageHandler::UpdateTarnData(int32_t, Rec<TarnTarnData>) {
  if (object()->ActiveInScene()) UpdateSubPageData();
}
void UIBaseDetailTarnPageHandler::OnClickListItem(Ref<TarnListItem> item) {
  if (object()->ActiveInScene()) OnSelectItem(item);
}

}  // namespace Tarn
