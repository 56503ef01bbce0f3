/*
 * Exercises the helpers that let scoped enums act as integers, as bit sets and as text. The name
 * checks pin exact spellings, so renaming an enumerator or a clip can fail them.
 */
#include <gtest/gtest.h>

#include "data/types/AccountTypes.h"
#include "data/types/CharacterTypes.h"
#include "data/types/EnumNames.h"
#include "data/types/FrameworkTypes.h"
#include "data/types/PanelTypes.h"
#include "data/types/SoundTypes.h"
#include "data/types/UITextEnum.h"

namespace Tarn {
namespace {

TEST(Enum, ComparesWithPlainIntegers) {
  int32_t race = 2;
  EXPECT_EQ(race, RACE::HUMAN);
  EXPECT_NE(RACE::ORC, race);
  EXPECT_LT(race, RACE::ORC);
  // 1 << 33 does not fit in 32 bits and would be cut to 0, so the comparison has to widen the enum
  // instead.
  EXPECT_GE(int64_t{1} << 33, RACE::ORC);
  EXPECT_EQ(ZU::GlobalLoadState::RellRouter, 1);
}

TEST(Enum, BitSets) {
  auto flags = UserDataFlag::User | UserDataFlag::Core;
  EXPECT_TRUE(HasFlag(flags, UserDataFlag::Core));
  // Core is set but Item is not: HasFlag needs all the bits asked for.
  EXPECT_FALSE(HasFlag(ToInt(flags), UserDataFlag::Core | UserDataFlag::Item));
  flags &= ~UserDataFlag::Core;
  EXPECT_EQ(flags, UserDataFlag::User);
}

TEST(Enum, Names) {
  EXPECT_EQ(EnumName(UITextEnum::COMMON_OK), "COMMON_OK");
  EXPECT_EQ(EnumName(To<PanelType>(1234)), "1234");
  EXPECT_EQ(FindPanelType("GuildBattle"), PanelType::GuildBattle);
  EXPECT_EQ(FindPanelType("guildbattle"), std::nullopt);
  EXPECT_EQ(ClipName(SoundBGM::GuildBaseNormal), "BGM_Base_Normal");
  EXPECT_EQ(ClipName(SoundEffect::ButtonA), "SE_UI_ButtonA");
  EXPECT_EQ(ClipName(SoundEffect::None), "");
}

}  // namespace
}  // namespace Tarn
