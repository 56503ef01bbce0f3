/*
 * Presents the outcome of an enchantment, material by material. ShowPopup keeps the data, fills a
 * row for each pair of material and result and then plays the first few rows in turn, each row's
 * end starting the next. Skipping starts all the rows still waiting at once, and the same counter
 * notices when the last of them is done. EndAnimation then shows the remaining rows without
 * effects, replaces the base core by its new state and reveals the stats and the bonus rate. Rows
 * hide their content in SetData, so they have to be filled before they are played.
 */
#include "cores/CoreEnchantResultPopup.h"

#include <algorithm>

#include "account/AccountHooks.h"
#include "cores/CoreListItem.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/CoreLookup.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "heroes/StatChangeInfoItem.h"
#include "records/TarnCoreData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Both effect generators play on awake, so a row starts an effect by activating its object and
// needs no separate call to play it.
SCENE_DATA(CoreEnchantResultListItem,
           FIELDS(m_CoreListItemParentTransform, m_RateText, m_ResultObject, m_CostLinker,
                  m_SuccessEffectGenerator, m_FailEffectGenerator, m_FailColorType,
                  m_SuccessColorType, m_CoreListItemPrefab),
           IN(m_ResultObject, m_ResutText, m_BonusRateText),
           SET(m_SuccessEffectGenerator.m_PlayOnAwake, true),
           SET(m_SuccessEffectGenerator.m_EffectPrefab, {"HeroEffect"}),
           SET(m_FailEffectGenerator.m_PlayOnAwake, true),
           SET(m_FailEffectGenerator.m_EffectPrefab, {"HeroEffect"}))
SCENE_DATA(CoreEnchantResultPopup,
           FIELDS(m_CoreListItemParent, m_CoreNameText, m_BGIconParentTransform, m_ScrollRect,
                  m_CostLinker, m_ResultInfoObject, m_SkipButton, m_ShowAnimationItemCount,
                  m_CoreListItemPrefab, m_CoreEnchantListItemPrefab, m_BGIconItemPrefab,
                  m_StatInfoParentTransform, m_StatInfoPrefab),
           IN(m_ResultInfoObject, m_BonusRateText, m_BonusRateGauge, OnClickHideButton),
           KIND(m_BGIconItemPrefab, QXImage), BIND(m_SkipButton, OnClickSkipButton),
           LABEL(OnClickHideButton, COMMON_OK), LABEL(self, CORE_ENCHANT_RESULT_TITLE),
           LABEL(m_CostLinker, CORE_ENCHANT_ALL_COST),
           HEADING(m_BonusRateText, CORE_ENCHANT_BONUS_RATE),
           LABEL(m_SkipButton, POPUP_REWARDRESULT_SKIP), EXPECTED(m_SkipButton),
           SET(m_IsPauseEventAction, true))

// ----- CoreEnchantResultListItem -----

using ResultRow = CoreEnchantResultListItem::ResultRow;

ResultRow CoreEnchantResultListItem::SetData(const Rec<TarnCoreData>& targetCoreData,
                                             const Rec<TarnCoreData>& materialCoreData,
                                             const TarnCoreEnchantResult& result) {
  Util::MakeItem(m_CoreListItemPrefab, m_CoreListItemParentTransform, m_CoreListItem)
      ->SetData(materialCoreData, CoreListType::Normal);
  m_IsFail = result.flag == 0;
  // There may be no rule for this pair of cores; the rate and bonus texts are then left empty.
  const auto rule = Datatable::findCoreEnchant(*targetCoreData, *materialCoreData);
  m_RateText->SetText(rule ? Datatable::GetCoreEnchantSuccessRateStr(rule) : "");
  // The bonus rate is shown for a failed attempt, as "(+...)"; a success leaves the text empty.
  m_BonusRateText->SetText(
      rule && m_IsFail
          ? ZU::Util::StringFormat("(+{0})", Datatable::GetCoreEnchantBonusRateStr(rule))
          : "");
  m_CostLinker->SetCostTypeAndValue(result.costItemID, result.costItemVal);
  m_ResutText->SetColorType(m_IsFail ? m_FailColorType : m_SuccessColorType);
  m_ResutText->SetText(Datatable::GetUIText(m_IsFail ? UITextEnum::CORE_ENCHANT_RESULT_FAIL
                                                     : UITextEnum::CORE_ENCHANT_RESULT_SUCCESS));
  // The row starts out blank, with its result, effects and core hidden, until its turn comes.
  // Clearing m_IsShowAnimation lets a reused row play again.
  m_ResultObject->SetActive(false);
  m_SuccessEffectGenerator->object()->SetActive(false);
  m_FailEffectGenerator->object()->SetActive(false);
  ShowCore(false);
  m_IsShowAnimation = false;
  return this;
}
void CoreEnchantResultListItem::ShowCore(bool isShown) {
  m_CoreListItem->object()->SetActive(isShown);
  m_RateText->object()->SetActive(isShown);
}

