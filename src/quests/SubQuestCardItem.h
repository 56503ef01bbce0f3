#pragma once
#include "data/Table.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

namespace Datatable {
struct DailyQuest;
struct SubQuest;
}  // namespace Datatable
namespace Util {
struct QuestIconData;
}

// An objective of a quest, with its count.
class SubQuestCardItem : public Component {
  SCENE_CLASS(SubQuestCardItem, Component)
 public:
  virtual Ref<SubQuestCardItem> SetData(Row<Datatable::SubQuest> subQuest, int32_t index);
  virtual Ref<SubQuestCardItem> SetData(Row<Datatable::DailyQuest> dailyQuest);
  void SetEffect();  // the mark of a complete one

 protected:
  static Util::QuestIconData IconOf(const Datatable::SubQuest& subQuest, int32_t index);
  void SetRankColor(const Util::QuestIconData& icon);

  Ref<QXImage> m_FrameImage, m_BackgroundImage;
  Shared<SpriteSet> m_ObjectiveSpriteSet;

 private:
  void SetCount(const std::string& title, int32_t progress, int32_t number);

  Ref<QXText> m_ObjectiveText, m_CountText;
  Ref<QXEffectGenerator> m_CompleteEffect;
  int32_t m_IDQuest = 0;
  bool m_IsComplete = false;
};

// With an icon for the kind of objective.
class SubQuestETCCardItem : public SubQuestCardItem {
  SCENE_CLASS(SubQuestETCCardItem, SubQuestCardItem)
 public:
  Ref<SubQuestCardItem> SetData(Row<Datatable::SubQuest> subQuest, int32_t index) override;
  Ref<SubQuestCardItem> SetData(Row<Datatable::DailyQuest> dailyQuest) override;

 private:
  Ref<QXImage> m_TypeIconImage;
};

// With the item that is asked for.
class SubQuestItemCardItem : public SubQuestCardItem {
  SCENE_CLASS(SubQuestItemCardItem, SubQuestCardItem)
 public:
  using SubQuestCardItem::SetData;
  Ref<SubQuestCardItem> SetData(Row<Datatable::SubQuest> subQuest, int32_t index) override;

 private:
  Ref<QXRawImage> m_ItemIconImage;
};

// With the face of whom it is about.
class SubQuestStageCardItem : public SubQuestCardItem {
  SCENE_CLASS(SubQuestStageCardItem, SubQuestCardItem)
 public:
  using SubQuestCardItem::SetData;
  Ref<SubQuestCardItem> SetData(Row<Datatable::SubQuest> subQuest, int32_t index) override;

 private:
  Ref<QXImage> m_FaceImage, m_HeadIconImage;
  Ref<QXText> m_LevelText;
};

}  // namespace Tarn
