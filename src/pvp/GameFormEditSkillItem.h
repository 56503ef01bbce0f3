#pragma once
#include "data/Table.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

namespace Datatable {
struct ActiveSkill;
}

// A skill of the opponent. As high as its texts need.
class GameFormEditSkillItem : public Component {
  SCENE_CLASS(GameFormEditSkillItem, Component)
 public:
  // hardSkillLv: its level in hard areas, when they are told of, too.
  void SetData(Row<Datatable::ActiveSkill> activeSkill, int32_t skillLv, int32_t hardSkillLv = 0);
  Ref<SceneObject> rectTransformRef() const { return object(); }

 private:
  void CalcPaddingTop();
  void UpdatePosAndSize();

  Ref<QXRawImage> m_SkillIconImage;
  Ref<QXText> m_SkillNameText, m_SkillDescText;
  // Gaps above the texts, as they are designed.
  bool m_isCalcPaddingTop = false;
  float m_SkillNameTextPaddingTop = 0, m_SkillDescTextPaddingTop = 0;
};

}  // namespace Tarn
