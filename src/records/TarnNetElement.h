#pragma once
#include <string>
#include <string_view>

#include "engine/Value.h"
#include "framework/Record.h"

namespace Tarn {

// What a server reply merges into: records and observable collections.
struct ITarnNetElement {
  // Merges a decoded JSON object and tells whether it touched anything. With isClear the object is
  // the complete state: what it lacks is reset. Raises an error when the value is no object.
  virtual bool UpdateValues(const Value& value, bool isClear) = 0;

 protected:
  ~ITarnNetElement() = default;
};

// The base of every record that the server sends.
struct TarnNetElement : ZU::MemberToString, ITarnNetElement {
  ZU_RECORD(TarnNetElement)

  bool UpdateValues(const Value& value, bool isClear) override;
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
