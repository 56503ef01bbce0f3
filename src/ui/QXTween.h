#pragma once
#include "engine/Tween.h"
#include "framework/Names.h"

// Motions that the screens share, and what can be hung on any tween. Plain moves, turns, fades and
// delayed calls, and finding or killing what runs on an object: engine/Tween.h.
namespace Tarn::QXTween {

// ----- motions; all of them play as soon as they are made -----

// To a scale, the rectangle's centre staying where it is.
Tween DoScaleFromCenter(const Ref<SceneObject>& rectTransform, float scale, double duration);
Vector2 GetScaleDeltaPosition(const SceneObject& rectTransform, float scale);
// Ends in the next step; for callers that need a tween.
Tween DOEmpty();
Tween DOLocalMoveXY(const Ref<SceneObject>& t, Vector2 position, double duration);  // z becomes 0
// Shakes that end where they began.
Tween DOQXPunchScale(const Ref<SceneObject>& t, Vector3 punch, double duration);
Tween DOQXPunchScaleXY(const Ref<SceneObject>& t, float x, float y, double duration);
Tween DOQXPunchRotation(const Ref<SceneObject>& t, Vector3 punch, double duration);
float Punch(float amplitude, float value);
// A box jumps open; the callback comes when it has stopped shaking.
void DoBoxOpen(const Ref<SceneObject>& t, Action<> endCB);
Tween DOGrayScale(const Ref<Graphic>& graphic, double duration);
Tween DOCanvasRenderColor(const Ref<Graphic>& graphic, Color endColor, double duration);

// ----- for any tween; what was there stays and runs first -----

const Tween& OnCompleteAppend(const Tween& tween, Action<> appendOnComplete);
const Tween& OnUpdateAppend(const Tween& tween, Action<> appendOnUpdate);
const Tween& OnKillAppend(const Tween& tween, Action<> appendOnKill);
// Until the tween is over the screen takes no touches.
const Tween& SetIsBlockInputEvent(const Tween& tween, bool isBlock);
// Until it is over the tutorial waits.
const Tween& SetIsPauseEvent(const Tween& tween, bool isPause);
bool IsPauseEventAction();

}  // namespace Tarn::QXTween
