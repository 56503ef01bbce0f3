/*
 * Fills a popup with one row for each running promotion and lets the rows unfold. Show builds the
 * list and starts the tweens, Hide takes both down again. The list of rows and the scroll rect are
 * filled and emptied together.
 */
#include "social/WebEventPopup.h"

#include "data/WebEvents.h"
#include "engine/Log.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(WebEventSlotItem, FIELDS(m_IconImage, m_TextTitle), HANDLERS(OnClickItem),
           UNDER(OnClickItem, *))
SCENE_DATA(WebEventPopup, FIELDS(m_WebEventSlotItemPrefab, m_ScrollRect), HANDLERS(OnClickBtnClose),
           LABEL(self, COMMON_EVENT), LABEL(OnClickBtnClose, COMMON_CLOSE))

void WebEventSlotItem::SetData(int32_t id) {
  m_IdItem = id;
  // The id must be in the table, since the row is used unchecked.
  const auto row = Datatable::dtWebEvent[id];
  m_IconImage->AsyncLoadTexture(row->IconLink);
  m_TextTitle->SetText(row->Name());
}
void WebEventSlotItem::OnClickItem() {
  LogInfo(std::to_string(
      DatatableExtensions::GetWebEventBeginTimeStamp(Datatable::dtWebEvent[m_IdItem])));
}

void WebEventPopup::Show(const Args& values) {
  Super::Show(values);
  UpdateUI();
  CompleteShowAnimation();
}
void WebEventPopup::Hide(const Args& values) {
  Clear();
  CompleteHideAnimation();
}

void WebEventPopup::UpdateUI() {
  // Without this a second Show would add the same rows again.
  Clear();
  for (const auto& row : Datatable::GetActiveWebEvents(false)) {
    m_WebEventList.push_back(m_ScrollRect->GetReuseItem(m_WebEventSlotItemPrefab));
    m_WebEventList.back()->SetData(row->ID);
  }
  StartAnimation();
}

// They unfold one after the other.
void WebEventPopup::StartAnimation() {
  for (size_t i = 0; i < m_WebEventList.size(); ++i) {
    auto* row = m_WebEventList[i]->object();
    const Vector3 scale = row->localScale();
    // Only the width starts at nothing; height and depth keep the scale the row had.
    row->SetLocalScale({0, scale.y, scale.z});
    // The third row waits 0.16 seconds and is done after 0.31.
    ScaleTo(row, Goal::X(1), 0.15).SetDelay(0.08 * static_cast<double>(i));
  }
}

void WebEventPopup::Clear() {
  // Tweens go first, while the list still knows which rows they move.
  for (auto& row : m_WebEventList) KillTweens(Ref<SceneObject>(row->object()));
  m_ScrollRect->Clear();
  m_WebEventList.clear();
}

}  // namespace Tarn
