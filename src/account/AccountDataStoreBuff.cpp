// Timed bonuses for every player.
#include <algorithm>
#include <limits>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/character/BuffTables.h"
#include "engine/Log.h"
#include "framework/Fields.h"
#include "framework/SafeMath.h"
#include "records/HotTimeBuff.h"
#include "server/ServerTime.h"

namespace Tarn {

// Keeps the timed bonuses in m_BuffEventDic, keyed by _id, and works out what they are worth at
// the moment. Events arrive as raw values: new and changed buffs are parsed, tested and stored,
// while stopping and restarting only alter stopActivation of the stored record. Counts and sums
// take in just the buffs in progress, so a stopped or waiting entry can stay in the dictionary.
Rec<HotTimeBuff> AccountDataStore::ParseHotTimeBuff(const Value& obj) const {
  auto buff = Rec<HotTimeBuff>::New();
  ZU::Util::GetFields(*buff, obj);
  return buff;
}

namespace {

// The end is exclusive: at exactly endDate the buff is over.
bool IsOver(const HotTimeBuff& buff) { return TarnHandler::serverTime() >= buff.endDate; }

// Neither over nor of a kind that the tables lack.
bool IsUsable(const HotTimeBuff& buff) {
  if (IsOver(buff)) return false;
  for (const auto& data : buff.buff) {
    // One unknown key is enough to turn down the whole buff, even if its other keys are known.
    if (Datatable::dtBuffEvent.contains(data.buff_key)) continue;
    LogWarning("invald buff" + std::to_string(data.buff_key));
    return false;
  }
  return true;
}

}  // namespace

void AccountDataStore::GenerateBuffEvent(const Value& obj) {
  auto buff = ParseHotTimeBuff(obj);
  if (!IsUsable(*buff)) return;
  if (m_BuffEventDic.contains(buff->_id))
    LogWarning("duplicate buffEventKey : " + std::to_string(buff->_id));
  // With a duplicate id the later buff replaces the earlier one; the warning doesn't stop it.
  m_BuffEventDic[buff->_id] = buff;
}

// A usable buff is added or replaced and an ended one is erased. One that is still running but has
// an unknown key leaves the stored entry as it was.
void AccountDataStore::MotifyBuffEvent(const Value& obj) {
  auto buff = ParseHotTimeBuff(obj);
  if (IsUsable(*buff))
    m_BuffEventDic[buff->_id] = buff;
  else if (IsOver(*buff))
    m_BuffEventDic.erase(buff->_id);  // the change has ended it
}

void AccountDataStore::RemoveBuffEvent(const Value& id) {
  m_BuffEventDic.erase(ZU::Util::CastValue<int32_t>(id));
}

// The entry stays in the dictionary with the time of the stop, so that RestartBuffEvent can take
// it up again by setting 0. An unknown id is ignored.
void AccountDataStore::StopBuffEvent(const Value& id) {
  auto found = m_BuffEventDic.find(ZU::Util::CastValue<int32_t>(id));
  if (found != m_BuffEventDic.end()) found->second->stopActivation = TarnHandler::serverTime();
}

void AccountDataStore::RestartBuffEvent(const Value& id) {
  auto found = m_BuffEventDic.find(ZU::Util::CastValue<int32_t>(id));
  if (found != m_BuffEventDic.end() && TarnHandler::serverTime() < found->second->endDate)
    found->second->stopActivation = 0;
}

int32_t AccountDataStore::GetBuffCount() const {
  return static_cast<int32_t>(
      std::ranges::count_if(m_BuffEventDic, [](auto& buff) { return buff.second->isProgress(); }));
}

// Finds the earliest start and everything that shares it in one pass. Starts of 50, 30 and 30
// first collect the 50, drop it at the first 30 and return the two others. The largest int64
// stands for no reservation and is left out.
std::vector<Rec<HotTimeBuff>> AccountDataStore::GetReservedBuff() const {
  std::vector<Rec<HotTimeBuff>> next;
  int64_t earliest = std::numeric_limits<int64_t>::max();
  for (const auto& [id, buff] : m_BuffEventDic) {
    const int64_t start = buff->reservationTime();
    if (start < earliest) {
      earliest = start;
      next.clear();
    }
    if (start == earliest && start != std::numeric_limits<int64_t>::max()) next.push_back(buff);
  }
  return next;
}

bool AccountDataStore::IsExistBuff(BUFF_EVENT buffEvent) const {
  return std::ranges::any_of(m_BuffEventDic, [&](auto& buff) {
    return buff.second->IsExistBuff(ToInt(buffEvent)) && buff.second->isProgress();
  });
}

float AccountDataStore::GetBuffValue(BUFF_EVENT buffEvent) const {
  float sum = 0;
  for (const auto& [id, buff] : m_BuffEventDic)
    if (buff->isProgress()) sum += buff->GetBuffValue(ToInt(buffEvent));
  return sum;
}

// The value is a fraction of the cost and the reduction is cut to a whole number: 0.5 of 15 is
// 7.5, so 7 is taken off and 8 remains.
int32_t AccountDataStore::GetCostValueByBuff(int32_t cost, BUFF_EVENT buffEvent) const {
  const float value = GetBuffValue(buffEvent);
  return value > 0 ? cost - ZU::Util::Truncate(value * static_cast<float>(cost)) : cost;
}

// The caller passes the state it has been working with. If the buff has begun or ended since, the
// player is told, the update runs on OK, and false tells the caller to stop.
bool AccountDataStore::CheckBuffEvent(BUFF_EVENT buffEvent, bool isBuffFlag) {
  if (IsExistBuff(buffEvent) == isBuffFlag) return true;
  AccountHooks::ShowPopup({.text = Datatable::GetUIText(UITextEnum::COMMON_CHANGE_HOTTIME),
                           .okText = Datatable::GetUIText(UITextEnum::COMMON_OK),
                           .onOk = {this, &AccountDataStore::ExecuteUpdateBuffEventDelegate}});
  return false;
}

}  // namespace Tarn
