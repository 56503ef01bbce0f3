/*
 * Shows one skill of a hero or a Tarn and lets the player raise a hero's. SetData stores the
 * skill, its level and the hero, then takes one of two paths: with a hero it looks up what the
 * next level asks for, without one it shows no button. Both paths draw the common looks first and
 * the level-up part after. A touch on the plus button sends a request, and its success reads the
 * new level from the account and draws everything again.
 */
#include "heroes/HeroInfoSkillItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/character/SkillLookup.h"
#include "data/types/SkillTypes.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "shell/SoundManager.h"
#include "ui/QXExtensions.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(HeroInfoSkillItem,
           FIELDS(bgImage, bgSprites, nameText, skillIconImage, skillFrameImage, flagText, lvText,
                  upgradeGroup, iconStateSpriteSet, levelUpEffect),
           IN(upgradeGroup, upEvoText, plusButton, lvMaxObj),
           IN(plusButton, plusButtonStateImage, cost), SET(bgSprites, {"Skill_On", "Skill_Off"}),
           BIND(skillFrameImage, OnClickImg_Icon), BIND(plusButton, OnClickBtn_Plus),
           OFF(levelUpEffect), SET(levelUpEffect.m_PlayOnAwake, true),
           SET(levelUpEffect.m_EffectPrefab, {"HeroEffect"}),
           LABEL(skillFrameImage, BASE_NAVIGATION_BUTTON_TYPE_INFO),
           LABEL(plusButton, COMMON_LEVELUP), LABEL(lvMaxObj, COMMON_MAX), PAYS_AGAIN(plusButton))

using Datatable::GetUIText;

Ref<HeroInfoSkillItem> HeroInfoSkillItem::SetData(Row<Datatable::SkillSet> skillSet,
                                                  int32_t skillLv,
                                                  const Rec<TarnHeroData>& heroData,
                                                  bool enableUpgradeGroup) {
  // These are stored first because the updates below read the skill and its level from the fields.
  SkillLevel = skillLv;
  SkillSet = skillSet;
  Hero = heroData;
  if (heroData)
    UpdateHeroData(heroData->level, heroData->isLocked);
  else
    UpdateTarnData();
  upgradeGroup->SetActive(enableUpgradeGroup);
  // The item can be given another skill later, so an earlier marker has to go before the type
  // decides on a new one.
  plusButton->RemoveAllMarkers();
  if (skillSet->Type == SKILL_TYPE::ACTIVE_SKILL1) plusButton->SetMarker(1110);
  return this;
}

void HeroInfoSkillItem::UpdateTarnData() {
  // A Tarn has no next level to buy, so nothing of a hero shown here before may stay in these
  // fields.
  enableHeroLevel = costItemID = costItemValue = 0;
  UpdateControls_Common();
  UpdateControls_LevelUp(false, false, false);
}

// Picks one of three states: at the highest level only the max sign, otherwise the button, enabled
// when the hero is unlocked and has reached the level that the next skill level asks for. If that
// is 20, a hero of level 19 gets a disabled button and one of level 20 an enabled one.
void HeroInfoSkillItem::UpdateHeroData(int32_t heroLevel, bool isLocked) {
  // Levels and costs are looked up by this index, while the name, the icon and the hero's own
  // skill levels go by SkillID.
  const int32_t index = SkillSet->CharSkillIndex;
  if (Datatable::IsSkillMaxLevel(index, SkillLevel)) {
    UpdateControls_Common();
    return UpdateControls_LevelUp(false, true, false);
  }
  // Fills the three fields for the next level. Without an entry they are zeroed, so that the
  // figures of an earlier skill don't stay.
  if (!Datatable::GetSkillOpenCost(index, SkillLevel + 1, enableHeroLevel, costItemID,
                                   costItemValue))
    enableHeroLevel = costItemID = costItemValue = 0;
  UpdateControls_Common();
  UpdateControls_LevelUp(true, false, !isLocked && heroLevel >= enableHeroLevel);
}

void HeroInfoSkillItem::UpdateData() {
  // Hero serves only for its id here; level, lock and skill level come from the account's present
  // record.
  const auto hero = AccountDataStore::instance()->GetHeroData(Hero->idHero);
  SkillLevel = hero->skill.Get(SkillSet->SkillID);
  UpdateHeroData(hero->level, hero->isLocked);
}

// ----- looks -----

void HeroInfoSkillItem::UpdateControls_Common() {
  const int32_t id = SkillSet->SkillID;
  const auto type = To<SKILL_TYPE>(SkillSet->Type);
  // Passive and active skills live in separate tables, and the type decides which one the id
  // belongs to. Both range checks rely on the order of SKILL_TYPE. A type outside both ranges gets
  // an empty row and so the reset looks.
  if (type >= SKILL_TYPE::PASSIVE_SKILL1 && type <= SKILL_TYPE::PASSIVE_SKILL3) {
    const auto skill = Datatable::dtPassiveSkill[id];
    return skill ? UpdateControls_Common(skill->Icon, skill->Name(), UITextEnum::HERO_SKILL_AUTO,
                                         ColorType::SkillAuto)
                 : ResetControls();
  }
  const auto skill = type >= SKILL_TYPE::FATAL_SKILL && type <= SKILL_TYPE::ACTIVE_SKILL4
                         ? Datatable::dtActiveSkill[id]
                         : Row<Datatable::ActiveSkill>();
  if (!skill) return ResetControls();
  const std::string name = DatatableExtensions::SkillName(skill);
  if (type == SKILL_TYPE::FATAL_SKILL)
    UpdateControls_Common(skill->Icon, name, UITextEnum::HERO_SKILL_FATAL, ColorType::SkillFatal);
  else if (type == SKILL_TYPE::TOUCH_SKILL)
    UpdateControls_Common(skill->Icon, name, UITextEnum::HERO_SKILL_TOUCH, ColorType::SkillTouch);
  else
    UpdateControls_Common(skill->Icon, name, UITextEnum::HERO_SKILL_AUTO, ColorType::SkillAuto);
}

