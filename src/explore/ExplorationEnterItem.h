#pragma once
#include <string>
#include <vector>

#include "data/types/StageTypes.h"
#include "explore/ExploreTypes.h"
#include "ui/QXButton.h"
#include "ui/QXEffectItem.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

// A place on the world map. It reads the account whenever the map updates it, tells the map about
// touches, and plays its own opening.
class ExplorationEnterItem : public Component {
  SCENE_CLASS(ExplorationEnterItem, Component)
 public:
  using ClickAction = Action<AreaEnterItemType, int32_t /*id*/, int32_t /*idSearch*/>;

  Ref<SceneObject> rectTransform() const { return object(); }
  const Ref<QXText>& NameText() const { return m_AreaNameText; }

  void SetID(AreaEnterItemType type, int32_t id);
  void SetClickDelegate(ClickAction onClick, Action<int32_t> onClickInfo);
  void SetTouchImagePosition(Vector2 position);

  void OnCreated() override;
  virtual void UpdateAreaData(int32_t difficulty) {}
  // Either of the two ends it; a failure comes with the server's error.
  virtual void UnlockAnimation(Action<> onComplete, Action<const std::string&> onFail);
  virtual void OnClickArea() { CallOnClickAction(); }
  void OnClickAreaInfo() { m_OnClickInfoAction(m_IdSearch); }

 protected:
  void CallOnClickAction() { m_OnClickAction(m_AreaEnterItemType, m_Id, m_IdSearch); }
  void InitEnterButton(int32_t marker, SpriteType sprite, bool isCurrent);
  void SetEnterButtonColorBlocks(bool isEnableEnter, bool isCurrent);
  void InitExploringObject(bool isCurrent);
  void DoOpenArea(Action<> onOpened, Action<const std::string&> onFail);
  // Plays from the start. What can't be seen is over at once.
  void PlayEffect(const Ref<QXAnimationItem>& effect, AnimatorName state, Action<> onComplete);

  Ref<QXButton> m_EnterButton;
  Shared<SpriteSet> m_WorldMapSpriteSet;
  std::vector<Color> m_EnterButtonColors{Color(1), Color(1, 0.9f, 0.6f, 1),
                                         Color(0.78f, 0.78f, 0.78f, 1)};  // current, pressed
  Ref<QXText> m_AreaNameText;
  Ref<SceneObject> m_ExploringObject;
  AreaEnterItemType m_AreaEnterItemType = AreaEnterItemType::Area;
  int32_t m_Id = 0;        // an area's number or a dungeon's id
  int32_t m_IdSearch = 0;  // none for the arena and the duel

 private:
  bool IsEnableEnter() const;

  ClickAction m_OnClickAction;
  Action<int32_t> m_OnClickInfoAction;
};

// Says that a fever waits or runs in the area.
class ExplorationEnterAreaStateItem : public Component {
  SCENE_CLASS(ExplorationEnterAreaStateItem, Component)
 public:
  void SetData(int32_t idSearch);

 private:
  Ref<SceneObject> m_FeverObject;
  Ref<QXText> m_StateText;
};

// The area of its number in the map's difficulty.
class ExplorationEnterAreaItem : public ExplorationEnterItem {
  SCENE_CLASS(ExplorationEnterAreaItem, ExplorationEnterItem)
 public:
  using State = ExplorationEnterAreaItemState;
  static constexpr const char* CLOUD_MOVE_ANIMATION_STR = "Move";

  State state() const { return m_State; }
  void SetCloudPosition(Vector2 position);
  void UpdateAreaData(int32_t difficulty) override { InitData(difficulty); }
  void UnlockAnimation(Action<> onComplete, Action<const std::string&> onFail) override;
  void OnClickArea() override;
  void OnLongDownArea();

 private:
  void InitData(int32_t difficulty);
  void SetNormal();
  void SetLock();
  void SetDisable();
  void ShowState(bool isNormal, bool isLock);
  void ShowDisableMessage();
  void PlayUnlockAnimation(Action<> onComplete);

  Ref<SceneObject> m_DisableObject, m_LockObject, m_NormalObject;
  Ref<ExplorationEnterAreaStateItem> m_EnterAreaStateItem;
  Ref<UICostButtonLinker> m_LockStateCost, m_NormalStateCost;
  Ref<QXAnimationItem> m_UnlockAnimationItem, m_CloudAnimationItem;
  Ref<SceneObject> m_AllClearObject, m_InfoTouchObject;
  State m_State = State::None;
  int32_t m_Difficulty = 0;
};

// The daily dungeons.
class ExplorationEnterDungeonItem : public ExplorationEnterItem {
  SCENE_CLASS(ExplorationEnterDungeonItem, ExplorationEnterItem)
 public:
  void UpdateAreaData(int32_t difficulty) override { InitData(); }
  void UnlockAnimation(Action<> onComplete, Action<const std::string&> onFail) override;
  void OnClickArea() override;

 private:
  void InitData();
};

// What the arena's and the duel's entries have in common: a flag of the client data opens them, and
// marks count the day's rewards for duels.
class ExplorationEnterMatchItem : public ExplorationEnterItem {
  SCENE_CLASS(ExplorationEnterMatchItem, ExplorationEnterItem)
 public:
  static constexpr const char* CLOUD_MOVE_ANIMATION_STR = "Move";

  void OnCreated() override;
  void UpdateAreaData(int32_t difficulty) override { InitData(); }
  void UnlockAnimation(Action<> onComplete, Action<const std::string&> onFail) override;

 protected:
  virtual void InitData() = 0;
  virtual bool& openFlag() const = 0;
  void InitOpen();
  bool m_IsOpen = false;

 private:
  void SaveOpen(Action<> onComplete, Action<const std::string&> onFail);
  void UpdateUI();

  Ref<SceneObject> m_LockObject;
  Ref<QXAnimationItem> m_CloudAnimationItem, m_UnlockAnimationItem;
  Ref<SceneObject> m_DuelNormalObject;
  std::vector<Ref<QXImage>> m_DuelRewardCountImages;
  Shared<SpriteSet> m_IconSpriteSet;
};

// The arena, or the duel while its season runs.
class ExplorationEnterArenaItem : public ExplorationEnterMatchItem {
  SCENE_CLASS(ExplorationEnterArenaItem, ExplorationEnterMatchItem)
 public:
  void OnClickArea() override;

 private:
  void InitData() override;
  bool& openFlag() const override;
  Ref<QXImage> m_AreaImage;
};

class ExplorationEnterDuelItem : public ExplorationEnterMatchItem {
  SCENE_CLASS(ExplorationEnterDuelItem, ExplorationEnterMatchItem)
 public:
  void OnClickArea() override;

 private:
  void InitData() override;
  bool& openFlag() const override;
};

}  // namespace Tarn
