/*
 * Writes skill descriptions by filling the tokens in braces of a template. FillTokens finds each
 * token and asks a callback for its replacement; the callbacks take the token apart with Split,
 * compute a number for the skill's level and format it with GetStringByValueType. A token that
 * nobody understands stays visible in the text, while a template with broken braces gives an empty
 * description.
 */
#include "data/SkillTexts.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <functional>
#include <vector>

#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/character/SkillLookup.h"
#include "data/types/SkillTypes.h"
#include "engine/Log.h"

namespace Tarn::Util {

using Datatable::GetUIText;
using ZU::Util::StringFormat;
using Replacement = std::optional<std::string>;

// "real" shows the number as it is, "rate" takes a fraction, and "trate" takes tenths of a
// percent: 0.125 as "rate" and 125 as "trate" both show 12.5%. For another kind there is no
// result, and so the token stays.
std::optional<std::string> GetStringByValueType(std::string_view kind, float value) {
  if (kind == "real") return ColoredText(ColorType::Real, StringFormat("{0:#,##0.#}", value));
  if (kind == "rate")
    return ColoredText(ColorType::Rate, StringFormat("{0:#,##0.#}%", value * 100));
  if (kind == "trate") return ColoredText(ColorType::Rate, StringFormat("{0:0.#}%", value * 0.1f));
  return {};
}

namespace {

// The parts of "{f=1=p=12=rate}".
std::vector<std::string_view> Split(std::string_view token) {
  constexpr std::string_view kSeparators = "{}=,";
  std::vector<std::string_view> pieces;
  while (true) {
    // Skips a whole run of separators, so no piece is ever empty. The pieces point into the
    // token's text and must not outlive it.
    token.remove_prefix(std::min(token.find_first_not_of(kSeparators), token.size()));
    if (token.empty()) return pieces;
    const size_t end = std::min(token.find_first_of(kSeparators), token.size());
    pieces.push_back(token.substr(0, end));
    token.remove_prefix(end);
  }
}

std::optional<int32_t> Number(std::string_view text) {
  int32_t n = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), n);
  // The whole text must be a number: "12a" and "" give none.
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return n;
}

// Tokens without a replacement stay as they are. None for a damaged template.
std::optional<std::string> FillTokens(std::string_view desc,
                                      const std::function<Replacement(std::string_view)>& fill) {
  std::string text;
  size_t done = 0;
  for (size_t open; (open = desc.find('{', done)) != desc.npos;) {
    // A single brace right behind a token belongs to the text.
    const size_t close = desc.find('}', done + 1);
    // A "{" that is never closed, or a stray "}" before the next "{", spoils the whole template.
    if (close == desc.npos || close < open) return {};
    const std::string_view token = desc.substr(open, close + 1 - open);
    text += desc.substr(done, open - done);
    const Replacement value = fill(token);
    // An empty replacement counts as none, so a missing text shows up as its token.
    text += value && !value->empty() ? std::string_view(*value) : token;
    done = close + 1;
  }
  return text.append(desc.substr(done));
}

// Relies on the texts of a group standing in the enum in the order of their numbers, from start
// on.
UITextEnum After(UITextEnum start, int32_t n) { return To<UITextEnum>(ToInt(start) + n); }

// Knows two forms: "{f=1=target}" names the target of function 1, and "{f=1=p=12=rate}" shows one
// of its values.
Replacement FunctionValue(const Datatable::ActiveSkill& skill, std::string_view token,
                          float levels) {
  const auto pieces = Split(token);
  if (pieces.size() < 3 || pieces[0] != "f") return {};
  const auto index = Number(pieces[1]);
  if (!index) return {};
  const auto function = Datatable::FindActiveSkillFunction(skill.ID, *index);
  if (!function) return {};
  if (pieces.size() == 3 && pieces[2] == "target")
    return GetUIText(After(UITextEnum::SKILL_TARGET_START, function->TargetType));
  if (pieces.size() != 5 || pieces[2] != "p") return {};
  // "12" means Param1 plus Param2 for each level gained. With 0.5 and 0.1 at skill level 3, that
  // is 0.5 + 0.1 * 2 = 0.7, shown as 70% for "rate".
  if (pieces[3] == "12")
    return GetStringByValueType(pieces[4], function->Param1 + function->Param2 * levels);
  if (pieces[3] == "34")
    return GetStringByValueType(pieces[4], function->Param3 + function->Param4 * levels);
  return {};
}

}  // namespace

std::string GetActiveSkillDesc(Row<Datatable::ActiveSkill> activeSkill, int32_t skillLv) {
  const auto& skill = *activeSkill;
  // Level 1 has gained none, and levels below 1 count as 1.
  const auto levels = static_cast<float>(std::max(skillLv, 1) - 1);  // gained
  // DescAfter applies from the level DescAfterSkillLv itself.
  const std::string desc = skillLv < skill.DescAfterSkillLv ? skill.Desc() : skill.DescAfter();
  const auto text = FillTokens(desc, [&](std::string_view token) -> Replacement {
    if (token == "{obj}")
      return GetUIText(After(UITextEnum::SKILL_OBJECTIVE_START, skill.Objective));
    if (token == "{dmg}") {
      const std::string name = GetUIText(After(UITextEnum::DAMAGE_TYPE_START, skill.DamageType));
      if (skill.DamageType == DAMAGE_TYPE::PHYSICAL_DAMAGE)
        return ColoredText(ColorType::Physical, name);
      if (skill.DamageType == DAMAGE_TYPE::MAGICAL_DAMAGE)
        return ColoredText(ColorType::Magical, name);
      // Other damage types keep the plain name, without a color.
      return name;
    }
    return token.starts_with("{f=") ? FunctionValue(skill, token, levels) : Replacement();
  });
  if (!text)
    Engine::LogError("스킬 설명 텍스트에 오류가 있습니다 - Active Skill Id: " +
                     std::to_string(skill.ID));
  return text.value_or("");
}

std::string GetPassiveSkillDesc(Row<Datatable::PassiveSkill> passiveSkill, int32_t skillLv) {
  const auto& skill = *passiveSkill;
  const auto levels = static_cast<float>(std::max(skillLv, 1) - 1);
  return FillTokens(skill.Desc(),
                    [&](std::string_view token) -> Replacement {
                      const auto pieces = Split(token);
                      // Unlike in FunctionValue, further pieces are allowed, since "abs" may
                      // follow the kind.
                      if (!token.starts_with("{s=") || pieces.size() < 3) return {};
                      const auto stat = Number(pieces[1]);
                      // This also turns away a piece that is no number, as an empty optional
                      // equals neither.
                      if (stat != 0 && stat != 1) return {};
                      float value = stat == 0 ? skill.Stat_0_Base + skill.Stat_0_Up * levels
                                              : skill.Stat_1_Base + skill.Stat_1_Up * levels;
                      // Lets a text speak of a reduction without a minus sign: "{s=0=rate=abs}"
                      // with base -0.1 and -0.05 per level gives -0.2 at level 3, shown as 20%.
                      if (pieces.size() > 3 && pieces[3] == "abs") value = std::abs(value);
                      return GetStringByValueType(pieces[2], value);
                    })
      .value_or("");
}

}  // namespace Tarn::Util
