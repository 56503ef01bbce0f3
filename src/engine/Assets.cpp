#include "engine/Assets.h"

#include <utf8proc.h>

#include <memory>
#include <vector>

#include "engine/MainThread.h"

namespace Engine {

// Nobody tells when a copy isn't used any more, so they all stay.
static auto& copies() {
  static auto* c = new std::vector<std::unique_ptr<Material>>;
  return *c;
}
static const OnResetWorld reset([] { copies().clear(); });

Ref<Material> Material::Copy() const {
  auto* m = copies().emplace_back(std::make_unique<Material>()).get();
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
