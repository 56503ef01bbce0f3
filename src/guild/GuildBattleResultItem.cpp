/*
 * Shows how an attack on a Tarn ended: its card and the verdict at once, then, from a routine, the
 * damage counting up from 0 and its percentage.
 */
#include "guild/GuildBattleResultItem.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/GuildBattleData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildBattleResultItem,
           FIELDS(m_ResultText, m_TarnListItem, m_TotalText, m_TotalPercentText),
           SET(m_TarnListItem.OnClickItem, nullptr),
           HEADING(m_TotalText, BATTLE_RESULT_TOTAL_DAMAGE))

void GuildBattleResultItem::SetData(const TarnSlot& tarnSlot,
                                    const StatCalculator::Levels& guildResearchSkill,
                                    int64_t totalDamage, float totalDamagePercent, float interval,
                                    float duration) {
  m_TarnListItem->SetData(tarnSlot, guildResearchSkill, TarnSlotUIMode::Defense);
  // The verdict is the attacker's: a Tarn with hp left has held, which is a defeat, and 0 or less
  // is a victory.
  m_ResultText->SetText(Datatable::GetUIText(tarnSlot.hp > 0 ? UITextEnum::BATTLE_RESULT_DEFEAT
                                                             : UITextEnum::BATTLE_RESULT_VICTORY));
  // An earlier count may still run when new data comes, and both would write to the same texts.
  StopAllRoutines();
  StartRoutine(RunAnimation(totalDamage, totalDamagePercent, interval, duration));
}

Routine GuildBattleResultItem::RunAnimation(int64_t totalDamage, float totalDamagePercent,
                                            float interval, float duration) {
  // Both texts are reset before the wait, so no former result shows during it.
  m_TotalText->ChangeNumberInit(0, "{0:N0}");
  m_TotalPercentText->SetText("");
  co_await WaitSeconds(static_cast<double>(interval));
  // The percentage is left to the callback; a share of 0.256 reads "(25.6%)".
  m_TotalText->ChangeNumberAnimation(
      static_cast<double>(totalDamage), duration, Bound(this, [this, totalDamagePercent] {
        m_TotalPercentText->SetText(ZU::Util::StringFormat("({0:0.#}%)", totalDamagePercent * 100));
      }));
}

}  // namespace Tarn
