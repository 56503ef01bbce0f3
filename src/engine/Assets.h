#pragma once
// What bundles and files give and many objects share. Nothing is drawn, so these hold only what
// code can read back.
#include <map>
#include <string>
#include <vector>

#include "engine/Asset.h"
#include "engine/SceneObject.h"

namespace Engine {

class Texture : public Asset {
 public:
  // From a PNG or JPEG file; none when it is neither.
  static Ref<Texture> FromBytes(std::string_view bytes, std::string name = {});
  int32_t width = 100, height = 100;  // in pixels
};

class Sprite : public Asset {
 public:
  Ref<Texture> texture;
  Rect rect{0, 0, 100, 100};  // in pixels of the texture, from the bottom left
};

class SpriteAtlas : public Asset {
 public:
  ~SpriteAtlas() override;  // its sprites go with it
  std::vector<Ref<Sprite>> sprites;
  Ref<Sprite> Find(std::string_view name) const;
};

class TextAsset : public Asset {
 public:
  std::string text;
};

class Material : public Asset {
 public:
  // One that nobody else has: changes to it show on its user alone.
  Ref<Material> Copy() const;
  void CopyTo(Material& other) const;
  // Whether it has a colour or number of that name, such as "_Color".
  bool Has(std::string_view property) const;

  std::string shader;
  std::map<std::string, Color, std::less<>> colors;
  std::map<std::string, float, std::less<>> floats;
  Ref<Texture> texture;
};

// By name, or described in place: {"shader": "Toon", "colors": {"_Color": [1, 1, 1, 1]}}.
void ReadValue(Ref<Material>& m, const class Value& v);

class Font : public Asset {
 public:
  struct Glyph {
    int32_t minX, minY, advance;
  };
  Glyph glyph(char32_t c) const;
  int32_t size = 32;  // in which glyphs are measured
};

}  // namespace Engine
