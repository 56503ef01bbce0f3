/*
 * Fills the rows of the battle log: one attack with its age, attacker, target and outcome, the
 * same row with a number and an own-guild mark, and a guild whose whole line fell. SetData
 * overwrites what a row showed before, so a row can be filled again with other data. The caller
 * passes the server time in, so rows filled with one value count their age from the same moment.
 */
#include "guild/GuildBattleLogListItem.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "records/GuildBattleLogData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildBattleLogListItem,
           FIELDS(m_TimeText, m_AttackUserItem, m_GuildItem, m_TarnItem, m_HpGauge, m_TarnText,
                  m_DamageText, m_CoinObject, m_FailObject),
           IN(m_CoinObject, m_CoinText), LABEL(m_FailObject, BATTLE_TOWER_LOG_ATTACK_FAIL),
           HEADING(m_DamageText, BATTLE_STATISTICS_DAMAGE), HEADING(m_TarnText, "Tarn"),
           SET(self.rect, "topleft 900x180"))
SCENE_DATA(GuildDefenseLogListItem, FIELDS(m_IndexText, m_MyObject),
           LABEL(m_MyObject, BATTLE_TOWER_DEFENSE_LOG_POPUP_OUR_GUILD))
SCENE_DATA(GuildPerfectWinLogListItem,
           FIELDS(m_TimeText, m_GuildItem, m_TarnParentTransform, m_GuildTarnListItemPrefab),
           WITH(m_TarnParentTransform, RowLayout), SET(self.rect, "topleft 900x180"))

void GuildBattleLogListItem::SetData(const GuildBattleLogData& data, int64_t serverTime,
                                     bool isAttack) {
  m_TimeText->SetText(Util::GetBeforeTimeString(serverTime, data.actionTime));
  m_AttackUserItem->SetData(data.level, data.GetNickname());
  if (isAttack)
    m_GuildItem->SetData(data.enemyGuildLevel, data.enemyGuildName);
  else
    m_GuildItem->SetData(data.guildLevel, data.guildName);
  m_TarnItem->SetData(data.idTarn, data.tarnLevel, data.idSlot);

  // A negative hp counts as 0, so the gauge stops at empty. With 250 of 1000 left it stands at
  // 0.25, and the text below reads 25%.
  const float left = ZU::Util::Ratio(static_cast<double>(std::max<int64_t>(data.nowHp, 0)),
                                     static_cast<double>(data.maxHp));
  m_HpGauge->SetFillAmount(left);
  m_TarnText->SetText(
      data.broken == 1
          ? ZU::Util::StringFormat("<color=#E42857FF><size=35>{0}</size></color>",
                                   Datatable::GetUIText(UITextEnum::BATTLE_TOWER_DEFENSE_CLEAR))
          : ZU::Util::StringFormat("{0:0.#}%", left * 100));
  m_DamageText->SetText(Util::ConvertGuildUnitString(data.damage));
  // One of the two objects shows, never both. m_CoinText lies inside m_CoinObject, so the text
  // written below stays unseen when the attack brought no coins.
  m_CoinObject->SetActive(data.coin >= 1);
  m_FailObject->SetActive(data.coin < 1);
  const std::string coins = Datatable::GetUIText(
      UITextEnum::COMMON_COIN_FORMAT, ZU::Util::StringFormat("<size=35>+{0:N0}</size>", data.coin));
  m_CoinText->SetText(isAttack ? coins
                               : ZU::Util::StringFormat(Translate("{0} for the attacker"), coins));
}

void GuildDefenseLogListItem::SetData(const GuildBattleLogData& data, int64_t serverTime,
                                      int32_t index) {
  // With false the base row takes guildLevel and guildName and words the coins as the attacker's.
  Super::SetData(data, serverTime, false);
  m_IndexText->SetText(std::to_string(index));
  m_MyObject->SetActive(AccountDataStore::instance()->IsOurGuild(data.gid));
}

void GuildPerfectWinLogListItem::SetData(const GuildBattleFullyLogData& data, int64_t serverTime) {
  m_TimeText->SetText(Util::GetBeforeTimeString(serverTime, data.actionTime));
  m_GuildItem->SetData(data.level, data.name);
  // Cards made earlier are kept: all are hidden, then as many as needed come back. After a guild
  // with five Tarns, one with three leaves two cards hidden and makes none.
  for (const auto& card : m_TarnItemList) card->object()->SetActive(false);
  for (size_t i = 0; const auto& slot : data.tarn) {
    const auto card =
        i < m_TarnItemList.size()
            ? m_TarnItemList[i]
            : Util::MakeListItem(m_GuildTarnListItemPrefab, m_TarnParentTransform, m_TarnItemList);
    card->object()->SetActive(true);
    // The increment runs before the call and also moves the loop on: the first card has list index
    // 0 but is given number 1.
    card->SetData(*slot, static_cast<int32_t>(++i));
  }
}

}  // namespace Tarn
