/*
 * Plays the change of points and grade after a battle as a running number and a gauge. The public
 * Set methods lead to Start, which works back from the account's new values to the old ones, draws
 * the old state and schedules RunAnimation. The text's number animation then drives UpdateUI by
 * its rate, and EndUI puts the new grade in place; StopAnimation jumps to that end. curGrade and
 * deltaThreshold carry over from one UpdateUI call to the next, so both have to be set before the
 * first.
 */
#include "pvp/PvpResultItem.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/PvpLookup.h"
#include "engine/SceneData.h"
#include "records/SeasonInfo.h"
#include "records/TarnUserData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PvpResultItem,
           FIELDS(m_BackImage, m_BackImageColors, m_UpLightObject, m_OldPvpPointGauge,
                  m_NewPvpPointGauge, m_PvpGradeItem, m_ArenaGradeItem, m_DuelObject,
                  m_PvpPointText, m_PvpPointDeltaText, m_UpDownTextAnimator,
                  m_OldPvpPointGaugeImage, m_NewPvpPointGaugeImage, m_UpGenerator, m_DownGenerator),
           IN(m_UpDownTextAnimator, m_UpDownText),
           ON(m_OldPvpPointGaugeImage, m_OldPvpPointGauge.m_GaugeImage),
           ON(m_NewPvpPointGaugeImage, m_NewPvpPointGauge.m_GaugeImage),
           SET(m_NewPvpPointGaugeImage.clockwise, false), HEADING(m_PvpPointText, PVP_POINT))

// ----- what is counted -----

int32_t PvpResultItem::Point() const {
  const auto& user = Store().user;
  return type == Type::Pvp     ? user->pvpHeroPoint()
         : type == Type::Arena ? user->arenaPoint
                               : user->duelPoint;
}
int32_t PvpResultItem::Grade() const {
  return type == Type::Arena ? Store().user->arenaGrade() : Store().user->pvpHeroGrade();
}
float PvpResultItem::GradeRate() const {
  return type == Type::Arena ? Store().user->arenaGradeRate() : Store().user->pvpGradeRate();
}
int32_t PvpResultItem::GradeCount() const {
  return static_cast<int32_t>(type == Type::Arena ? arenaGradeList.size()
                                                  : Datatable::dtPvpGrade.size());
}
int32_t PvpResultItem::StartOfGrade(int32_t grade) const {
  if (grade < 1 || grade > GradeCount()) return 0;  // grade 0: none has been earned
  // The arena list runs downwards: with 5 grades, grade 5 is at index 0 and grade 1 at index 4.
  if (type == Type::Arena)
    return arenaGradeList.at(static_cast<size_t>(GradeCount() - grade))->ConditionPoint;
  return Datatable::dtPvpGrade[grade]->AccumPoint;
}
float PvpResultItem::RateInGrade(float point, int32_t grade) const {
  return type == Type::Arena
             ? Store().arenaSeasonInfo->GetGradeRate(static_cast<int32_t>(point), grade)
             : Datatable::GetPvpGradeRate(point, grade);
}

void PvpResultItem::SetPVPData(bool isPlus, int32_t deltaPoint, int32_t deltaGrade, float interval,
                               float duration) {
  Start(Type::Pvp, isPlus, deltaPoint, deltaGrade, interval, duration);
}
void PvpResultItem::SetArenaData(bool isPlus, int32_t deltaPoint, int32_t deltaGrade,
                                 float interval, float duration) {
  // Loaded before Start, which reads the list for the grade count and the thresholds.
  arenaGradeList = Store().arenaSeasonInfo->GetArenaGradeByGradeGroup();
  Start(Type::Arena, isPlus, deltaPoint, deltaGrade, interval, duration);
}
void PvpResultItem::SetDuelData(bool isPlus, int32_t deltaPoint, float interval, float duration) {
  Start(Type::Duel, isPlus, deltaPoint, 0, interval, duration);
}

void PvpResultItem::Start(Type newType, bool plus, int32_t change, int32_t gradeChange,
                          float interval, float seconds) {
  type = newType;
  isPlus = change == 0 ? plus : change > 0;  // who has lost may gain some, too
  duration = seconds;
  deltaPoint = std::abs(change);
  // The change is taken off the new total: 120 after +40 gives 80, and 90 after -30 gives 120.
  startPoint = Point() - change;
  if (type == Type::Duel) {
    startGradeRate = 1;
    deltaThreshold = -1;
  } else {
    const int32_t grade = Grade();
    startGrade = grade - gradeChange;
    startGradeRate = RateInGrade(static_cast<float>(startPoint), startGrade);
    const auto next = [this](int32_t g) { return std::min(g + 1, GradeCount()); };
    // A rise needs the start of the grade above: with 80 points and grade 2 from 100 on, the
    // threshold is 20. A fall needs the start of the old grade: with 120 points in grade 2 it is
    // 20 again. If the top grade is held before and after, next() gives that same grade and the
    // threshold is -1.
    if (isPlus)
      deltaThreshold = startGrade == next(grade) ? -1 : StartOfGrade(startGrade + 1) - startPoint;
    else
      deltaThreshold = grade == next(startGrade) ? -1 : startPoint - StartOfGrade(startGrade);
  }
  InitUI();
  UpdateUI(0);
  // A run still waiting from an earlier call is cancelled, or it would start as well.
  m_Run.Kill();
  m_Run = DelayedCall(interval, {this, &PvpResultItem::RunAnimation});
}

// ----- what is shown -----

