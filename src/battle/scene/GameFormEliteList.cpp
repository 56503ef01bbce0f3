/*
 * Runs one hero's slot in battle: the touch and fatal skill buttons, the charge and reuse
 * displays, selection and the buff icons. Init has to come before any click, because clicks call
 * the actions stored there with the slot's index. SetData supplies the skills for names, icon and
 * tooltips. An active selectImageObj means that the slot is being offered for selection, and
 * several methods act on that. m_Motion holds the slot's current scale or rotation motion, so each
 * new one first kills the old.
 */
#include "battle/scene/GameFormEliteList.h"

#include <algorithm>
#include <cmath>

#include "battle/BuffIconItem.h"
#include "data/character/SkillTables.h"
#include "data/types/Constant.h"
#include "engine/Caption.h"
#include "engine/Layout.h"
#include "engine/Rotation.h"
#include "engine/SceneData.h"
#include "heroes/GameCharListItem.h"
#include "records/TarnHeroData.h"
#include "shell/AssetBundleManager.h"
#include "ui/QXExtensions.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(
    GameFormEliteList, FIELDS(touchSkillTransform, fatalSkillTransform),
    IN(touchSkillTransform, OnClickTouchSkill),
    IN(OnClickTouchSkill, touchSkillNameText, chargeTimeImage, chargeLineImageTr, reuseTimeImage,
       selectImageObj, skillOnImage, selectNotiObj, selectCancelObj),
    IN(touchSkillNameText, touchSkillCountImage), IN(fatalSkillTransform, OnClickFatalSkill),
    IN(OnClickFatalSkill, fatalSkillImage, fatalSkillDisableObj),
    FIELDS(skillCountSprites, skillCountDisableSprites, buffIconRow, buffIconLastObj, debuffIconRow,
           debuffIconLastObj),
    IN(buffIconRow, buffIconItems), IN(debuffIconRow, debuffIconItems),
    UNDER(touchSkillTransform, gameCharListItem, hpGauge), UNDER(OnClickTouchSkill, disableObj),
    TRIGGER(OnClickTouchSkill, LongDown, OnLongDownTouchSkill),
    TRIGGER(OnClickTouchSkill, LongUp, OnLongUpTouchSkill),
    TRIGGER(OnClickFatalSkill, LongDown, OnLongDownFatalSkill),
    TRIGGER(OnClickFatalSkill, LongUp, OnLongUpFatalSkill),
    SET(buffIconItems, Constant::BuffIconLimit), SET(debuffIconItems, Constant::BuffIconLimit),
    WITH(buffIconRow, RowLayout), WITH(debuffIconRow, RowLayout),
    SET(skillCountSprites,
        {"SkillCount_1", "SkillCount_2", "SkillCount_3", "SkillCount_4", "SkillCount_5"}),
    SET(skillCountDisableSprites, {"SkillCount_Off_1", "SkillCount_Off_2", "SkillCount_Off_3",
                                   "SkillCount_Off_4", "SkillCount_Off_5"}),
    SET(chargeTimeImage.type, 2), SET(reuseTimeImage.type, 2),
    OFF(fatalSkillTransform, fatalSkillDisableObj, skillOnImage, selectImageObj, selectNotiObj,
        selectCancelObj, chargeTimeImage, chargeLineImageTr, reuseTimeImage, touchSkillCountImage,
        buffIconItems, debuffIconItems, buffIconLastObj, debuffIconLastObj),
    LABEL(selectNotiObj, COMMON_PLACEMENT), LABEL(selectCancelObj, COMMON_CANCEL),
    LABEL(fatalSkillDisableObj, "..."))

static constexpr Quaternion kUpright(1, 0, 0, 0);

void GameFormEliteList::OnCreated() {
  const Vector2 size = chargeTimeImage->object()->size();
  // An image without a size would divide by zero; the two angles then keep the values they had.
  if (size.x <= 0 || size.y <= 0) return;
  // The angles at which the charge line passes a corner, for the two kinds of quarter. A square
  // gives 45 for both; 90 by 100 gives 40.5 and 50.
  chargeTimeImgRateMin45 = 45 * size.x / size.y;
  chargeTimeImgRateMax45 = 45 * size.y / size.x;
}

