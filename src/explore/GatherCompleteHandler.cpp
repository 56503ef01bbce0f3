/*
 * Collects finished jobs and reports to the quests what they brought. CheckQuestData() notes the
 * jobs before the request, while the heroes still carry them, and UpdateQuestData() reports after
 * the success. Affection is the difference between the two moments, so neither call can be moved
 * to the other side of the request.
 */
#include "explore/GatherCompleteHandler.h"

#include "account/AccountHooks.h"
#include "data/types/CraftTypes.h"
#include "explore/NPCLike.h"
#include "records/TarnHeroData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalOverlayPopupManager.h"

namespace Tarn {

void GatherCompleteHandler::DoCompleteAll() const {
  std::vector<int32_t> ids;
  for (const auto& [id, hero] : Store().heroes)
    if (hero->isGatherDispatch() && hero->isGatherComplete()) ids.push_back(id);
  if (ids.empty()) return;
  // A local object holds the notes, which leaves this one unchanged; the callback carries its own
  // copy.
  GatherCompleteHandler jobs;
  jobs.CheckQuestData(ids);
  TarnHandler::doCompleteAssign(ids)->SetSuccessAction(Free([jobs] {
    AccountHooks::CheckTrigger(EVENT_TRIGGER::GATHER_FINISH);
    jobs.UpdateQuestData([] {
      if (auto layer = GlobalOverlayPopupManager::Inst())
        layer->ShowRewardResultPopup(RewardResultPopupType::Gather);
    });
  }));
}

void GatherCompleteHandler::CheckQuestData(const std::vector<int32_t>& idHeros) {
  *this = {};
  // The notes were emptied above, so jobs of an earlier call aren't counted twice. Heroes that are
  // unknown or have no job are passed over.
  for (const int32_t id : idHeros) {
    const auto hero = Store().heroes.Get(id);
    if (!hero || !hero->isGatherDispatch()) continue;
    const auto& job = hero->assign;
    // Gathering counts jobs, extraction counts repetitions: two herb jobs add 2, but two jobs of
    // one recipe with counts 3 and 2 add 5.
    if (job.isGatherItem())
      ++m_GatherItemCountDic[job.epType];
    else if (job.category == CRAFT_TYPE::ALCHEMY_EXTRACT)
      m_ExtractItemDic[job.idAssign] += job.count;
    // Several heroes may work for one NPC. emplace keeps the first entry, so the affection gained
    // there is counted once.
    if (job.epType == EP_CATEGORY::NPC) m_NPCLikeUpDic.emplace(job.idNPC, NPCLike::Of(job.idNPC));
  }
}

void GatherCompleteHandler::UpdateQuestData(Action<> cb) const {
  int64_t likeUp = 0;
  // An affection of 120 before and 135 now adds 15; the gains with all noted NPCs are reported as
  // one sum.
  for (const auto& [id, before] : m_NPCLikeUpDic) likeUp += NPCLike::Of(id) - before;
  NPCLike::Report(likeUp);
  for (const auto& [kind, count] : m_GatherItemCountDic)
    Store().UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_GATHER, count, kind);
  for (const auto& [recipe, count] : m_ExtractItemDic)
    Store().UpdateSubQuestAction(QUEST_OBJECTIVE::EXTRACT_ITEM, recipe, count);
  Store().RunQuestClientDataUpdate(std::move(cb));
}

}  // namespace Tarn
