/*
 * Declares the arena page that passes the stored ranking to a RankingList.
 */
#pragma once
#include "pvp/ArenaSubPageBase.h"
#include "pvp/RankingList.h"

namespace Tarn {

// The season's ranking.
class ArenaSubPageRanking : public ArenaSubPageBase {
  SCENE_CLASS(ArenaSubPageRanking, ArenaSubPageBase)
 public:
  void OnEnabled() override;

 private:
  Ref<RankingList> m_RankingList;
};

}  // namespace Tarn
