/*
 * Ties the fields of the skinned renderer to scene data and works out how a set of textures is
 * laid out in rows inside one larger texture.
 */
#include "engine/SkinnedMesh.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/SceneData.h"

namespace Engine {

SCENE_DATA(SkinnedMeshRenderer, FIELDS(mesh, bones), SET(bones, 0))

// In rows, the highest first, about as wide as high.
Ref<Texture> PackTextures(const std::vector<Ref<Texture>>& textures, int32_t maxSize,
                          std::vector<Rect>& places) {
  places.assign(textures.size(), {});
  std::vector<size_t> order(textures.size());
  std::iota(order.begin(), order.end(), size_t{0});
  const auto heightOf = [&](size_t i) { return textures[i] ? textures[i]->height : 0; };
  // The stable sort keeps textures of equal height in the order given; missing ones count as
  // height 0.
  std::ranges::stable_sort(order, std::greater(), heightOf);

  float area = 0, widest = 1;
  for (const auto& texture : textures) {
    if (!texture) continue;
    area += static_cast<float>(texture->width) * static_cast<float>(texture->height);
    widest = std::max(widest, static_cast<float>(texture->width));
  }
  const float width = std::max(widest, std::ceil(std::sqrt(area)));
  float x = 0, y = 0, row = 0;
  for (const size_t i : order) {
    if (!textures[i]) continue;
    const auto w = static_cast<float>(textures[i]->width), h = static_cast<float>(heightOf(i));
    // Squares of 64, 32 and 32 have an area of 6144, so the width is 79: the first 32 has no room
    // beside the 64 and opens a row at y = 64, the second follows at x = 32.
    if (x + w > width) x = 0, y += row, row = 0;
    places[i] = {x, y, w, h};
    x += w;
    row = std::max(row, h);
  }
  const float height = std::max(y + row, 1.f);
  // Shares are taken from the full size; the scale below shrinks both sides alike.
  for (auto& p : places) p = {p.x / width, p.y / height, p.width / width, p.height / height};

  auto* atlas = new Texture;
  const float scale = std::min(1.f, static_cast<float>(maxSize) / std::max(width, height));
  atlas->width = std::max(static_cast<int32_t>(width * scale), 1);
  atlas->height = std::max(static_cast<int32_t>(height * scale), 1);
  return atlas;
}

}  // namespace Engine
