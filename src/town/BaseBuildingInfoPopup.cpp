/*
 * Fills a popup with the picture, name and description of one building, chosen by the id that Show
 * gets as its first value. ShowPopup looks everything up in the data tables, and only the hall's
 * level comes from the account's store. The scroll area is sized last, from the finished text.
 */
#include "town/BaseBuildingInfoPopup.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "records/TarnHallData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(BaseBuildingInfoPopup,
           FIELDS(m_TitleText, m_BuildingImage, m_ScrollRect, m_BuildingSpriteSet),
           IN(m_ScrollRect.content, m_ContentText), HANDLERS(OnClickClose),
           LABEL(OnClickClose, COMMON_CLOSE))

void BaseBuildingInfoPopup::Show(const Args& values) {
  Super::Show(values);
  if (values.empty()) return;
  ShowPopup(values[0].As<int32_t>());
  CompleteShowAnimation();
}
void BaseBuildingInfoPopup::ShowPopup(int32_t idBaseBuilding) {
  // An unknown id leaves picture and texts untouched, and Show still completes its animation.
  if (!Datatable::dtBaseBuilding[idBaseBuilding])
    return LogWarning("idBaseBuilding is not contain key : " + std::to_string(idBaseBuilding));
  // Building 1 has sprite 91400 + 1 = 91401.
  constexpr int32_t kBeforeFirst = 91400;
  m_BuildingImage->SetSprite(
      m_BuildingSpriteSet->GetSprite(To<SpriteType>(kBeforeFirst + idBaseBuilding)));
  std::string title = Datatable::GetBuildingName(idBaseBuilding);
  if (idBaseBuilding == BUILDING::HALL)
    title += "(" +
             Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE,
                                  AccountDataStore::instance()->hall->level) +
             ")";
  m_TitleText->SetText(title);
  m_ContentText->SetText(Datatable::GetBuildingDesc(idBaseBuilding));
  // The height depends on the text just set, so the layout is brought up to date before it is
  // measured.
  UpdateCanvases();
  m_ScrollRect->SetOneContentHeight(m_ContentText->PreferredHeight());
}

}  // namespace Tarn
