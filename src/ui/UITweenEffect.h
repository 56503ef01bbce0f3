#pragma once
#include <vector>

#include "engine/Curve.h"
#include "engine/Graphic.h"
#include "engine/Tween.h"
#include "framework/Names.h"
#include "ui/UITypes.h"

namespace Tarn {

// One step of an effect that is made in scene data.
struct MorvellTweenEffectData {
  using Self = MorvellTweenEffectData;
  void DescribeScene(SceneFields& s);
  Engine::Ease Ease() const;
  bool Repeats() const { return Loop && !Once; }

  UITweenEffectType m_TweenType = UITweenEffectType::Transfer;
  UIImageEffectType m_ImageEffectType = UIImageEffectType::None;
  bool IsLocal = true;
  bool Once = false, Loop = false;
  bool FadeInOut = false, UseAnimationCurve = false;
  bool IsDisableInCompleted = false;  // of the last step: the object is switched off at the end
  float Duration = 0, Delay = 0, Sleep = 0;
  Curve FadeCurve, ScaleXCurve;
  float PunchScalePower = 0;
  float SpriteAnimationTime = 0;
  Color BeforeColor{1}, AfterColor{1};
  UIEaseTweenType EaseType = UIEaseTweenType::easeInQuad;
  Vector3 StartPos{0}, EndPos{0};  // anchored; local ones once the effect has played
  Vector3 StartScale{1}, EndScale{1};
  Vector3 Angle{0}, PunchRotationAxis{0};
  Ref<Image> ImageItem;
  Ref<Sprite> ReplaceSprite;
  std::vector<Ref<Sprite>> SpriteAnimation;
  std::vector<Ref<SceneObject>> ActivationObjects;  // switched on during the step
};

// Plays steps one after the other: motions, fades and changes of images. Steps that loop go on for
// as long as the object is on. It moves its own object and fades it, or an image on it.
class UITweenEffect : public Component {
  SCENE_CLASS(UITweenEffect, Component)
 public:
  bool isBlockInputEvent() const { return m_IsBlockInputEvent; }
  bool isPauseEventAction() const { return m_IsPauseEventAction; }

  void OnClickBtn_Enable();
  void OnClickBtn_Disable();
  void OnClickBtn_Disable(float alpha);
  void FakeFinished();  // at once as after the last step
  void ForcedAlpha(float val);
  void SetEndCB(Action<> endCB) { m_EndCB = std::move(endCB); }  // after every round

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  using Step = MorvellTweenEffectData;
  void Init();
  void TakeTarget();
  void SetAlpha(float alpha);
  float StartAlpha(const Step& step, bool isOnly) const;
  void ResetImages();
  void Play();
  void Stop();
  void CalcLocalPosition();
  void StartMovement(const Step& step);
  void StartImageEffect(const Step& step);
  void OnFinished(const Step& step);
  void OnCompleted();
  Routine IE_Update_();
  Routine IE_CurveScaleX_(Curve curve, double duration);
  Routine IE_SpriteAnimation_(double time, std::vector<Ref<Sprite>> sprites, Ref<Image> img);
  Routine IE_ChangeColor_(Ref<Image> img, Color before, Color after, double duration);

  bool m_IsBlockInputEvent = false, m_IsPauseEventAction = false;
  bool PlayAwake = true;
  bool UseImageComponent = false;
  std::vector<Step> m_TweenEffectItems;
  bool m_bIsInited = false, m_bIsReCalcLocalPos = false, m_bIsFinished = false;
  float m_fCustomAlpha = 0;
  Ref<Image> m_Img_Icon;
  Ref<Sprite> m_Sprite_Orignal;
  Ref<CanvasGroup> m_CanvasGroup;
  std::vector<size_t> m_Steps;  // of this round
  Action<> m_EndCB;
};

}  // namespace Tarn
