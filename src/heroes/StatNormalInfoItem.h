#pragma once
#include <vector>

#include "framework/Record.h"
#include "heroes/CoreStatRow.h"

namespace Tarn {

// A random stat of a core; golden when a unique core's can't get better.
class StatNormalInfoRawItem : public CoreStatRow {
  SCENE_CLASS(StatNormalInfoRawItem, CoreStatRow)
 public:
  void SetUI(int32_t index, const Rec<TarnCoreData>& coreData);
  void SetData(int32_t index, const Rec<TarnCoreData>& coreData) { SetUI(index, coreData); }
};

// All of them.
class StatNormalInfoItem : public Component {
  SCENE_CLASS(StatNormalInfoItem, Component)
 public:
  void SetData(const Rec<TarnCoreData>& coreData);

 private:
  std::vector<Ref<StatNormalInfoRawItem>> m_StatInfoRawItems;
};

// By how much one stat changes: up, down or not at all.
class StatVariationItem : public Component {
  SCENE_CLASS(StatVariationItem, Component)
 public:
  void SetData(double statVariation, const std::string& statString);

 private:
  Ref<QXText> m_IncreaseText, m_DecreaseText, m_EqualText;
};

}  // namespace Tarn
