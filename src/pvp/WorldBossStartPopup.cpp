#include "pvp/WorldBossStartPopup.h"

#include "data/base_guild_pvp/WorldBossLookup.h"
#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(WorldBossStartPopup, FIELDS(m_AnimationItem), IN(m_AnimationItem, m_WorldBossNameText),
           SET(m_AnimationItem.m_Animator.clips, {{"Popup_WorldBossStart", 2}}),
           SET(m_AnimationItem.m_Animator.realTime, true))

void WorldBossStartPopup::Show(const Args& values) {
  Super::Show(values);
  if (!values.empty())
    m_WorldBossNameText->SetText(Datatable::GetWorldBossName(values[0].As<int32_t>()));
  CompleteShowAnimation();
  // It begins with the popup's object, and anew when the popup is shown again.
  m_AnimationItem->Play()->SetOnCompleteAction(
      Bound(this, [this](Ref<QXEffectItem>) { HideNoArgument(); }));
}
void WorldBossStartPopup::Hide(const Args& values) { HidePopup(); }

}  // namespace Tarn
