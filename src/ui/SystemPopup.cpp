#include "ui/SystemPopup.h"

#include "engine/SceneData.h"
#include "ui/ShownAgain.h"

namespace Tarn {

SCENE_DATA(SystemPopup, FIELDS(m_BodyTexts, m_ButtonTexts, m_LeastValues),
           BIND(m_ButtonTexts, OnClickButton))
SCENE_DATA(SystemOneButtonPopup, SET(m_ButtonTexts, 1))
SCENE_DATA(SystemTwoButtonPopup, SET(m_ButtonTexts, 2))
SCENE_DATA(SystemThreeButtonPopup, SET(m_ButtonTexts, 3), SET(m_LeastValues, 4))
SCENE_DATA(SystemTitleOneButtonPopup, FIELDS(m_TitleText), SET(m_ButtonTexts, 1),
           SET(m_LeastValues, 2))
SCENE_DATA(SystemTitleTwoButtonPopup, FIELDS(m_TitleText), SET(m_ButtonTexts, 2),
           SET(m_LeastValues, 3))

void SystemPopup::Show(const Args& values) {
  // A question that takes another one's place isn't answered for both. A message leaves what the
  // earlier one was to do: several requests may wait for the same "try again".
  if (isShow() && m_ButtonTexts.size() > 1) ResetAction();
  Super::Show(values);
  if (m_ButtonTexts.size() > 1) m_ButtonTexts[0]->object()->SetTag("Pays");
  ShowPopup(values);
  CompleteShowAnimation();
}

void SystemPopup::ShowPopup(const Args& values) {
  if (values.size() < static_cast<size_t>(m_LeastValues)) return;
  size_t next = 0;
  auto show = [&](const Ref<Text>& text) {
    if (!text) return;
    const auto* value = next < values.size() ? values[next].If<std::string>() : nullptr;
    text->SetText(value ? *value : "");
    ++next;
  };
  show(m_TitleText);
  show(m_BodyTexts);
  for (auto& text : m_ButtonTexts) show(text);
}

void SystemPopup::Hide(const Args& values) {
  ResetAction();
  CompleteHideAnimation();
}

void SystemPopup::OnClickButton(int32_t index) {
  // The actions may show this very dialog again, with actions of its own.
  const ShownAgain again(*this);
  const auto actions = std::exchange(m_Actions, {});
  if (index >= 0 && index < 3) CallAction(index, actions.buttons[index]);
  actions.any.Raise(index);
  if (!again) HideNoArgument();
}

Ref<SystemPopup> SystemPopup::SetClickButtonAction(Action<int32_t> clickButtonAction) {
  AppendOrClear(m_Actions.any, std::move(clickButtonAction));
  return this;
}

Ref<SystemPopup> SystemPopup::SetHarmless() {
  m_ButtonTexts.at(0)->object()->SetTag("Expected");
  return this;
}

Ref<SystemPopup> SystemPopup::SetAction(size_t index, Action<> action) {
  AppendOrClear(m_Actions.buttons[index], std::move(action));
  return this;
}

}  // namespace Tarn
