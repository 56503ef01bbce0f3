/*
 * Puts icons over buildings that have work under way, each with a countdown or a text that says it
 * is done. The linker keeps the icon of each building in a map and takes new ones from a pool. The
 * hall, laboratory and work room components reach it through the base panel when they are enabled,
 * and the hall and work room also when their data reports a change. An end time of 0 tells an icon
 * that the work is already done.
 */
#include "town/BaseWorkingIconLinker.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "records/TarnBaseData.h"
#include "records/TarnHallData.h"
#include "server/ServerTime.h"
#include "town/BasePanel.h"

namespace Tarn {

SCENE_DATA(BaseWorkingIconItem, FIELDS(m_TimeTextLinker, m_CompleteText),
           SET(self.rect, "center 140x60"))
SCENE_DATA(BaseWorkingIconLinker, FIELDS(workingIconPrefab))
SCENE_DATA(HallCheckItem)
SCENE_DATA(BaseLaboratoryItem)
SCENE_DATA(WorkingRoomCheckItem)

// ----- BaseWorkingIconItem -----

void BaseWorkingIconItem::AnimationStart(int64_t endTime) {
  m_EndTime = endTime;
  object()->SetActive(true);
  // When the countdown ends it calls UpdateUI, so the icon changes to the done text without help
  // from the building.
  m_TimeTextLinker->timeEndAction = {this, &BaseWorkingIconItem::UpdateUI};
  UpdateUI();
}
void BaseWorkingIconItem::UpdateUI() {
  // An end time of 0 is earlier than any server time, so it goes straight to the done text.
  const bool isWorking = TarnHandler::serverTime() < m_EndTime;
  m_CompleteText->SetText(Datatable::GetUIText(UITextEnum::COMMON_COMPLETE));
  m_CompleteText->object()->SetActive(!isWorking);
  m_TimeTextLinker->object()->SetActive(isWorking);
  m_TimeTextLinker->SetServerEndTime(isWorking ? m_EndTime : 0);
}
void BaseWorkingIconItem::AnimationStop() {
  // The action is cleared before the timer is touched, so an icon on its way back to the pool
  // cannot be redrawn by it.
  m_TimeTextLinker->timeEndAction = {};
  m_TimeTextLinker->SetServerEndTime(0);
  object()->SetActive(false);
}

// ----- BaseWorkingIconLinker -----

void BaseWorkingIconLinker::ShowWorkingIcon(const Ref<SceneObject>& target, int64_t endTime) {
  // Looking up a new building adds an empty entry, which the pool then fills. A building that
  // already has an icon keeps it and only gets the new end time.
  auto& icon = workingIconDic[target];
  if (!icon) icon = GameObjectPool::Pop(workingIconPrefab, target);
  icon->AnimationStart(endTime);
}
void BaseWorkingIconLinker::HideWorkingIcon(const Ref<SceneObject>& target) {
  const auto found = workingIconDic.find(target);
  if (found == workingIconDic.end()) return;
  if (found->second) {
    found->second->AnimationStop();
    GameObjectPool::Push(found->second->object());
  }
  workingIconDic.erase(found);
}
void BaseWorkingIconLinker::UpdateWorkingIcon(const Ref<SceneObject>& target) {
  if (const auto found = workingIconDic.find(target); found != workingIconDic.end())
    found->second->UpdateUI();
}
// Unlike HideWorkingIcon, this destroys the icons and returns none of them to the pool.
void BaseWorkingIconLinker::AllHideWorkingIcon() {
  for (const auto& [target, icon] : workingIconDic)
    if (icon) Destroy(Ref<SceneObject>(icon->object()));
  workingIconDic.clear();
}

// ----- the buildings' parts -----

static Ref<BaseWorkingIconLinker> Icons() {
  const auto panel = BasePanel::instance();
  return panel ? panel->baseWorkingIconLinker : nullptr;
}

void HallCheckItem::OnCreated() {
  Store().hall->m_UpdateDelegate.Add(this, &HallCheckItem::UpdateDelegate);
}
void HallCheckItem::UpdateUI() {
  const auto icons = Icons();
  if (!icons) return;
  // The old icon goes first, so a hall without any work ends up with none.
  icons->HideWorkingIcon(object());
  const auto& hall = *Store().hall;
  if (hall.IsComplete())
    icons->ShowWorkingIcon(object(), 0);
  else if (hall.upgradeTime != 0)
    icons->ShowWorkingIcon(object(), hall.upgradeTime);
}

void BaseLaboratoryItem::OnEnabled() {
  const auto research = Store().baseData->researchUpgrade;
  // An id of 0 means that no skill is being researched, so no icon is put up.
  if (!research || research->idResearchSkill == 0) return;
  if (const auto icons = Icons()) icons->ShowWorkingIcon(object(), research->time);
}

void WorkingRoomCheckItem::OnCreated() {
  // The delegate hands over two arguments that UpdateUI does not take, so a small function drops
  // them.
  Store().baseData->workRoom.newDelegate.Add(
      Bound(this, [this](int32_t, Rec<TarnWorkRoomSlot>) { UpdateUI(); }));
}
void WorkingRoomCheckItem::UpdateUI() {
  const auto icons = Icons();
  if (!icons) return;
  icons->HideWorkingIcon(object());
  const auto& base = *Store().baseData;
  if (base.isWorkRoomComplete())
    icons->ShowWorkingIcon(object(), 0);
  else if (const int64_t end = base.GetWorkRoomEndTime(); end != 0)
    icons->ShowWorkingIcon(object(), end);
}

}  // namespace Tarn
