/*
 * Keeps the account values for the screens and tells the registered widgets when one changes. A
 * changed Number or name calls Refresh with its type, which has TextOf make the text and hands it
 * to the widgets listed under that type. The functions of PlayerDataStore do the same on the one
 * shared PlayerData.
 */
#include "account/PlayerDataField.h"

#include <algorithm>

#include "data/GameLabels.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "framework/StringFormat.h"

namespace Tarn {

PlayerDataField::Number& PlayerDataField::Number::operator=(int32_t value) {
  if (value_ != value) {
    // Stored before the widgets are told, because TextOf reads the value back. Assigning an equal
    // value tells nobody.
    value_ = value;
    owner_->Refresh(type_);
  }
  return *this;
}

void PlayerDataField::SetPlayerName(const std::string& name) {
  if (m_PlayerName == name) return;
  m_PlayerName = name;
  Refresh(Type::PlayerName);
}

void PlayerDataField::RegistCallback(Type type, Ref<IPlayerDataField> widget) {
  PlayerDataFields[type].push_back(widget);
}

// Takes out one entry only, so a widget that registered twice has to unregister twice. An unknown
// type or widget is ignored.
void PlayerDataField::UnregistCallback(Type type, const Ref<IPlayerDataField>& widget) {
  auto list = PlayerDataFields.find(type);
  if (list == PlayerDataFields.end()) return;
  auto& widgets = list.value();
  auto found = std::ranges::find(widgets, widget);
  if (found != widgets.end()) widgets.erase(found);
}

void PlayerDataField::Refresh(Type type, Ref<IPlayerDataField> widget) {
  auto list = PlayerDataFields.find(type);
  // This also holds for a call with a widget: nothing is told while the type has no registered
  // widget.
  if (list == PlayerDataFields.end() || list->second.empty()) return;
  const std::string text = TextOf(type);
  if (widget) return widget->UpdateData(type, text);
  // A widget that is taken out during the round still gets this call, as the copy keeps it.
  const auto widgets = list->second;  // they may unregister meanwhile
  for (const auto& w : widgets)
    if (w) Guard("PlayerDataField", [&] { w->UpdateData(type, text); });
}

// Forgets the widgets but keeps the values and the name.
void PlayerDataField::ClearDataField() {
  for (auto it = PlayerDataFields.begin(); it != PlayerDataFields.end(); ++it) it.value().clear();
}

std::string PlayerDataField::TextOf(Type type) const {
  using Util::ConvertToPriceMark;
  switch (type) {
    case Type::PlayerName:
      return m_PlayerName;
    case Type::PlayerLv:
      return std::to_string(PlayerLv);
    case Type::PlayerXP:
      return std::to_string(PlayerXP);
    case Type::DungeonToken:
      return std::to_string(DungeonToken);
    case Type::Ether:
      return ConvertToPriceMark(Ether);
    case Type::Gold:
      return ConvertToPriceMark(Gold);
    case Type::Ethereum:
      return ConvertToPriceMark(Ethereum);
    case Type::Cash:
      return ConvertToPriceMark(Cash);
    case Type::ArenaCurrency:
      return ConvertToPriceMark(ArenaCurrency);
    case Type::DarkEther:
      return ConvertToPriceMark(DarkEther);
    case Type::Lumber:
      return ConvertToPriceMark(Lumber);
    case Type::Cubic:
      return ConvertToPriceMark(Cubic);
    case Type::GuildPoint:
      return ConvertToPriceMark(GuildPoint);
    case Type::GuildCoin:
      return ConvertToPriceMark(GuildCoin);
    case Type::GuildDarkEther:
      return ConvertToPriceMark(GuildDarkEther);
    case Type::GuildLumber:
      return ConvertToPriceMark(GuildLumber);
    case Type::GuildCubic:
      return ConvertToPriceMark(GuildCubic);
    case Type::Energy:
      return ConvertToPriceMark(Energy);
    case Type::CashRed:
      return ConvertToPriceMark(CashRed);
    default:
      // The widgets are still called, with an empty text: a new HallLv reaches them as its type
      // alone.
      return {};  // their widgets read the values that they need
  }
}

namespace PlayerDataStore {

static const OnResetWorld reset([] {
  // Built anew in place, because each Number points to its owner; assigning from a temporary would
  // copy pointers to that temporary.
  std::destroy_at(&PlayerData);
  std::construct_at(&PlayerData);
});

void RegistCallback(PlayerDataFieldType type, Ref<IPlayerDataField> widget) {
  // The order matters: Refresh returns early as long as the type's list is empty, so the first
  // widget of a type would miss its value.
  PlayerData.RegistCallback(type, widget);
  PlayerData.Refresh(type, widget);
}

void UnregistCallback(PlayerDataFieldType type, const Ref<IPlayerDataField>& widget) {
  PlayerData.UnregistCallback(type, widget);
}

}  // namespace PlayerDataStore
}  // namespace Tarn