ResultRow CoreEnchantResultListItem::ShowAnimation(Action<> onEndAnimation) {
  // A row plays once for each SetData. The skip button relies on this: it calls every animated
  // row, and those playing or finished keep their first action and don't report twice.
  if (m_IsShowAnimation) return this;
  m_IsShowAnimation = true;
  m_OnEndAnimation = std::move(onEndAnimation);
  ShowCore(true);
  const auto& effect = m_IsFail ? m_FailEffectGenerator : m_SuccessEffectGenerator;
  effect->SetOnCompleteAction(nullptr);  // the popup may have closed while it played
  effect->SetOnCompleteAction({this, &CoreEnchantResultListItem::OnEndAnimation});
  effect->object()->SetActive(true);
  return this;
}
void CoreEnchantResultListItem::OnEndAnimation() {
  for (const auto& effect : {m_SuccessEffectGenerator, m_FailEffectGenerator}) {
    effect->object()->SetActive(false);
    effect->SetOnCompleteAction(nullptr);
  }
  // The result must be visible before the action runs, since that may start the next row or finish
  // the whole popup.
  m_ResultObject->SetActive(true);
  m_OnEndAnimation();
}
// This neither calls an end action nor counts as played, so it suits the rows beyond the animated
// ones, which the popup's counter leaves out.
ResultRow CoreEnchantResultListItem::ShowImmediate() {
  m_ResultObject->SetActive(true);
  ShowCore(true);
  return this;
}

// ----- CoreEnchantResultPopup -----

void CoreEnchantResultPopup::OnCreated() {
  Super::OnCreated();
  // One background icon is made for each possible material, once in the popup's life, whatever the
  // number of results shown later.
  for (int32_t i = 0; i < Datatable::settingData->CoreMaxEnchantMaterial; ++i)
    MakeCopy(Ref<SceneObject>(m_BGIconItemPrefab.tree()), m_BGIconParentTransform);
}
void CoreEnchantResultPopup::Show(const Args& values) {
  Super::Show(values);
  if (!values.empty()) ShowPopup(values[0].As<CoreEnchantResultPopupData>());
  CompleteShowAnimation();
}
void CoreEnchantResultPopup::ShowBase(const Rec<TarnCoreData>& core) {
  Util::MakeItem(m_CoreListItemPrefab, m_CoreListItemParent, m_BaseCoreListItem)
      ->SetData(core, CoreListType::Normal);
}

