/*
 * Serves the palette by ColorType, as colours and as RRGGBBAA texts. OnCreated makes the new
 * component the current one and derives the list of texts from the list of colours, so that one
 * index fits both. The lookups only read these lists and answer an index past their end with a
 * fallback.
 */
#include "framework/GlobalDataStore.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/SceneData.h"

namespace Tarn {

// The place of an entry is its index, so one inserted in the middle would shift all colours after
// it.
SCENE_DATA(GlobalDataStore, FIELDS(uiMaskGrayscaleMat, gameColors),
           SET(uiMaskGrayscaleMat, "UIMaskGrayScale"),
           // In the order of ColorType.
           SET(gameColors,
               {"E6E6E6", "7ED957",   "4DA6FF", "B36BFF", "FFB03B", "FF5A4D", "FFE680", "8CD9FF",
                "7ED957", "8C8C8C",   "FFB03B", "FF4D4D", "FFFFFF", "B3A98C", "FFD24D", "66E0FF",
                "FF7AC8", "FFFFFF80", "8A5CD6", "C48A4D", "5CD6B8", "595959", "59C2FF", "66D94D",
                "F24D3D", "FF4D4D",   "D9C7A3", "A6A6A6", "FFC44D", "80C8FF", "66E066", "FF6666",
                "FFE04D", "FF6633",   "4DC3FF", "B8E04D", "80E6A0", "FF7A59", "6BA8FF", "8CE08C",
                "FF9EF2", "FF9966",   "9E8CFF", "FFD98C", "FFFFFF", "26401F", "4D1F1A", "3D6BA6",
                "A63D3D", "7AE0D6",   "C79EFF", "D92626", "FFF04D", "FFFFFF", "FF5959", "FFA6E0",
                "FFCC33", "FFE066",   "A6D98C", "E07A5C", "66D94D", "B3D94D", "FFD24D", "FF944D",
                "F24D3D", "A68CD9",   "4DE0FF", "737373", "595959", "2E5926", "1F4473", "4A2B6B",
                "735220", "73291F",   "FFD700", "E6E6F0", "D9995C", "B38CFF", "73B3FF", "80D9B3",
                "B3D98C", "BFBFBF",   "FF8C1A"}))

static Ref<GlobalDataStore>& inst() {
  // Made at the first call, so it doesn't depend on the order in which statics of other files
  // start.
  static Ref<GlobalDataStore> i;
  return i;
}
Ref<GlobalDataStore> GlobalDataStore::Inst() { return inst(); }

std::string GlobalDataStore::ColorToString(const Color& c) {
  std::string text;
  for (int i = 0; i < 4; ++i) {
    char pair[3];
    // Clamping keeps each channel to two digits, which fill the buffer with the closing zero. 0.5
    // gives 127.5, rounded to 128, written 80.
    std::snprintf(pair, sizeof(pair), "%02X",
                  static_cast<unsigned>(std::lround(std::clamp(c[i], 0.f, 1.f) * 255)));
    text += pair;
  }
  return text;
}

void GlobalDataStore::OnCreated() {
  inst() = this;
  if (uiMaskGrayscaleMat) uiMaskGrayscaleMat->floats["_EffectAmount"] = 1;
  // Without this a second call would append the texts again.
  gameColorStrings.clear();
  for (auto& c : gameColors) gameColorStrings.push_back(ColorToString(c));
}

Color GlobalDataStore::GetGameColor(ColorType type) const {
  auto i = static_cast<size_t>(type);
  return i < gameColors.size() ? gameColors[i] : Color(0);
}
const std::string& GlobalDataStore::GetGameColorString(ColorType type) const {
  // Static, because a reference to it is returned.
  static const std::string none;
  auto i = static_cast<size_t>(type);
  return i < gameColorStrings.size() ? gameColorStrings[i] : none;
}

}  // namespace Tarn
