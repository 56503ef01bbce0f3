/*
 * Shows how full the fever gauge is, what a search in fever costs, a short message about fever and
 * the stars that fly from won stages. The widgets read the fever record of the account when they
 * are given data and don't follow it by themselves, so a caller has to set them again after a
 * change. The gauge and the stars both ask IsAbleFeverArea() first and do nothing more where an
 * area has no fever.
 */
#include "explore/FeverWidgets.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/world/AreaLookup.h"
#include "engine/SceneData.h"
#include "explore/AreaFeverStarItem.h"
#include "explore/ExplorationButtonItem.h"
#include "explore/ExplorationStageCardItem.h"
#include "explore/LureAnimation.h"
#include "framework/SafeMath.h"
#include "records/TarnUserData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

static const TarnFeverData& Fever() { return AccountDataStore::instance()->user->fever; }

// ----- ExplorationFeverGaugeItem -----

SCENE_DATA(ExplorationFeverGaugeItem, FIELDS(m_FeverStarCountText, m_FeverStarMaxEffectObject),
           HEADING(m_FeverStarCountText, COMMON_FEVER_STAR))

void ExplorationFeverGaugeItem::SetData(int32_t idSearch) {
  const bool isAble = Datatable::IsAbleFeverArea(idSearch);
  object()->SetActive(isAble);
  if (!isAble) return;
  // As a float, 53 of 100 is a little less than 0.53.
  const int32_t percent =
      std::min(ZU::Util::Truncate(Fever().feverStarPercent() * 100 + 0.001), 100);
  // Parts of a percent are cut off, so 99.5 reads as 99%, and the text never goes above 100%.
  m_FeverStarCountText->SetText(std::to_string(percent) + "%");
  m_FeverStarMaxEffectObject->SetActive(Fever().isMaxFeverStar());
}

// ----- ExplorationFeverButtonItem -----

SCENE_DATA(ExplorationFeverButtonItem, FIELDS(m_RootRectTransform),
           IN(m_RootRectTransform, OnClickButton),
           IN(OnClickButton, m_ExplorationCost, m_RemainFeverCountText), OFF(self),
           LABEL(OnClickButton, LOBBY_MAIN_SEARCH),
           HEADING(m_RemainFeverCountText, LOBBY_MAIN_RAINBOW_FEVER))

void ExplorationFeverButtonItem::SetData(int32_t idSearch) {
  m_RemainFeverCountText->SetText("");
  SetFeverCount(Fever().count);
  m_ExplorationCost->object()->SetTag(UseOfSearch(idSearch));
  m_ExplorationCost->SetEnoughCostType(Datatable::GetAreaCostItemID(idSearch),
                                       Datatable::GetAreaCost(idSearch));
}
void ExplorationFeverButtonItem::SetFeverCount(int32_t feverCount) {
  m_RemainFeverCountText->ChangeNumberAnimation(feverCount, 0.4f);
}
void ExplorationFeverButtonItem::OnClickButton() {
  // The cost linker decides whether the click goes on to the listeners; the search itself is left
  // to them.
  if (m_ExplorationCost->IsCheckBuffEvent()) clickButtonDelegate();
}

void ExplorationFeverButtonItem::PlayLureAnimation() { LureAnimation::Play(m_RootRectTransform); }
void ExplorationFeverButtonItem::StopLureAnimation() { LureAnimation::Stop(m_RootRectTransform); }

// ----- FeverEffectPopup -----

SCENE_DATA(FeverEffectPopup, FIELDS(m_AnimationItem, m_TextResult),
           SET(m_AnimationItem.m_Animator.clips, {{"Show", 2}}))

void FeverEffectPopup::Show(const Args& values) {
  Super::Show(values);
  // Without arguments the text of the last time stays. The first argument has to be a string.
  if (!values.empty()) m_TextResult->SetText(values[0].As<std::string>());
  m_AnimationItem->Play()->SetOnCompleteAction({this, &FeverEffectPopup::OnCompleteAnimationItem});
  // The popup counts as shown at once, while the clip still plays. The end of the clip is what
  // hides it.
  CompleteShowAnimation();
}
void FeverEffectPopup::Hide(const Args& values) {
  m_AnimationItem->Reset();
  CompleteHideAnimation();
}

// ----- UIAreaSearchFeverHandler -----

SCENE_DATA(UIAreaSearchFeverHandler, FIELDS(m_Tr_FeverStarItem, m_Obj_FeverStarItem))

void UIAreaSearchFeverHandler::OnCreated() {
  // All 30 stars are made in advance and kept hidden, so a won stage only has to place them.
  while (Lt_FeverStarList.size() < 30) {
    Lt_FeverStarList.push_back(MakeCopy(m_Obj_FeverStarItem, m_Tr_FeverStarItem));
    Lt_FeverStarList.back()->object()->SetActive(false);
  }
}

void UIAreaSearchFeverHandler::AddFeverStar(int32_t idSearch,
                                            const std::vector<Ref<ExplorationCardItem>>& itemList) {
  // Only stage cards that aren't clear yet are passed on. The other overload doesn't check this
  // and must be given a stage card.
  for (auto& item : itemList)
    if (item.As<ExplorationStageCardItem>() && !item->isClear()) AddFeverStar(idSearch, item);
}
void UIAreaSearchFeverHandler::AddFeverStar(int32_t idSearch,
                                            const Ref<ExplorationCardItem>& item) {
  if (!Datatable::IsAbleFeverArea(idSearch)) return;
  for (const Vector3 position : item.As<ExplorationStageCardItem>()->GetStarWorldPositions()) {
    Lt_FeverStarList.at(m_iCurrentFeverStarIndex)->ShowItem(position);
    // The index runs in a ring: three stars from index 28 use 28, 29 and 0, and the next one is 1.
    // A star still in flight is used again after 30 others.
    m_iCurrentFeverStarIndex = (m_iCurrentFeverStarIndex + 1) % Lt_FeverStarList.size();
  }
}

}  // namespace Tarn
