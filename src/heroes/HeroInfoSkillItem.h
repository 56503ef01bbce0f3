/*
 * Declares a list item for one skill, which keeps the skill, its level and the hero next to the
 * controls that show them. SetData has to come first, since the updates and touches read the
 * stored skill. UpdateData also needs a hero, so it is not for items of Tarns.
 */
#pragma once
#include <string>
#include <vector>

#include "data/Table.h"
#include "data/types/ColorType.h"
#include "data/types/UITextEnum.h"
#include "framework/Record.h"
#include "ui/QXButton.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

struct TarnHeroData;
namespace Datatable {
struct SkillSet;
}

// One skill, with a button that opens or raises a hero's. Holding it says what the skill does.
class HeroInfoSkillItem : public QXScrollRectItem {
  SCENE_CLASS(HeroInfoSkillItem, QXScrollRectItem)
 public:
  int32_t SkillLevel = 0;  // 0: not learned
  Row<Datatable::SkillSet> SkillSet;
  // Says only that the hero's level and lock allow the next step; whether the player can pay is
  // asked of the cost control at the touch.
  bool LevelUpEnabled = false;
  Rec<TarnHeroData> Hero;  // none for Tarns

  Ref<HeroInfoSkillItem> SetData(Row<Datatable::SkillSet> skillSet, int32_t skillLv,
                                 const Rec<TarnHeroData>& heroData, bool enableUpgradeGroup);
  // Uses the level and lock that are passed in, not those in Hero, and works with the SkillLevel
  // stored before.
  void UpdateHeroData(int32_t heroLevel, bool isLocked);
  void UpdateTarnData();
  void UpdateData();  // from the account
  Ref<HeroInfoSkillItem> PlayLevelUpEffect();
  Ref<QXButton> SkillUpButton() const { return plusButton; }

  void OnClickBtn_Plus();
  void OnClickImg_Icon();

 private:
  void UpdateControls_Common();
  void UpdateControls_Common(const std::string& icon, const std::string& name, UITextEnum kind,
                             ColorType color);
  // Reads enableHeroLevel and the cost fields, so these must be up to date before the call.
  void UpdateControls_LevelUp(bool isShowPlusButton, bool isShowLvMax, bool isLevelUpOk);
  void ResetControls();

  std::vector<Ref<Sprite>> bgSprites;  // learned, not learned
  Ref<QXImage> bgImage;
  Ref<QXRawImage> skillIconImage;
  Ref<QXImage> skillFrameImage;
  Ref<QXText> flagText, nameText, lvText, upEvoText;
  Ref<QXButton> plusButton;
  Ref<QXImage> plusButtonStateImage;
  Ref<SceneObject> lvMaxObj;
  Ref<UICostButtonLinker> cost;
  Shared<SpriteSet> iconStateSpriteSet;
  Ref<QXEffectGenerator> levelUpEffect;
  Ref<SceneObject> upgradeGroup;
  // Of the next level.
  int32_t enableHeroLevel = 0, costItemID = 0, costItemValue = 0;
};

}  // namespace Tarn
