#pragma once
#include <compare>
#include <concepts>
#include <cstdint>
#include <type_traits>

// Records, table rows and JSON hold plain integers, also values that no enumerator names. They
// compare with enumerators as they are:
//
//   if (row->Race == RACE::HUMAN) ...
//   switch (To<RACE>(row->Race)) { ... default: ... }
//   units[ToInt(GUILD_BUILDING::GUILD_HALL)]
//
// A type that belongs to one class has the class's name in front and an alias in it:
// PanelDirection is Panel::Direction.
namespace ZU {

template <class E>
concept ScopedEnum = std::is_enum_v<E> && !std::is_convertible_v<E, int64_t>;

template <ScopedEnum E>
constexpr auto ToInt(E e) {
  return static_cast<std::underlying_type_t<E>>(e);
}

template <ScopedEnum E>
constexpr E To(std::integral auto n) {
  return static_cast<E>(n);
}

template <ScopedEnum E>
constexpr bool operator==(E e, std::integral auto n) {
  return int64_t{ToInt(e)} == static_cast<int64_t>(n);
}
template <ScopedEnum E>
constexpr std::strong_ordering operator<=>(E e, std::integral auto n) {
  return int64_t{ToInt(e)} <=> static_cast<int64_t>(n);
}

// Types whose values are sets of bits have the operators of integers. Such a type says so by
// declaring IsBitSet, which is never called.
template <class E>
concept BitSet = ScopedEnum<E> && requires(E e) { IsBitSet(e); };

template <BitSet E>
constexpr E operator|(E a, E b) {
  return To<E>(ToInt(a) | ToInt(b));
}
template <BitSet E>
constexpr E operator&(E a, E b) {
  return To<E>(ToInt(a) & ToInt(b));
}
template <BitSet E>
constexpr E operator~(E a) {
  return To<E>(~ToInt(a));
}
template <BitSet E>
constexpr E& operator|=(E& a, E b) {
  return a = a | b;
}
template <BitSet E>
constexpr E& operator&=(E& a, E b) {
  return a = a & b;
}

// Whether the set, an enumeration or a plain integer, holds all bits of the second.
template <BitSet E>
constexpr bool HasFlag(E set, E bits) {
  return (set & bits) == bits;
}
template <BitSet E>
constexpr bool HasFlag(int32_t set, E bits) {
  return HasFlag(To<E>(set), bits);
}

}  // namespace ZU

namespace Tarn {
using ZU::HasFlag;
using ZU::To;
using ZU::ToInt;
using ZU::operator==;
using ZU::operator<=>;
using ZU::operator|;
using ZU::operator&;
using ZU::operator~;
using ZU::operator|=;
using ZU::operator&=;
}  // namespace Tarn
