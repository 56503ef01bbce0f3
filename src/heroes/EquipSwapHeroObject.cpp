/*
 * Titles the frame by nesting two texts: the one at 101100 plus the tab's number fills
 * HERO_SELECTION, so tab 2 uses 101102.
 */
#include "heroes/EquipSwapHeroObject.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(EquipSwapHeroObject, FIELDS(m_TitleText), HANDLERS(OnClickCloseButton),
           LABEL(OnClickCloseButton, COMMON_CLOSE))

void EquipSwapHeroObject::SetTitle(HeroListRoleTabType role) {
  m_TitleText->SetText(
      Datatable::GetUIText(UITextEnum::HERO_SELECTION, Datatable::GetUIText(101100 + ToInt(role))));
}

}  // namespace Tarn
