/*
 * Shows the favoured race of a duel season and its banned heroes. OnCreated makes the ban views
 * once and SetData only fills them, so it can be called again without adding more. A tap on the
 * race icon opens a tooltip, which a routine closes after a while.
 */
#include "pvp/DuelRuleItem.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "records/SeasonInfo.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(DuelRuleItem, FIELDS(m_RaceBuffIcon),
           IN(m_RaceBuffIcon, m_RaceBuffText, m_RaceBuffTooltipObject),
           IN(m_RaceBuffTooltipObject, m_RaceBuffDescText),
           FIELDS(m_HeroBanText, m_HeroBanItemPrefabGenerator, m_RaceSpriteSet),
           SET(m_HeroBanItemPrefabGenerator, 3),
           SET(m_HeroBanItemPrefabGenerator.m_Prefab, "HeroBanListItem"),
           BIND(m_RaceBuffIcon, OnClickRaceBuff), HEADING(m_RaceBuffIcon, DUEL_RACE_BUFF),
           LABEL(m_HeroBanText, DUEL_HERO_BAN),
           EXPLAINED_AS(m_RaceBuffIcon,
                        "Heroes of this race are stronger in the duels of this season."))

void DuelRuleItem::OnCreated() {
  for (const auto& generator : m_HeroBanItemPrefabGenerator)
    m_HeroBanListItems.push_back(generator->Get<HeroBanListItem>());
}

void DuelRuleItem::SetData(const DuelSeasonInfo& seasonInfo) {
  // raceBuff is an offset into both the texts and the sprites, so the two enums must list the
  // races in the same order. With 0 the text is RACE_NONE itself, with 1 the entry after it.
  const std::string race = Datatable::GetUIText(ToInt(UITextEnum::RACE_NONE) + seasonInfo.raceBuff);
  m_RaceBuffText->SetText(race);
  m_RaceBuffIcon->SetSprite(m_RaceSpriteSet->GetSprite(
      static_cast<SpriteType>(ToInt(SpriteType::IconRace_0) + seasonInfo.raceBuff)));
  ShowRaceBuffTooltip(false);
  m_RaceBuffDescText->SetText(Datatable::GetUIText(UITextEnum::DUEL_RACE_BUFF_TOOLTIP, race));
  const auto& banned = seasonInfo.GetBannedHeroIDs();
  // Stops at the shorter list: with three views and five bans, the last two bans are not shown.
  for (size_t i = 0; i < std::min(banned.size(), m_HeroBanListItems.size()); ++i)
    m_HeroBanListItems[i]->SetData(banned[i]);
}

void DuelRuleItem::ShowRaceBuffTooltip(bool isShow) {
  m_RaceBuffTooltipObject->SetActive(isShow);
  // The former wait has to end first. Otherwise, with a wait of 3 seconds, a second tap after 2
  // seconds would see its tooltip closed 1 second later.
  m_WaitHide.Stop();
  if (isShow) m_WaitHide = StartRoutine(WaitHideRaceBuffTooltip());
}
Routine DuelRuleItem::WaitHideRaceBuffTooltip() {
  const auto tooltips = TooltipManager::Inst();
  co_await WaitSeconds(tooltips ? tooltips->HideWaitTime() : 3);
  m_RaceBuffTooltipObject->SetActive(false);
}

}  // namespace Tarn
