/*
 * Fills two search buttons with the price of a search and hands taps on through
 * clickButtonDelegate. Both look up the cost item and amount in Datatable by search ID. The
 * exploration button is filled by two separate paths: SetArea leads to SetSearchId for tag, price
 * text and icon, while SetData chooses the button sprite and tells the cost linker what to check
 * before a tap counts. The dungeon button also listens for changes of the dungeon tokens from its
 * first frame until it is destroyed.
 */
#include "explore/ExplorationButtonItem.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/types/SpecialItemID.h"
#include "data/world/AreaLookup.h"
#include "engine/SceneData.h"
#include "records/TarnUserData.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LookupBehaviours.h"
#include "ui/UITextSetter.h"

namespace Tarn {
namespace {

// What a search may cost.
Value CostSprites() {
  // Pairs of item ID and sprite name for costIcon's IntegerSpriteBehaviour. SetSearchId asks that
  // behaviour by the area's cost item ID, so a new kind of cost needs its pair here.
  List all;
  for (const auto& [id, name] : std::initializer_list<std::pair<int32_t, const char*>>{
           {SpecialItemID::Energy, "Icon_Energy"},
           {SpecialItemID::Gold, "Icon_Gold"},
           {SpecialItemID::Cash, "Icon_Cash"},
           {SpecialItemID::Ether, "Icon_Ether"},
           {SpecialItemID::Ethereum, "Icon_Ethereum"},
           {SpecialItemID::DungeonToken, "Icon_DungeonToken"}})
    all.push_back(List{id, name});
  return all;
}

}  // namespace

SCENE_DATA(ExplorationButtonItem,
           FIELDS(m_RootRectTransform, m_ButtonImage, m_GlobalButtonSpriteSet),
           IN(m_ButtonImage, costIcon, costText, m_ExplorationCost), UNDER(m_RootRectTransform, *),
           WITH(costIcon, IntegerSpriteBehaviour),
           SET(costIcon.IntegerSpriteBehaviour.integerSprites, CostSprites()),
           BIND(m_ButtonImage, OnClickButton),
           EXPLAINED_AS(m_ButtonImage, "Lays out new cards. What is left of the old ones is lost."),
           LABEL(m_ButtonImage, LOBBY_MAIN_SEARCH))
SCENE_DATA(ExplorationDungeonButtonItem, FIELDS(m_RootRectTransform), UNDER(m_RootRectTransform, *),
           HANDLERS(OnClickButton), IN(OnClickButton, m_ExplorationCost),
           SET(m_ExplorationCost.m_Image_Cost, nullptr),  // it would show other dungeons' tokens
           HEADING(m_ExplorationCost.m_Text_Cost, DailyDungeonToken),
           LABEL(OnClickButton, LOBBY_MAIN_SEARCH), PAYS(OnClickButton),
           EXPLAINED_AS(OnClickButton, "Lays out new cards. What is left of the old ones is lost."))

const char* UseOfSearch(int32_t idSearch) {
  return Datatable::GetAreaCostItemID(idSearch) == SpecialItemID::DungeonToken ? "Pays"
                                                                               : "Expected";
}

// The row must exist, as its ID is read at once. SizeToSprite comes last because it needs the
// sprite that SetSearchId has just put on the icon.
void ExplorationButtonItem::SetArea(Row<Datatable::Search_Area> area) {
  m_Area = area;
  SetSearchId(area->ID);
  costIcon->SizeToSprite();
}
void ExplorationButtonItem::SetSearchId(int32_t searchId) {
  m_ButtonImage->object()->SetTag(UseOfSearch(searchId));
  costText->SetText(Util::ConvertToPriceMark(Datatable::GetAreaCost(searchId)));
  costIcon->SetSprite(costIcon->object()->Get<IntegerSpriteBehaviour>()->GetSprite(
      Datatable::GetAreaCostItemID(searchId)));
}
void ExplorationButtonItem::SetData(int32_t idSearch) {
  m_ButtonImage->SetSprite(m_GlobalButtonSpriteSet->GetSprite(
      Datatable::IsHardArea(idSearch) ? SpriteType::GlobalButton_5 : SpriteType::GlobalButton_1));
  // SetSearchId does not touch the linker, so a new search needs this call too, or taps are
  // checked against the old price.
  m_ExplorationCost->SetEnoughCostType(Datatable::GetAreaCostItemID(idSearch),
                                       Datatable::GetAreaCost(idSearch));
}
void ExplorationButtonItem::OnClickButton() {
  if (m_ExplorationCost->IsCheckBuffEvent()) clickButtonDelegate();
}

void ExplorationDungeonButtonItem::SetData(int32_t idSearch) {
  m_ExplorationCost->SetCostTypeAndValue(Datatable::GetAreaCostItemID(idSearch),
                                         Datatable::GetAreaCost(idSearch));
  InitDungeonToken();
}
void ExplorationDungeonButtonItem::InitDungeonToken() {
  AccountDataStore::instance()->user->dungeonTokenCount();  // brings it up to date
}
void ExplorationDungeonButtonItem::UpdateData(PlayerDataFieldType, const std::string&) {
  // Registered for DungeonToken alone, so the type needs no check. A hidden button skips the
  // refresh; SetData does it regardless.
  if (object()->ActiveInScene()) InitDungeonToken();
}
void ExplorationDungeonButtonItem::OnFirstFrame() {
  // The store is given this object itself, so OnDestroyed has to withdraw it under the same field
  // type.
  PlayerDataStore::RegistCallback(PlayerDataFieldType::DungeonToken, this);
}
void ExplorationDungeonButtonItem::OnDestroyed() {
  PlayerDataStore::UnregistCallback(PlayerDataFieldType::DungeonToken, this);
}

}  // namespace Tarn
