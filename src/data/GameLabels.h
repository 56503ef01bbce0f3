#pragma once
#include <cstdint>
#include <string>

#include "data/types/CharacterTypes.h"
#include "data/types/ColorType.h"
#include "data/types/StatTypes.h"

namespace Engine {
class Text;
}

// Short texts and ranks as every screen shows them.
namespace Tarn::Util {

// The text with the tags of a palette colour; as it is while no scene has a palette.
std::string ColoredText(ColorType color, const std::string& text);

inline std::string CheckNicknameEmpty(const std::string& name) {
  return name.empty() ? "--" : name;
}

// A hero's rank is shown as a frame, 1 to 6, with marks.
int32_t GetRankFrame(int32_t rank);
int32_t GetRankValue(int32_t rank);

// A place in a ranking; below 1 there is none yet.
ColorType GetRankColor(int32_t place);
std::string GetRankFormat(int32_t place);
std::string GetRarityString(Rarities rarity);  // "SSR"; others are an error

// A level, alone or before a name. A size below 0: the text's own.
void SetCommonLevel(Engine::Text& text, int32_t level, int32_t size);
void SetCommonLevelName(Engine::Text& text, int32_t level, int32_t limitBreak,
                        const std::string& name, int32_t size);

std::string ConvertToPriceMark(int64_t number);  // "1,234,567"
ColorType GetStatColorType(CHILD_STAT childStat);

int32_t GetPvpGradeByPoint(int32_t point);  // at least 1

std::string GetCoreEnchantString(int32_t enchant);       // empty for 0
std::string GetGuildResourceUnit(int32_t point);         // already in thousands
std::string ConvertGuildUnitString(int32_t value);       // large ones in thousands
std::string GetGuildAuthorityString(int32_t authority);  // a GuildAuthority
std::string GetJoinMethodString(int32_t method);         // a GuildJoinMehod

// Worth a big treasure box.
bool GetIsHighQualityReward(int32_t idItem, int32_t value);

}  // namespace Tarn::Util
