/*
 * Keeps a group of widgets in step with one value of the account, chosen by m_DataFieldType. The
 * linker is registered from OnCreated to OnDestroyed and asks for the present value whenever it is
 * enabled. UpdateData then shows experience as a percentage, a type listed in kNumbers as a
 * number, and anything else as the text it was given. Numbers are read from
 * PlayerDataStore::PlayerData, not from that text. For two of the types SetRemainTime also runs a
 * countdown, which calls it again at its end.
 */
#include "ui/PlayerDataCallbackLinker.h"

#include "account/AccountDataStore.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "framework/StringFormat.h"
#include "records/TarnUserData.h"
#include "server/ServerTime.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(PlayerDataCallbackLinker,
           FIELDS(m_Text, m_MaxText, m_RemainTimeText, m_Gauge, m_DataFieldType))

namespace {

using Field = PlayerDataField;
using Type = PlayerDataFieldType;
using ZU::Util::StringFormat;

// Ties a type to the members that hold its number and its maximum. A null maximum means a plain
// number, which leaves the gauge and the maximum's text alone.
struct Shown {
  Type type;
  Field::Number Field::* value;
  Field::Number Field::* maximum = nullptr;
};
// A type that is not listed here is shown as text by UpdateData.
const Shown kNumbers[] = {
    {Type::Gold, &Field::Gold},
    {Type::Ethereum, &Field::Ethereum},
    {Type::Cash, &Field::Cash},
    {Type::CashRed, &Field::CashRed},
    {Type::GuildPoint, &Field::GuildPoint},
    {Type::GuildCoin, &Field::GuildCoin},
    {Type::EquipmentDungeonToken, &Field::EquipmentDungeonToken},
    {Type::EtherDungeonToken, &Field::EtherDungeonToken},
    {Type::GoldDungeonToken, &Field::GoldDungeonToken},
    {Type::DailyDungeonToken, &Field::DailyDungeonToken},
    {Type::Ether, &Field::Ether, &Field::MaxEther},
    {Type::DarkEther, &Field::DarkEther, &Field::MaxDarkEther},
    {Type::Lumber, &Field::Lumber, &Field::MaxLumber},
    {Type::Cubic, &Field::Cubic, &Field::MaxCubic},
    {Type::GuildDarkEther, &Field::GuildDarkEther, &Field::MaxGuildDarkEther},
    {Type::GuildLumber, &Field::GuildLumber, &Field::MaxGuildLumber},
    {Type::GuildCubic, &Field::GuildCubic, &Field::MaxGuildCubic},
    {Type::Energy, &Field::Energy, &Field::MaxEnergy},
    {Type::DungeonToken, &Field::DungeonToken, &Field::MaxDungeonToken},
};

}  // namespace

void PlayerDataCallbackLinker::OnCreated() {
  PlayerDataStore::RegistCallback(m_DataFieldType, this);
}
void PlayerDataCallbackLinker::OnEnabled() {
  PlayerDataStore::PlayerData.Refresh(m_DataFieldType, this);
  // SetRemainTime gives up while the component is inactive, so the countdown has to be asked for
  // once it is enabled.
  SetRemainTime();
}
void PlayerDataCallbackLinker::OnDestroyed() {
  PlayerDataStore::UnregistCallback(m_DataFieldType, this);
}

void PlayerDataCallbackLinker::UpdateData(PlayerDataFieldType, const std::string& data) {
  const Field& player = PlayerDataStore::PlayerData;
  const std::string format = QXExtensions::GetFormatText(m_DataFieldType);
  if (m_DataFieldType == Type::PlayerXP) {
    const float rate = Datatable::GetMasterExpRate(player.PlayerXP, player.PlayerLv);
    if (m_Text) m_Text->SetUseFloat(true);
    // The rate is a fraction: 0.25 gives the number 25 and a gauge filled to a quarter.
    ShowNumber(rate * 100, format);
    return ShowRate(rate, 1);
  }
  for (const Shown& n : kNumbers) {
    if (n.type != m_DataFieldType) continue;
    const int32_t value = player.*n.value;
    if (!n.maximum) return ShowNumber(value, format);
    const int32_t maximum = player.*n.maximum;
    const std::string maximumText = StringFormat("{0:N0}", maximum);
    ShowRate(value, maximum);
    if (n.type == Type::Energy || n.type == Type::DungeonToken) {
      // The maximum is already written into the format, and {0:N0} is left for the number that
      // moves. 12 of 14 reads "12 / 14", so m_MaxText is not needed here.
      ShowNumber(value, "{0:N0} / " + maximumText);
      return SetRemainTime();
    }
    ShowNumber(value, format);
    // Relies on the guild's resources standing next to each other in the enum. A type put between
    // them would get the " K" as well.
    const bool isGuild = n.type >= Type::GuildDarkEther && n.type <= Type::GuildCubic;
    if (m_MaxText)
      m_MaxText->SetText(Datatable::GetUIText(UITextEnum::COMMON_FORMAT_MAX,
                                              isGuild ? maximumText + " K" : maximumText));
    return;
  }
  if (!m_Text) return;
  // An account without a name yet shows the request to enter one.
  const bool isNameMissing = m_DataFieldType == Type::PlayerName && !player.IsNicknameInited();
  m_Text->SetText(isNameMissing ? Datatable::GetUIText(UITextEnum::POPUP_NICKNAME_INPUT) : data);
}

void PlayerDataCallbackLinker::ShowNumber(double value, const std::string& format) {
  if (m_Text) m_Text->ChangeNumberAnimation(value, format, 0.4f);
}
void PlayerDataCallbackLinker::ShowRate(double value, double maximum) {
  if (m_Gauge) m_Gauge->SetFillAmount(ZU::Util::Ratio(value, maximum));
}

void PlayerDataCallbackLinker::SetRemainTime() {
  if (!ActiveAndEnabled() || !m_RemainTimeText) return;
  int64_t endTime = 0;
  if (auto store = AccountDataStore::instance()) {
    if (m_DataFieldType == Type::Energy) endTime = store->user->energyEndTime();
    if (m_DataFieldType == Type::DungeonToken) endTime = store->user->dungeonTokenEndTime();
  }
  StopRoutine(m_RemainTimeCouroutine);  // asking for the time may have started one
  // The end time stays 0 for the other types and while there is no account, which hides the text.
  const bool isWaiting = endTime > TarnHandler::serverTime();
  m_RemainTimeText->object()->SetActive(isWaiting);
  // At the end of the countdown SetRemainTime runs again. It either starts on the next end time or
  // hides the text.
  if (isWaiting)
    m_RemainTimeCouroutine = StartRoutine(Util::CheckRemainTime(
        m_RemainTimeText, endTime, {this, &PlayerDataCallbackLinker::SetRemainTime}));
}

}  // namespace Tarn
