#pragma once
#include <functional>
#include <vector>

#include "engine/AnyKey.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace Engine {
class Tween;
}

namespace Tarn {

// Keeps touches and the back key from the screen while anything holds it:
//
//   InputBlocker::SetBlock(this);
//   MoveTo(...).OnComplete(Bound(this, [this] { InputBlocker::ResetBlock(this); }));
//
// An owner that is destroyed, hidden after it took its block, or killed gives the block back in the
// next frame. Without a blocker in the scene all of this does nothing.
class InputBlocker : public Component {
  SCENE_CLASS(InputBlocker, Component)
 public:
  static constexpr int kSceneOrder = -900;
  static Ref<InputBlocker> inst();

  static bool isBlock();
  static bool isCairnBlock();
  // What lies above the blocker can be touched meanwhile.
  static bool IsBlocked(const Ref<SceneObject>& object);

  // Counted for each owner: a component, an object or a text.
  static void SetBlock(const AnyKey& owner);
  static void ResetBlock(const AnyKey& owner);

  // Not counted: one reset is enough.
  static void SetBlockByRequest(const AnyKey& request);
  static void ResetBlockByRequest(const AnyKey& request);
  static void SetBlockByEffectItem(const AnyKey& item);
  static void ResetBlockByEffectItem(const AnyKey& item);
  static void SetBlockByTween(const Tween& tween);
  static void ResetBlockByTween(const Tween& tween);
  static void SetBlockByUITweenEffect(const AnyKey& tweenEffect);
  static void ResetBlockByUITweenEffect(const AnyKey& tweenEffect);
  static void SetBlockByPopup(const AnyKey& popup);
  static void ResetBlockByPopup(const AnyKey& popup);
  static void SetBlockByCairn();
  static void ResetBlockByCairn();
  static void SetBlockByScene();
  static void ResetBlockByScene();
  static void SetBlockByPanel();
  static void ResetBlockByPanel();

  void OnCreated() override;
  void OnFrame() override;

 private:
  enum class Reason {
    Custom,
    Request,
    EffectItem,
    Tween,
    UITweenEffect,
    Popup,
    Cairn,
    Scene,
    Panel
  };
  struct Block {
    Reason reason;
    AnyKey owner;
    std::function<bool()> isOver;
    bool endsHidden = false;
    int32_t count = 1;
  };
  static void Set(Reason reason, const AnyKey& owner = {}, std::function<bool()> isOver = {});
  static void Reset(Reason reason, const AnyKey& owner = {});
  Block* Find(Reason reason, const AnyKey& owner);
  void UpdateInputBlockObject();

  Ref<SceneObject> m_InputBlockObject;
  std::vector<Block> m_Blocks;
};

}  // namespace Tarn
