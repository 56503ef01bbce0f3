/*
 * Fetches through SimpleHTTP::TaskGET and converts in layers: HttpGetUtf8 and HttpGetZUE wrap the
 * callback of HttpGet to decode the bytes, and HttpGetJson parses the text that HttpGetUtf8 gives.
 */
#include "net/WebGet.h"

#include <utility>

#include "framework/Async.h"
#include "framework/Container.h"
#include "framework/Json.h"
#include "framework/Logger.h"
#include "net/SimpleHTTP.h"

namespace ZU::Util {

void HttpGet(const std::string& url, std::function<void(std::optional<std::string>)> cb) {
  Logger::Write("HttpGet", url);
  // The operation counts until the callback has returned. Guard catches what the callback throws,
  // so that DecAsync is still reached.
  IncAsync();
  SimpleHTTP::TaskGET(url, [url, cb = std::move(cb)](SimpleHTTP result) {
    std::optional<std::string> bytes;
    // The status isn't looked at, only the error text.
    if (result.error.empty())
      bytes = std::move(result.bytes);
    else
      Logger::Write("Util.HttpGet", "error!", url, result.error);
    Guard("HttpGet", [&] { cb(std::move(bytes)); });
    DecAsync();
  });
}

void HttpGetUtf8(const std::string& url, std::function<void(std::optional<std::string>)> cb) {
  HttpGet(url, [cb = std::move(cb)](std::optional<std::string> bytes) {
    if (bytes) bytes = Utf8Decode(*std::move(bytes));
    cb(std::move(bytes));
  });
}

void HttpGetZUE(const std::string& url, std::function<void(std::optional<std::string>)> cb) {
  HttpGet(url, [cb = std::move(cb)](std::optional<std::string> bytes) {
    // A decoding failure gives none, just like a failed fetch.
    if (bytes && !Guard("HttpGetZUE", [&] { bytes = ZUEDecode(*bytes); })) bytes.reset();
    cb(std::move(bytes));
  });
}

void HttpGetJson(const std::string& url, std::function<void(const Value&)> cb) {
  HttpGetUtf8(url, [cb = std::move(cb)](std::optional<std::string> text) {
    cb(text ? JsonDecode(*text) : Value());
  });
}

}  // namespace ZU::Util
