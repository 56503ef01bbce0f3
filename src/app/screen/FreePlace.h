#pragma once
#include <vector>

#include "app/screen/Picture.h"

namespace App {

// What should rather not be covered, as many signs as each of its cells is worth.
struct Precious {
  Area area;
  int worth = 1;
};

// Where something of that size covers least of the page, as near to the place wanted as that can
// be.
Area FreePlaceNear(const Area& wanted, const Area& page, const Picture& picture,
                   const std::vector<Precious>& precious);

}  // namespace App
