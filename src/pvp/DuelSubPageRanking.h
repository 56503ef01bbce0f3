/*
 * Declares a page that fills its ranking list anew each time it is enabled.
 */
#pragma once
#include "pvp/DuelPanel.h"
#include "pvp/RankingList.h"

namespace Tarn {

class DuelSubPageRanking : public DuelSubPageBase {
  SCENE_CLASS(DuelSubPageRanking, DuelSubPageBase)
 public:
  void OnEnabled() override;

 private:
  Ref<RankingList> m_RankingList;
};

}  // namespace Tarn