void HeroInfoSkillItem::UpdateControls_Common(const std::string& icon, const std::string& name,
                                              UITextEnum kind, ColorType color) {
  // Level 0 still shows name and icon, but greyed, with the second background and no level text.
  const bool isLearned = SkillLevel >= 1;
  flagText->SetText(GetUIText(kind));
  skillIconImage->AsyncLoadTexture(icon);
  nameText->SetText(name);
  nameText->SetColorType(isLearned ? color : ColorType::Disable);
  flagText->SetColorType(isLearned ? color : ColorType::Disable);
  if (isLearned)
    Util::SetCommonLevel(*lvText, SkillLevel, 35);
  else
    lvText->SetText("");
  bgImage->SetSprite(bgSprites.at(isLearned ? 0 : 1));
  QXExtensions::SetGrayScale(skillIconImage, !isLearned);
  QXExtensions::SetGrayScale(skillFrameImage, !isLearned);
}

void HeroInfoSkillItem::UpdateControls_LevelUp(bool isShowPlusButton, bool isShowLvMax,
                                               bool isLevelUpOk) {
  plusButton->object()->SetActive(isShowPlusButton);
  lvMaxObj->SetActive(isShowLvMax);
  upEvoText->SetText("");
  // Stored even when the button is hidden, since OnClickBtn_Plus goes by this field.
  LevelUpEnabled = isLevelUpOk;
  if (!isShowPlusButton) return;

  // An unlearned skill has a lock, or a lock with an add sign once it can be opened. A learned one
  // keeps the plus, and a hero level that is too low shows only in the text. So level 0 and not
  // allowed gives the lock, level 3 and not allowed the plus with a caution.
  SpriteType state = SpriteType::IconState_Plus;
  if (SkillLevel < 1) {
    state = isLevelUpOk ? SpriteType::IconState_LockAdd : SpriteType::IconState_Lock;
    if (!isLevelUpOk) {
      upEvoText->SetText(GetUIText(UITextEnum::HERO_SKILL_OPEN_HERO_LEVEL, enableHeroLevel));
      upEvoText->SetColorType(ColorType::Disable);
    }
  } else if (!isLevelUpOk) {
    upEvoText->SetText(GetUIText(UITextEnum::HERO_SKILL_NEXT_HERO_LEVEL, enableHeroLevel));
    upEvoText->SetColorType(ColorType::Caution);
  }
  plusButtonStateImage->SetSprite(iconStateSpriteSet->GetSprite(state));
  cost->SetEnableAndEnoughCostType(costItemID, LevelUpEnabled, costItemValue);
}

void HeroInfoSkillItem::ResetControls() {
  skillIconImage->SetTexture({});
  for (const auto& text : {nameText, lvText, upEvoText}) text->SetText("");
  lvMaxObj->SetActive(false);
  plusButton->object()->SetActive(false);
}

// ----- touches -----

void HeroInfoSkillItem::OnClickBtn_Plus() {
  if (!cost->IsCheckBuffEvent()) return;
  if (!LevelUpEnabled)
    return AccountHooks::ShowMessage(GetUIText(SkillLevel >= 1
                                                   ? UITextEnum::HERO_SKILL_NEXT_HERO_LEVEL
                                                   : UITextEnum::HERO_SKILL_OPEN_HERO_LEVEL,
                                               enableHeroLevel));
  if (!cost->IsEnoughCost()) return cost->DefaultNotEnoughAction();
  if (!Hero) return;
  TarnHandler::doSkillUpHero(Hero->idHero, SkillSet->SkillID)->SetSuccessAction(Bound(this, [this] {
    // The new level is read before the effect plays, so the effect runs over the updated looks.
    UpdateData();
    PlayLevelUpEffect();
    SoundManager::PlayEffect(SoundEffect::HeroSkillup);
  }));
}

Ref<HeroInfoSkillItem> HeroInfoSkillItem::PlayLevelUpEffect() {
  // The old completion action is dropped before the object goes off and on, so it can't hide the
  // effect that is just starting. The new one is set once the object is active again.
  levelUpEffect->SetOnCompleteAction(nullptr);
  levelUpEffect->object()->SetActive(false);
  levelUpEffect->object()->SetActive(true);
  levelUpEffect->SetOnCompleteAction(
      Bound(this, [this] { levelUpEffect->object()->SetActive(false); }));
  return this;
}

void HeroInfoSkillItem::OnClickImg_Icon() {
  // The tooltip is placed by the frame's position and scaled size, and gets the level shown here,
  // 0 included.
  const SceneObject& frame = *skillFrameImage->object();
  TooltipManager::Inst()->ShowTooltip(
      TooltipType::Skill, frame.position(),
      {QXExtensions::GetLossyScaledWidth(frame), QXExtensions::GetLossyScaledHeight(frame)},
      {SkillSet->Type, SkillSet->SkillID, SkillLevel});
}

}  // namespace Tarn
