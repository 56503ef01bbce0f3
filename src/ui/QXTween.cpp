/*
 * Builds shared motions as tweens that write to a scene object or graphic, and hangs further
 * callbacks on existing tweens. The punch motions share one fading wave, driven by linear
 * progress. Blocking input and holding up the tutorial both register a tween and append a kill
 * callback that takes it out again. The list of tweens the tutorial waits for is shared state,
 * emptied when the world resets.
 */
#include "ui/QXTween.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <vector>

#include "engine/Graphic.h"
#include "engine/MainThread.h"
#include "engine/Rotation.h"
#include "framework/GlobalDataStore.h"
#include "ui/InputBlocker.h"
#include "ui/QXExtensions.h"

namespace Tarn::QXTween {
namespace {

std::vector<Tween> pausing;  // the tutorial waits for them
const OnResetWorld reset([] { pausing.clear(); });

Vector3 Punch(Vector3 punch, float percent) {
  auto one = [&](float p) { return std::copysign(1.f, p) * QXTween::Punch(std::abs(p), percent); };
  return {one(punch.x), one(punch.y), one(punch.z)};
}

Action<> Both(Action<> first, Action<> second) {
  // Only the first may be empty: the append functions test the second before they call this.
  if (!first) return second;
  return Free([first = std::move(first), second = std::move(second)] { first(), second(); });
}

}  // namespace

// ----- motions -----

Vector2 GetScaleDeltaPosition(const SceneObject& rt, float scale) {
  // Moves the position by as much as the pivot's distance from the centre grows. A signed pivot of
  // 0.5, a width of 100 and a scale from 1 to 1.2 give 0.5 * 100 * 0.2 = 10. The x scale stands
  // for both axes.
  const Vector2 by = QXExtensions::GetSignedPivot(rt) * rt.size() * (scale - rt.localScale().x);
  return Vector2(rt.localPosition()) + by;
}

Tween DoScaleFromCenter(const Ref<SceneObject>& rt, float scale, double duration) {
  // Position and scale travel in one vector, with the scale as z, so one easing drives both and
  // the centre holds on the way too.
  const Vector3 end(GetScaleDeltaPosition(*rt, scale), scale);
  auto get = [rt] {
    const Vector3 p = rt->localPosition();
    return Vector3(p.x, p.y, rt->localScale().x);
  };
  auto set = [rt](Vector3 v) {
    rt->SetLocalPosition({v.x, v.y, rt->localPosition().z});
    QXExtensions::SetLocalScaleXY(*rt, v.z);
  };
  return TweenValue(rt, get, set, end, duration).SetTarget(rt);
}

Tween DOEmpty() {
  return DelayedCall(0, [] {});
}

Tween DOLocalMoveXY(const Ref<SceneObject>& t, Vector2 position, double duration) {
  return LocalMoveTo(t, {position.x, position.y, 0}, duration);
}

float Punch(float amplitude, float value) {
  // Without this the wave would end at about 0.0008 of the amplitude, not at 0, and the object
  // would stay slightly off.
  if (value == 0 || value == 1) return 0;
  constexpr float kPeriod = 0.3f, kTurn = 2 * std::numbers::pi_v<float>;
  // The swing halves with every 0.1 of progress and repeats every 0.3. At 0.075, a quarter period,
  // an amplitude of 1 gives 2^-0.75, about 0.59.
  return amplitude * std::exp2(-10 * value) * std::sin(value * kTurn / kPeriod);
}

Tween DOQXPunchScale(const Ref<SceneObject>& t, Vector3 punch, double duration) {
  return TweenValue(t, 0.f, 1.f, duration,
                    [t, punch, scale = t->localScale()](float progress) {
                      // Adds to the scale read when the tween was made, so errors don't pile up
                      // and the last step restores that scale.
                      t->SetLocalScale(scale + Punch(punch, progress));
                    })
      .SetEase(Ease::Linear)
      .SetTarget(t);
}
Tween DOQXPunchScaleXY(const Ref<SceneObject>& t, float x, float y, double duration) {
  return DOQXPunchScale(t, {x, y, t->localScale().z}, duration);
}
Tween DOQXPunchRotation(const Ref<SceneObject>& t, Vector3 punch, double duration) {
  return TweenValue(t, 0.f, 1.f, duration,
                    [t, punch, angles = Vector3(0)](float progress) mutable {
                      const Vector3 now = Punch(punch, progress);
                      // Turns only by the difference from the step before, which leaves turns made
                      // by others in place. The differences add up to zero at the end.
                      t->SetLocalRotation(t->localRotation() * FromAngles(now - angles));
                      angles = now;
                    })
      .SetEase(Ease::Linear)
      .SetTarget(t);
}

void DoBoxOpen(const Ref<SceneObject>& t, Action<> endCB) {
  TweenSequence jump = MakeSequence();
  jump.Append(LocalMoveTo(t, Goal::Y(110), 0.1).SetEase(Ease::OutCirc));
  jump.Append(LocalMoveTo(t, Goal::Y(0), 0.1).SetEase(Ease::OutCirc));
  jump.SetTarget(t);
  // Runs beside the jump, not after it: three turns of 0.05 take 0.15, the jump 0.2.
  TweenSequence shake = MakeSequence();
  for (float angle : {10.f, -10.f, 7.f})
    shake.Append(LocalRotateTo(t, {0, 0, angle}, 0.05).SetEase(Ease::InQuad));
  shake.SetTarget(t).OnComplete(Free([t, endCB = std::move(endCB)] {
    // The last turn stops at 7, so the box is set straight before the callback.
    t->SetLocalAngles({0, 0, 0});
    endCB();
  }));
}

Tween DOGrayScale(const Ref<Graphic>& graphic, double duration) {
  graphic->SetMaterial(GlobalDataStore::Inst()->GetCloneUIMaskGrayScaleMaterial());
  return TweenValue(graphic, 0.f, 1.f, duration,
                    [graphic](float v) {
                      // The material is looked up at every step, because it may be taken off while
                      // the tween runs.
                      if (graphic->material()) graphic->material()->floats["_EffectAmount"] = v;
                    })
      .SetEase(Ease::OutCirc)
      .SetTarget(graphic);
}
Tween DOCanvasRenderColor(const Ref<Graphic>& graphic, Color endColor, double duration) {
  return TweenValue(
      graphic, [graphic] { return graphic->tint(); }, [graphic](Color c) { graphic->SetTint(c); },
      endColor, duration);
}

// ----- for any tween -----

const Tween& OnCompleteAppend(const Tween& tween, Action<> append) {
  return append ? tween.OnComplete(Both(tween.onComplete(), std::move(append))) : tween;
}
const Tween& OnUpdateAppend(const Tween& tween, Action<> append) {
  return append ? tween.OnUpdate(Both(tween.onUpdate(), std::move(append))) : tween;
}
const Tween& OnKillAppend(const Tween& tween, Action<> append) {
  return append ? tween.OnKill(Both(tween.onKill(), std::move(append))) : tween;
}

// What hangs on a tween must not keep it alive.
static auto WhenOver(const Tween& tween, void (*call)(const Tween&)) {
  // The tween holds this callback, so a strong reference back would be a cycle. If the tween is
  // already gone, nothing is called.
  return Free([weak = std::weak_ptr(tween.state()), call] {
    if (auto state = weak.lock()) call(Tween(state));
  });
}

const Tween& SetIsBlockInputEvent(const Tween& tween, bool isBlock) {
  if (!isBlock) return InputBlocker::ResetBlockByTween(tween), tween;
  InputBlocker::SetBlockByTween(tween);
  return OnKillAppend(tween,
                      WhenOver(tween, [](const Tween& t) { InputBlocker::ResetBlockByTween(t); }));
}

const Tween& SetIsPauseEvent(const Tween& tween, bool isPause) {
  if (!isPause) return std::erase(pausing, tween), tween;
  // A tween already in the list doesn't get a second kill callback.
  if (std::find(pausing.begin(), pausing.end(), tween) != pausing.end()) return tween;
  pausing.push_back(tween);
  return OnKillAppend(tween, WhenOver(tween, [](const Tween& t) { std::erase(pausing, t); }));
}

bool IsPauseEventAction() {
  // Tweens that are over are dropped before the test, so a leftover can't hold up the tutorial.
  std::erase_if(pausing, [](const Tween& t) { return !t; });
  return !pausing.empty();
}

}  // namespace Tarn::QXTween
