#include "explore/FeverWidgets.h"

#include "account/AccountDataStore.h"
#include "data/world/AreaLookup.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "records/TarnUserData.h"
#include "ui/QXTween.h"

namespace Tarn {

static const TarnFeverData& Fever() { return AccountDataStore::instance()->user->fever; }

// ----- ExplorationFeverGaugeItem -----

SCENE_DATA(ExplorationFeverGaugeItem, FIELDS(m_FeverStarCountText, m_FeverStarMaxEffectObject))

void ExplorationFeverGaugeItem::SetData(int32_t idSearch) {
  const bool isAble = Datatable::IsAbleFeverArea(idSearch);
  object()->SetActive(isAble);
  if (!isAble) return;
  const int32_t percent = ZU::Util::Truncate(Fever().feverStarPercent() * 100);
  m_FeverStarCountText->SetText(std::to_string(percent) + "%");
  m_FeverStarMaxEffectObject->SetActive(Fever().isMaxFeverStar());
}

// ----- ExplorationFeverButtonItem -----

SCENE_DATA(ExplorationFeverButtonItem,
           FIELDS(m_RootRectTransform, m_ExplorationCost, m_RemainFeverCountText),
           HANDLERS(OnClickButton), UNDER(m_RootRectTransform, OnClickButton),
           UNDER(OnClickButton, m_ExplorationCost, m_RemainFeverCountText))

void ExplorationFeverButtonItem::SetData(int32_t idSearch) {
  m_RemainFeverCountText->SetText("");
  SetFeverCount(Fever().count);
  m_ExplorationCost->SetEnoughCostType(Datatable::GetAreaCostItemID(idSearch),
                                       Datatable::GetAreaCost(idSearch));
}
void ExplorationFeverButtonItem::SetFeverCount(int32_t feverCount) {
  m_RemainFeverCountText->ChangeNumberAnimation(feverCount, 0.4f);
}
void ExplorationFeverButtonItem::OnClickButton() {
  if (m_ExplorationCost->IsCheckBuffEvent()) clickButtonDelegate();
}

void ExplorationFeverButtonItem::PlayLureAnimation() {
  StopLureAnimation();
  QXTween::DOQXPunchRotation(m_RootRectTransform, {0, 0, 12}, 1).SetDelay(0.5).SetLoops(-1);
}
void ExplorationFeverButtonItem::StopLureAnimation() {
  if (KillTweens(m_RootRectTransform) > 0) m_RootRectTransform->SetLocalAngles(Vector3(0));
}

// ----- FeverEffectPopup -----

SCENE_DATA(FeverEffectPopup, FIELDS(m_AnimationItem, m_TextResult),
           SET(m_AnimationItem.m_Animator.clips, {{"Show", 2}}))

void FeverEffectPopup::Show(const Args& values) {
  Super::Show(values);
  if (!values.empty()) m_TextResult->SetText(values[0].As<std::string>());
  m_AnimationItem->Play()->SetOnCompleteAction({this, &FeverEffectPopup::OnCompleteAnimationItem});
  CompleteShowAnimation();
}
void FeverEffectPopup::Hide(const Args& values) {
  Super::Hide(values);
  m_AnimationItem->Reset();
  CompleteHideAnimation();
}

}  // namespace Tarn
