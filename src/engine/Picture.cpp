// What the headers of picture files say.
#include "engine/Assets.h"

namespace Engine {
namespace {

struct Size {
  uint32_t width = 0, height = 0;
};

// The highest byte comes first: 0x01 0x40 gives 320. The cast keeps bytes from 0x80 up from
// turning negative. Callers make sure that the range exists.
uint32_t Number(std::string_view bytes, size_t at, size_t length) {
  uint32_t n = 0;
  for (size_t i = 0; i < length; ++i) n = n << 8 | static_cast<uint8_t>(bytes[at + i]);
  return n;
}

Size SizeOfPng(std::string_view bytes) {
  using namespace std::string_view_literals;
  // 24 bytes reach to the end of the height, so the reads below stay inside.
  if (bytes.size() < 24 || !bytes.starts_with("\x89PNG\r\n\x1a\n"sv) ||
      bytes.substr(12, 4) != "IHDR")
    return {};
  return {Number(bytes, 16, 4), Number(bytes, 20, 4)};
}

// The size stands in the frame header, somewhere behind segments of any length.
Size SizeOfJpeg(std::string_view bytes) {
  if (!bytes.starts_with("\xFF\xD8")) return {};
  // Nine bytes from the marker on cover the height at 5 and the width at 7.
  for (size_t at = 2; at + 9 <= bytes.size();) {
    if (static_cast<uint8_t>(bytes[at]) != 0xFF) return {};
    auto marker = static_cast<uint8_t>(bytes[at + 1]);
    if (marker == 0xFF) {  // padding
      ++at;
      continue;
    }
    // C4, C8 and CC lie in the range of the frame markers but don't start a frame.
    bool frame =
        marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
    if (frame) return {Number(bytes, at + 7, 2), Number(bytes, at + 5, 2)};
    // The length counts its own two bytes but not the marker: 16 moves on by 18.
    at += 2 + Number(bytes, at + 2, 2);
  }
  return {};
}

}  // namespace

Ref<Texture> Texture::FromBytes(std::string_view bytes, std::string name) {
  constexpr uint32_t kLargest = 1 << 16;
  Size size = SizeOfPng(bytes);
  if (!size.width) size = SizeOfJpeg(bytes);
  if (!size.width || !size.height || size.width > kLargest || size.height > kLargest) return {};
  auto* t = new Texture;
  t->SetName(std::move(name));
  t->width = static_cast<int32_t>(size.width), t->height = static_cast<int32_t>(size.height);
  return t;
}

Ref<Sprite> SpriteAtlas::Find(std::string_view name) const {
  for (auto& s : sprites)
    if (s && s->name() == name) return s;
  return {};
}
SpriteAtlas::~SpriteAtlas() {
  // A sprite that is already gone reads as null here, and deleting null does nothing.
  for (auto& s : sprites) delete s.get();
}

}  // namespace Engine
