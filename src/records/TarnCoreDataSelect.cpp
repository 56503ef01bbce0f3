// Which lists a core can be selected in, and the reasons against it.
#include <limits>

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/items/CoreTables.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"

namespace Tarn {

using Reason = CoreListNotSelectReason;

namespace {

// No target, every reason.
constexpr auto kNever = static_cast<Reason>(std::numeric_limits<int32_t>::max());

// Turns one check into a reason bit, so that checks joined with | report everything that stands
// against a core at once.
Reason If(bool holds, Reason reason) { return holds ? reason : Reason::None; }

Reason LockAndWear(const TarnCoreData& core) {
  return If(core.isLock(), Reason::Locked) | If(core.isEquip(), Reason::Equiped);
}

Reason ForHero(const TarnCoreData& core, const Datatable::Core& row, int32_t idHero) {
  auto hero = AccountDataStore::instance()->heroes.Get(idHero);
  // Without the hero there is nothing to compare with, so the core is refused with all bits set.
  if (!hero) return kNever;
  // These checks return one by one, so only the first reason is reported: a core of another evo
  // isn't also marked as unfit material.
  if (!core.IsSameEvo(*hero)) return Reason::DiffEvo;
  if (row.IsHeroEvoMaterial != 1) return Reason::NormalEvolutionMaterialDisable;
  // IsHeroEvoMighty lets a core serve a hero of a different character; the evo must match even
  // then.
  return If(row.IsHeroEvoMighty != 1 && !core.IsSameChar(*hero), Reason::HeroDiffChar);
}

Reason ForEnchant(const TarnCoreData& core, const Datatable::Core& row, const TarnCoreData& base) {
  // Counts how far the material lies below the base. Base evo 5 and material evo 3 give 2, which
  // passes with a limit of 3 and is refused with a limit of 2. A negative number means that the
  // material is the higher one.
  const int32_t above = base.evo - core.evo;
  return If(above < 0, Reason::EnchantMaterialEvoHigh) |
         If(above >= Datatable::settingData->CoreNotAllowedGradeDiffOnEnchant,
            Reason::EnchantDiffEvoOver) |
         If(row.IsEnchantMaterial != 1, Reason::EnchantMaterialDisable);
}

Reason ForEvolution(const TarnCoreData& core, const Datatable::Core& row, const TarnCoreData& base,
                    bool isSpecial) {
  // The required evo stands in the row that the base would move up to, so a base without a next
  // row accepts no material.
  auto next = Datatable::dtCoreEvo[base.evo + 1];
  if (!next) return kNever;
  // The evo must match exactly; a higher one is refused as well. The character counts only for
  // special evolution, and IsCoreEvoMighty waives it there.
  return If(core.evo != next->RequiredEvo, Reason::InvalidEvolution) |
         If(isSpecial && row.IsCoreEvoMighty != 1 && !core.IsSameChar(base), Reason::CoreDiffChar) |
         If(row.IsEvoMaterial != 1, Reason::NormalEvolutionMaterialDisable);
}

Reason ForRandomEvolution(const TarnCoreData& core, const Datatable::Core& row) {
  // Despite its name, this bit is set while the core is still below the maximum enchantment.
  return If(!core.isMaxEnchant(), Reason::EnoughEnchant) |
         If(row.IsRandEvoMaterial != 1, Reason::RandomEvolutionDisable);
}

Reason ForSynthesis(const TarnCoreData& core, const Datatable::Core& row) {
  // Lock and wear are tested right here, so isUnCheckLockEquip doesn't lift them for synthesis.
  return LockAndWear(core) | If(!core.isSynthesisEvoEnough(), Reason::SynthesisEvoNotEnough) |
         If(row.IsSynthesis != 1, Reason::SynthesisDisable);
}

Reason ReasonOf(const TarnCoreData& core, CoreListType type, int32_t idTarget) {
  // A core that the tables don't know is good for nothing.
  static const Datatable::Core kUnknown;
  const auto found = core.dtCoreData();
  const Datatable::Core& row = found ? *found : kUnknown;
  Rec<TarnCoreData> base;
  // For these five types idTarget is a base core. It is fetched first so that the cases below can
  // dereference base without a check. HeroEvolutionMaterial reads idTarget as a hero instead, in
  // ForHero.
  switch (type) {
    case CoreListType::CoreEnchantMaterial:
    case CoreListType::CoreEvolutionMaterial:
    case CoreListType::CoreSpecialEvolutionMaterial:
    case CoreListType::CoreRandomEvolutionMaterial:
    case CoreListType::CoreSynthesisMaterial:
      base = AccountDataStore::instance()->GetCoreData(idTarget);
      if (!base) return kNever;
      break;
    default:
      break;
  }
  switch (type) {
    case CoreListType::Sale:
      // A core that can't be sold at all gets this one reason: at evo 4 a locked core reports
      // NotForSale without Locked. Otherwise lock and wear count, whatever isUnCheckLockEquip
      // says.
      return row.Rarity != 1 || core.evo > 3 ? Reason::NotForSale : LockAndWear(core);
    case CoreListType::EquipList:
      return If(row.IsCoreEquip != 1, Reason::EquipDisable);
    case CoreListType::HeroEvolutionMaterial:
      return ForHero(core, row, idTarget);
    case CoreListType::CoreEnchantBase:
      return If(core.isMaxEnchant(), Reason::AlreadyMaxEnchant) |
             If(row.IsEnchantBase != 1, Reason::EnchantBaseDisable);
    case CoreListType::CoreEnchantMaterial:
      return ForEnchant(core, row, *base);
    case CoreListType::CoreEvolutionBase:
    case CoreListType::CoreSpecialEvolutionBase:
      // Only evo and rank together at their maximum rule a base out; at maximum evo with rank left
      // to gain it still qualifies.
      return If(core.isMaxEvo() && core.isMaxRank(), Reason::AlreadyMaxEvo) |
             If(row.IsEvoBase != 1, Reason::NormalEvolutionBaseDisable);
    case CoreListType::CoreEvolutionMaterial:
      return ForEvolution(core, row, *base, false);
    case CoreListType::CoreSpecialEvolutionMaterial:
      return ForEvolution(core, row, *base, true);
    case CoreListType::CoreRandomEvolutionBase:
      return ForRandomEvolution(core, row);
    case CoreListType::CoreRandomEvolutionMaterial:
      // A material has to meet the same conditions as the base and share its evo.
      return If(!core.IsSameEvo(*base), Reason::DiffEvo) | ForRandomEvolution(core, row);
    case CoreListType::CoreSynthesisBase:
      return ForSynthesis(core, row);
    case CoreListType::CoreSynthesisMaterial:
      return If(!core.IsSameEvo(*base), Reason::DiffEvo) | ForSynthesis(core, row);
    case CoreListType::CoreSmelt:
      return If(!core.isUniqueCore(), Reason::SmeltDisable);
    case CoreListType::CoreDecomposition:
      return If(!core.isUniqueCore(), Reason::DecompositionDisable);
    case CoreListType::Normal:
      break;
  }
  return Reason::None;
}

}  // namespace

// Holds the lock and wear bits that a caller can switch off through isUnCheckLockEquip. Sale and
// synthesis return 0 here because ReasonOf adds those bits for them.
int32_t TarnCoreData::GetEnableSelectLockEquipFlag(CoreListType type) const {
  switch (type) {
    case CoreListType::HeroEvolutionMaterial:
    case CoreListType::CoreEnchantMaterial:
    case CoreListType::CoreEvolutionMaterial:
    case CoreListType::CoreRandomEvolutionBase:
    case CoreListType::CoreRandomEvolutionMaterial:
      return ToInt(LockAndWear(*this));
    default:
      return 0;
  }
}

int32_t TarnCoreData::GetEnableSelectFlag(CoreListType type, bool isUnCheckLockEquip,
                                          int32_t idTarget) const {
  // Both parts are bit sets, so a worn core of the wrong evo can show both reasons, and 0 is left
  // only when neither part objects.
  return ToInt(ReasonOf(*this, type, idTarget)) |
         (isUnCheckLockEquip ? 0 : GetEnableSelectLockEquipFlag(type));
}

}  // namespace Tarn
