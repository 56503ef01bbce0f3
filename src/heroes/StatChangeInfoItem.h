#pragma once
#include <string>
#include <vector>

#include "engine/Tween.h"
#include "framework/Record.h"
#include "heroes/CoreStatRow.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

// One stat before and after.
class StatChangeInfoRawItem : public CoreStatRow {
  SCENE_CLASS(StatChangeInfoRawItem, CoreStatRow)
 public:
  void SetUI(const std::string& name, const std::string& before, const std::string& after,
             bool isShowArrowIamge, bool isPlayAnimation);
  void SetData(const std::string& nameStr, const std::string& beforeStr,
               const std::string& afterStr, bool isActiveArrowIcon);
  void SetData(const StatChangeInfoRawItem& source);
  void SetData(int32_t index, const Rec<TarnCoreData>& coreData);
  // With a text for what comes after.
  void SetData(int32_t index, const Rec<TarnCoreData>& coreData, const std::string& defaultStr);
  // A stat that the core didn't have before shows up after the delay.
  void SetData(int32_t index, const Rec<TarnCoreData>& beforeCoreData,
               const Rec<TarnCoreData>& afterCoreData, float newStatShowDelayTime);
  bool IsNewIconActive() const { return m_NewIconObject && m_NewIconObject->active(); }
  void SetNewIconActive(bool isActive) {
    if (m_NewIconObject) m_NewIconObject->SetActive(isActive);
  }
  void OnDisabled() override { m_NewStat.Kill(); }

 private:
  Ref<QXText> m_BeforeText, m_AfterText;
  Ref<SceneObject> m_ArrowImage;
  Ref<QXEffectGenerator> m_NewEffect;
  Ref<SceneObject> m_NewIconObject;
  Tween m_NewStat;  // a row that is filled anew doesn't wait for it any more
};

// Stats before and after something: of a core, or as the caller writes them.
class StatChangeInfoItem : public Component {
  SCENE_CLASS(StatChangeInfoItem, Component)
 public:
  using Texts = std::vector<std::string>;

  void SetData(const Ref<StatChangeInfoItem>& statInfoItem);  // the same as another one
  // The last `newStatCount` are marked as new.
  void SetData(const Texts& titleTexts, const Texts& beforeTexts, const Texts& afterTexts,
               int32_t newStatCount);
  void SetData(const Rec<TarnCoreData>& beforeCoreData, const Rec<TarnCoreData>& afterCoreData,
               float newStatShowDelayTime = 0);
  void SetData(const Rec<TarnCoreData>& coreData);  // as it is
  // The result is still to come: "?".
  void SetAfterMarkDefaultInfo(const Rec<TarnCoreData>& coreData);

 private:
  template <class F>
  void ForRows(size_t count, F fill);
  std::vector<Ref<StatChangeInfoRawItem>> m_StatInfoRowItems;
};

}  // namespace Tarn
