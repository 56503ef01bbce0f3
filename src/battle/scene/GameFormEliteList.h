#pragma once
#include <vector>

#include "battle/scene/GameFormSupportList.h"
#include "data/Table.h"
#include "data/types/SkillTypes.h"
#include "engine/Tween.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

class BuffIconItem;
namespace Datatable {
struct ActiveSkill;
}

// The card of an elite hero in battle: the button of the touch skill with its charges, that of the
// fatal skill, which slides out when the gauge is full, and the hero's buffs. Before the hero is on
// the field, a touch selects the card. It is told what to show, and tells what was touched.
class GameFormEliteList : public GameFormSupportList {
  SCENE_CLASS(GameFormEliteList, GameFormSupportList)
 public:
  enum class Mode : int32_t { Touch = 0, Fatal = 1 };  // which of the buttons is in front

  void Init(int32_t slotIndex, Action<int32_t> clickTouchAction, Action<int32_t> clickFatalAction,
            Action<int32_t> clickSelectAction);
  void SetData(const Rec<TarnHeroData>& data, Row<Datatable::ActiveSkill> fatalSkill,
               Row<Datatable::ActiveSkill> touchSkill);
  void ResetControls() override;

  // ----- touch skill; the rates go from 0 to 1 -----
  void SetEnableTouch(bool isEnable, bool isByReuseTime) override;
  void SetTouchSkillCount(int32_t count, bool isAnim);
  void ShowTouchSkillChargeTime(bool isShowTime, bool isShowLine);
  void SetTouchSkillChargeTimeRate(float rate);
  void ShowTouchSkillReuseTime(bool isShow) { reuseTimeImage->object()->SetActive(isShow); }
  void SetTouchSkillReuseTimeRate(float rate) { reuseTimeImage->SetFillAmount(1 - rate); }

  // ----- fatal skill -----
  void SetEnableFatal(bool isEnable) { fatalSkillDisableObj->SetActive(!isEnable); }
  void CheckAndChangeMode(Mode mode);  // not while it can be selected

  // ----- selection -----
  void SetSelectable(bool isSelectable, bool isAnimation);
  void SetSelected(bool isSelected);
  void SetSelectAnimation(bool isAnimation);

  // ----- buffs, by their place in the row -----
  void ShowBuffIcon(bool isBuff, bool isLast, const std::string& icon, int32_t number);
  void HideBuffIcon(bool isBuff, int32_t buffIndex, bool isShowLast);
  void ChangeBuffIconNumber(bool isBuff, int32_t buffIndex, int32_t number);

  void OnClickTouchSkill();
  void OnClickFatalSkill();
  void OnLongDownTouchSkill();
  void OnLongUpTouchSkill();
  void OnLongDownFatalSkill();
  void OnLongUpFatalSkill() { OnLongUpTouchSkill(); }

  void OnCreated() override;

 private:
  static constexpr float TouchSkillMoveX = -13, FatalSkillMoveX = 135;
  static constexpr double MoveDuration = 0.1;

  struct BuffRow {
    using Icons = std::vector<Ref<BuffIconItem>>;
    Icons &free, &shown;
    const Ref<SceneObject>& last;  // there are more
  };
  BuffRow RowOf(bool isBuff);
  void SetActiveTouchSkillOn(bool isEnable);
  void ShowSkillTooltip(SKILL_TYPE type, Row<Datatable::ActiveSkill> skill, int32_t level,
                        const SceneObject& place) const;

  Ref<SceneObject> touchSkillTransform, fatalSkillTransform;
  std::vector<Ref<Sprite>> skillCountSprites, skillCountDisableSprites;  // for 1, 2 ...
  Ref<SceneObject> skillOnImage;                                         // it can be used
  Ref<QXText> touchSkillNameText;
  Ref<QXImage> selectImageObj;
  Ref<SceneObject> selectNotiObj, selectCancelObj;  // a touch selects it, or no longer
  Ref<QXImage> chargeTimeImage, chargeLineImageTr, reuseTimeImage, touchSkillCountImage;
  Ref<QXRawImage> fatalSkillImage;
  Ref<SceneObject> fatalSkillDisableObj;
  Ref<SceneObject> buffIconRow, debuffIconRow;
  std::vector<Ref<BuffIconItem>> buffIconItems, debuffIconItems;  // not in use
  Ref<SceneObject> buffIconLastObj, debuffIconLastObj;

  int32_t slotIndex = 0;
  Action<int32_t> onClickTouchAction, onClickFatalAction, onClickSelectAction;
  float chargeTimeImgRateMin45 = 45, chargeTimeImgRateMax45 = 45;  // degrees to the image's corner
  int32_t touchSkillCount = 0;
  std::vector<Ref<BuffIconItem>> showBuffIconItems, showDebuffIconItems;
  Tween m_Motion;
  Row<Datatable::ActiveSkill> m_FatalSkillData, m_TouchSkillData;
  int32_t m_FatalSkillLevel = 0, m_TouchSkillLevel = 0;
};

}  // namespace Tarn
