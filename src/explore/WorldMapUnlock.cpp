// Which places of the world map open now, and the sequence that shows it.
#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/types/Constant.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "explore/WorldMapHandler.h"
#include "records/TarnClientData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "ui/InputBlocker.h"
#include "ui/PanelManager.h"

namespace Tarn {

void WorldMapHandler::CheckUnLockArea(int32_t difficulty, Action<> completeAction) {
  // Has to come before the new action is stored, since it clears the stored one. The completion of
  // a check that is still running is dropped, not called.
  StopUnlock();
  m_Difficulty = difficulty;
  m_UnlockAreaCompleteAction = std::move(completeAction);
  StartRoutine(CheckUnlockAreaEnumerator());
}

Routine WorldMapHandler::CheckUnlockAreaEnumerator() {
  m_IsUnlocking = true;
  if (auto panels = PanelManager::inst()) panels->SetPlayAnimationObject(object());
  // Lets the caller finish its frame, such as switching the places on, and then lets a running
  // move end, because the sequence moves the same content.
  co_await EndOfFrame();
  while (CheckIsRunAnimation()) co_await NextFrame();

  std::vector<int32_t> idAreas, idDungeonSubAreas;
  for (const EnterAreaData& data : m_EnterAreaDataList) {
    if (data.type == AreaEnterItemType::Arena || data.type == AreaEnterItemType::Duel) continue;
    // Only on normal does a dungeon entry stand for the daily dungeons; otherwise it is checked
    // like an area.
    if (data.idDungeon < 1 || m_Difficulty != 0) {
      if (Store().IsPossibleUnlockArea(Datatable::GetIDSearchArea(data.idArea, m_Difficulty)))
        idAreas.push_back(data.idArea);
      continue;
    }
    for (const int32_t idSearch : Datatable::GetDailyDungeonStartSearchIDs()) {
      if (!Store().IsPossibleUnlockArea(idSearch)) continue;
      // This type opens through the entry's own animation; the others are opened by request alone,
      // after the animated places.
      if (Datatable::GetAreaDailyDungeonType(idSearch) == ToInt(DailyDungeonTypes::Ether))
        idAreas.push_back(data.idArea);
      else
        idDungeonSubAreas.push_back(idSearch);
    }
  }
  // Sorted first, so that the later inserts stay in front: areas 2 and 1 with arena and duel due
  // give duel, arena, 1, 2.
  std::sort(idAreas.begin(), idAreas.end());
  if (!Store().clientData->isOpenArena && Store().IsPossibleUnlockArena())
    idAreas.insert(idAreas.begin(), Constant::ArenaAreaID);
  if (!Store().clientData->isOpenDuel && Store().IsPossibleUnlockDuel())
    idAreas.insert(idAreas.begin(), Constant::DuelAreaID);
  // ShowAreaOpenAnimation uses the item of each key without a check.
  std::erase_if(idAreas, [this](int32_t id) { return !EnterItem(id); });

  m_IsBlocking = true;
  InputBlocker::SetBlock(this);
  // With nothing to open this goes straight on to StopUnlock, which stops this very routine, so no
  // needed step may follow.
  ShowAreaOpenAnimation(std::move(idAreas), std::move(idDungeonSubAreas));
}

void WorldMapHandler::ShowAreaOpenAnimation(std::vector<int32_t> idAreas,
                                            std::vector<int32_t> idDungeonSubAreas) {
  // Moves and requests outlive StopUnlock. Each callback compares this number and does nothing
  // once the run is over.
  const uint32_t run = m_UnlockRun;
  const Action<const std::string&> fail(this, [this, run](const std::string& error) {
    if (run == m_UnlockRun) FailAreaOpenAnimation(error);
  });
  if (!idAreas.empty()) {
    const auto item = EnterItem(idAreas.front());
    // Must come before next is made, which copies the list as it stands; otherwise the same place
    // would come up again.
    idAreas.erase(idAreas.begin());
    const Action<> next(this, [=, this] {
      if (run == m_UnlockRun) ShowAreaOpenAnimation(idAreas, idDungeonSubAreas);
    });
    const float x = FocusOutAreaItemCenter - item->rectTransform()->anchoredPosition().x;
    AnchoredMoveTo(content(), Goal::X(std::max(m_ContentOffset.x, std::min(x, m_ContentOffset.z))),
                   UnlockAreaMoveAnimationTime)
        .OnComplete(Bound(this, [=, this] {
          if (run == m_UnlockRun) item->UnlockAnimation(next, fail);
        }));
  } else if (!idDungeonSubAreas.empty()) {
    const int32_t idSearch = idDungeonSubAreas.front();
    idDungeonSubAreas.erase(idDungeonSubAreas.begin());
    const Action<> next(this, [=, this] {
      if (run == m_UnlockRun) ShowAreaOpenAnimation({}, idDungeonSubAreas);
    });
    TarnHandler::doOpenArea(idSearch)->SetSuccessAction(next)->SetFailureAction(fail);
  } else {
    FinishAreaOpenAnimation();
  }
}

void WorldMapHandler::FailAreaOpenAnimation(const std::string& error) {
  // Gives touches back before the error is handled. Places still in the lists are left for a later
  // check.
  FinishAreaOpenAnimation();
  TarnHandler::DefaultRequestFailure(error);
}
void WorldMapHandler::FinishAreaOpenAnimation() {
  // Copied because StopUnlock clears the member. It is called last, so it may start a new check
  // without having that one stopped here.
  const Action<> complete = m_UnlockAreaCompleteAction;
  StopUnlock();
  UpdateAreaData(m_Difficulty);  // what has opened looks so
  complete();
}

void WorldMapHandler::StopUnlock() {
  if (!m_IsUnlocking) return;
  StopRoutine("CheckUnlockAreaEnumerator");
  // Makes callbacks of the ended run go stale, also those of an answer still on its way.
  ++m_UnlockRun;
  m_IsUnlocking = false;
  // The block is taken later than the run begins, so it is given back only if this run holds it.
  if (std::exchange(m_IsBlocking, false)) InputBlocker::ResetBlock(this);
  if (auto panels = PanelManager::inst()) panels->ResetPlayAnimationObject(object());
  m_UnlockAreaCompleteAction = {};
}

}  // namespace Tarn
