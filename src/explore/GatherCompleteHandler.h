#pragma once
#include <map>
#include <vector>

#include "engine/Delegate.h"
#include "framework/Names.h"

namespace Tarn {

// Ends the jobs of heroes and counts for the quests what that brings. It keeps what the jobs were
// until the server has answered: callbacks take a copy of it along.
//
//   handler.CheckQuestData({idHero});
//   TarnHandler::doCompleteAssign({idHero})->SetSuccessAction(
//       Bound(this, [this, handler] { handler.UpdateQuestData({this, &GatherInfoPanel::Init}); }));
class GatherCompleteHandler {
 public:
  // All of the account that are finished.
  void DoCompleteAll() const;
  void CheckQuestData(const std::vector<int32_t>& idHeros);
  void UpdateQuestData(Action<> cb) const;

 private:
  std::map<int32_t, int32_t> m_ExtractItemDic;      // by recipe: how often
  std::map<int32_t, int32_t> m_GatherItemCountDic;  // by EP_CATEGORY: how many jobs
  std::map<int32_t, int64_t> m_NPCLikeUpDic;        // by NPC: the affection before
};

}  // namespace Tarn
