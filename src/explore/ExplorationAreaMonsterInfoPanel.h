#pragma once
#include <vector>

#include "data/Table.h"
#include "explore/AreaStageStarTable.h"
#include "ui/Panel.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXScrollRect.h"
#include "ui/SpriteSet.h"

namespace Tarn {

namespace Datatable {
struct StageData;
}

// One stage of an area, with the stars won on it. Stages that were never played keep their secret.
class AreaMonsterCardItem : public QXScrollRectItem {
  SCENE_CLASS(AreaMonsterCardItem, QXScrollRectItem)
 public:
  void SetData(int32_t idSearch, Row<Datatable::StageData> stageData);

 private:
  void SetStar(int32_t count);

  Shared<SpriteSet> m_ExplorationCardSpriteSet;
  Ref<QXImage> m_BackgroundImage, m_FaceImage, m_FrameImage, m_HeaderIconImage, m_QuestionIcon;
  Ref<QXText> m_LevelText;
  std::vector<Ref<QXImage>> m_starImageList;
};

// The stages of an area: bosses first, then by grade.
class AreaMonsterList : public Component {
  SCENE_CLASS(AreaMonsterList, Component)
 public:
  bool isAnimation() const { return IsTweening(object()); }
  void SetData(int32_t idSearch);

 private:
  void MakeData(int32_t idArea, int32_t difficulty);
  static bool SortStageData(const Row<Datatable::StageData>& a, const Row<Datatable::StageData>& b);

  Template<AreaMonsterCardItem> m_AreaMonsterCardItemPrefab;
  Ref<QXScrollRect> m_SrollRect;
  std::vector<Row<Datatable::StageData>> m_StageList;
};

class AreaInfoRewardListItem : public QXScrollRectItem {
  SCENE_CLASS(AreaInfoRewardListItem, QXScrollRectItem)
 public:
  void SetItem(int32_t idItem);

 private:
  Ref<QXRawImage> m_IconImage;
  Ref<QXImage> m_FrameImage;
  Shared<SpriteSet> m_IconFrameSpriteSet;
};

// What an area or dungeon holds: targets, monsters, stars, and the items that can be found.
class ExplorationAreaMonsterInfoPanel : public Panel {
  SCENE_CLASS(ExplorationAreaMonsterInfoPanel, Panel)
 public:
  void Show(const Args& values) override { ShowPanel(values.at(0).As<int32_t>()); }
  void Hide(const Args& values) override { HidePanel(); }

 private:
  void ShowPanel(int32_t idSearch);
  void HidePanel();
  void UpdateData(int32_t idSearch);
  void SetRewardItemList(int32_t idSearch);

  Ref<QXPrefabGenerator> m_AreaMonsterListPrefabGenerator, m_AreaStageStarTablePrefabGenerator;
  Ref<QXText> m_AreaText, m_AreaNameText, m_TargetClearCount;
  Ref<QXScrollRect> m_RewardItemScrollRect;
  Ref<SceneObject> m_RewardItemEmptyObject;
  Template<AreaInfoRewardListItem> m_RewardItemPrefab;
  Ref<AreaMonsterList> m_AreaMonsterList;
  Ref<AreaStageStarTable> m_AreaStageStarTableItem;
};

}  // namespace Tarn
