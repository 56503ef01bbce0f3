/*
 * Keeps a field's text together with the keyboard that edits it. SetText, Type and Erase all end
 * in Take, so field, keyboard and label hold the same text. Closing just sets a status; the next
 * OnLateFrame notices it, drops the keyboard and raises ended.
 */
#include "engine/InputField.h"

#include <utility>

#include "engine/SceneData.h"
#include "engine/Utf8.h"

namespace Engine {

SCENE_DATA(InputField, FIELD_AS(label, label_), FIELD_AS(text, text_),
           FIELD_AS(characterLimit, limit_), FIELD_AS(ended, ended.bindings))

void InputField::OnDisabled() {
  Selectable::OnDisabled();
  keyboard_ = nullptr;  // nothing was finished, so nobody is told
}

void InputField::OnLateFrame() {
  if (!keyboard_ || keyboard_->status == TouchKeyboard::Status::Visible) return;
  // Dropped before the event, so a listener finds the field unfocused and can call Focus again.
  keyboard_ = nullptr;
  ended.Raise(this, text_);
}

void InputField::Take(std::string text) {
  text_ = std::move(text);
  if (keyboard_) keyboard_->text = text_;
  if (label_) label_->SetText(text_);
}

void InputField::SetCharacterLimit(int32_t limit) {
  limit_ = limit;
  SetText(text_);
}

void InputField::SetText(std::string text) {
  if (limit_ > 0 && Utf16Length(text) > limit_) {
    size_t end = 0;
    // Cuts between code points, so no pair is split. With a limit of 2, "a😀b" counts 1, then 3,
    // and stops with end behind the a.
    for (int32_t used = 0; end < text.size();) {
      size_t next = end;
      used += NextCodePoint(text, next) > 0xffff ? 2 : 1;
      if (used > limit_) break;
      end = next;
    }
    text.resize(end);
  }
  Take(std::move(text));
}

void InputField::Focus() {
  if (!CanBeUsed() || keyboard_) return;
  keyboard_ = std::make_shared<TouchKeyboard>();
  keyboard_->text = text_;
}

void InputField::Type(std::string_view text) {
  Focus();
  if (!keyboard_) return;
  for (size_t i = 0; i < text.size();) {
    char32_t typed = NextCodePoint(text, i);
    if (filter) {
      // It sees UTF-16 units, and may change those that are a character by themselves.
      const int32_t at = Utf16Length(text_);
      const bool isPair = typed > 0xffff;
      const uint32_t high = typed - 0x10000;
      // U+1F600 makes high 0xf600 and so the units 0xd83d and 0xde00. If the filter refuses
      // either, the whole character is dropped.
      const auto first = static_cast<char16_t>(isPair ? 0xd800 + (high >> 10) : typed);
      const char16_t answer = filter(text_, at, first);
      if (!answer || (isPair && !filter(text_, at, static_cast<char16_t>(0xdc00 + (high & 0x3ff)))))
        continue;
      if (!isPair) typed = answer;
    }
    std::string longer = text_;
    AppendCodePoint(longer, typed);
    // Ends the typing: a shorter character behind one that doesn't fit isn't tried.
    if (limit_ > 0 && Utf16Length(longer) > limit_) return;
    Take(std::move(longer));
  }
}
void InputField::Erase() {
  if (keyboard_) Take({});
}
void InputField::CloseKeyboard(TouchKeyboard::Status how) {
  if (keyboard_) keyboard_->status = how;
}
void InputField::Enter(std::string_view text) {
  Focus();
  // Needs the keyboard that Focus opened; without one it leaves the old text.
  Erase();
  Type(text);
  CloseKeyboard();
}

}  // namespace Engine
