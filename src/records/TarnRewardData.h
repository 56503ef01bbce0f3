#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/types/SpriteType.h"
#include "records/TarnNetElement.h"

namespace Tarn {

// Something that was granted, or that a card or shop good would grant.
struct TarnRewardData : TarnNetElement {
  ZU_RECORD(TarnRewardData)
  std::string type;   // one of RewardTypeName
  int32_t id = 0;     // an item, hero or core; the hero of an inscription
  int32_t value = 0;  // the amount; the slot of an inscription

  TarnRewardData() = default;
  TarnRewardData(std::string type, int32_t id, int32_t value)
      : type(std::move(type)), id(id), value(value) {}
  Rec<TarnRewardData> Clone() const { return Rec<TarnRewardData>::New(type, id, value); }
  std::string ToString() const override;

  std::string name() const;
  SpriteType spriteType() const;
  bool isSystemResource() const;
  bool isStackable() const;     // amounts of one item id add up
  bool isExceptable() const;    // a marker that reward lists leave out
  bool isOpenedInMail() const;  // so it went there
  bool isEthereum() const;
  bool isCharacterOrSoul() const;
  bool GetIsBigTreasureBoxScale() const;
};

using Rewards = std::vector<Rec<TarnRewardData>>;

// The item that stands for a currency named by a reward type; 0 for every other type.
int32_t ItemIdOfRewardType(std::string_view type);

}  // namespace Tarn
