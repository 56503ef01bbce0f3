/*
 * Scales a small popup open and shut along its height and reports the week that was picked. Show
 * reads its arguments by position: the object to place it on, the two actions, then the present
 * week. A week button runs its stored action first and hides the popup afterwards, while the
 * outside button only hides it.
 */
#include "pvp/PvpWeekSelectPopup.h"

#include <algorithm>

#include "engine/SceneData.h"
#include "pvp/PvpPageTypes.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PvpWeekSelectPopup, FIELDS(m_SelectRectTransform, m_SelectedImage),
           IN(m_SelectRectTransform, OnClickBtnLastWeek, OnClickBtnThisWeek),
           SET(m_SelectedImage, 2), HANDLERS(OnClickBtnOuside),
           UNDER(OnClickBtnLastWeek, m_SelectedImage[0]),
           UNDER(OnClickBtnThisWeek, m_SelectedImage[1]), SET(OnClickBtnOuside.rect, "fill"),
           LABEL(OnClickBtnOuside, COMMON_CLOSE), LABEL(OnClickBtnLastWeek, PVP_LAST_WEEK),
           LABEL(OnClickBtnThisWeek, PVP_THIS_WEEK))

void PvpWeekSelectPopup::Show(const Args& values) {
  Super::Show(values);
  // Too few arguments, or a null among them, finish the showing at once with no animation.
  if (values.size() < 4 || std::ranges::any_of(values, &Arg::isNull))
    return CompleteShowAnimation();
  m_SelectLastWeekAction = values[1].As<Action<>>();
  m_SelectThisWeekAction = values[2].As<Action<>>();
  const auto week = values[3].As<Select_Week_Type>();
  // The week's number is compared with the index, so 0 marks the last week and 1 this week.
  for (size_t i = 0; i < m_SelectedImage.size(); ++i)
    m_SelectedImage[i]->object()->SetActive(static_cast<int32_t>(i) == ToInt(week));
  m_SelectRectTransform->SetPosition(values[0].As<Ref<SceneObject>>()->position());
  // A hide that is still running would pull the scale back towards 0.
  KillTweens(m_SelectRectTransform);
  m_SelectRectTransform->SetLocalScale({1, 0, 1});
  ScaleTo(m_SelectRectTransform, Goal::Y(1), 0.1)
      .OnComplete({this, &PvpWeekSelectPopup::CompleteShowAnimation});
}
void PvpWeekSelectPopup::Hide(const Args& values) {
  KillTweens(m_SelectRectTransform);
  ScaleTo(m_SelectRectTransform, Goal::Y(0), 0.1)
      .OnComplete({this, &PvpWeekSelectPopup::CompleteHideAnimation});
}

void PvpWeekSelectPopup::OnClickBtnThisWeek() {
  m_SelectThisWeekAction();
  HideNoArgument();
}
void PvpWeekSelectPopup::OnClickBtnLastWeek() {
  m_SelectLastWeekAction();
  HideNoArgument();
}

}  // namespace Tarn
