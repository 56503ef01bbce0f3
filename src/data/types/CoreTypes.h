/*
 * Classifies cores and numbers the uses of a core list, the reasons why an entry cannot be
 * selected and the kinds of evolution result. Of these types only CoreListNotSelectReason has the
 * bit operators; the others are plain numbers. ENDINDEX is one past the last real value and has to
 * move when a value is appended.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

// The numbers rise with the rank, so ranks can be compared by order: A (3) is below SS (5).
enum class CORE_RANK : int32_t { C = 1, B = 2, A = 3, S = 4, SS = 5, ENDINDEX = 6 };

enum class CORE_TYPE : int32_t {
  HERO = 1,
  ENCHANT = 2,
  EVO = 3,
  RANK = 4,
  MIGHTY = 5,
  EQUIP = 6,
  UNIQUE = 7,
  ENDINDEX = 8
};

enum class CORE_EVO_REQUIRED_TYPE : int32_t { NONE = 0, SELF = 1, ANY = 2, ENDINDEX = 3 };

enum class CoreListType : int32_t {
  Normal = 0,
  Sale = 1,
  EquipList = 2,
  HeroEvolutionMaterial = 3,
  CoreEnchantBase = 4,
  CoreEnchantMaterial = 5,
  CoreEvolutionBase = 6,
  CoreEvolutionMaterial = 7,
  CoreRandomEvolutionBase = 8,
  CoreRandomEvolutionMaterial = 9,
  CoreSpecialEvolutionBase = 10,
  CoreSpecialEvolutionMaterial = 11,
  CoreSynthesisBase = 12,
  CoreSynthesisMaterial = 13,
  CoreSmelt = 14,
  CoreDecomposition = 15
};

// Several reasons can hold at once: Equiped | Locked is 8192 + 16384 = 24576. Bit 0 has no name,
// and the first free bit above NotForSale is 1 << 23.
enum class CoreListNotSelectReason : int32_t {
  None = 0,
  EquipDisable = 1 << 1,
  NormalEvolutionBaseDisable = 1 << 2,
  NormalEvolutionMaterialDisable = 1 << 3,
  RandomEvolutionDisable = 1 << 4,
  EnchantBaseDisable = 1 << 5,
  EnchantMaterialDisable = 1 << 6,
  AlreadyMaxEnchant = 1 << 7,
  AlreadyMaxEvo = 1 << 8,
  EnoughEnchant = 1 << 9,
  DiffEvo = 1 << 10,
  HeroDiffChar = 1 << 11,
  CoreDiffChar = 1 << 12,
  Equiped = 1 << 13,
  Locked = 1 << 14,
  EnchantMaterialEvoHigh = 1 << 15,
  EnchantDiffEvoOver = 1 << 16,
  SynthesisEvoNotEnough = 1 << 17,
  SmeltDisable = 1 << 18,
  DecompositionDisable = 1 << 19,
  SynthesisDisable = 1 << 20,
  InvalidEvolution = 1 << 21,
  NotForSale = 1 << 22
};
void IsBitSet(CoreListNotSelectReason);

enum class CoreListItemSelectType : int32_t {
  NotSelect = 1,
  InfoSelect = 2,
  BaseSelect = 3,
  MaterialSelect = 4
};

// The first filter bit of each row.
enum class CoreFilterRowType : int32_t { Race = 0, Role = 8, Evo = 14, Rank = 20, Lock = 25 };

enum class EvolutionResultPopupType : int32_t {
  Hero = 0,
  CoreNormal = 1,
  CoreRandom = 2,
  CoreRankUp = 3,
  CoreSynthesis = 4
};

}  // namespace Tarn