void CoreEnchantResultPopup::ShowPopup(const CoreEnchantResultPopupData& data) {
  // A copy is kept because the state after the enchantment is needed again in EndAnimation, long
  // after the arguments of Show are gone.
  m_PopupData = data;
  m_CoreNameText->SetText(data.beforeBaseData->name());
  m_CoreNameText->SetColorType(data.beforeBaseData->rankColor());
  ShowBase(data.beforeBaseData);
  m_ResultInfoObject->SetActive(false);
  // The new bonus rate is filled in now but lies inside m_ResultInfoObject, which stays hidden
  // until the end so that it doesn't give the outcome away.
  m_BonusRateText->SetText(data.afterBaseData->enchantBonusRateString() + "%");
  m_BonusRateGauge->SetFillAmount(data.afterBaseData->enchantBonusRate);
  int32_t totalCostValue = 0;
  // The costs of all results are added up, also of those that get no row: three at 1000 show 3000.
  // The icon is that of the last result's item, which presumes that they were all paid with the
  // same one.
  for (const auto& result : data.results) totalCostValue += result.costItemVal;
  m_CostLinker->SetCostTypeAndValue(data.results.empty() ? 0 : data.results.back().costItemID,
                                    totalCostValue);

  m_ResultListItems.clear();
  m_ScrollRect->Clear();
  // The server may answer for more or fewer than were sent.
  const size_t count = std::min(data.results.size(), data.materialCoreDatas.size());
  for (size_t i = 0; i < count; ++i)
    m_ResultListItems.push_back(
        m_ScrollRect->GetReuseItem(m_CoreEnchantListItemPrefab)
            ->SetData(data.afterBaseData, data.materialCoreDatas[i], data.results[i]));
  m_IsSkip = false;
  m_CurrentPlayIndex = 0;
  // With m_ShowAnimationItemCount at 5 and 8 rows, rows 0 to 4 are animated and the last 3 appear
  // at the end.
  m_PlayAnimationCount = std::min(m_ShowAnimationItemCount, static_cast<int32_t>(count));
  m_SkipButton->object()->SetActive(true);
  Util::MakeItem(m_StatInfoPrefab, m_StatInfoParentTransform, m_StatInfoItem)
      ->SetAfterMarkDefaultInfo(data.beforeBaseData);
  // Without an animated row no end action would ever arrive, so the popup has to finish here by
  // itself.
  if (m_PlayAnimationCount > 0)
    ShowAnimation();
  else
    EndAnimation();
}

// ----- one after the other -----

void CoreEnchantResultPopup::ShowAnimation() {
  if (m_CurrentPlayIndex < m_PlayAnimationCount)
    m_ResultListItems[static_cast<size_t>(m_CurrentPlayIndex)]->ShowAnimation(
        {this, &CoreEnchantResultPopup::CheckEndAnimation});
}
// Counts one finished row. In normal play it starts the next; after a skip they are all running
// already, so it just counts. EndAnimation follows when the count reaches m_PlayAnimationCount.
void CoreEnchantResultPopup::CheckEndAnimation() {
  ++m_CurrentPlayIndex;
  if (!m_IsSkip) ShowAnimation();
  if (m_CurrentPlayIndex >= m_PlayAnimationCount) EndAnimation();
}
// If rows 0 and 1 of 5 are done and row 2 is playing, this starts rows 3 and 4. The three ends
// still to come raise the counter from 2 to 5.
void CoreEnchantResultPopup::OnClickSkipButton() {
  m_IsSkip = true;
  for (int32_t i = 0; i < m_PlayAnimationCount; ++i)
    m_ResultListItems[static_cast<size_t>(i)]->ShowAnimation(
        {this, &CoreEnchantResultPopup::CheckEndAnimation});
}
void CoreEnchantResultPopup::EndAnimation() {
  // The rows that were not animated begin at m_PlayAnimationCount, so this loop doesn't touch
  // those that have played.
  for (size_t i = static_cast<size_t>(m_PlayAnimationCount); i < m_ResultListItems.size(); ++i)
    m_ResultListItems[i]->ShowImmediate();
  ShowBase(m_PopupData.afterBaseData);
  m_StatInfoItem->SetData(m_PopupData.beforeBaseData, m_PopupData.afterBaseData);
  m_ResultInfoObject->SetActive(true);
  m_SkipButton->object()->SetActive(false);
  // The trigger is checked at the end of every showing, after the results are on screen, whether
  // or not the core has gained anything.
  AccountHooks::CheckTrigger(EVENT_TRIGGER::CORE_MAX_ENCHANT);
}

}  // namespace Tarn
