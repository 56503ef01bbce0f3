/*
 * Draws one hero's cell and lays marks over it. SetHeroData stores the record and UpdateControl
 * draws what depends on the hero alone; the Check methods then add what depends on the bag, a job
 * or the battle at hand. Several of them write the same m_CoverImage, so the last call decides.
 * Some only switch marks on, so ResetUsableData has to run before a cell is checked for another
 * battle. Expect reads the cover and the selection frame and therefore comes after everything that
 * sets them.
 */
#include "heroes/HeroListItem.h"

#include "account/AccountDataStore.h"
#include "account/HeroSupplies.h"
#include "data/GameLabels.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/character/CostumeLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "records/SeasonInfo.h"
#include "records/TarnHeroData.h"
#include "records/WorldBossRecords.h"
#include "server/ServerTime.h"
#include "ui/QXExtensions.h"

namespace Tarn {

// CheckNotification reaches m_NotiOtherImages with at() up to index 2, so a vector of fewer than 3
// images would throw there.
SCENE_DATA(HeroListItem,
           FIELDS(m_EvoStarItem, m_RoleImage, m_RankIconImage, m_RankValueText, m_PenaltyBgObj,
                  m_StatIcons, m_BuffAnimationObj, recommendationImage, m_CoverImage,
                  m_AssignCompleteObjects, m_BrokenObj, m_SelectTypeImages, m_NotiEvolutionObj,
                  m_NotiCostumeObj, m_NotiOtherObj, m_HeroSpriteSet),
           IN(m_AssignCompleteObjects, m_AssignText), IN(m_BrokenObj, m_BrokenTimeTextLinker),
           IN(m_NotiOtherObj, m_NotiOtherImages), SET(m_NotiOtherImages, 3),
           SET(m_SelectTypeImages, 4),
           OFF(m_PenaltyBgObj, m_StatIcons, m_BuffAnimationObj, recommendationImage, m_CoverImage,
               m_AssignCompleteObjects, m_BrokenObj, m_SelectTypeImages, m_NotiEvolutionObj,
               m_NotiCostumeObj, m_NotiOtherObj))

void HeroListItem::OnCreated() {
  Super::OnCreated();
  // When the countdown ends, the cell checks the hero again by itself and takes the cover and the
  // timer away.
  if (m_BrokenTimeTextLinker)
    m_BrokenTimeTextLinker->timeEndAction = {this, &HeroListItem::CheckBrokenEnd};
}
void HeroListItem::OnEnabled() {
  // Scrolled back into view: the job may be done meanwhile.
  if (hero && hero->isGatherDispatch() && m_AssignCompleteObjects->active()) CheckCompleteAssign();
}

// ----- what it shows -----

void HeroListItem::SetHeroData(const Rec<TarnHeroData>& data, bool equipSwapMode) {
  hero = data;
  // Has to be set before UpdateControl, which reads it to decide between stars and an empty row.
  m_EquipSwapMode = equipSwapMode;
  UpdateControl();
}

void HeroListItem::UpdateControl() {
  SetData(hero->faceImage(), hero->level, hero->quality(), hero->isLocked, true);
  SetCaption(*faceGraphic(), hero->name());
  SetGrayScale(hero->isLocked);
  const int32_t role = hero->role();
  // Role sprites are numbered from 300, so role 2 takes sprite 302. Role 0 has none and clears the
  // image.
  m_RoleImage->SetSprite(role ? m_HeroSpriteSet->GetSprite(To<SpriteType>(300 + role)) : nullptr);
  m_RankValueText->SetText(std::to_string(hero->rank));
  // Every redraw hides the job text, so for a hero on a job CheckAssignData has to follow.
  m_AssignCompleteObjects->SetActive(false);
  SetRecommended(hero->Recommended);
  if (!m_EquipSwapMode) {
    if (m_EvoStarItem) m_EvoStarItem->SetEvo(hero->evo);
    return;
  }
  // SetData above was given the level, so the text can be emptied only after it.
  if (m_EvoStarItem) m_EvoStarItem->SetEmpty();
  if (m_LevelText) m_LevelText->SetText("");
}

void HeroListItem::UpdateData() {
  // A hero that the player didn't own may have come meanwhile.
  if (auto owned = Store().heroes.Get(GetID())) hero = owned;
  // Runs also when the store has no such hero: the cell then keeps the record that it had.
  UpdateControl();
}

int32_t HeroListItem::GetID() const { return hero->idHero; }
bool HeroListItem::IsAutoTouch() const { return !hero->isLocked; }
int32_t HeroListItem::GetLevel() const { return hero->level; }
std::string HeroListItem::GetName() const { return hero->name(); }
bool HeroListItem::CompareTo(const Ref<HeroListItem>& item) const {
  return TarnHeroData::Sort(hero, item->hero);
}

void HeroListItem::SetRank(int32_t rank) {
  // The frame, not the rank, picks the background and the icon: frame 2 gives sprite 502. The text
  // shows the rank itself.
  const int32_t frame = Util::GetRankFrame(rank);
  SetRankBackgroundImage(frame);
  m_RankIconImage->SetSprite(m_HeroSpriteSet->GetSprite(To<SpriteType>(500 + frame)));
  m_RankValueText->SetText(std::to_string(rank));
}
void HeroListItem::SetSelectType(HeroSelectType type) {
  Selected(true);
  const auto& badge = m_SelectTypeImages.at(0);
  // The default type has only the selection frame. The others add a badge, where a type with the
  // value 1 would take sprite 604.
  badge->object()->SetActive(type != HeroSelectType::Default);
  if (type == HeroSelectType::Default) return;
  badge->SetSprite(m_HeroSpriteSet->GetSprite(To<SpriteType>(603 + ToInt(type))));
}
void HeroListItem::SetPvpSelectType(bool isShow, int32_t deckIdx) {
  // Deck 0 shares its image with the badge of SetSelectType. An index outside the vector throws, a
  // negative one too, as the cast makes it huge.
  m_SelectTypeImages.at(static_cast<size_t>(deckIdx))->object()->SetActive(isShow);
}
void HeroListItem::SetRecommended(bool value) { Show(recommendationImage, value); }

void HeroListItem::Release() {
  Super::Release();
  for (const auto& badge : m_SelectTypeImages) badge->object()->SetActive(false);
}
void HeroListItem::ResetControl() {
  Show(m_NotiEvolutionObj, false);
  ResetNotification();
}
void HeroListItem::ShowOn(UICharacterSubPageHandler& page) {
  // A class derived from this one, with a scene class of its own, isn't handed to the page here.
  if (&sceneClass() == &StaticClass()) page.SetData(Ref<HeroListItem>(this));
}
void HeroListItem::SetGrayScale(bool isActive) {
  Super::SetGrayScale(isActive);
  QXExtensions::SetGrayScale(m_RoleImage, isActive);
}

// ----- badges -----

void HeroListItem::CheckNotification(const HeroSupplies& supplies) {
  if (hero->isLocked) {
    ResetNotification();
  } else {
    Show(m_NotiEvolutionObj, supplies.CanEvolve(*hero));
    Show(m_NotiOtherObj, true);
    // The order is that of m_NotiOtherImages. A badge that doesn't apply gets the empty sprite
    // instead of being hidden, so that the others keep their images.
    const std::pair<SpriteType, bool> badges[] = {
        {SpriteType::IconNoti_Equip, supplies.CanWearBetter(*hero)},
        {SpriteType::IconNoti_LevelUp, hero->isLevelUpNotification()},
        {SpriteType::IconNoti_Skill, hero->isSkillNotification()}};
    for (size_t i = 0; i < std::size(badges); ++i)
      m_NotiOtherImages.at(i)->SetSprite(m_HeroSpriteSet->GetSprite(
          badges[i].second ? badges[i].first : SpriteType::IconNoti_Empty));
  }
  // Stays after the branch: ResetNotification hides this badge, but a locked hero can have a
  // costume to show as well.
  Show(m_NotiCostumeObj, Datatable::settingData->CostumeNotificationEnable == 1 &&
                             Datatable::IsExistHeroCostumeData(hero->idHero));
}
void HeroListItem::ResetNotification() {
  Show(m_NotiEvolutionObj, false);
  Show(m_NotiOtherObj, false);
  Show(m_NotiCostumeObj, false);
}

// ----- on a job -----

void HeroListItem::CheckAssignData() {
  // Ends the wait of an earlier check, so that a cell that is checked again doesn't run two of
  // them.
  StopRoutine("WaitForJob");
  m_CoverImage->object()->SetActive(hero->isGatherDispatch());
  if (hero->isGatherDispatch()) CheckCompleteAssign();
}
void HeroListItem::CheckCompleteAssign() {
  m_AssignCompleteObjects->SetActive(true);
  const bool isComplete = hero->isGatherComplete();
  m_AssignText->SetText(Datatable::GetUIText(isComplete ? UITextEnum::COMMON_COMPLETE_WAITING
                                                        : UITextEnum::GATHER_WORKING));
  // The wait ends by calling this method again, which then finds the job complete, changes the
  // text and starts no further wait.
  if (!isComplete) StartRoutine(WaitForJob());
}
Routine HeroListItem::WaitForJob() {
  while (!hero->isGatherComplete()) co_await NextFrame();
  CheckCompleteAssign();
}

// ----- usable or not -----

void HeroListItem::ShowStatIcon(SpriteType type) {
  if (m_StatIcons.empty()) return;
  // Only the first icon is used, so a later call replaces what an earlier one showed.
  m_StatIcons[0]->SetSprite(m_HeroSpriteSet->GetSprite(type));
  m_StatIcons[0]->object()->SetActive(true);
}

void HeroListItem::ResetUsableData() {
  Expect(false);
  Show(m_CoverImage, false);
  Show(m_PenaltyBgObj, false);
  Show(m_BuffAnimationObj, false);
  Show(m_BrokenObj, false);
  for (const auto& icon : m_StatIcons) icon->object()->SetActive(false);
}

void HeroListItem::CheckUsableData(int32_t race) {
  // Another race is a drawback but no ban: the cover stays as it was, so Expect can still accept
  // the hero.
  const bool isPenalty = hero->race() != race;
  Show(m_PenaltyBgObj, isPenalty);
  if (isPenalty) ShowStatIcon(SpriteType::IconHero_Penalty);
}
void HeroListItem::CheckUsableData(const Rec<TarnWorldBossData>& worldBossData) {
  Show(m_CoverImage, worldBossData->IsHeroBan(hero) || hero->isGatherDispatch());
  Show(m_PenaltyBgObj, false);
  ShowBossIcons(m_StatIcons, *worldBossData, *hero);
}
void HeroListItem::CheckUsableDuelData(int32_t raceBuff) {
  // Neither branch takes back what the other shows, so the marks have to be reset before.
  if (Store().duelSeasonInfo->IsBannedHero(hero->idHero)) {
    Show(m_CoverImage, true);
    ShowStatIcon(SpriteType::IconHero_Ban);
  } else {
    Show(m_BuffAnimationObj, hero->race() == raceBuff);
  }
}
void HeroListItem::CheckUsableGuildData(int32_t minRank) {
  // A hero of exactly minRank is allowed: with a minimum of 4, rank 3 is covered and rank 4 isn't.
  const bool isRankLow = hero->rank < minRank;
  Show(m_CoverImage, isRankLow || hero->isGatherDispatch() || hero->isBroken());
  Show(m_PenaltyBgObj, false);
  if (isRankLow) ShowStatIcon(SpriteType::IconHero_Ban_Rank);
  if (hero->isBroken())
    CheckBrokenEnd();
  else
    ResetBrokenData();
}

bool HeroListItem::Expect(bool isWanted) {
  // A selected or covered hero is never expected. The result tells the caller whether to go on to
  // another one, and passing false just removes the tag.
  isWanted &= !m_SelectedFrameObj->active() && !m_CoverImage->object()->active();
  m_TouchBtn->object()->SetTag(isWanted ? "Expected" : "");
  return isWanted;
}

void HeroListItem::CheckBrokenEnd() {
  // Without the timer objects nothing is touched, not even the cover.
  if (!m_BrokenObj || !m_BrokenTimeTextLinker) return;
  const bool isBroken = hero->isBroken();
  Show(m_CoverImage, isBroken || hero->isGatherDispatch());
  Show(m_BrokenObj, isBroken);
  if (isBroken) m_BrokenTimeTextLinker->SetServerEndTime(hero->brokenEndTime());
}

}  // namespace Tarn