void GameFormEliteList::Init(int32_t slot, Action<int32_t> clickTouchAction,
                             Action<int32_t> clickFatalAction, Action<int32_t> clickSelectAction) {
  slotIndex = slot;
  onClickTouchAction = std::move(clickTouchAction);
  onClickFatalAction = std::move(clickFatalAction);
  onClickSelectAction = std::move(clickSelectAction);
}

void GameFormEliteList::SetData(const Rec<TarnHeroData>& data,
                                Row<Datatable::ActiveSkill> fatalSkill,
                                Row<Datatable::ActiveSkill> touchSkill) {
  Super::SetData(data);
  m_FatalSkillData = fatalSkill;
  m_TouchSkillData = touchSkill;
  // Level 0 stands for no skill, and it also keeps CheckAndChangeMode from sliding the fatal
  // button out.
  m_FatalSkillLevel = fatalSkill ? data->skill.Get(fatalSkill->ID) : 0;
  m_TouchSkillLevel = touchSkill ? data->skill.Get(touchSkill->ID) : 0;
  if (fatalSkill) {
    fatalSkillImage->AsyncLoadTexture(fatalSkill->Icon);
    SetCaption(*fatalSkillImage, fatalSkill->Name());
  }
  // Changes no state; it is called to write the new skill's name in the caption.
  SetActiveTouchSkillOn(skillOnImage->active());
}

void GameFormEliteList::ResetControls() {
  Super::ResetControls();
  // Killed before rotation and scale are set back, or a running motion would go on changing them.
  // The buttons' slides below are killed first for the same reason.
  m_Motion.Kill();
  object()->SetLocalRotation(kUpright);
  object()->SetLocalScale(Vector3(1));
  SetHPGauge(1);
  SetTouchSkillCount(0, false);
  ShowTouchSkillChargeTime(false, false);
  SetTouchSkillChargeTimeRate(0);
  ShowTouchSkillReuseTime(false);
  SetTouchSkillReuseTimeRate(0);
  KillTweens(touchSkillTransform);
  touchSkillTransform->SetAnchoredPosition({0, 0});
  KillTweens(fatalSkillTransform);
  fatalSkillTransform->SetActive(false);
  // Each call moves the first icon from shown to free, so the loop ends when the row is empty.
  for (bool isBuff : {true, false})
    while (!RowOf(isBuff).shown.empty()) HideBuffIcon(isBuff, 0, false);
}

// ----- touch skill -----

void GameFormEliteList::SetActiveTouchSkillOn(bool isEnable) {
  skillOnImage->SetActive(isEnable);
  if (m_TouchSkillData)
    touchSkillNameText->SetText(m_TouchSkillData->Name() + (isEnable ? "" : " ..."));
}

void GameFormEliteList::SetEnableTouch(bool isEnable, bool isByReuseTime) {
  Super::SetEnableTouch(isEnable, isByReuseTime);
  // The sprites differ between enabled and disabled, so the same count is drawn again.
  if (touchSkillCount > 0) SetTouchSkillCount(touchSkillCount, false);
  // The button lights up only if touches are allowed and a use is left.
  SetActiveTouchSkillOn(isEnable && touchSkillCount > 0);
}

void GameFormEliteList::SetTouchSkillCount(int32_t count, bool isAnim) {
  // Stores the new count and compares it with the old one in one step: from 2 to 3 is more, from 3
  // to 3 isn't.
  const bool isMore = count > std::exchange(touchSkillCount, count);
  touchSkillCountImage->object()->SetActive(count > 0);
  if (count < 1) {
    SetActiveTouchSkillOn(false);
  } else {
    const auto& sprites = isEnableTouch ? skillCountSprites : skillCountDisableSprites;
    // Counts beyond the last sprite show the last one: 7 with five sprites uses index 4, and 1
    // uses index 0.
    touchSkillCountImage->SetSprite(
        sprites.at(std::min(static_cast<size_t>(count), sprites.size()) - 1));
    touchSkillCountImage->SizeToSprite();
  }
  if (!isAnim) return;
  m_Motion.Kill();
  // A killed punch may stop halfway, and the next would then start from the wrong size.
  object()->SetLocalScale(Vector3(1));
  // Gaining a use punches longer than spending one.
  m_Motion = PunchScale(object(), {0.2f, 0.2f, 0}, isMore ? 0.5 : 0.2);
  m_Motion.SetId(Constant::GamePauseAnimID);
}

