/*
 * Fits the background to the message and turns the object off when the animation is over. The
 * object starts turned off and Play doesn't turn it on, so that is up to the caller.
 */
#include "ui/SlideMessageItem.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(SlideMessageItem, FIELDS(m_AnimationItem, m_ImageBG, m_Text), ON(m_AnimationItem, self),
           SET(m_AnimationItem.m_Animator.clips, {{"Slide", 3.5}}),
           SET(m_ImageBG.rect, "center 60x20"), SET(m_ImageBG.color, "000000C0"),
           SET(m_Text.rect, "center 900x60"), SET(m_Text.alignment, TextAlignment::MiddleCenter),
           SET(m_Text.fontSize, 24), OFF(self))

void SlideMessageItem::OnCreated() { m_OrgBgSize = m_ImageBG->object()->size(); }

// Needs OnCreated to have run, or the margin is still 0. With the 60x20 of the scene data, a text
// of 300x30 gets a ground of 360x50.
void SlideMessageItem::SetDescText(const std::string& desc) {
  m_Text->SetText(desc);
  m_ImageBG->object()->SetWidth(m_Text->PreferredWidth() + m_OrgBgSize.x);
  m_ImageBG->object()->SetHeight(m_Text->PreferredHeight() + m_OrgBgSize.y);
}

void SlideMessageItem::Play() {
  m_AnimationItem->Play()->SetOnCompleteAction(
      Bound(this, [this](Ref<QXEffectItem>) { object()->SetActive(false); }));
}

}  // namespace Tarn
