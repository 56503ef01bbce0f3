/*
 * Plays a list of steps from scene data on one object, each with a motion, an optional fade and an
 * optional image effect. Enabling the object or OnClickBtn_Enable leads to Play, which fills
 * m_Steps with the indices of all steps and starts IE_Update_. That routine runs through them,
 * drops those that do not repeat and hands over to OnCompleted, which either starts the next round
 * or settles the final look. Alpha goes through SetAlpha to an image or a CanvasGroup, so
 * TakeTarget has to come first. Disabling the object puts back the look of the first step, save
 * for finished effects that do not play by themselves.
 */
#include "ui/UITweenEffect.h"

#include <algorithm>

#include "engine/SceneData.h"
#include "engine/Time.h"
#include "ui/QXEffectItemManager.h"
#include "ui/QXExtensions.h"
#include "ui/QXTween.h"

namespace Tarn {

void MorvellTweenEffectData::DescribeScene(SceneFields& s) {
  FIELDS(m_TweenType, m_ImageEffectType, IsLocal, Once, Loop, FadeInOut, UseAnimationCurve,
         IsDisableInCompleted, Duration, Delay, Sleep, FadeCurve, ScaleXCurve, PunchScalePower,
         SpriteAnimationTime, BeforeColor, AfterColor, EaseType, StartPos, EndPos, StartScale,
         EndScale, Angle, PunchRotationAxis, ImageItem, ReplaceSprite, SpriteAnimation,
         ActivationObjects);
  SET(ImageItem, nullptr);
  SET(ActivationObjects, 0);
}
// Relies on both enums numbering their curves alike, since the value is cast and not looked up.
// Numbers outside 0 to 31 become Linear.
Ease MorvellTweenEffectData::Ease() const {
  const auto n = ToInt(EaseType);
  return n >= 0 && n < 32 ? static_cast<Engine::Ease>(n) : Engine::Ease::Linear;
}

SCENE_DATA(UITweenEffect,
           FIELDS(m_IsBlockInputEvent, m_IsPauseEventAction, PlayAwake, UseImageComponent,
                  m_TweenEffectItems, m_Img_Icon),
           SET(m_TweenEffectItems, 0), SET(m_Img_Icon, nullptr), CALLS(OnClickBtn_Enable))

// ----- set-up -----

void UITweenEffect::OnCreated() { Init(); }

// Keeps a target that is already there, so it can be called before every start. A missing
// CanvasGroup is added to the object, but a missing image stays null, which SetAlpha allows for.
void UITweenEffect::TakeTarget() {
  if (UseImageComponent) {
    if (!m_Img_Icon) m_Img_Icon = object()->Get<Image>();
  } else if (!m_CanvasGroup) {
    m_CanvasGroup = object()->GetOrAdd<CanvasGroup>();
  }
}

// Every way in calls this, as any of them can come first; the flag lets the body run once. A
// second run would record a replaced sprite as the original one.
void UITweenEffect::Init() {
  if (m_bIsInited) return;
  m_bIsInited = true;
  m_bIsReCalcLocalPos = m_bIsFinished = false;
  TakeTarget();
  if (!m_TweenEffectItems.empty() && enabled() && m_TweenEffectItems[0].FadeInOut) {
    // The sum belongs to the group alone: an image starts at 0, while a group with a custom alpha
    // of 0.25 and a curve that starts at 0.5 gets 0.75. The custom alpha is used up here.
    SetAlpha(UseImageComponent ? 0 : m_fCustomAlpha + m_TweenEffectItems[0].FadeCurve(0));
    m_fCustomAlpha = 0;
  }
  // Remembered before a step replaces it, so that OnEnabled can put it back.
  for (auto& step : m_TweenEffectItems)
    if (step.ImageItem && step.m_ImageEffectType == UIImageEffectType::ReplaceSprite)
      m_Sprite_Orignal = step.ImageItem->sprite();
}

void UITweenEffect::SetAlpha(float alpha) {
  if (!UseImageComponent) {
    if (m_CanvasGroup) m_CanvasGroup->SetAlpha(alpha);
  } else if (m_Img_Icon) {
    QXExtensions::SetAlpha(m_Img_Icon, alpha);
  }
}

// A lone step with a delay starts invisible, whatever its curve says, so nothing shows while it
// waits. With Delay 0.5 and a curve that starts at 1, it gives 0 as the only step but 1 among
// several. Steps without a fade are fully visible.
float UITweenEffect::StartAlpha(const Step& step, bool isOnly) const {
  if (!step.FadeInOut) return 1;
  return isOnly && step.Delay > 0 ? 0 : step.FadeCurve(0);
}

void UITweenEffect::ResetImages() {
  for (auto& step : m_TweenEffectItems) {
    if (step.ImageItem) QXExtensions::SetGrayScale(step.ImageItem, false);
    for (auto& o : step.ActivationObjects)
      if (o) o->SetActive(false);
  }
}

// ----- coming and going -----

void UITweenEffect::OnEnabled() {
  if (m_TweenEffectItems.empty()) return;
  Init();
  TakeTarget();
  for (auto& step : m_TweenEffectItems) {
    if (!step.ImageItem || step.m_ImageEffectType != UIImageEffectType::ReplaceSprite) continue;
    step.ImageItem->SetSprite(m_Sprite_Orignal);
    step.ImageItem->SizeToSprite();
  }
  ResetImages();
  // An effect that waits to be started by hand is only placed where its first Transfer begins.
  if (!PlayAwake) {
    for (auto& step : m_TweenEffectItems) {
      if (step.m_TweenType != UITweenEffectType::Transfer) continue;
      object()->SetLocalPosition(step.StartPos);
      break;
    }
    return;
  }
  Play();
  if (auto manager = QXEffectItemManager::inst()) manager->RegisterUITweenEffect(this);
}

void UITweenEffect::OnDisabled() {
  if (auto manager = QXEffectItemManager::inst()) manager->UnRegisterUITweenEffect(this);
  Init();
  // OnClickBtn_Enable sets m_bIsFinished as soon as it starts a round, so an effect that is only
  // played by hand keeps its look when the object goes off.
  if ((!PlayAwake && m_bIsFinished) || m_TweenEffectItems.empty()) return;
  const Step& first = m_TweenEffectItems[0];
  SetAlpha(StartAlpha(first, true));
  KillTweens(object());
  // Only the property that the first step animates is put back; PunchScale and Nothing share the
  // scale case.
  switch (first.m_TweenType) {
    case UITweenEffectType::Transfer:
      object()->SetLocalPosition(first.StartPos);
      break;
    case UITweenEffectType::PunchRotation:
    case UITweenEffectType::Rotation:
      object()->SetLocalAngles({0, 0, 0});
      break;
    default:
      object()->SetLocalScale(first.StartScale);
      break;
  }
  if (first.m_ImageEffectType == UIImageEffectType::ChangeColor && first.ImageItem)
    first.ImageItem->SetColor(first.BeforeColor);
  for (auto& step : m_TweenEffectItems) {
    for (auto& o : step.ActivationObjects)
      if (o) o->SetActive(false);
    if (step.m_ImageEffectType != UIImageEffectType::SpriteAnimation || !step.ImageItem ||
        step.SpriteAnimation.empty())
      continue;
    step.ImageItem->SetSprite(step.SpriteAnimation[0]);
    step.ImageItem->SizeToSprite();
  }
}

// ----- by hand -----

void UITweenEffect::OnClickBtn_Enable() {
  if (m_TweenEffectItems.empty()) return;
  Init();
  m_bIsFinished = true;
  TakeTarget();
  Play();
}
// Ends the motion and the sequence of steps but not a running sprite animation, which the
// OnClickBtn_Disable without an argument stops itself.
void UITweenEffect::Stop() {
  KillTweens(object());
  StopRoutine("IE_Update_");
  if (auto manager = QXEffectItemManager::inst()) manager->UnRegisterUITweenEffect(this);
}
void UITweenEffect::OnClickBtn_Disable() {
  if (m_TweenEffectItems.empty()) return;
  Stop();
  StopRoutine("IE_SpriteAnimation_");
  ResetImages();
  for (auto& step : m_TweenEffectItems)
    if (step.m_ImageEffectType == UIImageEffectType::SpriteAnimation && step.ImageItem &&
        !step.SpriteAnimation.empty())
      step.ImageItem->SetSprite(step.SpriteAnimation[0]);
}
void UITweenEffect::OnClickBtn_Disable(float alpha) {
  if (m_TweenEffectItems.empty()) return;
  Stop();
  SetAlpha(alpha);
}
// Goes back from the last step to the nearest Transfer, as its end is where the object comes to
// rest; earlier steps are not looked at. Sprites of ReplaceSprite steps met on the way are put in.
// Testing i before it is decremented lets the unsigned index reach 0 without wrapping. The end
// callback is not called.
void UITweenEffect::FakeFinished() {
  Stop();
  for (size_t i = m_TweenEffectItems.size(); i-- > 0;) {
    const Step& step = m_TweenEffectItems[i];
    if (step.m_TweenType == UITweenEffectType::Transfer) {
      object()->SetLocalPosition(step.EndPos);
      return;
    }
    if (step.m_ImageEffectType == UIImageEffectType::ReplaceSprite && step.ImageItem) {
      step.ImageItem->SetSprite(step.ReplaceSprite);
      step.ImageItem->SizeToSprite();
    }
  }
}
// Uses the CanvasGroup even if the effect otherwise fades an image. The value is also kept for
// Init, which adds it to the first fade if it has not run yet.
void UITweenEffect::ForcedAlpha(float val) {
  m_CanvasGroup = object()->GetOrAdd<CanvasGroup>();
  m_fCustomAlpha = val;
  m_CanvasGroup->SetAlpha(val);
}

// ----- playing -----

void UITweenEffect::CalcLocalPosition() {
  m_bIsReCalcLocalPos = true;
  const Vector2 by = Vector2(object()->localPosition()) - object()->anchoredPosition();
  for (auto& step : m_TweenEffectItems) {
    step.StartPos = {Vector2(step.StartPos) + by, 0};
    step.EndPos = {Vector2(step.EndPos) + by, 0};
  }
}

// Takes up all steps again, also those that an earlier round dropped. The old tweens and routine
// must end first, or two sequences would move the same object.
void UITweenEffect::Play() {
  if (!m_bIsReCalcLocalPos) CalcLocalPosition();
  m_Steps.resize(m_TweenEffectItems.size());
  for (size_t i = 0; i < m_Steps.size(); ++i) m_Steps[i] = i;
  KillTweens(object());
  StopRoutine("IE_Update_");
  StartRoutine(IE_Update_());
}

void UITweenEffect::StartMovement(const Step& step) {
  auto* o = object();
  switch (step.m_TweenType) {
    case UITweenEffectType::Transfer:
      o->SetLocalPosition(step.StartPos);
      (step.IsLocal ? LocalMoveTo(o, step.EndPos, step.Duration)
                    : MoveTo(o, step.EndPos, step.Duration))
          .SetEase(step.Ease())
          .SetDelay(step.Delay);
      break;
    case UITweenEffectType::Scale:
      o->SetLocalScale(step.StartScale);
      if (step.UseAnimationCurve) {
        StopRoutine("IE_CurveScaleX_");
        StartRoutine(IE_CurveScaleX_(step.ScaleXCurve, step.Duration));
      } else {
        ScaleTo(o, Goal(step.EndScale), step.Duration).SetEase(step.Ease()).SetDelay(step.Delay);
      }
      break;
    case UITweenEffectType::PunchScale:
      o->SetLocalScale(step.StartScale);
      QXTween::DOQXPunchScaleXY(o, step.PunchScalePower, step.PunchScalePower, step.Duration);
      break;
    case UITweenEffectType::PunchRotation:
      o->SetLocalAngles({0, 0, 0});
      // The punch begins after 60% of the delay: a Delay of 0.5 seconds makes it start after 0.3.
      QXTween::DOQXPunchRotation(o, step.PunchRotationAxis, step.Duration)
          .SetDelay(step.Delay * 0.6);
      break;
    case UITweenEffectType::Rotation:
      (step.IsLocal ? LocalRotateTo(o, step.Angle, step.Duration)
                    : RotateTo(o, step.Angle, step.Duration))
          .SetEase(step.Ease())
          .SetDelay(step.Delay);
      break;
    case UITweenEffectType::Nothing:
      o->SetLocalAngles({0, 0, 0});
      break;
  }
}

// Steps without an image do nothing here. The routines are stopped by name before a new one
// starts, so that two never write sprites, or colors, at the same time.
void UITweenEffect::StartImageEffect(const Step& step) {
  if (!step.ImageItem) return;
  switch (step.m_ImageEffectType) {
    case UIImageEffectType::GrayScale:
      QXExtensions::SetGrayScale(step.ImageItem, true);
      break;
    case UIImageEffectType::ReplaceSprite:
      step.ImageItem->SetSprite(step.ReplaceSprite);
      step.ImageItem->SizeToSprite();
      break;
    case UIImageEffectType::SpriteAnimation:
      StopRoutine("IE_SpriteAnimation_");
      StartRoutine(
          IE_SpriteAnimation_(step.SpriteAnimationTime, step.SpriteAnimation, step.ImageItem));
      break;
    case UIImageEffectType::ChangeColor:
      StopRoutine("IE_ChangeColor_");
      StartRoutine(
          IE_ChangeColor_(step.ImageItem, step.BeforeColor, step.AfterColor, step.Duration));
      break;
    default:
      break;
  }
}

Routine UITweenEffect::IE_Update_() {
  co_await EndOfFrame();
  for (size_t i = 0; i < m_Steps.size(); ++i) {
    const Step& step = m_TweenEffectItems[m_Steps[i]];
    SetAlpha(StartAlpha(step, m_Steps.size() == 1));
    KillTweens(object());
    // Started before the wait, because the tweens that need the delay were given it themselves;
    // the image effect and the activated objects wait for it here.
    StartMovement(step);
    if (step.Delay > 0) co_await WaitSeconds(step.Delay);
    StartImageEffect(step);
    for (auto& o : step.ActivationObjects)
      if (o) o->SetActive(true);
    if (!step.FadeInOut) {
      co_await WaitSeconds(step.Duration);
    } else if (UseImageComponent) {
      if (m_Img_Icon) m_Img_Icon->FadeAlpha(step.FadeCurve(step.Duration), step.Duration);
    } else {
      // The curve is read at the seconds since the start, so its keys run up to Duration and not
      // up to 1. A Duration of 0 skips the loop.
      for (const double start = Time::Now(); Time::Now() < start + step.Duration;
           co_await NextFrame())
        SetAlpha(step.FadeCurve(Time::Now() - start));
    }
    OnFinished(step);
    if (step.Sleep > 0) co_await WaitSeconds(step.Sleep);
  }
  // Comes after the loop, which still walks this list. If only step 1 of steps 0, 1 and 2 repeats,
  // {0, 1, 2} becomes {1}, and the next round treats it as the only step.
  std::erase_if(m_Steps, [this](size_t i) { return !m_TweenEffectItems[i].Repeats(); });
  if (auto manager = QXEffectItemManager::inst()) manager->UnRegisterUITweenEffect(this);
  OnCompleted();
}

// Killing the tweens can leave the object just short of its goal, so the end values are set
// outright. Rotation has no case here and keeps the angle it has reached.
void UITweenEffect::OnFinished(const Step& step) {
  KillTweens(object());
  if (step.m_TweenType == UITweenEffectType::Transfer) object()->SetLocalPosition(step.EndPos);
  if (step.m_TweenType == UITweenEffectType::Scale ||
      step.m_TweenType == UITweenEffectType::PunchScale)
    object()->SetLocalScale(step.EndScale);
  if (step.m_TweenType == UITweenEffectType::PunchRotation) object()->SetLocalAngles({0, 0, 0});
}

void UITweenEffect::OnCompleted() {
  if (m_Steps.empty()) {
    // The last step of the data decides the ending, whichever steps the final round consisted of.
    const Step& last = m_TweenEffectItems.back();
    if (last.IsDisableInCompleted) {
      OnClickBtn_Disable();
      object()->SetActive(false);
    } else if (last.FadeInOut) {
      // The fade loop stops before it reads the curve at Duration, so the end value is set here.
      SetAlpha(last.FadeCurve(last.Duration));
    }
  } else {
    KillTweens(object());
    StartRoutine(IE_Update_());
  }
  m_EndCB();
}

// Only x follows the curve, in seconds since the start; y and z are held at 1 until OnFinished
// sets EndScale.
Routine UITweenEffect::IE_CurveScaleX_(Curve curve, double duration) {
  for (const double start = Time::Now(); Time::Now() < start + duration; co_await NextFrame())
    object()->SetLocalScale({curve(Time::Now() - start), 1, 1});
}

// Takes the list by value because a coroutine keeps its own copy of such parameters across waits.
// The time is shared out evenly: 0.6 seconds for 3 sprites shows each for 0.2, and the last one
// stays. An empty list never reaches the division.
Routine UITweenEffect::IE_SpriteAnimation_(double time, std::vector<Ref<Sprite>> sprites,
                                           Ref<Image> img) {
  for (auto& sprite : sprites) {
    img->SetSprite(sprite);
    img->SizeToSprite();
    co_await WaitSeconds(time / static_cast<double>(sprites.size()));
  }
}

Routine UITweenEffect::IE_ChangeColor_(Ref<Image> img, Color before, Color after, double duration) {
  const Curve curve{{0, 0}, {duration, 1}};
  for (const double start = Time::Now(); Time::Now() < start + duration; co_await NextFrame())
    img->SetColor(before + (after - before) * curve(Time::Now() - start));
  // The loop ends before the blend is complete, so the exact target color is set once more.
  img->SetColor(after);
}

}  // namespace Tarn
