#include "ui/UITextSetter.h"

#include "data/Datatable.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "ui/QXText.h"

namespace Tarn {

SCENE_DATA(UITextSetter, FIELDS(textEnum, textParams))

std::string Translate(const std::string& word) {
  const std::string translation = Datatable::GetML("Word." + word);
  return translation.empty() ? word : translation;
}

std::string UITextSetter::Get() const {
  return textEnum == UITextEnum::NONE
             ? textParams.at(0)
             : ZU::Util::StringFormatList(Datatable::GetUIText(textEnum),
                                          {textParams.begin(), textParams.end()});
}

void UITextSetter::OnEnabled() {
  if (!isInit) StartRoutine(SetText());
}
Routine UITextSetter::SetText() {
  while (!Datatable::isLoaded()) co_await NextFrame();
  isInit = true;
  if (auto text = object()->Get<Text>())
    text->SetText(textEnum == UITextEnum::NONE ? Translate(Get()) : Get());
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
  s.Set(tabs.c_str(), titles.size());
  for (size_t i = 0; auto& title : titles)
    Label(s, tabs + "[" + std::to_string(i++) + "].m_TitleText", title);
}

}  // namespace Tarn
