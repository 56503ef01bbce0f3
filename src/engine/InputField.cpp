#include "engine/InputField.h"

#include <utf8proc.h>

#include <array>
#include <utility>

#include "engine/SceneData.h"
namespace Engine {

SCENE_DATA(InputField, FIELD_AS(label, label_), FIELD_AS(text, text_),
           FIELD_AS(characterLimit, limit_), FIELD_AS(ended, ended.bindings))

void InputField::OnDisabled() {
  Selectable::OnDisabled();
  keyboard_ = nullptr;  // nothing was finished, so nobody is told
}

void InputField::OnLateFrame() {
  if (!keyboard_ || keyboard_->status == TouchKeyboard::Status::Visible) return;
  keyboard_ = nullptr;
  ended.Raise(this, text_);
}

void InputField::Take(std::string text) {
  text_ = std::move(text);
  if (keyboard_) keyboard_->text = text_;
  if (label_) label_->SetText(text_);
}

namespace {

// The first character, in UTF-8 and as UTF-16 units; the second one is 0 for most.
struct Typed {
  std::string_view bytes;
  std::array<char16_t, 2> units;
};
Typed First(std::string_view text) {
  utf8proc_int32_t c;
  auto n = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()),
                            static_cast<utf8proc_ssize_t>(text.size()), &c);
  if (n <= 0) return {text.substr(0, 1), {}};
  auto bytes = text.substr(0, static_cast<size_t>(n));
  if (c <= 0xffff) return {bytes, {static_cast<char16_t>(c), 0}};
  c -= 0x10000;
  return {bytes,
          {static_cast<char16_t>(0xd800 + (c >> 10)), static_cast<char16_t>(0xdc00 + (c & 0x3ff))}};
}

std::string Utf8Of(char16_t unit) {
  utf8proc_uint8_t bytes[4];
  auto n = utf8proc_encode_char(unit, bytes);
  return {reinterpret_cast<char*>(bytes), static_cast<size_t>(n)};
}

}  // namespace

void InputField::SetCharacterLimit(int32_t limit) {
  limit_ = limit;
  SetText(text_);
}

void InputField::SetText(std::string text) {
  if (limit_ > 0 && Utf16Length(text) > limit_) {
    size_t end = 0;
    for (int32_t used = 0; end < text.size();) {
      Typed next = First(std::string_view(text).substr(end));
      used += next.units[1] ? 2 : 1;
      if (used > limit_) break;
      end += next.bytes.size();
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
  while (!text.empty()) {
    Typed next = First(text);
    text.remove_prefix(next.bytes.size());
    if (!next.units[0]) continue;
    std::string taken(next.bytes);
    if (filter) {
      int32_t at = Utf16Length(text_);
      char16_t answer = filter(text_, at, next.units[0]);
      if (!answer || (next.units[1] && !filter(text_, at, next.units[1]))) continue;
      if (!next.units[1] && answer != next.units[0]) taken = Utf8Of(answer);
    }
    if (limit_ > 0 && Utf16Length(text_) + Utf16Length(taken) > limit_) return;
    Take(text_ + taken);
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
  Erase();
  Type(text);
  CloseKeyboard();
}

}  // namespace Engine
