#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Value.h"
#include "framework/Names.h"
#include "framework/Utf8.h"

// The container of request bodies, replies, save files and downloaded content: a payload behind a
// flag byte, deflated where that makes it no longer, and masked by a stream that the container's
// length seeds. Safe on any thread.

namespace ZU::Util {

constexpr int kBestLevel = 9;

// The flag byte and the payload.
std::string Compress(std::string_view d, int level = kBestLevel);
// Raises an error for empty or damaged input, and for a payload of more than `most` bytes: a few
// can ask for a thousand times as many.
constexpr size_t kLargestPayload = size_t{256} << 20;
std::string Decompress(std::string_view d, size_t most = kLargestPayload);

std::string ZUEEncode(std::string_view data, int level = kBestLevel);
std::string ZUEDecode(std::string data);  // raises an error as Decompress does
Value ZUEToJsonDecode(std::string data);  // null when the payload is no JSON

// The constant that all writers and readers of containers share: "zueSeed" of the deployment's
// settings, unless set.
uint32_t ZUESeed();
void SetZUESeed(uint32_t seed);

}  // namespace ZU::Util
