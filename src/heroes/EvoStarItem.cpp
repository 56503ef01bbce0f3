/*
 * Lights as many small and large stars as Util::GetEvoStar gives for a grade, and moves the small
 * group clear of the large ones.
 */
#include "heroes/EvoStarItem.h"

#include "data/GameRules.h"
#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(EvoStarItem, FIELDS(m_LargeStarImages, m_SmallStarGroup, m_SmallStarOffset),
           IN(m_SmallStarGroup, m_SmallStarImages), SET(m_SmallStarImages, 5),
           SET(m_LargeStarImages, 5), SET(m_SmallStarOffset, {24, 0}))

static void ShowFirst(const std::vector<Ref<QXImage>>& stars, int32_t count) {
  for (size_t i = 0; i < stars.size(); ++i)
    stars[i]->object()->SetActive(static_cast<int32_t>(i) < count);
}

void EvoStarItem::SetEvo(int32_t evo) {
  const auto [small, large] = Util::GetEvoStar(evo);
  ShowFirst(m_SmallStarImages, small);
  ShowFirst(m_LargeStarImages, large);
  if (!m_SmallStarGroup) return;
  const Vector2 offset = m_SmallStarOffset;
  // At the offset of {24, 0} set above, grade 6 (one large star) puts the group at x 24 and grade
  // 10 (two) at x 48; without large stars it returns to the origin.
  m_SmallStarGroup->SetLocalPosition(
      large >= 1 ? Vector3(offset.x * static_cast<float>(large), offset.y, 0) : Vector3(0));
}

void EvoStarItem::SetEmpty() {
  ShowFirst(m_SmallStarImages, 0);
  ShowFirst(m_LargeStarImages, 0);
}

}  // namespace Tarn
