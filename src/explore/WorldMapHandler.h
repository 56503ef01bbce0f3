#pragma once
#include <map>
#include <vector>

#include "data/Table.h"
#include "data/types/Constant.h"
#include "explore/ExplorationEnterItem.h"
#include "framework/Record.h"
#include "shell/WorldMap.h"
#include "ui/QXScrollRectBase.h"

namespace Tarn {

struct TarnAreaData;
struct TarnNetElement;
namespace Datatable {
struct Search_Area;
}

// The world map behind the lobby's panels, with the places that the player can enter. It moves
// close to a place that is explored, gives way to a still picture behind other panels, and shows
// the opening of places.
class WorldMapHandler : public Component, public WorldMap {
  SCENE_CLASS(WorldMapHandler, Component)
 public:
  using BlurType = WorldMapHandlerBlurType;
  static constexpr float FocusInScale = 1.5f, FocusOutScale = 1.0f;
  static constexpr float FocusInAnimationTime = 0.5f;
  static constexpr float FocusInEnterAreaItemLeftMargin = 450, FocusInAreaItemLeftMargin = 750;
  static constexpr float FocusOutAreaItemCenter = 750;
  static constexpr float UnlockAreaMoveAnimationTime = 1;

  static Ref<WorldMapHandler> inst();

  struct EnterAreaData {
    using Self = EnterAreaData;
    void DescribeScene(SceneFields& s);
    int32_t idDungeon = 0;
    int32_t idArea = 0;  // the item's key: an area's number, -1 the arena, -2 the duel
    AreaEnterItemType type = AreaEnterItemType::Area;
    Vector2 position{0}, cloudLocalPosition{0}, touchImageLocalPosition{0};
  };

  bool isEnterArea() const { return m_IsEnterArena || m_IDSearch >= 0; }
  bool isAbleScroll() const { return m_ScrollMapImage->touch(); }
  void SetIsAbleScroll(bool isAble) { m_ScrollMapImage->SetTouch(isAble); }
  const Ref<QXImage>& WorldBackgroundImage() const { return m_StaticMapImage; }
  bool CheckIsRunAnimation() const { return IsTweening(content()); }
  Ref<ExplorationEnterItem> EnterItem(int32_t idArea) const;  // none when there is no such place

  void SetEnterAreaItemActive(bool isActive) override;
  void UpdateOcean(int32_t difficulty) override;
  void UpdateAreaData(int32_t difficulty) override;

  // ----- moving close to a place, one at a time -----
  void EnterArea(int32_t idSearch, bool isAnimation, bool isCenterPosition) override;
  void EnterArena();
  void ExitArea(bool isAnimation) override;

  // ----- behind panels -----
  void SetWorldBackground(int32_t idSearch) override;
  void SetWorldBackground(Row<Datatable::Search_Area> row);
  void SetWorldBackground(PanelType panelType) override;
  Ref<Sprite> GetWorldBackgroundSprite(Row<Datatable::Search_Area> row) const;
  static int32_t GetAreaId(PanelType panelType);
  void SetStatic(bool isStatic) override;
  void SetStaticImage(SpriteType spriteType) override;
  void SetBlur(BlurType type) override;

  // ----- opening (WorldMapUnlock.cpp) -----
  // Opens what can be opened now, one place after the other, while the screen takes no touches.
  void CheckUnLockArea(int32_t difficulty, Action<> completeAction) override;

  void OnCreated() override;
  void OnDisabled() override { StopUnlock(); }

 private:
  const Ref<SceneObject>& content() const { return m_ScrollRect->content(); }
  void MakeEnterAreaItems();
  void MakeEnterAreaItem(const EnterAreaData& data);
  void ClickEnterAreaItem(AreaEnterItemType type, int32_t idDungeon, int32_t idSearch);
  void ClickEnterAreaItemInfo(int32_t idSearch);

  static int32_t KeyOf(int32_t idSearch);
  void FocusIn(const Ref<ExplorationEnterItem>& data, bool isAnimation, bool isCenterPosition,
               Action<> completeFocusInAnimation);
  void FocusOut(bool isAnimation, Action<> completeFocusOutAnimation);
  void MoveContent(Vector2 position, float scale, bool isAnimation, Action<> onComplete);
  Ref<Sprite> StaticSprite(int32_t key) const;

  Routine CheckUnlockAreaEnumerator();
  void ShowAreaOpenAnimation(std::vector<int32_t> idAreas, std::vector<int32_t> idDungeonSubAreas);
  void FailAreaOpenAnimation(const std::string& error);
  void FinishAreaOpenAnimation();
  void StopUnlock();

  Ref<QXImage> m_OceanImage, m_OverImage;
  std::vector<Color> m_OverColors{{1, 1, 1, 0}, {0.5f, 0.1f, 0.2f, 0.3f}};  // normal, hard
  Ref<QXImage> m_ScrollMapImage;
  Ref<QXScrollRectBase> m_ScrollRect;
  Ref<QXImage> m_StaticMapImage;
  Shared<SpriteSet> m_WorldMapSpriteSet;
  std::vector<Ref<QXImage>> m_WorldMapImageList;
  Ref<SceneObject> m_EnterAreaParent;
  Template<ExplorationEnterAreaItem> m_EnterAreaItemPrefab;
  Template<ExplorationEnterDungeonItem> m_EnterDungeonItemPrefab;
  Template<ExplorationEnterArenaItem> m_EnterArenaItemPrefab;
  Template<ExplorationEnterDuelItem> m_EnterDuelItemPrefab;
  std::vector<EnterAreaData> m_EnterAreaDataList;

  bool m_IsStatic = false, m_IsEnterArena = false;
  int32_t m_IDSearch = -1;  // of the place that the map is close to
  int32_t m_Difficulty = 0;
  Action<> m_UnlockAreaCompleteAction;
  bool m_IsUnlocking = false, m_IsBlocking = false;
  uint32_t m_UnlockRun = 0;  // answers to an earlier run are ignored
  std::map<int32_t, Ref<ExplorationEnterItem>> m_EnterAreaItems;
  // Where the content may stand: x from x to z, y from y to w.
  Vector4 m_ContentOffset{0}, m_FocusedInContentOffset{0};
};

// The top bar's way back to the map. Its badge says that a place can be opened.
class WorldMapButtonItem : public Component {
  SCENE_CLASS(WorldMapButtonItem, Component)
 public:
  void CheckNoti();
  void OnClickWorldMapButton();

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void OnNewArea(int32_t key, Rec<TarnAreaData> area) { CheckNoti(); }
  void OnNewClientDataAreaClearFlag(int32_t key, Rec<TarnNetElement> flag) { CheckNoti(); }
  Ref<SceneObject> m_NotiObject;
};

}  // namespace Tarn
