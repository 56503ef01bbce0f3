#pragma once
#include <cstdint>

#include "engine/Component.h"

namespace App {

// What a component is for the display.
enum Role : uint32_t {
  kText = 1 << 0,
  kPicture = 1 << 1,
  kSelectable = 1 << 2,
  kSlider = 1 << 3,
  kToggle = 1 << 4,
  kField = 1 << 5,
  kTrigger = 1 << 6,
  kGauge = 1 << 7,
  kStars = 1 << 8,
  kGains = 1 << 9,  // what flies to where it is counted
  kTiles = 1 << 10,
  kGroup = 1 << 11,
  kPopup = 1 << 12,
  kMessage = 1 << 13,
  kHud = 1 << 14,
  kCounter = 1 << 15,
  kNothing = 1 << 16,
  kBattle = 1 << 17,
  kScroll = 1 << 18,
  kTab = 1 << 19,
  kBattleText = 1 << 20,
  kBuff = 1 << 21,
  kCheckBox = 1 << 22,
  kTable = 1 << 24,
  kPage = 1 << 25,
  kGray = 1 << 26,
  kHeading = 1 << 27,
  kCanvas = 1 << 28,
};

uint32_t RolesOf(Engine::Component* c);

}  // namespace App
