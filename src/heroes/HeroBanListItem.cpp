/*
 * Shows a banned hero's face and name, or an empty place, and opens the ban tooltip for the kept
 * id when pressed.
 */
#include "heroes/HeroBanListItem.h"

#include "data/character/CharacterLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "shell/AssetBundleManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXButton.h"
#include "ui/TooltipManager.h"

namespace Tarn {

SCENE_DATA(HeroBanListItem, FIELDS(m_EmptyObject, m_FillObject), IN(m_FillObject, m_FaceImage),
           HANDLERS(OnClickItem), UNDER(OnClickItem, *),
           EXPLAINED_AS(OnClickItem, "Can't fight in the duels of this season."))

void HeroBanListItem::SetData(int32_t idHero) {
  m_idHero = idHero;
  m_EmptyObject->SetActive(idHero == 0);
  m_FillObject->SetActive(idHero != 0);
  // Without a hero the button doesn't react, so OnClickItem isn't asked for a tooltip about id 0.
  object()->GetInChildren<QXButton>()->SetInteractable(idHero != 0);
  // An old face may stay in m_FaceImage, as it is hidden along with m_FillObject.
  if (idHero == 0) return;
  m_FaceImage->SetSprite(AssetBundleManager::GetFaceSprite(Datatable::GetHeroFaceImage(idHero)));
  SetCaption(*m_FaceImage, Datatable::GetHeroName(idHero));
}

void HeroBanListItem::OnClickItem() {
  TooltipManager::Inst()->ShowTooltip(TooltipType::HeroBan, object(), m_idHero);
}

}  // namespace Tarn
