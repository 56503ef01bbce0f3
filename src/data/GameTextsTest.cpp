/*
 * Checks the length limits of names, the filling of tags in skill descriptions, and the short
 * forms of amounts. The skill test builds its own small tables and swaps the description text
 * before each call, so a case depends on the rows added at its start. The fixture resets the world
 * around each test.
 */
#include <gtest/gtest.h>

#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/NameRules.h"
#include "data/SampleTables.h"
#include "data/SkillTexts.h"
#include "data/Texts.h"
#include "engine/MainThread.h"
#include "practice/Replaced.h"

namespace Tarn {
namespace {

using namespace Util;

struct GameTextsTest : testing::Test {
  GameTextsTest() { ResetWorld(); }
  ~GameTextsTest() override { ResetWorld(); }
};

TEST_F(GameTextsTest, NamesHaveALength) {
  using enum UITextEnum;
  // Each text is its own number, so said tells which message was shown.
  for (auto text : {POPUP_NICKNAME_LENGTH_LIMIT_BELOW, POPUP_NICKNAME_LENGTH_LIMIT_OVER,
                    POPUP_GUILDNAME_LENGTH_LIMIT_OVER})
    Datatable::AddBuiltInText(ToInt(text), std::to_string(ToInt(text)));
  std::string said;
  const Practice::Replaced toasts{AccountHooks::ShowMessage,
                                  Free([&](const std::string& text) { said += text; })};
  // Three Latin letters are too short where two Hangul syllables pass, so length is not a plain
  // count of characters. Nine syllables are too many for a nickname but fit a guild name.
  struct {
    const char* name;
    TextLimitType type;
    UITextEnum wrong;
  } cases[] = {
      {"abc", TextLimitType::NickName, POPUP_NICKNAME_LENGTH_LIMIT_BELOW},
      {"가나", TextLimitType::NickName, NONE},
      {"가나다라마바사아자", TextLimitType::NickName, POPUP_NICKNAME_LENGTH_LIMIT_OVER},
      {"가나다라마바사아자", TextLimitType::GuildName, NONE},
      {"abcdefghijklmnopqrstuvwxy", TextLimitType::GuildName, POPUP_GUILDNAME_LENGTH_LIMIT_OVER}};
  for (auto& c : cases) {
    said.clear();
    // Starts as the opposite of what is expected, so a callback that doesn't run fails the test.
    bool isGood = c.wrong != NONE;
    CheckValidName(c.name, c.type, Free([&](bool success) { isGood = success; }));
    EXPECT_EQ(isGood, c.wrong == NONE) << c.name;
    EXPECT_EQ(said, isGood ? "" : std::to_string(ToInt(c.wrong)));
  }
}

TEST_F(GameTextsTest, SkillsAreDescribedForTheirLevel) {
  Datatable::AddSampleTables(R"({
    "ActiveSkill": {"7": {"ID": 7, "DescAfterSkillLv": 3, "DamageType": 1}},
    "ActiveSkillFunction": {"1": {"Key": 1, "ActiveSkillID": 7, "FuncIndex": 1, "TargetType": 2,
                                  "Param1": 0.1, "Param2": 0.055, "Param3": 3}},
    "PassiveSkill": {"8": {"ID": 8, "Stat_1_Base": -20, "Stat_1_Up": -5}}})");
  // These become {dmg} for DamageType 1 and the target for TargetType 2.
  Datatable::AddBuiltInText(100601, "blows");
  Datatable::AddBuiltInText(100702, "foes");
  const auto Describe = [](const char* key, const char* desc) {
    Datatable::Build::Change([&] { Datatable::dtML.Edit()[key] = desc; });
  };
  const auto Active = [&](int32_t level, const char* desc) {
    Describe("ActiveSkill.Desc.7", desc);
    return GetActiveSkillDesc(Datatable::dtActiveSkill[7], level);
  };
  // Level 2 adds one step: 0.1 + 0.055 = 0.155, shown as 15.5%. Param3 has no step given and stays
  // 3.
  EXPECT_EQ(Active(2, "{dmg}: {f=1=p=12=rate}, {f=1=p=34=real} {f=1=target}"),
            "blows: 15.5%, 3 foes");
  // Tags that can't be resolved stay as written, and so does a second } right after a tag.
  EXPECT_EQ(Active(0, "{dmg}} {f=2=target} {f=x=target} {f=1=p=12=abs}"),
            "blows} {f=2=target} {f=x=target} {f=1=p=12=abs}");
  EXPECT_EQ(Active(3, "{dmg}"), "");  // the text from level 3 on
  // A } after plain text or a tag without its end empties the whole description. The log is
  // silenced meanwhile and the former sink put back.
  auto sink = SetLogSink([](auto, auto) {});
  EXPECT_EQ(Active(1, "{dmg}x}{dmg}"), "");
  EXPECT_EQ(Active(1, "{dmg"), "");
  SetLogSink(sink);

  Describe("PassiveSkill.Desc.8", "{s=1=trate=abs} {s=1=real} {s=2=real}");
  // Level 3 is two steps above the base: -20 - 2 * 5 = -30. As trate that is 3% once abs has
  // dropped the sign.
  EXPECT_EQ(GetPassiveSkillDesc(Datatable::dtPassiveSkill[8], 3), "3% -30 {s=2=real}");
}

TEST_F(GameTextsTest, Amounts) {
  EXPECT_EQ(ConvertToPriceMark(100), "100");
  EXPECT_EQ(ConvertToPriceMark(1234567), "1,234,567");
  // Guild amounts are written in full at 99999, but 123456 is shortened to thousands.
  EXPECT_EQ(ConvertGuildUnitString(99999), "99,999");
  EXPECT_EQ(ConvertGuildUnitString(123456), "123 K");
}

}  // namespace
}  // namespace Tarn
