#pragma once
#include "data/Table.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

namespace Datatable {
struct WorldBoss;
}

// A page of the world boss's panel, which fills it.
class WorldBossSubPageDefault : public Component {
  SCENE_CLASS(WorldBossSubPageDefault, Component)
 public:
  // The action is for countdowns: the season goes into its next state.
  virtual void SetData(Row<Datatable::WorldBoss> worldBoss, Action<> onChangeSeasonState) {}
};

}  // namespace Tarn
