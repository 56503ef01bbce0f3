/*
 * Shows the boss's remaining health at once, then plays the damage total as a timed count. SetData
 * starts the routine, which waits for the interval, counts up for the duration and ends with the
 * record mark.
 */
#include "pvp/WorldBossResultItem.h"

#include "data/base_guild_pvp/WorldBossLookup.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/WorldBossRecords.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(WorldBossResultItem,
           FIELDS(m_BossRawImage, m_HpGauge, m_HpText, m_TotalText, m_NewRecordObject),
           LABEL(self, "Your rewards wait under World boss."),
           HEADING(m_HpGauge, "Left of the boss"), OFF(m_NewRecordObject),
           HEADING(m_TotalText, BATTLE_RESULT_TOTAL_DAMAGE),
           LABEL(m_NewRecordObject, BATTLE_PLAY_WORLDBOSS_NEW_RECORD))

void WorldBossResultItem::SetData(const TarnWorldBossData& data, int64_t totalDamage,
                                  bool isNewRecord, float interval, float duration) {
  m_BossRawImage->AsyncLoadTexture(Datatable::GetWorldBossImage(data.idSeason));
  m_HpGauge->SetFillAmount(data.hp());
  m_HpText->SetText(ZU::Util::StringFormat("{0}%", static_cast<int32_t>(data.hp() * 100)));
  // A routine still running from an earlier call would write to the same text and mark.
  StopAllRoutines();
  StartRoutine(RunAnimation(totalDamage, isNewRecord, interval, duration));
}

Routine WorldBossResultItem::RunAnimation(int64_t totalDamage, bool isNewRecord, float interval,
                                          float duration) {
  // Total and mark are reset ahead of the wait, so nothing from an earlier result shows during the
  // interval.
  m_TotalText->ChangeNumberInit(0, "{0:N0}");
  m_NewRecordObject->SetActive(false);
  co_await WaitSeconds(static_cast<double>(interval));
  // The mark waits for the end of the count, and stays off without a new record.
  m_TotalText->ChangeNumberAnimation(
      static_cast<double>(totalDamage), duration,
      Bound(this, [this, isNewRecord] { m_NewRecordObject->SetActive(isNewRecord); }));
}

}  // namespace Tarn
