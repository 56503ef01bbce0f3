/*
 * Measures how fast large data files are opened, layer by layer: parsing, inflating and the whole
 * container. Each of our own functions can be set against the plain library call beneath it, with
 * the same 20 MB text from Table. The text is built once, and what is compressed or encoded from
 * it is made before the loops.
 */
#include <benchmark/benchmark.h>
#include <simdjson.h>
#include <zlib.h>

#include <string>

#include "framework/Container.h"
#include "framework/Json.h"

namespace {

// 20 MB of rows of short texts, as table and language files have them.
const std::string& Table() {
  static const std::string table = [] {
    std::string s = R"({"keyIndex":0,"names":["ID","Name","Type","Rate","Texts"],"datas":[)";
    for (unsigned i = 1; s.size() < 20'000'000; ++i) {
      if (i > 1) s += ',';
      // The factors scatter the numbers, yet each run has the same text. Row 1 is "1", "Hero
      // 74675", "1", "0.446", "UIText.Text.19048". Products that overflow just wrap, as i is
      // unsigned.
      s += "[\"" + std::to_string(i) + "\",\"Hero " + std::to_string(i * 2654435761u % 99991) +
           "\",\"" + std::to_string(i % 7) + "\",\"0." + std::to_string(i * 40503u % 977) +
           "\",\"UIText.Text." + std::to_string(i * 69069u % 50021) + "\"]";
    }
    return s + "]}";
  }();
  return table;
}

void JsonPlainParse(benchmark::State& state) {
  // The parser reads a little beyond the end of its input, so it needs a text with padding. The
  // copy isn't measured.
  const simdjson::padded_string text(Table());
  for (auto _ : state) {
    // A new parser each time, so that getting its memory counts as well.
    simdjson::dom::parser parser;
    benchmark::DoNotOptimize(parser.parse(text).error());
  }
  state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(text.size()));
}
BENCHMARK(JsonPlainParse)->Unit(benchmark::kMillisecond)->UseRealTime();

void JsonDecode(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(ZU::Util::JsonDecode(Table()));
  state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(Table().size()));
}
BENCHMARK(JsonDecode)->Unit(benchmark::kMillisecond)->UseRealTime();

void PlainInflate(benchmark::State& state) {
  const std::string layer = ZU::Util::Compress(Table());
  for (auto _ : state) {
    std::string out(Table().size(), '\0');
    // On entry this is the room in the output and afterwards the size that was written, so it must
    // be set again for each pass.
    uLongf size = out.size();
    // The first byte of what Compress returns comes before the zlib stream and is skipped.
    if (uncompress(reinterpret_cast<Bytef*>(out.data()), &size,
                   reinterpret_cast<const Bytef*>(layer.data()) + 1, layer.size() - 1) != Z_OK)
      state.SkipWithError("damaged");
    benchmark::DoNotOptimize(out.data());
  }
}
BENCHMARK(PlainInflate)->Unit(benchmark::kMillisecond)->UseRealTime();

void ContainerOpen(benchmark::State& state) {
  // Encoding happens once, outside the loop. Only the way back is measured.
  const std::string container = ZU::Util::ZUEEncode(Table());
  for (auto _ : state) benchmark::DoNotOptimize(ZU::Util::ZUEDecode(container));
}
BENCHMARK(ContainerOpen)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
