#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/Value.h"
#include "framework/Names.h"

// Whole contents of web addresses and of local files ("file://" and the path). They are answered on
// the main thread, with none after an error, and count as asynchronous operations meanwhile.
namespace ZU::Util {

void HttpGet(const std::string& url, std::function<void(std::optional<std::string> bytes)> cb);
void HttpGetUtf8(const std::string& url, std::function<void(std::optional<std::string> text)> cb);
void HttpGetZUE(const std::string& url, std::function<void(std::optional<std::string> bytes)> cb);
void HttpGetJson(const std::string& url, std::function<void(const Value&)> cb);

}  // namespace ZU::Util
