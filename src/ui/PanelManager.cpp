/*
 * Moves a scene between its full-screen panels with a stack whose last entry is the present one.
 * PushPanel and PopPanel both go through HidePanel, and the stack changes only in the callback
 * that runs when the hiding is complete; ShowPanel then puts the next panel on top. The records of
 * the running hide and show are kept until their completion handlers clear them, and input is
 * blocked once for each and released once by its handler. Panels are made from their prefabs on
 * demand.
 */
#include "ui/PanelManager.h"

#include <algorithm>

#include "data/types/EnumNames.h"
#include "engine/SceneData.h"
#include "framework/LogFormat.h"
#include "framework/StringFormat.h"
#include "ui/InputBlocker.h"
#include "ui/TooltipManager.h"

namespace Tarn {

using ZU::Util::LogFormat;

SCENE_DATA(PanelManager, FIELDS(m_PopupManager, m_PanelDataList), SET(m_PopupManager.m_Depth, 60),
           SET(m_PanelDataList, 0))

void PanelData::DescribeScene(SceneFields& s) { FIELDS(type, prefab), SET(prefab, nullptr); }

std::string PanelData::ToString() const {
  return ZU::Util::StringFormat("Type:{0}, Prefab:{1}, Object:{2}", EnumName(type),
                                prefab ? NameOf(prefab) : "", panel ? panel->object()->name() : "");
}

static Ref<PanelManager>& m_inst() {
  static Ref<PanelManager> inst;
  return inst;
}
Ref<PanelManager> PanelManager::inst() { return m_inst(); }

void PanelManager::OnCreated() {
  m_inst() = this;
  for (auto& data : m_PanelDataList) {
    // Either a prefab or a ready panel is enough. Entries with neither are logged and left out, so
    // pushing them later fails in MakePanel.
    if (data.prefab || data.panel)
      m_PanelDataDictinary[data.type] = Rec<PanelData>::New(data);
    else
      LogError(LogFormat("Panel Data is NULL", EnumName(data.type)));
  }
}

void PanelManager::OnDestroyed() {
  // Another manager may have registered itself since; its entry must stay.
  if (m_inst() == Ref(this)) m_inst() = nullptr;
  // The completion handler that would release the block may not run any more.
  if (isShowingPanel() || isHidingPanel()) InputBlocker::ResetBlockByPanel();
}

bool PanelManager::IsShowCurrentPanel(PanelType type) {
  auto current = inst() ? inst()->currentPanelData() : nullptr;
  return current && current->type == type;
}

Rec<PanelData> PanelManager::currentPanelData() const {
  return m_PanelStack.empty() ? nullptr : m_PanelStack.back();
}

bool PanelManager::isRunAnimation() const {
  // Objects that were destroyed without being taken off the list don't count as playing.
  return std::any_of(m_PlayAnimationList.begin(), m_PlayAnimationList.end(),
                     [](auto& o) { return o.alive(); });
}
void PanelManager::SetPlayAnimationObject(const Ref<SceneObject>& animationObject) {
  m_PlayAnimationList.push_back(animationObject);
}
void PanelManager::ResetPlayAnimationObject(const Ref<SceneObject>& animationObject) {
  auto found = std::find(m_PlayAnimationList.begin(), m_PlayAnimationList.end(), animationObject);
  // Takes off one entry only, so an object that was added twice needs two resets.
  if (found != m_PlayAnimationList.end()) m_PlayAnimationList.erase(found);
}

Rec<PanelData> PanelManager::MakePanel(PanelType panelType) {
  auto found = m_PanelDataDictinary.find(panelType);
  if (found == m_PanelDataDictinary.end()) {
    LogError(LogFormat("Not Found Panel Data", EnumName(panelType)));
    return {};
  }
  auto& data = found->second;
  // Made at the first use, and again after a hide that destroyed it.
  if (!data->panel) {
    data->panel = MakeCopy(data->prefab, object());
    data->panel->SetPanelManager(this);
  }
  return data;
}

void PanelManager::PushPanel(PanelType panelType, bool isClear, Args values) {
  auto current = currentPanelData();
  if (current && current->type == panelType) return;
  auto next = MakePanel(panelType);
  if (!next) return;
  next->panelValues = std::move(values);
  // The first push has nothing to hide.
  if (!current) return ShowPanel(next, Panel::Direction::Forward);
  HidePanel(current, Panel::Direction::Forward, Bound(this, [this, isClear, next] {
              // Cleared only now, as the old panel had to stay current while it was hiding.
              // ShowPanel then adds the new one as the only entry.
              if (isClear) m_PanelStack.clear();
              ShowPanel(next, Panel::Direction::Forward);
            }));
}

void PanelManager::PopPanel(int32_t count) {
  // The first panel is never popped.
  if (m_PanelStack.size() < 2) return;
  if (auto tooltips = TooltipManager::Inst()) tooltips->HideAllToolTip();
  HidePanel(m_PanelStack.back(), Panel::Direction::Backward, Bound(this, [this, count] {
              for (int32_t i = 0; i < count && m_PanelStack.size() > 1; ++i)
                m_PanelStack.pop_back();
              // The target is taken off as well because ShowPanel pushes it again. With A, B, C
              // and a count of 1, C goes, B is taken off and pushed back, which leaves A, B.
              auto next = m_PanelStack.back();
              m_PanelStack.pop_back();
              ShowPanel(next, Panel::Direction::Backward);
            }));
}

// The count is larger than needed; the loop in PopPanel stops when one panel is left.
void PanelManager::ClearPanel() { PopPanel(static_cast<int32_t>(m_PanelStack.size())); }

void PanelManager::SavePanelData(Args values) {
  if (auto current = currentPanelData()) current->panelValues = std::move(values);
}

bool PanelManager::OnCallByBackButtonManager() {
  auto current = currentPanelData();
  if (!current) return false;
  if (!current->panel->OnCallByBackButtonManager()) PopPanel();
  // The key counts as taken even when PopPanel has nothing to go back to.
  return true;
}

void PanelManager::HidePanel(Rec<PanelData> panelData, Panel::Direction direction,
                             Action<> completeHidePanel) {
  if (m_HidingPanelData)
    return LogError(LogFormat("Already Hiding Panel", m_HidingPanelData->ToString()));
  auto panel = panelData->panel;
  // Left before it has arrived: its show is over, or no other panel could ever show.
  if (m_ShowingPanelData == panelData) panel->CompleteShowAnimation();
  panel->SetDirection(direction);
  // Set before the panel is told to hide, because it may complete at once and OnCompleteHidePanel
  // reads this record.
  m_HidingPanelData = panelData;
  InputBlocker::SetBlockByPanel();
  willHidePanelAction(panelData);
  m_PopupManager->HideAllPopup();
  panel->HidePanelByManager(
      Bound(this,
            [this, completeHidePanel](Ref<Panel> p) { OnCompleteHidePanel(p, completeHidePanel); }),
      panelData->panelValues);
}

void PanelManager::OnCompleteHidePanel(const Ref<Panel>& panel, const Action<>& completeHidePanel) {
  auto data = m_HidingPanelData;
  InputBlocker::ResetBlockByPanel();
  if (data->panel != panel)
    LogError(LogFormat("Diffrent Panel", data->ToString(), panel->object()->name()));
  // Listeners are told while the panel object still exists and is active.
  didHidePanelAction(data);
  if (data->panel && data->panel->isDestroyAtHide()) {
    Destroy(Ref<SceneObject>(data->panel->object()));
    // With no panel in the record, MakePanel builds a new one next time. The record keeps its
    // panelValues, so the new panel is shown with the same ones.
    data->panel = nullptr;
  } else if (data->panel) {
    data->panel->object()->SetActive(false);
  }
  // Cleared before the callback, which shows the next panel; a hide started from there would
  // otherwise be refused as already running.
  m_HidingPanelData = nullptr;
  completeHidePanel();
}

void PanelManager::ShowPanel(Rec<PanelData> panelData, Panel::Direction direction) {
  // Pushed first, so that currentPanelData and SavePanelData already mean this panel while it
  // shows itself.
  m_PanelStack.push_back(panelData);
  if (m_ShowingPanelData)
    return LogError(LogFormat("Already Showing Panel", m_ShowingPanelData->ToString()));
  MakePanel(panelData->type);  // it may have been destroyed when it was hidden
  auto panel = panelData->panel;
  panel->object()->SetActive(true);
  panel->SetDirection(direction);
  // Set before the show for the same reason as in HidePanel: the panel may complete within the
  // call.
  m_ShowingPanelData = panelData;
  InputBlocker::SetBlockByPanel();
  willShowPanelAction(panelData);
  panel->ShowPanelByManager({this, &PanelManager::OnCompleteShowPanel}, panelData->panelValues);
}

void PanelManager::OnCompleteShowPanel(Ref<Panel> panel) {
  auto data = m_ShowingPanelData;
  InputBlocker::ResetBlockByPanel();
  if (data->panel != panel)
    LogError(LogFormat("Diffrent Panel", data->ToString(), panel->object()->name()));
  didShowPanelAction(data);
  // Listeners of didShowPanelAction still see isShowingPanel as true, since the record is cleared
  // after them.
  m_ShowingPanelData = nullptr;
}

}  // namespace Tarn
