/*
 * Copies materials, reads them from scene data and measures glyphs without a real font. Copies
 * belong to a list here that lasts until the world is reset, so callers hold references and free
 * nothing.
 */
#include "engine/Assets.h"

#include <utf8proc.h>

#include <memory>
#include <vector>

#include "engine/Described.h"
#include "engine/SceneData.h"

namespace Engine {

// Nobody tells when a copy isn't used any more, so they all stay.
static auto& copies() {
  static auto* c = new std::vector<std::unique_ptr<Material>>;
  return *c;
}
static const OnResetWorld reset([] { copies().clear(); });

Ref<Material> Material::Copy() const {
  // The list holds pointers, so a material stays where it is when the list grows.
  auto* m = copies().emplace_back(std::make_unique<Material>()).get();
  CopyTo(*m);
  return m;
}
void Material::CopyTo(Material& other) const {
  other.SetName(name());
  other.shader = shader, other.colors = colors, other.floats = floats, other.texture = texture;
}
bool Material::Has(std::string_view property) const {
  return colors.find(property) != colors.end() || floats.find(property) != floats.end();
}

// Null gives none, and a text gives the material shared by all who use that name.
void ReadValue(Ref<Material>& m, const Value& v) {
  m = {};
  if (v.isNull()) return;
  if (v.isText()) return void(m = Asset::Named<Material>(v.AsText()));
  m = Described<Material>::Get(v, [&](Material& made) {
    if (auto* shader = v.Find("shader")) made.shader = shader->AsText();
    if (auto* colors = v.Find("colors"))
      for (auto& [name, color] : colors->AsMap()) ReadValue(made.colors[name], color);
  });
}

Font::Glyph Font::glyph(char32_t c) const {
  // The width comes in columns: at size 32 a Latin letter takes one and advances 16, a Chinese
  // character takes two and advances 32.
  return {0, 0, size * utf8proc_charwidth(static_cast<utf8proc_int32_t>(c)) / 2};
}

}  // namespace Engine
