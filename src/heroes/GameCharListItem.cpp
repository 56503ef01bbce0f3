/*
 * Fills a hero card and the marks laid over it. Both forms of SetHeroData end in SetCharData,
 * which sets the face, level, stars and role and clears the marks left by the card's previous
 * hero. The two CheckUsable methods then put marks on, so they must come after the filling. Stars,
 * role and marks are optional: where a card has no such part, the step is skipped.
 */
#include "heroes/GameCharListItem.h"

#include "account/AccountDataStore.h"
#include "data/character/CharacterLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "records/SeasonInfo.h"
#include "records/TarnHeroData.h"
#include "records/WorldBossRecords.h"

namespace Tarn {

SCENE_DATA(GameCharListItem,
           FIELDS(m_EvoStarItem, m_RoleImage, m_RankValueImage, m_PenaltyBgObj, m_StatIcons,
                  m_BuffAnimationObj, m_SelectNotiObj, m_HeroSpriteSet, m_IconRoleSpriteSet,
                  m_GrayScaleGroup),
           IN(m_RankValueImage, m_RankValueText), ON(m_GrayScaleGroup, self),
           OFF(m_PenaltyBgObj, m_StatIcons, m_BuffAnimationObj, m_SelectNotiObj))

Ref<GameCharListItem> GameCharListItem::SetHeroData(const Rec<TarnHeroData>& hero) {
  return SetHeroData(hero, hero->evo);
}
// The grade is passed apart from the record, so a card can show a grade that the hero doesn't
// have. Hero is set here and not in SetCharData, so a card filled from plain values keeps its
// former record.
Ref<GameCharListItem> GameCharListItem::SetHeroData(const Rec<TarnHeroData>& hero, int32_t evo) {
  Hero = hero;
  return SetCharData(hero->faceImage(), hero->level, hero->quality(), 0, evo, hero->role(), 0,
                     hero->idHero);
}
Ref<GameCharListItem> GameCharListItem::SetCharData(const std::string& faceImage, int32_t level,
                                                    Qualities quality, int32_t /*rankValue*/,
                                                    int32_t evo, int32_t role,
                                                    int32_t /*limitBreak*/, int32_t idHero) {
  HeroId = idHero;
  SetData(faceImage, level, quality, false, true);
  if (idHero != 0) SetCaption(*faceGraphic(), Datatable::GetHeroName(idHero));
  SetEvo(evo);
  SetRole(role);
  ResetUsableData();
  ShowSelectNotiObject(false);
  return this;
}

void GameCharListItem::SetEvo(int32_t evo) {
  if (!m_EvoStarItem) return;
  m_EvoStarItem->object()->SetActive(true);
  m_EvoStarItem->SetEvo(evo);
}
void GameCharListItem::SetRole(int32_t role) {
  if (!m_RoleImage) return;
  m_RoleImage->object()->SetActive(true);
  // Role 1 takes sprite 301, role 2 sprite 302; role 0 means none and clears the image.
  m_RoleImage->SetSprite(role ? m_IconRoleSpriteSet->GetSprite(To<SpriteType>(300 + role))
                              : nullptr);
}

// ----- marks -----

void GameCharListItem::ResetUsableData() {
  if (!HasMarks() || !m_BuffAnimationObj) return;
  m_PenaltyBgObj->SetActive(false);
  m_BuffAnimationObj->SetActive(false);
  for (const auto& icon : m_StatIcons) icon->object()->SetActive(false);
}

// Only one cause is shown: a penalty goes before the boss, and a boss before the rank limit. With
// minRank 5 a hero of rank 3 gets the ban icon, with minRank 2 none, and with 0 there is no limit.
void GameCharListItem::CheckUsableData(const Rec<TarnHeroData>& heroData, bool isPenalty,
                                       const Rec<TarnWorldBossData>& worldBossData,
                                       int32_t minRank) {
  if (!HasMarks()) return;
  m_PenaltyBgObj->SetActive(isPenalty);
  size_t used = 0;
  const auto show = [&](SpriteType type) {
    m_StatIcons[0]->SetSprite(m_HeroSpriteSet->GetSprite(type));
    m_StatIcons[0]->object()->SetActive(true);
    used = 1;
  };
  if (isPenalty)
    show(SpriteType::IconHero_Penalty);
  else if (worldBossData)
    used = ShowBossIcons(m_StatIcons, *worldBossData, *heroData);
  else if (minRank >= 1 && heroData->rank < minRank)
    show(SpriteType::IconHero_Ban_Rank);
  // The first `used` icons were filled just now; the rest may still show an earlier check and go
  // off. At 0 that is the whole row.
  for (size_t i = used; i < m_StatIcons.size(); ++i) m_StatIcons[i]->object()->SetActive(false);
}

// Doesn't hide an icon from before, so it relies on ResetUsableData having run, which SetCharData
// sees to. A banned hero isn't tested for the race buff.
void GameCharListItem::CheckUsableDuelData(const Rec<TarnHeroData>& heroData, int32_t raceBuff) {
  if (!m_BuffAnimationObj || m_StatIcons.empty()) return;
  if (AccountDataStore::instance()->duelSeasonInfo->IsBannedHero(heroData->idHero)) {
    m_StatIcons[0]->SetSprite(m_HeroSpriteSet->GetSprite(SpriteType::IconHero_Ban));
    m_StatIcons[0]->object()->SetActive(true);
  } else {
    m_BuffAnimationObj->SetActive(heroData->race() == raceBuff);
  }
}

// ----- parts -----

Ref<GameCharListItem> GameCharListItem::SetRankObjectActive(bool isActive) {
  Show(m_RankValueImage, isActive);
  Show(m_RankValueText, isActive);
  return this;
}
Ref<GameCharListItem> GameCharListItem::SetRoleObjectActive(bool isActive) {
  Show(m_RoleImage, isActive);
  return this;
}
Ref<GameCharListItem> GameCharListItem::SetEvoObjectActive(bool isActive) {
  Show(m_EvoStarItem, isActive);
  return this;
}
Ref<GameCharListItem> GameCharListItem::SetLevelStringEmpty() {
  if (m_LevelText) m_LevelText->SetText("");
  return this;
}
void GameCharListItem::SetGrayScale(bool isActive) {
  if (m_GrayScaleGroup) m_GrayScaleGroup->SetActive(isActive);
}

// With an id of 0, Hero must already have been set through SetHeroData.
Row<Datatable::HeroData> GameCharListItem::GetHeroData(int32_t heroId) const {
  return Datatable::dtHeroData[heroId != 0 ? heroId : Hero->idHero];
}

}  // namespace Tarn
