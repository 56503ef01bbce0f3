#pragma once
#include <string>
#include <vector>

#include "data/types/BattleTypes.h"
#include "data/types/UITextEnum.h"
#include "engine/Camera.h"
#include "engine/Text.h"
#include "framework/Names.h"

namespace Engine {
class Animator;
}

namespace Tarn {

class CharacterBase;

// A text that rises from a place on the battlefield: damage, healing, buffs, messages.
class UIDamageText : public Component {
  SCENE_CLASS(UIDamageText, Component)
 public:
  Ref<CharacterBase> unit;  // whom it is about

  void SetNumber(DamageFontType fontType, DamageFontColorType colorType, int64_t number);
  void SetText(BuffTextColorType colorType, const std::string& text);
  void AppendText(BuffTextColorType colorType, const std::string& text);  // as a line of its own
  void SetText(UITextEnum textEnum);

  // Follows a point that one camera sees, on the canvas that the other one sees.
  void SetWorldPos(const Ref<Camera>& worldCamera, const Ref<Camera>& uiCamera, Vector3 pos);
  bool UpdatePos();  // false when it is over
  Vector3 worldPosition() const { return worldPos; }

 private:
  Ref<Animator> m_Animator;
  Ref<Text> m_Text;
  std::vector<Ref<Font>> m_Fonts;  // by DamageFontType
  std::vector<Color> m_Colors;     // by DamageFontColorType; texts of buffs have the first two
  int32_t colorTypeIndex = 0;
  Ref<Camera> m_WorldCamera, m_UICamera;
  Vector3 worldPos{0};
};

}  // namespace Tarn
