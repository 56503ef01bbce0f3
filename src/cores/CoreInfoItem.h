#pragma once
#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/QXText.h"

namespace Tarn {

class StatNormalInfoItem;
struct TarnCoreData;

// What there is to read about a core: name, rank, who wears it, its stats.
class CoreInfoItem : public Component {
  SCENE_CLASS(CoreInfoItem, Component)
 public:
  // For another player's core nobody is named who wears it.
  void SetData(const Rec<TarnCoreData>& coreData, bool isMyCore);
  // What it would do for a hero; until the next core.
  void SetCombatWeightPoint(int64_t combatWeightPoint);
  float contentHeight() const { return m_ContentHeight; }  // that the core needs

 private:
  Ref<QXText> m_NameText, m_RankText, m_EquipText, m_CombatPotintText, m_CombatWeightPointText,
      m_DescText;
  Template<StatNormalInfoItem> m_StatInfoPrefab;
  Ref<SceneObject> m_StatInfoParentTransform;
  Ref<StatNormalInfoItem> m_StatInfoItem;
  float m_NormalContentHeight = 250, m_DescContentHeight = 180;
  float m_StatContentHeight = 74, m_StatContentMarginHeight = 40;  // of each line, and once
  float m_ContentHeight = 0;
};

}  // namespace Tarn