void GameFormEliteList::ShowTouchSkillChargeTime(bool isShowTime, bool isShowLine) {
  chargeTimeImage->object()->SetActive(isShowTime);
  chargeLineImageTr->object()->SetActive(isShowLine);
}

// The line points to where the fill's edge meets the border of the image, which needn't be square:
// the corners aren't at 45 degrees.
void GameFormEliteList::SetTouchSkillChargeTimeRate(float rate) {
  chargeTimeImage->SetFillAmount(rate);
  // The used part of the circle in eighths. At rate 0.7 it is 2.4: octant 2 with share 0.4. On a
  // square image the line then stands at 90 + 0.4 * 45 = 108 degrees, which is 0.3 of a full turn.
  const float eighths = std::clamp(1 - rate, 0.f, 1.f) * 8;
  const auto octant = static_cast<int32_t>(eighths);
  const float share = eighths - static_cast<float>(octant);
  // Width and height swap roles from one quarter to the next, so octants 0, 1, 4 and 5 use one
  // corner angle and the others the second.
  const float corner = octant % 4 < 2 ? chargeTimeImgRateMin45 : chargeTimeImgRateMax45;
  // Even octants run from the start of the quarter to the corner, odd ones from the corner to its
  // end.
  const float inQuarter =
      octant % 2 == 0 ? std::lerp(0.f, corner, share) : std::lerp(corner, 90.f, share);
  chargeLineImageTr->object()->SetLocalAngles(
      {0, 0, static_cast<float>(octant / 2) * 90 + inQuarter});
}

// ----- fatal skill -----

void GameFormEliteList::CheckAndChangeMode(Mode mode) {
  // During selection the buttons stay where they are.
  if (selectImageObj->object()->active()) return;
  // Without this an unfinished slide would pull the same button towards its old goal.
  KillTweens(touchSkillTransform);
  KillTweens(fatalSkillTransform);
  const auto slide = [](const Ref<SceneObject>& button, float x) {
    return LocalMoveTo(button, Goal::X(x), MoveDuration).SetId(Constant::GamePauseAnimID);
  };
  if (mode == Mode::Touch) {
    slide(touchSkillTransform, 0);
    // Switched off only when it has slid back, so that the way back can be seen.
    slide(fatalSkillTransform, 0).OnComplete(Bound(this, [this] {
      fatalSkillTransform->SetActive(false);
    }));
  } else if (m_FatalSkillLevel > 0) {
    slide(touchSkillTransform, TouchSkillMoveX);
    fatalSkillTransform->SetActive(true);
    slide(fatalSkillTransform, FatalSkillMoveX);
  }
}

// ----- selection -----

void GameFormEliteList::SetSelectable(bool isSelectable, bool isAnimation) {
  if (isSelectable) {
    // Must be on first: SetSelectAnimation returns at once while it is off, and so does
    // SetSelected before it reaches the two notices.
    selectImageObj->object()->SetActive(true);
    SetSelected(false);
    SetSelectAnimation(isAnimation);
  } else {
    // Before the image goes off, since afterwards the call would return early and leave the motion
    // running.
    SetSelectAnimation(isAnimation);
    selectImageObj->object()->SetActive(false);
    selectNotiObj->SetActive(false);
    selectCancelObj->SetActive(false);
  }
  touchSkillNameText->object()->SetActive(!isSelectable);
}

void GameFormEliteList::SetSelected(bool isSelected) {
  // Made invisible by its alpha, not switched off, because its active state marks the selection as
  // open.
  selectImageObj->SetColor({1, 1, 1, isSelected ? 1 : 0});
  object()->SetLocalScale(Vector3(isSelected ? 1.2f : 1));
  if (!selectImageObj->object()->active()) return;
  selectNotiObj->SetActive(!isSelected);
  selectCancelObj->SetActive(isSelected);
}

void GameFormEliteList::SetSelectAnimation(bool isAnimation) {
  if (!selectImageObj->object()->active()) return;
  m_Motion.Kill();
  // A killed swing may stop at a tilt, so the slot is set upright before the next one or before it
  // rests.
  object()->SetLocalRotation(kUpright);
  if (!isAnimation) return;
  m_Motion = PunchRotation(object(), {0, 0, 3}, 0.8);
  // Repeats without end until m_Motion is killed.
  m_Motion.SetLoops(-1).SetId(Constant::GamePauseAnimID);
}

