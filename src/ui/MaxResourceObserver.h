#pragma once
#include <optional>
#include <vector>

#include "engine/Binding.h"
#include "engine/Component.h"
#include "engine/Selectable.h"
#include "framework/Names.h"
#include "ui/CheckType.h"

namespace Tarn {

struct CheckedItem {
  int32_t idItem = 0, count = 0;
};
// Screens say what a click brings through one of these.
struct INeedCheckItem {
  virtual ~INeedCheckItem() = default;
  virtual std::optional<CheckedItem> OnNeedCheckItem() = 0;  // none: nothing needs checking
};
struct INeedCheckItems {
  virtual ~INeedCheckItems() = default;
  virtual std::vector<CheckedItem> OnNeedCheckItems() = 0;
};

// On a button that hands out items: the click waits until the player has confirmed that some of
// them are full. It asks the nearest component upward that implements one of the interfaces.
//   WITH(OnClickReceive, MaxResourceObserver)
class MaxResourceObserver : public Component {
  SCENE_CLASS(MaxResourceObserver, Component)
 public:
  // Decides about the clicks of what plays by itself, not about the player's: true stops the click.
  inline static Func<bool, bool /*isAllow*/, int32_t /*idItem*/> onInvokeAction;

  void OnCreated() override;
  void OnClickButton();

 private:
  bool IsOverItem(const CheckedItem& item) const;
  // Tells of the first one, then of the others; the click runs after the last.
  void ShowPopup(std::vector<int32_t> idItems);
  void ShowCheckPopup(int32_t idItem, std::vector<int32_t> others);

  std::vector<CheckType> m_CheckType;  // looked at when the screen has nothing that is full
  bool m_IsAllow = true;               // otherwise a full item blocks the click

  Ref<Button> m_Button;
  decltype(Button::clicked) m_ButtonClickedEvent;
};

}  // namespace Tarn
