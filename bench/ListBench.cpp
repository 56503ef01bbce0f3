// Filling and scrolling long lists.
#include <benchmark/benchmark.h>

#include "engine/Canvas.h"
#include "engine/Frame.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "ui/QXDynamicScrollRect.h"

namespace Tarn {
namespace {

// Holds two lists with the same row prefab: m_List is filled by asking for each row, m_LongList
// asks for its rows itself, through MakeRow.
class BenchListScreen : public Component {
  SCENE_CLASS(BenchListScreen, Component)
 public:
  Ref<QXScrollRect> m_List;
  Ref<QXDynamicScrollRect> m_LongList;
  Template<QXScrollRectItem> m_RowPrefab;

  // A row that is handed in is used again as it is. Only without one does the list have to supply
  // another.
  Ref<QXScrollRectItem> MakeRow(int32_t index, Ref<QXScrollRectItem> row) {
    return row ? row : m_LongList->GetReuseItem(m_RowPrefab);
  }
  void Fill(int32_t count) {
    m_LongList->InitList(count, {this, &BenchListScreen::MakeRow}, m_RowPrefab);
  }
};
SCENE_DATA(BenchListScreen, FIELDS(m_List, m_LongList, m_RowPrefab))

Ref<BenchListScreen> Open() {
  // Each benchmark starts in an empty world, with a canvas above the copied screen.
  ResetWorld();
  auto canvas = SceneObject::Make("Canvas", {}, true);
  canvas->Add<Canvas>();
  return MakeCopy(TemplateOf<BenchListScreen>(), canvas);
}

void FillRowByRow(benchmark::State& state) {
  auto screen = Open();
  for (auto _ : state) {
    // Clearing is measured too. From the second pass on, the rows can come from those that the
    // pass before has put away.
    screen->m_List->Clear();
    for (int64_t i = 0; i < state.range(0); ++i) screen->m_List->GetReuseItem(screen->m_RowPrefab);
  }
}
BENCHMARK(FillRowByRow)->Arg(30)->Arg(300)->Unit(benchmark::kMicrosecond);

void FillLongList(benchmark::State& state) {
  auto screen = Open();
  // The list is set up anew each time. If 10000 entries take much longer than 100, the time
  // depends on the length and not on the rows in view.
  for (auto _ : state) screen->Fill(static_cast<int32_t>(state.range(0)));
}
BENCHMARK(FillLongList)->Arg(100)->Arg(10000)->Unit(benchmark::kMicrosecond);

void ScrollLongList(benchmark::State& state) {
  auto screen = Open();
  screen->Fill(static_cast<int32_t>(state.range(0)));
  // Each step scrolls by 30, and once the end is reached or passed the next one jumps back to the
  // top. With an end of 100 the positions are 30, 60, 90, 120, 0.
  float y = 0, end = screen->m_LongList->content()->size().y;
  for (auto _ : state) screen->m_LongList->SetContentPosition({0, y = y < end ? y + 30 : 0});
}
BENCHMARK(ScrollLongList)->Arg(100)->Arg(10000)->Unit(benchmark::kMicrosecond);

// A frame in which nothing happens.
void FrameWithLongList(benchmark::State& state) {
  auto screen = Open();
  screen->Fill(static_cast<int32_t>(state.range(0)));
  // Nobody scrolls, so the two lengths should cost about the same.
  for (auto _ : state) Frame(0.02);
}
BENCHMARK(FrameWithLongList)->Arg(100)->Arg(10000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tarn