// ----- buffs -----

GameFormEliteList::BuffRow GameFormEliteList::RowOf(bool isBuff) {
  // The row has to refer to the members themselves, because the callers move items between its
  // lists.
  if (isBuff) return {buffIconItems, showBuffIconItems, buffIconLastObj};
  return {debuffIconItems, showDebuffIconItems, debuffIconLastObj};
}

// Takes a free item, or, if none is left, the rearmost shown one, and turns on the mark for icons
// that don't fit. A full row given a new first icon thus loses its last one; given a new last
// icon, it replaces the last.
void GameFormEliteList::ShowBuffIcon(bool isBuff, bool isLast, const std::string& icon,
                                     int32_t number) {
  auto row = RowOf(isBuff);
  const bool isFull = row.free.empty();
  auto& from = isFull ? row.shown : row.free;
  // No items at all, so there is nothing to show.
  if (from.empty()) return;
  if (isFull) row.last->SetActive(true);
  const auto item = from.back();
  from.pop_back();
  row.shown.insert(isLast ? row.shown.end() : row.shown.begin(), item);
  // The index passed is the item's place in shown: its end or 0.
  item->Show(AssetBundleManager::GetBuffIcon(icon), number,
             isLast ? static_cast<int32_t>(row.shown.size()) - 1 : 0);
}

void GameFormEliteList::HideBuffIcon(bool isBuff, int32_t buffIndex, bool isShowLast) {
  auto row = RowOf(isBuff);
  // Set before the range check, so the mark is right even if the buff that ended had no icon of
  // its own.
  row.last->SetActive(isShowLast);
  if (buffIndex < 0 || buffIndex >= std::ssize(row.shown)) return;
  const auto item = row.shown[static_cast<size_t>(buffIndex)];
  // Later icons move up by one: hiding index 1 of A, B, C leaves A, C, and C now answers to index
  // 1.
  row.shown.erase(row.shown.begin() + buffIndex);
  row.free.push_back(item);
  item->Hide();
  // Puts the hidden item behind the others, so the freed one comes after the icons still shown.
  item->object()->SetAsLastSibling();
}

void GameFormEliteList::ChangeBuffIconNumber(bool isBuff, int32_t buffIndex, int32_t number) {
  const auto& shown = RowOf(isBuff).shown;
  // A buff beyond the icons shown has no number to change, and the call does nothing.
  if (buffIndex >= 0 && buffIndex < std::ssize(shown))
    shown[static_cast<size_t>(buffIndex)]->SetNumber(number);
}

// ----- touches -----

void GameFormEliteList::OnClickTouchSkill() {
  // A lit skill comes first, even during selection. With neither the skill lit nor a selection
  // open, the click does nothing.
  if (skillOnImage->active())
    onClickTouchAction(slotIndex);
  else if (selectImageObj->object()->active())
    onClickSelectAction(slotIndex);
}
void GameFormEliteList::OnClickFatalSkill() { onClickFatalAction(slotIndex); }

// The tooltip stays for as long as the button is held; OnLongUpTouchSkill hides it.
void GameFormEliteList::OnLongDownTouchSkill() {
  ShowSkillTooltip(SKILL_TYPE::TOUCH_SKILL, m_TouchSkillData, m_TouchSkillLevel,
                   *gameCharListItem->FrameImage()->object());
}
void GameFormEliteList::OnLongUpTouchSkill() {
  TooltipManager::Inst()->HideTooltip(TooltipType::Skill);
}
void GameFormEliteList::OnLongDownFatalSkill() {
  ShowSkillTooltip(SKILL_TYPE::FATAL_SKILL, m_FatalSkillData, m_FatalSkillLevel,
                   *fatalSkillImage->object());
}
void GameFormEliteList::ShowSkillTooltip(SKILL_TYPE type, Row<Datatable::ActiveSkill> skill,
                                         int32_t level, const SceneObject& place) const {
  // A slot without this skill shows no tooltip, and skill->ID below needs the row.
  if (!skill) return;
  TooltipManager::Inst()->ShowTooltip(
      TooltipType::Skill, place.position(),
      {QXExtensions::GetLossyScaledWidth(place), QXExtensions::GetLossyScaledHeight(place)},
      {type, skill->ID, level});
}

}  // namespace Tarn