void PvpResultItem::InitUI() {
  m_PvpGradeItem->object()->SetActive(type == Type::Pvp);
  m_ArenaGradeItem->object()->SetActive(type == Type::Arena);
  m_DuelObject->SetActive(type == Type::Duel);
  m_OldPvpPointGauge->object()->SetActive(type != Type::Duel);
  m_BackImage->SetColor(m_BackImageColors.at(isPlus ? 0 : 1));
  m_UpLightObject->SetActive(isPlus);
  curGrade = startGrade;
  if (type != Type::Duel) SetGradeItem(curGrade);

  const ColorType color = isPlus ? ColorType::Up : ColorType::Down;
  m_NewPvpPointGaugeImage->SetColorType(color);
  m_PvpPointDeltaText->SetColorType(color);
  m_UpDownText->SetColorType(color);
  m_NewPvpPointGaugeImage->SetClockwise(!isPlus);
  m_UpDownTextAnimator->object()->SetActive(false);
  m_UpDownText->SetText(Datatable::GetUIText(isPlus ? UITextEnum::BATTLE_RESULT_PVP_GRADE_UP
                                                    : UITextEnum::BATTLE_RESULT_PVP_GRADE_DOWN));
  SetOldPvpPointGauge(startGradeRate);
  m_PvpPointDeltaText->ChangeNumberInit(0, isPlus ? "+ {0:N0}" : "- {0:N0}");
}

static void SetGauge(const Ref<QXImage>& image, float fillAmount) {
  image->SetFillAmount(fillAmount);
  // The turn depends on the fill direction: a fill of 0.25 gives 90 degrees if the image fills
  // clockwise and 270 if not.
  const float turn = image->clockwise() ? fillAmount : 1 - fillAmount;
  image->object()->SetLocalAngles({0, 0, turn * 360});
}
void PvpResultItem::SetOldPvpPointGauge(float fillAmount) {
  SetGauge(m_OldPvpPointGaugeImage, fillAmount);
}

void PvpResultItem::UpdateUI(float rate) {
  const float moved = static_cast<float>(deltaPoint) * rate;
  const int32_t sign = isPlus ? 1 : -1;
  m_PvpPointText->SetText(
      Util::ConvertToPriceMark(startPoint + sign * static_cast<int32_t>(moved)));
  const float point = static_cast<float>(startPoint) + static_cast<float>(sign) * moved;

  float fill = 1;
  if (deltaThreshold >= 0) {
    const float threshold = static_cast<float>(deltaThreshold);
    // A grade includes its first point, so a rise needs only to meet the threshold and a fall has
    // to pass it: coming down from 120, 100 is still grade 2 and 99 is grade 1. Thresholds count
    // from startPoint, so after a rise from 80 into grade 2, a grade 3 that begins at 300 gives
    // 220.
    if (isPlus && moved >= threshold) {
      ++curGrade;
      deltaThreshold = curGrade + 1 > GradeCount() ? -1 : StartOfGrade(curGrade + 1) - startPoint;
    } else if (!isPlus && moved > threshold) {
      --curGrade;
      deltaThreshold = startPoint - StartOfGrade(curGrade);
    }
    const float inGrade = RateInGrade(point, curGrade);
    // The new gauge shows the way covered since the start, where a whole grade counts as 1: from a
    // rate of 0.8 in grade 1 to 0.1 in grade 2 it is 0.1 + 1 - 0.8 = 0.3.
    fill = isPlus ? inGrade + static_cast<float>(curGrade - startGrade) - startGradeRate
                  : startGradeRate + static_cast<float>(startGrade - curGrade) - inGrade;
  }
  SetGauge(m_NewPvpPointGaugeImage, fill);
}

void PvpResultItem::RunAnimation() {
  m_PvpPointDeltaText->SetChangeNumberAnimationUpdateRateCB({this, &PvpResultItem::UpdateUI});
  m_PvpPointDeltaText->ChangeNumberAnimation(0, deltaPoint, duration,
                                             isPlus ? "+ {0:N0}" : "- {0:N0}", Bound(this, [this] {
                                               // An end reported while StopAnimation is at work is
                                               // ignored, as that method calls EndUI itself after
                                               // the last UpdateUI.
                                               if (!m_IsStopping) EndUI();
                                             }));
}

void PvpResultItem::EndUI() {
  if (type == Type::Duel) return;
  const int32_t grade = Grade();
  SetOldPvpPointGauge(GradeRate());
  m_NewPvpPointGaugeImage->SetFillAmount(0);
  if (grade == startGrade) return;
  SetGradeItem(grade);
  ShowUpDownEffect();
}
void PvpResultItem::ShowUpDownEffect() {
  (isPlus ? m_UpGenerator : m_DownGenerator)->Play();
  DelayedCall(0.5, {this, &PvpResultItem::ShowUpDownTextAnimation});
}
void PvpResultItem::ShowUpDownTextAnimation() {
  // OnDisabled switches the animator off, so it is enabled again here.
  m_UpDownTextAnimator->SetEnabled(true);
  m_UpDownTextAnimator->object()->SetActive(true);
}

void PvpResultItem::StopAnimation() {
  // This covers a stop before the interval is over: the animation then never starts.
  m_Run.Kill();
  m_IsStopping = true;
  m_PvpPointDeltaText->StopAnimation();
  m_IsStopping = false;
  m_PvpPointDeltaText->ChangeNumberInit(deltaPoint);
  UpdateUI(1);
  EndUI();
}

void PvpResultItem::SetGradeItem(int32_t grade) {
  // Only Pvp and Arena may come here: a Duel would fall into the arena branch, so InitUI and EndUI
  // leave it out.
  if (type == Type::Pvp)
    m_PvpGradeItem->SetData(grade, -1);
  else
    m_ArenaGradeItem->SetData(grade);
}

void PvpResultItem::OnDisabled() { m_UpDownTextAnimator->SetEnabled(false); }

}  // namespace Tarn
