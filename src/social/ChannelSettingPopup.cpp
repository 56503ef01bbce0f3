/*
 * Asks for a channel number, checks it on OK and hands it to the action set beforehand; input that
 * fails a check leaves the popup open and the action uncalled.
 */
#include "social/ChannelSettingPopup.h"

#include <charconv>

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ChannelSettingPopup, FIELDS(m_TextTitle, m_InputField),
           HANDLERS(OnClickBtnOK, OnClickBtnCancel), HEADING(m_InputField, GUILD_INPUT_CHANNEL),
           LABEL(OnClickBtnCancel, COMMON_CANCEL), LABEL(OnClickBtnOK, COMMON_OK))

void ChannelSettingPopup::Show(const Args& values) {
  Super::Show(values);
  m_TextTitle->SetText(
      Datatable::GetUIText(UITextEnum::GUILD_CHANNEL_SELECT, tempMinChannel, tempMaxChannel));
  CompleteShowAnimation();
}
void ChannelSettingPopup::OnClickBtnOK() {
  const std::string& text = m_InputField->text();
  int32_t channel = 0;
  // The number must fill the whole field: "12a" stops before the end and empty text gives an
  // error, so both are refused.
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), channel);
  if (error != std::errc() || end != text.data() + text.size()) return;
  if (channel < tempMinChannel || channel > tempMaxChannel) return;
  m_Action(channel);
  HideNoArgument();
}

}  // namespace Tarn
