#pragma once
#include <concepts>
#include <string>
#include <string_view>

#include "engine/Value.h"
#include "framework/Record.h"

namespace Tarn {

// What a server reply merges into: records and observable collections. UpdateValues merges a
// decoded JSON object and tells whether it touched anything. With isClear the object is the
// complete state: what it lacks is reset. It raises an error when the value is no object.
template <class T>
concept ITarnNetElement = requires(T& t, const Value& value, bool isClear) {
  { t.UpdateValues(value, isClear) } -> std::same_as<bool>;
};

// The base of every record that the server sends.
struct TarnNetElement : ZU::MemberToString {
  ZU_RECORD(TarnNetElement)

  virtual bool UpdateValues(const Value& value, bool isClear);
  virtual void OnNew() {}     // once, after the first merge
  virtual void OnUpdate() {}  // after every merge

  // For records that live in a keyed collection: takes the key's text, tells whether it is one.
  virtual bool SetKey(std::string_view key) { return true; }
  void OnSetKey(std::string_view key);

 protected:
  static bool ParseKey(int32_t& field, std::string_view key);
};

struct TarnNameElement : TarnNetElement {
  ZU_RECORD(TarnNameElement)
  std::string nickname;

  std::string GetNickname() const { return nickname.empty() ? "--" : nickname; }
};

}  // namespace Tarn
