#pragma once
#include "pvp/ArenaGradeIconItem.h"
#include "ui/QXText.h"

namespace Tarn {

// Where the player stands in the arena.
class ArenaMyRankingItem : public Component {
  SCENE_CLASS(ArenaMyRankingItem, Component)
 public:
  void Init();

 private:
  Ref<ArenaGradeIconItem> m_ArenaGradeIconItem;
  Ref<QXText> m_GradeText, m_RankingText, m_PointText;
};

}  // namespace Tarn
