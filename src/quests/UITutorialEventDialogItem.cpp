/*
 * Shows one page of a character's speech and fades it in and out as a whole. Show fills in name,
 * portrait and text, and fades only if the item wasn't up yet, so pages that follow each other
 * change in place. Hide fades out and leaves the rest to HideItem at the end.
 */
#include "quests/UITutorialEventDialogItem.h"

#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "quests/TutorialCharacter.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UITutorialEventDialogItem, FIELDS(m_CanvasGroup, m_NameText, m_MessageText),
           FIELD_AS(m_CharacterBackground, m_CharacterImage),  // the name is written beside it
           ON(m_CanvasGroup, self), HANDLERS(OnClickDialog, OnClickSkip),
           SET(OnClickDialog.QXImage.touch, true), UNDER(OnClickDialog, *),
           LABEL(OnClickSkip, POPUP_REWARDRESULT_SKIP), WITH(OnClickDialog, UITextSetter),
           SET(OnClickDialog.UITextSetter.textEnum, UITextEnum::COMMON_TOUCHSCREEN),
           LOSES(OnClickSkip))

static constexpr double kFadeTime = 0.25;  // in real time

void UITutorialEventDialogItem::Show(const Args& values) {
  SetCharacter(values.at(0).As<int32_t>(), values.at(1).As<int32_t>());
  m_MessageText->SetText(values.at(2).As<std::string>());
  PlayShowAnimation();
}

void UITutorialEventDialogItem::SetCharacter(int32_t type, int32_t id) {
  const auto character = TutorialCharacter::Find(type, id);
  if (!character) return;
  m_NameText->SetText(character->name + ":");
  m_CharacterImage->AsyncLoadTexture(character->portrait);
}

bool UITutorialEventDialogItem::isAnimation() const { return IsTweening(m_CanvasGroup); }

void UITutorialEventDialogItem::PlayShowAnimation() {
  KillTweens(m_CanvasGroup);
  // A page that is already up, even one on its way out, goes straight to full alpha.
  if (isShow()) return m_CanvasGroup->SetAlpha(1);
  object()->SetActive(true);
  m_CanvasGroup->SetAlpha(0);
  AlphaTo(m_CanvasGroup, 1, kFadeTime).IgnoreTimeScale();
}

void UITutorialEventDialogItem::Hide(const Args&) {
  // Fading an item that isn't shown would only call HideItem again later.
  if (!isShow()) return;
  KillTweens(m_CanvasGroup);
  AlphaTo(m_CanvasGroup, 0, kFadeTime)
      .IgnoreTimeScale()
      .OnComplete({this, &UITutorialEventDialogItem::HideItem});
}

void UITutorialEventDialogItem::OnClickDialog() {
  // A tap during either fade is dropped, so tapping a page that is leaving doesn't go on a second
  // time.
  if (!isAnimation()) CallNextAction();
}

}  // namespace Tarn
