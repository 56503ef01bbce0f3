/*
 * Answers questions about a reward from its type string. A constant table holds the currency item,
 * flags and sprite of the types it lists, and TypeOf finds the row by name. Rewards of type Item
 * are partly judged by their item id instead, since their row can't tell one item from another.
 * name() chooses its data source by type, because id means a hero, a core or an item depending on
 * it.
 */
#include "records/TarnRewardData.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/character/EquipmentLookup.h"
#include "data/items/ItemLookup.h"
#include "data/types/RewardTypeName.h"
#include "data/types/SpecialItemID.h"
#include "framework/Fields.h"
#include "framework/GlobalDataStore.h"
#include "framework/StringFormat.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"

namespace Tarn {

ZU_FIELDS(TarnRewardData, type, id, value)

std::string TarnRewardData::ToString() const {
  return ZU::Util::StringFormat("type:{0},id:{1},value:{2}", type, id, value);
}

namespace {

// What holds for a reward type whatever its id and value. idItem is 0 where the table names no
// item for the type, even for a system resource such as FeverStar.
struct RewardType {
  const char* name;
  int32_t idItem;  // a currency's
  bool isSystemResource, isStackable, isExceptable;
  SpriteType sprite = SpriteType::None;
};

namespace Name = RewardTypeName;
namespace Id = SpecialItemID;
using enum SpriteType;
// Hero, HeroSoul, Tarn, Core and Inscription have no row and so get the defaults from TypeOf. The
// flags are independent: CashRed is a system resource but isn't stackable.
constexpr RewardType kTypes[] = {
    {Name::Exp, Id::BaseExp, true, true, false},
    {Name::Energy, Id::Energy, true, true, false, Icon_Energy},
    {Name::GuildPoint, Id::GuildPoint, true, false, false, Icon_GuildPoint},
    {Name::GuildCoin, Id::GuildCoin, true, false, false, Icon_GuildCoin},
    {Name::Gold, Id::Gold, true, true, false, Icon_Gold},
    {Name::Cash, Id::Cash, true, true, false, Icon_Cash},
    {Name::Ether, Id::Ether, true, true, false, Icon_Ether},
    {Name::Ethereum, Id::Ethereum, true, true, false, Icon_Ethereum},
    {Name::DungeonToken, Id::DungeonToken, true, true, false, Icon_DungeonToken},
    {Name::CashRed, Id::CashRed, true, false, false, Icon_CashRed},
    {Name::DarkEther, Id::DarkEther, true, true, false, Icon_DarkEther},
    {Name::Lumber, Id::Lumber, true, true, false, Icon_Lumber},
    {Name::Cubic, Id::Cubic, true, true, false, Icon_Cubic},
    {Name::ArenaCurrency, Id::ArenaCurrency, true, true, false, Icon_ArenaCurrency},
    {Name::FeverStar, 0, true, false, false, Icon_FeverStar_Large},
    {Name::Item, 0, false, true, false},
    {Name::HeroExp, 0, false, true, false},
    {Name::PvpHeroPoint, 0, false, false, true},
    {Name::ArenaPoint, 0, false, false, true},
    {Name::ArenaGrade, 0, false, false, true},
    {Name::StarRewardCash, 0, false, false, true},
    {Name::RaceBattleChest, 0, false, false, true},
    {Name::LevelUp, 0, false, false, true},
    {Name::FeverReady, 0, false, false, true},
};

// Compares the text, not the pointers. Both possible results are static, so the reference stays
// valid, and an unknown type gets a row with item 0, no flags and no sprite.
const RewardType& TypeOf(std::string_view name) {
  static constexpr RewardType other{"", 0, false, false, false};
  auto found = std::ranges::find(kTypes, name, &RewardType::name);
  return found == std::end(kTypes) ? other : *found;
}

}  // namespace

int32_t ItemIdOfRewardType(std::string_view type) { return TypeOf(type).idItem; }

SpriteType TarnRewardData::spriteType() const { return TypeOf(type).sprite; }
bool TarnRewardData::isStackable() const { return TypeOf(type).isStackable; }
bool TarnRewardData::isExceptable() const { return TypeOf(type).isExceptable; }
bool TarnRewardData::isOpenedInMail() const {
  // The type is tested first because the id of another type, such as a hero's, must not be looked
  // up as an item.
  return type == Name::Item && Datatable::IsOpenedInMail(id);
}
bool TarnRewardData::isEthereum() const { return type == Name::Ethereum; }

bool TarnRewardData::isSystemResource() const {
  // The row of Item says false, but here the item's own id decides.
  return type == Name::Item ? Datatable::IsSystemResource(id) : TypeOf(type).isSystemResource;
}

bool TarnRewardData::isCharacterOrSoul() const {
  return type == Name::Hero || type == Name::HeroSoul || type == Name::Tarn;
}

bool TarnRewardData::GetIsBigTreasureBoxScale() const {
  // The quality check runs only for stackable types.
  return isStackable() && Util::GetIsHighQualityReward(id, value);
}

// A hero, core or inscription that the account store doesn't have gives an empty name.
std::string TarnRewardData::name() const {
  const auto store = AccountDataStore::instance();
  if (type == Name::Hero || type == Name::HeroSoul || type == Name::HeroExp) {
    auto hero = store->heroes.Get(id);
    return hero ? hero->name() : "";
  }
  if (type == Name::Core) {
    auto core = store->GetCoreData(id);
    if (!core) return "";
    auto palette = GlobalDataStore::Inst();
    // A unique core's name comes wrapped in a colour tag, so the text must be shown as rich text.
    // Without the palette the plain name is used.
    if (!core->isUniqueCore() || !palette) return core->name();
    return ZU::Util::StringFormat("<color=#{0}>{1}</color>",
                                  palette->GetGameColorString(ColorType::Rank5), core->name());
  }
  if (type == Name::FeverStar) return Datatable::GetUIText(UITextEnum::COMMON_FEVER_STAR);
  if (type == Name::Inscription) {
    // Here id is the hero and value the slot.
    auto hero = store->heroes.Get(id);
    auto inscription = hero ? hero->GetInscriptionData(value) : nullptr;
    return inscription ? Datatable::GetInscriptionName(inscription->idInscription) : "";
  }
  return Datatable::GetItemName(id);
}

}  // namespace Tarn
