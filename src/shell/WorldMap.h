#pragma once
#include <vector>

#include "data/types/PanelTypes.h"
#include "data/types/SpriteType.h"
#include "data/types/StageTypes.h"
#include "data/types/TutorialTypes.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// The world map behind the lobby's panels, as the lobby sees it.
struct WorldMap {
  Event<AreaEnterItemType, int32_t /*idDungeon*/, int32_t /*idSearch*/> clickEnterAreaItemAction;
  Event<int32_t /*idSearch*/> clickEnterAreaItemInfoAction;

  virtual void EnterArea(int32_t idSearch, bool isAnimation, bool isCenterPosition) = 0;
  virtual void ExitArea(bool isAnimation) = 0;
  virtual void SetStatic(bool isStatic) = 0;  // a still picture in place of the scrolling map
  virtual void SetStaticImage(SpriteType spriteType) = 0;
  virtual void SetBlur(WorldMapHandlerBlurType type) = 0;
  virtual void SetWorldBackground(int32_t idSearch) = 0;
  virtual void SetWorldBackground(PanelType panelType) = 0;
  virtual void UpdateOcean(int32_t difficulty) = 0;
  virtual void UpdateAreaData(int32_t difficulty) = 0;
  // Shows which areas can be unlocked now, then runs the action.
  virtual void CheckUnLockArea(int32_t difficulty, Action<> completeAction) = 0;
  virtual void SetEnterAreaItemActive(bool isActive) = 0;

  static Ref<WorldMap> Inst() { return FindInScene<WorldMap>(); }

 protected:
  ~WorldMap() = default;
};

// What the lobby asks of screens that other folders bring. Each does nothing until they set it.
namespace LobbyHooks {
inline Action<bool> SetIsUpdateQuest;       // the quest strip may show changes
inline Action<EVENT_TRIGGER> CheckTrigger;  // starts a tutorial that is due
inline Action<std::vector<EVENT_TRIGGER>> CheckTriggers;
inline Action<> CheckAllTrigger;
inline Func<bool> isTutorialPlaying;
inline Func<bool> isDealingCards;     // the exploration panel
inline Action<> HideAutoExploration;  // if it runs
// A choice of floors; tells the search id of the one that was touched.
inline Action<int32_t /*idDungeon*/, Action<int32_t> /*click*/, Action<> /*hidden*/>
    ShowDungeonFloors;
inline Action<> HideDungeonFloors;
}  // namespace LobbyHooks

}  // namespace Tarn
