#pragma once
#include <string>

#include "data/types/AppTypes.h"
#include "ui/PopupUI.h"

namespace Tarn {

// The base of popups in which the player chooses a name.
class NamePopup : public PopupUI {
  SCENE_CLASS(NamePopup, PopupUI)
 public:
  void Hide(const Args& values) override;

 protected:
  // Runs the action when the name may be used; otherwise the player is told why not.
  void CheckName(const std::string& name, TextLimitType type, Action<> success);

 private:
  bool m_IsProhibitedNickLoaded = false;
};

}  // namespace Tarn
