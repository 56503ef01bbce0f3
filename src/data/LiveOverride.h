#pragma once
#include <string>

// Changes to loaded static data while the game runs, for trying out values. Main thread.
namespace Tarn::Datatable {

// Overrides, or resets to the value from before the first override:
//   ("HeroData", "Rarity", "1001", "3")         one cell
//   ("HeroData", "Rarity", "", "1.5")           a column of numbers: the factor for every row
//   ("ml.en", "Text", "UIText.Text.1", "Fine")  a text of the present language
// Only the log tells whether it worked.
void UpdateDT(const std::string& sheet, std::string type, const std::string& index,
              const std::string& value, bool isReset);
// Brings the indexes up to date after overrides.
void PostProcessUpdateDT();

void ForgetOverrides();

}  // namespace Tarn::Datatable
