/*
 * Shows a boss from its record: picture, share of health left and special options. A null record
 * hides the whole object, and a later valid one brings it back.
 */
#include "pvp/WorldBossInfoItem.h"

#include "data/base_guild_pvp/WorldBossLookup.h"
#include "engine/SceneData.h"
#include "records/WorldBossRecords.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

SCENE_DATA(WorldBossOptionItem, FIELDS(m_Image, m_Desc))
SCENE_DATA(WorldBossOptionsItem, FIELDS(items), SET(self.rect, "topleft 600x120"))
SCENE_DATA(WorldBossInfoItem, FIELDS(m_BossRawImage, m_HpGauge, m_HpText, m_OptionItems))

void WorldBossOptionItem::SetData(Row<Datatable::WorldBossOption> data) {
  m_Image->SetSprite(AssetBundleManager::GetBuffIcon(data->Icon));
  m_Desc->SetText(DatatableExtensions::DescByValue(data));
}
void WorldBossOptionsItem::Fill(const Items& items, const Options& options) {
  for (size_t i = 0; i < items.size(); ++i) {
    // Extra slots are hidden and extra options dropped: with 3 slots, 1 option leaves two slots
    // off, and 5 options show the first three.
    items[i]->object()->SetActive(i < options.size());
    if (i < options.size()) items[i]->SetData(options[i]);
  }
}

void WorldBossInfoItem::SetData(const Rec<TarnWorldBossData>& data) {
  object()->SetActive(static_cast<bool>(data));
  if (!data) return;
  m_BossRawImage->AsyncLoadTexture(Datatable::GetWorldBossImage(data->idSeason));
  m_HpGauge->SetFillAmount(data->hp());
  // The cast cuts off the fraction, so a share of 0.996 reads 99%.
  m_HpText->SetText(std::to_string(static_cast<int32_t>(data->hp() * 100)) + "%");
  WorldBossOptionsItem::Fill(m_OptionItems, data->options());
}

}  // namespace Tarn
