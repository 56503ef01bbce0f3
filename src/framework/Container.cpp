#include "framework/Container.h"

#include <zlib.h>

#include <algorithm>
#include <atomic>
#include <limits>
#include <stdexcept>

#include "engine/MainThread.h"
#include "framework/Json.h"
#include "framework/LCG.h"
#include "platform/Files.h"

namespace ZU::Util {
namespace {

constexpr int64_t kUnset = -1;
std::atomic<int64_t> zueSeed = kUnset;
const OnResetWorld reset([] { zueSeed = kUnset; });

void Mask(std::string& layer) {
  LCGMask::NumericalRecipes(static_cast<uint32_t>(layer.size()) ^ ZUESeed()).mask(layer);
}

Bytef* BytesOf(const char* s) { return reinterpret_cast<Bytef*>(const_cast<char*>(s)); }

// zlib counts the bytes of one step in 32 bits.
uInt StepOf(size_t size) {
  return static_cast<uInt>(std::min<size_t>(size, std::numeric_limits<uInt>::max()));
}

}  // namespace

std::string Compress(std::string_view d, int level) {
  uLongf size = compressBound(d.size());
  std::string out(1 + size, '\1');
  if (compress2(BytesOf(&out[1]), &size, BytesOf(d.data()), d.size(), level) != Z_OK)
    throw std::runtime_error("the data can't be compressed");
  out.resize(1 + size);
  if (out.size() <= d.size()) return out;
  out.assign(1, '\0');
  return out.append(d);
}

std::string Decompress(std::string_view d, size_t most) {
  if (d.empty()) throw std::out_of_range("the compressed data is empty");
  const char flag = d[0];
  d.remove_prefix(1);
  if (flag == 0) return std::string(d);

  z_stream stream{};
  if (inflateInit(&stream) != Z_OK) throw std::bad_alloc();
  struct End {
    z_stream& stream;
    ~End() { inflateEnd(&stream); }
  } end{stream};
  // Step by step into memory that is only reserved at first: the final size isn't known, and moving
  // the output to a larger place costs more than the mask and the flag byte together. Blocks of up
  // to 32 MB are the ones that the allocator keeps and hands out again.
  constexpr size_t kStep = size_t{1} << 20, kLargestReserve = size_t{30} << 20;
  std::string out;
  out.reserve(std::min(d.size() * 16, kLargestReserve) + 64);
  size_t size = 0;
  int result = Z_OK;
  while (result == Z_OK) {
    if (size == out.size()) {
      if (size == out.capacity()) out.reserve(size * 2);
      out.resize(std::min(size + kStep, out.capacity()));
    }
    stream.next_in = BytesOf(d.data() + stream.total_in);
    stream.avail_in = StepOf(d.size() - stream.total_in);
    stream.next_out = BytesOf(&out[size]);
    stream.avail_out = StepOf(out.size() - size);
    result = inflate(&stream, Z_NO_FLUSH);
    size = stream.total_out;
    if (size > most) throw std::length_error("the compressed data is too large");
  }
  if (result != Z_STREAM_END) throw std::runtime_error("the compressed data is damaged");
  out.resize(size);
  return out;
}

std::string ZUEEncode(std::string_view data, int level) {
  std::string layer = Compress(data, level);
  Mask(layer);
  return layer;
}

std::string ZUEDecode(std::string data) {
  Mask(data);
  return Decompress(data);
}

Value ZUEToJsonDecode(std::string data) {
  return JsonDecode(Utf8Decode(ZUEDecode(std::move(data))));
}

uint32_t ZUESeed() {
  int64_t seed = zueSeed;
  if (seed == kUnset) {
    const Value settings =
        JsonDecode(Platform::Files::Resource("config/deployment").value_or(std::string()));
    const Value* set = settings.Find("zueSeed");
    seed = set ? static_cast<uint32_t>(set->AsInt()) : 0;
    zueSeed = seed;
  }
  return static_cast<uint32_t>(seed);
}

void SetZUESeed(uint32_t seed) { zueSeed = seed; }

}  // namespace ZU::Util
