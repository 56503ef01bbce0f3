#pragma once
#include "framework/Record.h"

namespace ZU {

// The base of records that are only ever received whole.
struct NetElement : MemberToString {
  ZU_RECORD(NetElement)
  virtual void OnUpdated() {}
};

}  // namespace ZU
