#pragma once
#include <cstdint>
#include <string>

// Short texts and ranks as every screen shows them.
namespace Tarn::Util {

inline std::string CheckNicknameEmpty(const std::string& name) {
  return name.empty() ? "--" : name;
}

// A hero's rank is shown as a frame, 1 to 6, with marks.
int32_t GetRankFrame(int32_t rank);
int32_t GetRankValue(int32_t rank);

int32_t GetPvpGradeByPoint(int32_t point);  // at least 1

std::string GetCoreEnchantString(int32_t enchant);  // empty for 0
std::string GetGuildResourceUnit(int32_t point);
std::string GetGuildAuthorityString(int32_t authority);  // a GuildAuthority
std::string GetJoinMethodString(int32_t method);         // a GuildJoinMehod

// Worth a big treasure box.
bool GetIsHighQualityReward(int32_t idItem, int32_t value);

}  // namespace Tarn::Util
