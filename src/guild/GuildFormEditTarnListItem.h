#pragma once
#include <string>

#include "data/types/GuildTypes.h"
#include "stats/StatCalculator.h"
#include "ui/QXGauge.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// A Tarn of the guild battle with its strength and how it fares. The operations that return the
// view can be chained.
class GuildFormEditTarnListItem : public Component {
  SCENE_CLASS(GuildFormEditTarnListItem, Component)
 public:
  using View = Ref<GuildFormEditTarnListItem>;
  using Levels = StatCalculator::Levels;
  int32_t idTarn = 0;  // of the account; 0: none, or a slot's

  View SetData(const TarnSlot& slot, const Levels& guildResearchSkill, TarnSlotUIMode uiMode);
  View SetMyData(int32_t idTarn);
  View SetIndex(int32_t index);
  View SetActive(bool isActive);  // false: an empty place
  View SetSelect(bool isSelect);
  View SetOnClickItem(Action<View> action);
  View SetOnLongClickItem(Action<View> action);

  void OnClickItem() { m_OnClickItem(this); }
  void OnLongDownItem();

  // Combat points, attack and hit points, with the number of bars that these fill.
  static std::string GetInfoText(StatCalculator& stats);

 private:
  void ShowTarn(int32_t id, int32_t level, TarnSlotUIMode uiMode);
  void ShowDefense(const TarnSlot& slot);

  Ref<SceneObject> m_ActiveObject, m_EmptyObject, m_SelectObject;
  Ref<SceneObject> m_BattleBeforeObject, m_BattleDefenseObject, m_BattleClearObject;  // by mode
  Ref<QXRawImage> m_FaceImage;
  Ref<QXText> m_IndexText, m_LevelText, m_InfoText;
  Ref<QXText> m_HpPctText, m_ValueCountText, m_DefenseCountText;
  Ref<QXGauge> m_HpGauge;
  Ref<QXGrayScaleGroup> m_GrayScale;
  StatCalculator m_StatCalculator;
  Action<View> m_OnClickItem, m_OnLongClickItem;
};

}  // namespace Tarn
