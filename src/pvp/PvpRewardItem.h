#pragma once
#include <vector>

#include "data/types/UITextEnum.h"
#include "pvp/PvpGradeItem.h"
#include "shop/RewardItemSlotItem.h"

namespace Tarn {

// What a group of places of the week, or a grade, is rewarded with.
class PvpRewardItem : public QXScrollRectItem {
  SCENE_CLASS(PvpRewardItem, QXScrollRectItem)
 public:
  void Clear();
  void SetRankRewardData(int32_t index, int32_t idRank, int32_t minRank, int32_t maxRank,
                         bool isMyGroup);
  void SetGradeRewardData(int32_t grade);  // once, for reaching it
  void SetDailyRewardData(int32_t grade);

 private:
  void ShowGrade(int32_t grade, UITextEnum text, bool isMine);
  void AddReward(int32_t idItem, int32_t count);  // in the next free slot

  Ref<PvpGradeItem> m_PvpGradeItem;
  Ref<QXText> m_TextTitle, m_TextGrade;
  Ref<SceneObject> m_MyGradeObject;
  Ref<QXImage> m_ImageCrown;
  Shared<SpriteSet> m_CrownSpriteSet;
  std::vector<Ref<RewardItemSlotItem>> m_RewardItems;
  size_t m_RewardCount = 0;
};

}  // namespace Tarn
