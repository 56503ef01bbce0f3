#pragma once
#include "engine/Selectable.h"
#include "engine/Text.h"

namespace Engine {

// The keyboard that the device shows while a field is edited.
struct TouchKeyboard {
  enum class Status : int32_t { Visible, Done, Canceled, LostFocus };
  Status status = Status::Visible;
  std::string text;
  static Rect Area() { return {}; }  // the part of the screen that it covers
};

class InputField : public Selectable, public ClickHandler {
  SCENE_CLASS(InputField, Selectable)
 public:
  void OnDisabled() override;
  void OnLateFrame() override;
  void OnPointerClick(TouchEvent& e) override { Focus(); }

  const std::string& text() const { return text_; }
  void SetText(std::string text);                    // cut to the limit, not filtered
  int32_t characterLimit() const { return limit_; }  // UTF-16 units; 0 means no limit
  void SetCharacterLimit(int32_t limit);
  bool focused() const { return keyboard_ != nullptr; }
  void Focus();  // opens the keyboard
  // None while the field isn't edited.
  const std::shared_ptr<TouchKeyboard>& keyboard() const { return keyboard_; }

  // ----- the player's hand -----
  void Type(std::string_view text);  // appends, character by character
  void Erase();                      // the whole text
  void CloseKeyboard(TouchKeyboard::Status how = TouchKeyboard::Status::Done);
  // All at once: types this in place of the old text and closes the keyboard.
  void Enter(std::string_view text);

  // Asked for every typed UTF-16 unit, with the text so far and the place; it answers the unit to
  // take, or 0 for none.
  Func<char16_t, const std::string&, int32_t, char16_t> filter;
  // The keyboard was closed; with the text. Raised after the late calls' turn of that frame.
  WidgetEvent<std::string> ended;

 private:
  void Take(std::string text);
  std::string text_;
  int32_t limit_ = 0;
  std::shared_ptr<TouchKeyboard> keyboard_;
  Ref<Text> label_;
};

}  // namespace Engine
