#include "engine/Assets.h"

#include <utf8proc.h>

namespace Engine {

Ref<Material> Material::Copy() const {
  auto* m = new Material;
  m->SetName(name());
  m->shader = shader, m->colors = colors, m->floats = floats, m->texture = texture;
  return m;
}
bool Material::Has(std::string_view property) const {
  return colors.find(property) != colors.end() || floats.find(property) != floats.end();
}

Font::Glyph Font::glyph(char32_t c) const {
  return {0, 0, size * utf8proc_charwidth(static_cast<utf8proc_int32_t>(c)) / 2};
}

}  // namespace Engine
