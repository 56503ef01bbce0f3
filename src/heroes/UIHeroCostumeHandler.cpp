/*
 * Previews a hero in a costume: the model, the stars, and what the costume would change in combat
 * points and stats. SetData only stores the hero and SetCostumeData does the drawing, so the hero
 * has to be set first. Each preview computes the stats twice, in the costume worn and in the one
 * shown, and the text methods read the difference between the two calculators. OnDisabled releases
 * the character asset and restores the stat popup.
 */
#include "heroes/UIHeroCostumeHandler.h"

#include <cmath>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/character/CostumeLookup.h"
#include "data/character/StatLookup.h"
#include "data/items/ItemLookup.h"
#include "data/items/ItemTables.h"
#include "engine/SceneData.h"
#include "heroes/CharacterStatSummaryView.h"
#include "heroes/HeroListItem.h"
#include "heroes/RenderTextureCamera.h"
#include "records/TarnCore.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UIHeroCostumeHandler,
           FIELDS(m_CharacterDetailViewItem, m_EvoStarItem, m_CombatPointText, m_HeroText,
                  m_StatPopupInfo, m_StatButton),
           IN(m_StatPopupInfo, m_CostumeStatText), BIND(m_StatButton, OnClickBtn_Stat),
           LABEL(m_StatButton, HERO_COSTUME_ABILITY))

static constexpr size_t StatButtonCondition = 3;  // so many stats need the large panel
static constexpr int32_t kChildStat = ToInt(STAT_TYPE::CHILD_STAT);

using ZU::Util::StringFormat;

void UIHeroCostumeHandler::SetData(const Ref<HeroListItem>& item) {
  m_HeroData = item->GetHeroData();
}

void UIHeroCostumeHandler::OnDisabled() {
  if (auto film = RenderTextureCamera::instance()) film->ReleaseCharacterAsset();
  m_StatPopupInfo->Restore();
}

void UIHeroCostumeHandler::SetCostumeData(int32_t idCostume) {
  // An unknown costume, or no hero yet, ends the call before anything is released, so the former
  // preview stays as it was.
  const auto costume = Datatable::dtCostumeData[idCostume];
  if (!costume || !m_HeroData) return;
  // Costumes may share a model.
  if (auto film = RenderTextureCamera::instance()) film->ReleaseCharacterAsset();
  // The old asset is released before this; the other way round, the release would hit the model
  // just put up.
  m_CharacterDetailViewItem->Show(DatatableExtensions::GetCharIDByCostume(costume), false);
  // Both calculators must be filled before the texts below are built. For the costume already worn
  // they agree, so no differences are shown.
  Compute(m_StatCalculatorBefore, m_HeroData->GetEquipCostumeID());
  Compute(m_StatCalculatorAfter, idCostume);
  if (m_CombatPointText) ShowCombatPoint();
  m_HeroText->SetText(GetStatString());
  m_EvoStarItem->SetEvo(m_HeroData->evo);
  ShowBonusStats(costume->ItemID);
}

// Hero, cores and research are the same in both calls, so whatever differs between the results
// comes from the costume alone.
void UIHeroCostumeHandler::Compute(StatCalculator& stats, int32_t idCostume) const {
  const auto store = AccountDataStore::instance();
  stats.SetData(m_HeroData, {.coreInventory = &store->core->inventory,
                             .researchSkills = &store->researchSkill,
                             .idCostume = idCostume});
  stats.CalculateStat();
}

// By how much it goes up or down; empty when it stays.
static std::string Difference(double difference, const std::string& size) {
  // The sign is added here, so ShowCombatPoint passes an absolute value: a difference of -40 with
  // the size "40" becomes "(-40)" in the Down colour.
  if (difference == 0) return "";
  return Util::ColoredText(difference > 0 ? ColorType::Up : ColorType::Down,
                           (difference > 0 ? "(+" : "(-") + size + ")");
}

void UIHeroCostumeHandler::ShowCombatPoint() {
  const double before = m_StatCalculatorBefore.GetCombatPoint(false);
  const double after = m_StatCalculatorAfter.GetCombatPoint(false);
  // With 1200 before and 1350 after, this is the string for 1350 followed by "(+150)".
  m_CombatPointText->SetText(
      Datatable::GetCombatPointString(static_cast<int64_t>(after)) + " " +
      Difference(after - before, StringFormat("{0:N0}", std::abs(after - before))));
}

std::string UIHeroCostumeHandler::GetStatString() const {
  std::string all;
  // The hero's role decides which stats are listed. The line break goes in front of each entry but
  // the first, so the text doesn't end in an empty line.
  for (const CHILD_STAT stat : CharacterStatSummaryView::StatIdsOf(m_HeroData->Role())) {
    const int32_t id = ToInt(stat);
    const double difference =
        m_StatCalculatorAfter.childStat(stat) - m_StatCalculatorBefore.childStat(stat);
    if (!all.empty()) all += '\n';
    all += Datatable::GetStatNameString(kChildStat, id).value_or("") + " " +
           Util::ColoredText(Util::GetStatColorType(stat),
                             m_StatCalculatorAfter.GetStatValueString(kChildStat, id, false)) +
           " " + Difference(difference, Datatable::GetStatValueString2(kChildStat, id, difference));
  }
  return all;
}

void UIHeroCostumeHandler::ShowBonusStats(int32_t idItem) {
  std::vector<std::string> labels;
  if (const auto item = Datatable::dtItemBase[idItem]) {
    DatatableExtensions::GetStatDescShowLabels(item, labels);
    std::string text;
    for (const auto& label : labels) text += label + "\n";
    m_CostumeStatText->SetText(text);
  } else {
    m_CostumeStatText->SetText(Datatable::GetUIText(UITextEnum::HERO_COSTUME_NO_BONUS_STAT));
  }
  // Two labels leave the button hidden, three show it. Without an item the list is still empty, so
  // the button goes away too.
  m_StatButton->SetActive(labels.size() >= StatButtonCondition);
}

void UIHeroCostumeHandler::OnClickBtn_Stat() {
  m_StatPopupInfo->Toggle({this, &UIHeroCostumeHandler::OnClickBtn_Stat});
}

}  // namespace Tarn
