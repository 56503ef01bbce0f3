#pragma once
#include <vector>

#include "engine/Template.h"
#include "records/TarnCoreData.h"
#include "ui/PopupUI.h"
#include "ui/QXButton.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGauge.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/UICostLinker.h"

namespace Tarn {

class CoreListItem;
class StatChangeInfoItem;

// What became of an enchantment: the base before and after, and each material in the order in which
// it was used up. The cores are copies.
struct CoreEnchantResultPopupData {
  Rec<TarnCoreData> beforeBaseData, afterBaseData;
  std::vector<Rec<TarnCoreData>> materialCoreDatas;
  std::vector<TarnCoreEnchantResult> results;
};

// One material: its chance, an effect, then the result.
class CoreEnchantResultListItem : public QXScrollRectItem {
  SCENE_CLASS(CoreEnchantResultListItem, QXScrollRectItem)
 public:
  using ResultRow = Ref<CoreEnchantResultListItem>;

  ResultRow SetData(const Rec<TarnCoreData>& targetCoreData,
                    const Rec<TarnCoreData>& materialCoreData, const TarnCoreEnchantResult& result);
  ResultRow ShowAnimation(Action<> onEndAnimation);  // only the first time
  ResultRow ShowImmediate();

 private:
  void ShowCore(bool isShown);
  void OnEndAnimation();

  Template<CoreListItem> m_CoreListItemPrefab;
  Ref<SceneObject> m_CoreListItemParentTransform;
  Ref<QXEffectGenerator> m_SuccessEffectGenerator, m_FailEffectGenerator;
  Ref<SceneObject> m_ResultObject;
  Ref<QXText> m_RateText, m_BonusRateText, m_ResutText;
  Ref<UICostLinker> m_CostLinker;
  ColorType m_FailColorType = ColorType::Warning, m_SuccessColorType = ColorType::Gold;
  Ref<CoreListItem> m_CoreListItem;
  bool m_IsFail = false;
  bool m_IsShowAnimation = false;  // it was started
  Action<> m_OnEndAnimation;
};

// Plays the results one after the other, then shows the new core.
//   {CoreEnchantResultPopupData}
class CoreEnchantResultPopup : public PopupUI {
  SCENE_CLASS(CoreEnchantResultPopup, PopupUI)
 public:
  void OnCreated() override;
  void Show(const Args& values) override;
  void ShowPopup(const CoreEnchantResultPopupData& data);
  void OnClickSkipButton();
  void OnClickHideButton() { HideNoArgument(); }

 private:
  void ShowBase(const Rec<TarnCoreData>& core);
  void ShowAnimation();
  void CheckEndAnimation();
  void EndAnimation();

  Template<CoreListItem> m_CoreListItemPrefab;
  Ref<SceneObject> m_CoreListItemParent;
  Template<CoreEnchantResultListItem> m_CoreEnchantListItemPrefab;
  Ref<QXScrollRect> m_ScrollRect;
  Ref<QXText> m_CoreNameText;
  Ref<UICostLinker> m_CostLinker;
  Ref<QXButton> m_SkipButton;
  Ref<SceneObject> m_ResultInfoObject;
  Ref<QXText> m_BonusRateText;
  Ref<QXGauge> m_BonusRateGauge;
  Template<StatChangeInfoItem> m_StatInfoPrefab;
  Ref<SceneObject> m_StatInfoParentTransform;
  Template<SceneObject> m_BGIconItemPrefab;
  Ref<SceneObject> m_BGIconParentTransform;
  int32_t m_ShowAnimationItemCount = 5;  // the rest is shown at once

  std::vector<Ref<CoreEnchantResultListItem>> m_ResultListItems;
  Ref<CoreListItem> m_BaseCoreListItem;
  Ref<StatChangeInfoItem> m_StatInfoItem;
  CoreEnchantResultPopupData m_PopupData;
  int32_t m_CurrentPlayIndex = 0, m_PlayAnimationCount = 0;
  bool m_IsSkip = false;
};

}  // namespace Tarn
