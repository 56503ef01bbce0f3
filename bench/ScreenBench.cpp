// What a picture of the screen costs on a terminal.
#include <benchmark/benchmark.h>

#include "app/screen/ScreenView.h"
#include "engine/Canvas.h"
#include "engine/Frame.h"
#include "engine/Layout.h"
#include "engine/MainThread.h"
#include "engine/Selectable.h"
#include "engine/Text.h"

namespace {

using namespace Engine;

// 400 buttons of five objects each. The budget is 2 ms.
void PictureOf2000Objects(benchmark::State& state) {
  ResetWorld();
  auto canvas = SceneObject::Make("Canvas", {}, true);
  canvas->Add<Canvas>();
  auto list = SceneObject::Make("list", canvas);
  list->Add<GridLayout>();
  for (int i = 0; i < 400; ++i) {
    auto cell = SceneObject::Make("cell", list);
    cell->Add<Button>();
    for (const char* text : {"Ann", "Level 5", "Healer"})
      SceneObject::Make("text", SceneObject::Make("part", cell))->Add<Text>()->SetText(text);
  }
  Frame(1 / 60.0);
  App::ViewState view;
  for (auto _ : state) benchmark::DoNotOptimize(App::DrawScreen(200, 60, view));
  ResetWorld();
}
BENCHMARK(PictureOf2000Objects)->Unit(benchmark::kMillisecond);

}  // namespace
