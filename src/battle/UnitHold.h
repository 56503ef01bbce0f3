#pragma once
#include <utility>

#include "engine/Ref.h"
#include "framework/Names.h"

namespace Tarn {

class CharacterBase;

// Refers to a unit whose object must not serve as another unit meanwhile.
class UnitHold {
 public:
  UnitHold() = default;
  explicit UnitHold(const Ref<CharacterBase>& unit);
  UnitHold(const UnitHold& o) : UnitHold(o.unit_) {}
  UnitHold(UnitHold&& o) noexcept : unit_(std::exchange(o.unit_, nullptr)) {}
  UnitHold& operator=(UnitHold o) noexcept {
    std::swap(unit_, o.unit_);
    return *this;
  }
  ~UnitHold();

  const Ref<CharacterBase>& unit() const { return unit_; }
  CharacterBase* operator->() const { return unit_.operator->(); }
  explicit operator bool() const { return static_cast<bool>(unit_); }

 private:
  Ref<CharacterBase> unit_;
};

}  // namespace Tarn
