/*
 * Finds the place in a page where a box hides least. Sums first adds up the worth of all cells in
 * a table, so that the content of any rectangle takes four lookups. FreePlaceNear then tries each
 * position and weighs what is covered against the way from the place wanted.
 */
#include "app/screen/FreePlace.h"

#include <algorithm>
#include <cstdlib>

namespace App {
namespace {

// How much stands above and to the left of each cell.
class Sums {
 public:
  Sums(const Area& page, const Picture& picture, const std::vector<Precious>& precious)
      : width_(page.width + 1), sums_(static_cast<size_t>(width_ * (page.height + 1))) {
    for (const Precious& p : precious) {
      const Area a = p.area.Cut(page);
      for (int y = a.y; y < a.bottom(); ++y)
        for (int x = a.x; x < a.right(); ++x) at(x - page.x + 1, y - page.y + 1) = p.worth;
    }
    for (int y = 1; y <= page.height; ++y)
      for (int x = 1; x < width_; ++x) {
        const bool isSign = picture.at(page.x + x - 1, page.y + y - 1).sign != ' ';
        // The cell still holds its own worth here. With worth 3, 2 to the left, 4 above and 1 in
        // the corner that both contain, it becomes 3 + 2 + 4 - 1 = 8.
        at(x, y) = std::max<int>(at(x, y), isSign) + at(x - 1, y) + at(x, y - 1) - at(x - 1, y - 1);
      }
  }
  int In(const Area& a) {
    return at(a.right(), a.bottom()) - at(a.x, a.bottom()) - at(a.right(), a.y) + at(a.x, a.y);
  }

 private:
  int& at(int x, int y) { return sums_[static_cast<size_t>(y * width_ + x)]; }
  int width_;
  std::vector<int> sums_;
};

}  // namespace

Area FreePlaceNear(const Area& wanted, const Area& page, const Picture& picture,
                   const std::vector<Precious>& precious) {
  if (page.empty()) return wanted;
  constexpr int kSign = 100;  // one covered sign is worse than any way
  Sums sums(page, picture, precious);
  Area best = wanted;
  // Stays if the box doesn't fit into the page.
  best.y = std::clamp(page.y, 0, std::max(picture.height() - wanted.height, 0));
  int least = -1;
  for (int y = 0; y + wanted.height <= page.height; ++y)
    for (int x = 0; x + wanted.width <= page.width; ++x) {
      // Two columns count as one line: 20 columns and 5 lines away cost 15.
      const int cost = sums.In({x, y, wanted.width, wanted.height}) * kSign +
                       std::abs(page.x + x - wanted.x) / 2 + std::abs(page.y + y - wanted.y);
      if (least < 0 || cost < least) least = cost, best.x = page.x + x, best.y = page.y + y;
    }
  return best;
}

}  // namespace App
