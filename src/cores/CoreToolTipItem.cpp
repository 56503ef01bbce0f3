/*
 * Fills the tooltip with a core's details, fits its height to them and then adjusts its position.
 */
#include "cores/CoreToolTipItem.h"

#include "engine/SceneData.h"
#include "records/TarnCoreData.h"

namespace Tarn {

SCENE_DATA(CoreToolTipItem, FIELDS(m_BGRectTransform),
           IN(m_BGRectTransform, m_CoreInfoPrefabGenerator),
           KIND(m_CoreInfoPrefabGenerator.m_Prefab, CoreInfoItem))

void CoreToolTipItem::ShowTooltip(TooltipType type, const Args& values, Vector2 itemSize) {
  const auto core = values.at(0).As<Rec<TarnCoreData>>();
  object()->SetActive(true);
  // Any type other than TargetCore is shown as the player's own core.
  if (type == TooltipType::TargetCore)
    SetTargetData(core, itemSize);
  else
    SetData(core, itemSize);
}

void CoreToolTipItem::Show(const Rec<TarnCoreData>& coreData, bool isMyCore, Vector2 itemSize) {
  const auto info = m_CoreInfoPrefabGenerator->Get<CoreInfoItem>();
  info->SetData(coreData, isMyCore);
  // The height is read after SetData, as it depends on the core shown. The outer object takes the
  // scale into account: a content height of 200 at scale 0.5 makes it 100 high. The position is
  // adjusted last, when the height is final.
  m_BGRectTransform->SetHeight(info->contentHeight());
  object()->SetHeight(info->contentHeight() * m_BGRectTransform->localScale().y);
  DoAdjustPosition(object(), itemSize);
}

}  // namespace Tarn
