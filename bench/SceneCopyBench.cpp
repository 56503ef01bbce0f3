// Copies of a list cell with 42 objects.
#include <benchmark/benchmark.h>

#include "engine/Frame.h"
#include "engine/SceneData.h"

namespace Engine {
namespace {

// Three small fields of different types, so that copying has some values to carry over.
class BenchImage : public Component {
  SCENE_CLASS(BenchImage, Component)
 public:
  Color color{1};
  int sprite = 0;
  bool touch = false;
};
SCENE_DATA(BenchImage, FIELDS(color, sprite, touch))
class BenchText : public Component {
  SCENE_CLASS(BenchText, Component)
 public:
  std::string text;
};
SCENE_DATA(BenchText, FIELDS(text))

class BenchCell : public Component {
  SCENE_CLASS(BenchCell, Component)
 public:
  std::vector<Ref<BenchImage>> m_Images, m_Stars;
  Ref<BenchText> m_Level, m_Name, m_Rank;
  Ref<SceneObject> m_Select, m_Badge, m_New, m_Broken;
  std::string m_Pool;
};
// The 24 images, 10 stars, 3 texts and 4 plain objects make 42 with the cell itself.
SCENE_DATA(BenchCell,
           FIELDS(m_Images, m_Stars, m_Level, m_Name, m_Select, m_Badge, m_New, m_Broken, m_Pool),
           IN(m_Badge, m_Rank), SET(m_Images, 24), SET(m_Stars, 10), SET(m_Pool, "{template}"))

void CopyCell(benchmark::State& state) {
  auto parent = SceneObject::Make("list");
  auto cell = TemplateOf<BenchCell>();
  std::vector<Ref<BenchCell>> copies;
  for (auto _ : state) {
    copies.push_back(MakeCopy(cell, parent));
    // The copies are cleared away at every 200, so that the list doesn't grow with the number of
    // passes. The clock stands still meanwhile, and the frame lets the engine finish with the
    // destroyed objects.
    if (copies.size() < 200) continue;
    state.PauseTiming();
    for (auto& c : copies) Destroy(Ref<SceneObject>(c->object()));
    copies.clear();
    Frame(0.01);
    state.ResumeTiming();
  }
}
BENCHMARK(CopyCell);

}  // namespace
}  // namespace Engine
