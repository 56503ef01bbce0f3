#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/types/AccountTypes.h"
#include "data/types/TownTypes.h"
#include "engine/OrderedMap.h"
#include "engine/Ref.h"
#include "framework/Names.h"

namespace Tarn {

// The value that holds a resource of the town.
PlayerDataFieldType ConvertPlayerDataFieldType(RESOURCE resource);

// A widget that shows an account value.
struct IPlayerDataField {
  virtual ~IPlayerDataField() = default;
  virtual void UpdateData(PlayerDataFieldType type, const std::string& data) = 0;
};

// The account values that screens show. They are copies: the account's records stay the truth.
// Assigning another value tells the widgets of its type; a maximum tells those of its value.
//
//   PlayerDataStore::PlayerData.Gold = 1000;
class PlayerDataField {
 public:
  class Number {
   public:
    operator int32_t() const { return value_; }
    Number& operator=(int32_t value);

   private:
    friend class PlayerDataField;
    Number(PlayerDataField* owner, PlayerDataFieldType type) : owner_(owner), type_(type) {}
    PlayerDataField* owner_;
    PlayerDataFieldType type_;
    int32_t value_ = 0;
  };

  PlayerDataField() = default;
  PlayerDataField(const PlayerDataField&) = delete;

  using Type = PlayerDataFieldType;
  Number PlayerLv{this, Type::PlayerLv}, PlayerXP{this, Type::PlayerXP};
  Number Ether{this, Type::Ether}, MaxEther{this, Type::Ether};
  Number Ethereum{this, Type::Ethereum};
  Number DungeonToken{this, Type::DungeonToken}, MaxDungeonToken{this, Type::DungeonToken};
  Number Energy{this, Type::Energy}, MaxEnergy{this, Type::Energy};
  Number Gold{this, Type::Gold}, Cash{this, Type::Cash}, CashRed{this, Type::CashRed};
  Number ArenaCurrency{this, Type::ArenaCurrency};
  Number DarkEther{this, Type::DarkEther}, MaxDarkEther{this, Type::DarkEther};
  Number Lumber{this, Type::Lumber}, MaxLumber{this, Type::Lumber};
  Number Cubic{this, Type::Cubic}, MaxCubic{this, Type::Cubic};
  Number HallLv{this, Type::HallLv};
  Number GuildPoint{this, Type::GuildPoint}, GuildCoin{this, Type::GuildCoin};
  Number GuildDarkEther{this, Type::GuildDarkEther}, MaxGuildDarkEther{this, Type::GuildDarkEther};
  Number GuildLumber{this, Type::GuildLumber}, MaxGuildLumber{this, Type::GuildLumber};
  Number GuildCubic{this, Type::GuildCubic}, MaxGuildCubic{this, Type::GuildCubic};
  Number DailyDungeonToken{this, Type::DailyDungeonToken};
  Number EquipmentDungeonToken{this, Type::EquipmentDungeonToken};
  Number EtherDungeonToken{this, Type::EtherDungeonToken};
  Number GoldDungeonToken{this, Type::GoldDungeonToken};

  const std::string& PlayerName() const { return m_PlayerName; }
  void SetPlayerName(const std::string& name);
  bool IsNicknameInited() const { return !m_PlayerName.empty(); }

  // A widget that registers twice is told twice.
  void RegistCallback(Type type, Ref<IPlayerDataField> widget);
  void UnregistCallback(Type type, const Ref<IPlayerDataField>& widget);
  // Tells the present value again, to one widget or to all of the type. Two types have no value and
  // only say that the guild has changed.
  void Refresh(Type type, Ref<IPlayerDataField> widget = {});
  void ClearDataField();

 private:
  std::string TextOf(Type type) const;

  OrderedMap<Type, std::vector<Ref<IPlayerDataField>>> PlayerDataFields;
  std::string m_PlayerName;
};

namespace PlayerDataStore {

inline PlayerDataField PlayerData;

// Tells the widget the present value at once.
void RegistCallback(PlayerDataFieldType type, Ref<IPlayerDataField> widget);
void UnregistCallback(PlayerDataFieldType type, const Ref<IPlayerDataField>& widget);

}  // namespace PlayerDataStore
}  // namespace Tarn
