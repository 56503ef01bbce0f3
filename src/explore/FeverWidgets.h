#pragma once
#include <vector>

#include "explore/ExplorationCardItem.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectItem.h"
#include "ui/QXText.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class AreaFeverStarItem;

// How far the player has come to the next fever.
class ExplorationFeverGaugeItem : public Component {
  SCENE_CLASS(ExplorationFeverGaugeItem, Component)
 public:
  void SetData(int32_t idSearch);  // hidden where there is no fever

 private:
  Ref<QXText> m_FeverStarCountText;
  Ref<SceneObject> m_FeverStarMaxEffectObject;
};

// The search button of an area in fever.
class ExplorationFeverButtonItem : public Component {
  SCENE_CLASS(ExplorationFeverButtonItem, Component)
 public:
  Event<> clickButtonDelegate;

  void SetData(int32_t idSearch);
  void SetFeverCount(int32_t feverCount);
  void PlayLureAnimation();
  void StopLureAnimation();
  void OnClickButton();

 private:
  Ref<SceneObject> m_RootRectTransform;
  Ref<UICostButtonLinker> m_ExplorationCost;
  Ref<QXText> m_RemainFeverCountText;
};

// Says one thing while its animation plays.
class FeverEffectPopup : public PopupUI {
  SCENE_CLASS(FeverEffectPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

 private:
  void OnCompleteAnimationItem(Ref<QXEffectItem> item) { HideNoArgument(); }

  Ref<QXAnimationItem> m_AnimationItem;
  Ref<QXText> m_TextResult;
};

// The stars that fly from won stages to the gauge. There are so many, and the oldest fly again.
class UIAreaSearchFeverHandler : public Component {
  SCENE_CLASS(UIAreaSearchFeverHandler, Component)
 public:
  void OnCreated() override;
  void AddFeverStar(int32_t idSearch, const std::vector<Ref<ExplorationCardItem>>& itemList);
  void AddFeverStar(int32_t idSearch, const Ref<ExplorationCardItem>& item);  // also a cleared one

 private:
  Ref<SceneObject> m_Tr_FeverStarItem;
  Template<AreaFeverStarItem> m_Obj_FeverStarItem;
  size_t m_iCurrentFeverStarIndex = 0;
  std::vector<Ref<AreaFeverStarItem>> Lt_FeverStarList;
};

}  // namespace Tarn
