#pragma once
#include "data/types/SoundTypes.h"
#include "engine/Delegate.h"
#include "framework/Names.h"

namespace Tarn {

// A sound that plays.
struct PlayingSound {
  virtual void Pause() = 0;
  virtual void Continue() = 0;
  virtual void Stop() = 0;

 protected:
  ~PlayingSound() = default;
};

// What widgets ask of the game around them, which sets these at program start. One that isn't set
// does nothing.
namespace UIHooks {

// None when effects are muted.
inline Func<Ref<PlayingSound>, SoundEffect, float /*delay*/> PlaySound;

// A row of cards is being touched: true takes the click and carries it out afterwards.
inline Func<bool, Action<> /*click*/> DeferClick;

// The player is in the game, as opposed to at the login.
inline Func<bool> isLogined;

// A scene is left: what was loaded for it goes.
inline Action<> UnloadSceneAssets;

}  // namespace UIHooks
}  // namespace Tarn
