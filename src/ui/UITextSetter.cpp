/*
 * Fills text objects from a text id or from plain English words, in the player's language. A
 * setter waits in a routine until the tables are loaded and then writes its text once, while a
 * heading only answers Get. The helpers at the end run while a scene is described: they add these
 * components to a place and store the id or the words in their fields.
 */
#include "ui/UITextSetter.h"

#include <cctype>

#include "data/Datatable.h"
#include "data/Texts.h"
#include "data/types/EnumNames.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "ui/QXText.h"

namespace Tarn {

SCENE_DATA(UITextSetter, FIELDS(textEnum, textParams))

std::string Translate(const std::string& word) {
  // An empty result counts as "no translation", and the English word itself is returned.
  const std::string translation = Datatable::GetML("Word." + word);
  return translation.empty() ? word : translation;
}

// The last word of its id: "Worldmap".
static std::string WordOf(UITextEnum id) {
  std::string word = EnumName(id);
  // For COMMON_SALE this leaves "SALE", which the loop turns into "Sale". Without an underscore,
  // npos + 1 wraps to 0 and nothing is erased.
  word.erase(0, word.rfind('_') + 1);
  for (size_t i = 1; i < word.size(); ++i)
    word[i] = static_cast<char>(std::tolower(static_cast<unsigned char>(word[i])));
  return word;
}

std::string UITextSetter::Get() const {
  if (textEnum == UITextEnum::NONE) return textParams.empty() ? "" : textParams.front();
  const std::string text = Datatable::GetUIText(textEnum);
  // Nobody could press a button without any.
  if (text.empty()) return WordOf(textEnum);
  return ZU::Util::StringFormatList(text, {textParams.begin(), textParams.end()});
}

void UITextSetter::OnEnabled() {
  if (!isInit) StartRoutine(SetText());
}
Routine UITextSetter::SetText() {
  const auto show = [this] {
    if (auto text = object()->Get<Text>())
      text->SetText(textEnum == UITextEnum::NONE ? Translate(Get()) : Get());
  };
  // Plain words need no server.
  if (!Datatable::isLoaded() && textEnum == UITextEnum::NONE) show();
  while (!Datatable::isLoaded()) co_await NextFrame();
  // Set only after loading, so enabling the object again earlier starts another wait, and enabling
  // it later leaves the text as it is.
  isInit = true;
  show();
}

SCENE_DATA(UIHeading, FIELDS(textEnum, text))

std::string UIHeading::Get() const {
  return text.empty() ? Datatable::GetUIText(textEnum) : Translate(text);
}

void Label(SceneFields& s, const std::string& place, const Value& text) {
  s.Classes(SceneOp::With, place.c_str(), {&SceneClassOf<QXText>, &SceneClassOf<UITextSetter>});
  if (!text.isText()) return s.Set((place + ".UITextSetter.textEnum").c_str(), text);
  s.Set((place + ".QXText.text").c_str(), text);  // until the language files are loaded
  s.Set((place + ".UITextSetter.textParams").c_str(), List{text});
}
void Heading(SceneFields& s, const std::string& place, const Value& text) {
  s.Classes(SceneOp::With, place.c_str(), {&SceneClassOf<UIHeading>});
  s.Set((place + (text.isText() ? ".UIHeading.text" : ".UIHeading.textEnum")).c_str(), text);
}
void LabelTabs(SceneFields& s, const std::string& group, std::initializer_list<Value> titles) {
  const std::string tabs = group + ".m_TabItems";
  // The count goes in before the loop addresses the tabs by index.
  s.Set(tabs.c_str(), titles.size());
  for (size_t i = 0; auto& title : titles)
    Label(s, tabs + "[" + std::to_string(i++) + "].m_TitleText", title);
}

}  // namespace Tarn
