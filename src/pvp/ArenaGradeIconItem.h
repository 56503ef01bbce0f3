#pragma once
#include <vector>

#include "data/Table.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

namespace Tarn {

namespace Datatable {
struct ArenaGrade;
}

// The icon of an arena grade, with its stars.
class ArenaGradeIconItem : public Component {
  SCENE_CLASS(ArenaGradeIconItem, Component)
 public:
  void SetData(int32_t grade);  // of the present season
  void SetData(Row<Datatable::ArenaGrade> arenaGrade);

 private:
  Ref<QXImage> m_IconImage;
  std::vector<Ref<SceneObject>> m_StarImages;
  Shared<SpriteSet> m_ArenaRankSpriteSet;
};

}  // namespace Tarn
