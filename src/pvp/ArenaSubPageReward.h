#pragma once
#include "pvp/ArenaGradeListItem.h"
#include "pvp/ArenaSubPageBase.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

// The season's grades and their rewards.
class ArenaSubPageReward : public ArenaSubPageBase {
  SCENE_CLASS(ArenaSubPageReward, ArenaSubPageBase)
 public:
  void OnEnabled() override;

 private:
  Ref<QXScrollRect> m_ScrollRect;
  Template<ArenaGradeListItem> m_ArenaGradeListItemPrefab;
};

}  // namespace Tarn
