/*
 * Drives the daily dungeon screens, from the choice of a dungeon type to entering one of its
 * areas. The home panel passes the chosen type to the areas panel, which derives from it the list
 * of areas, the pictures and the currency shown in the HUD. A click on an open area enters
 * directly if its search already exists; otherwise it either starts the search or leads to buying
 * tokens. Progress and token counts are read from Store() at each redraw, so UpdateUI and
 * UpdateTokens can be repeated whenever that data changes.
 */
#include "explore/DailyDungeonPanels.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/world/AreaLookup.h"
#include "data/world/QuestLookup.h"
#include "data/world/StageLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "explore/DailyDungeonTokenController.h"
#include "framework/SceneObjects.h"
#include "records/TarnUserData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "shell/AssetBundleManager.h"
#include "ui/HudManager.h"
#include "ui/Offer.h"
#include "ui/PanelManager.h"
#include "ui/UICheckBox.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The keys are the numeric values of DailyDungeonTypes, by which GetDailyDungeonTypeSprite picks
// the entry.
SCENE_DATA(DailyDungeonTypeImage, FIELD_AS(typeSprites, entries), WITH(self, QXImage),
           SET(typeSprites,
               {{1, "DailyDungeon_Ether"}, {2, "DailyDungeon_Ethereum"}, {3, "DailyDungeon_Gold"}}))
SCENE_DATA(DailyDungeonMenuButton, FIELDS(treasureImage, nameText, scheduleText, dailyDungeonType),
           WITH(self, DailyDungeonTypeImage), WITH(treasureImage, DailyDungeonTypeImage),
           BIND(self, OnClick))
SCENE_DATA(DailyDungeonHomePanel, FIELDS(dailyDungeonButtons),
           SET(dailyDungeonButtons[0].dailyDungeonType, DailyDungeonTypes::Ether),
           SET(dailyDungeonButtons[1].dailyDungeonType, DailyDungeonTypes::Ethereum),
           SET(dailyDungeonButtons[2].dailyDungeonType, DailyDungeonTypes::Gold),
           HUD(BackButton, DailyDungeonToken, Crystal),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::DailyDungeon))
SCENE_DATA(DailyDungeonTokenSlot, FIELDS(tokenImage))
SCENE_DATA(DailyDungeonAreaCell,
           FIELDS(nameText, profileBackgroundImage, profileRawImage, profileFrameImage,
                  explorationImage, costImage),
           IN(costImage, costText), WITH(profileBackgroundImage, QualitySpriteBehaviour),
           WITH(profileFrameImage, QualitySpriteBehaviour),
           WITH(self, CanvasGroup, QXGrayScaleGroup), BIND(self, OnClick),
           HEADING(costText, DailyDungeonToken))
SCENE_DATA(DailyDungeonAreasPanel,
           FIELDS(monsterImage, treasureImage, nameText, remainingTimeText, dailyDungeonTokenSlots,
                  restoreGobject, areasScrollRect, dailyDungeonAreaCellPrefab),
           IN(restoreGobject, priceText, restoreRemainingCountText, OnRestoreButtonClick),
           SET(dailyDungeonTokenSlots, 10),
           HUD(BackButton, DailyDungeonToken, Crystal, Ether, Ethereum, Gold),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::DailyDungeon),
           LABEL(OnRestoreButtonClick, COMMON_BUY), HEADING(priceText, "✦"),
           HEADING(remainingTimeText.m_Text_Time, "Today's tokens"))

static const DailyDungeonToken& Token() { return Store().user->dailyDungeonToken; }

// ----- DailyDungeonTypeImage -----

void DailyDungeonTypeImage::SetDailyDungeonType(DailyDungeonTypes type) {
  // Stored first, because the sprite lookup below reads the member.
  m_DailyDungeonType = type;
  auto image = object()->Get<QXImage>();
  image->SetSprite(GetDailyDungeonTypeSprite());
  image->SizeToSprite();
}
Ref<Sprite> DailyDungeonTypeImage::GetDailyDungeonTypeSprite() const {
  return Get(m_DailyDungeonType, "DailyDungeonType이 유효하지 않습니다.");
}

// ----- DailyDungeonMenuButton -----

void DailyDungeonMenuButton::OnFirstFrame() {
  // The type comes from the scene data, so pictures and name appear without a data row. The
  // schedule is only written by SetDailyDungeonData.
  object()->Get<DailyDungeonTypeImage>()->SetDailyDungeonType(dailyDungeonType);
  treasureImage->object()->Get<DailyDungeonTypeImage>()->SetDailyDungeonType(dailyDungeonType);
  nameText->SetText(GetDungeonName(dailyDungeonType));
}
std::string DailyDungeonMenuButton::GetDungeonName(DailyDungeonTypes type) {
  // Relies on the name texts following UITextEnum::DailyDungeon in the order of the types: type 2
  // takes the second text after it. Reordering either enum would show wrong names.
  return Datatable::GetUIText(ToInt(UITextEnum::DailyDungeon) + ToInt(type));
}
void DailyDungeonMenuButton::SetDailyDungeonData(Row<Datatable::DailyDungeonInfo> row) {
  // Must be set before GetScheduleString, which dereferences it.
  m_DailyDungeonData = row;
  object()->Get<DailyDungeonTypeImage>()->SetDailyDungeonType(dailyDungeonType);
  nameText->SetText(GetDungeonName(dailyDungeonType));
  scheduleText->SetText(GetScheduleString());
}
std::string DailyDungeonMenuButton::GetScheduleString() const {
  const auto& row = *m_DailyDungeonData;
  // Indexed by day of the week with Sunday as 0, the same numbering GetDayOfWeekString uses.
  const bool isOpen[] = {row.Sun, row.Mon, row.Tue, row.Wed, row.Thu, row.Fri, row.Sat};
  std::string all;
  // Lists the week from Monday and puts Sunday last: a dungeon open on Sunday, Monday and Thursday
  // reads Monday / Thursday / Sunday, in the texts of the data. With no open day the result is
  // empty.
  for (const int32_t day : {1, 2, 3, 4, 5, 6, 0}) {
    if (!isOpen[day]) continue;
    if (!all.empty()) all += " / ";
    all += GetDayOfWeekString(day);
  }
  return all;
}
std::string DailyDungeonMenuButton::GetDayOfWeekString(int32_t dayOfWeek) {
  // The seven day texts must stand in a row from Sunday, so that 3 gives Wednesday.
  return Datatable::GetUIText(ToInt(UITextEnum::Sun) + dayOfWeek);
}

// ----- DailyDungeonHomePanel -----

void DailyDungeonHomePanel::OnFirstFrame() {
  for (auto& button : dailyDungeonButtons)
    button->OnClickListeners.Add(this, &DailyDungeonHomePanel::OnDungeonButtonClick);
}
void DailyDungeonHomePanel::OnDungeonButtonClick(Ref<DailyDungeonMenuButton> button) {
  // The type is the panel's only argument; DailyDungeonAreasPanel::Show reads it at index 0.
  panelManager()->PushPanel(PanelType::DailyDungeonAreas, false, {button->DailyDungeonType()});
}

// ----- DailyDungeonTokenSlot, DailyDungeonAreaCell -----

void DailyDungeonTokenSlot::SetEmpty(bool isEmpty) {
  empty = isEmpty;
  // Only the token inside is hidden; the slot itself stays visible and is switched by
  // UpdateTokens.
  tokenImage->object()->SetActive(!isEmpty);
}

void DailyDungeonAreaCell::SetArea(Row<Datatable::Search_Area> row) {
  m_AreaData = row;
  // Remembered for OnClick, so a cell acts on the state it was drawn with until the next SetArea.
  m_Opened = Store().IsExistArea(row->ID);
  object()->Get<CanvasGroup>()->SetAlpha(m_Opened ? 1 : 0.7f);
  object()->Get<QXGrayScaleGroup>()->SetActive(!m_Opened);
  nameText->SetText(row->Name());
  // An area whose search already exists costs nothing to enter again, so its price is hidden.
  // OnDailyDungeonAreaCellClick applies the same condition.
  costImage->object()->SetActive(!Store().IsExistEps(row->ID));
  costImage->object()->SetTag(m_Opened ? "Pays" : "");
  costText->SetText(Util::ConvertToPriceMark(row->SearchCostItemVal));
  SetOffer(*costText, row->Name(),
           Datatable::GetUIText(UITextEnum::DailyDungeonToken) + " " + costText->text());
  // Comes last because GetStage can throw when an area has no stage; name, price and locked look
  // are set by then.
  Guard("DailyDungeonAreaCell.SetArea", [this] { ShowProfile(); });
}
void DailyDungeonAreaCell::ShowProfile() {
  // The area's first stage, index 0, supplies the grade for background and frame as well as the
  // face and the caption.
  const auto quality = Util::GetQualityByGrade(GetStage(m_AreaData->ID, 0)->Grade);
  for (auto& image : {profileBackgroundImage, profileFrameImage})
    image->SetSprite(image->object()->Get<QualitySpriteBehaviour>()->GetSprite(quality));
  Util::SetFaceSprite(*profileRawImage, GetTargetMonsterProfileImageSprite(m_AreaData->ID, 0));
  SetCaption(*profileRawImage, DatatableExtensions::EnemyName(GetStage(m_AreaData->ID, 0)));
}
// Throws for an area without a stage group and for an index outside it, so callers get a row
// lookup only for a listed stage.
Row<Datatable::StageData> DailyDungeonAreaCell::GetStage(int32_t areaId, int32_t index) {
  const auto& groups = *Datatable::mainQuestStageIDGroup;
  const auto found = groups.find(areaId);
  if (found == groups.end() || index < 0 || index >= static_cast<int32_t>(found->second.size()))
    throw std::runtime_error("Index가 유효하지 않습니다.");
  return Datatable::dtStageData[found->second[static_cast<size_t>(index)].idStage];
}
Ref<Sprite> DailyDungeonAreaCell::GetTargetMonsterProfileImageSprite(int32_t areaId,
                                                                     int32_t index) {
  return AssetBundleManager::GetFaceSprite(
      DatatableExtensions::EnemyFaceImage(GetStage(areaId, index)));
}
void DailyDungeonAreaCell::OnClick() {
  // A locked cell still takes clicks, but answers with the name of the area that unlocks it.
  if (m_Opened) return OnCellClick(this);
  AccountHooks::ShowMessage(
      Datatable::GetUIText(UITextEnum::LOBBY_MAIN_AREA_DISABLE_MODE,
                           Datatable::GetAreaName(m_AreaData->SearchIDForUnlock)));
}

// ----- DailyDungeonAreasPanel -----

void DailyDungeonAreasPanel::Show(const Args& values) {
  // The order matters: the type selects the areas, UpdateUI draws them, and OpenNextArea goes
  // through the same list.
  DailyDungeonType = values.at(0).As<DailyDungeonTypes>();
  SearchAreas = FindSearchAreas();
  UpdateUI();
  OpenNextArea();
  CompleteShowAnimation();
}

// One completed main quest among the area's stages is enough. An area without a stage group counts
// as not rewarded.
static bool IsTargetRewarded(int32_t idSearch) {
  const auto& groups = *Datatable::mainQuestStageIDGroup;
  const auto found = groups.find(idSearch);
  return found != groups.end() && std::ranges::any_of(found->second, [](const auto& stage) {
           return Store().IsCompletedQuest(true, stage.idMainQuest);
         });
}
// The reward of an area's target opens the next area. The server may have refused that then.
void DailyDungeonAreasPanel::OpenNextArea() {
  // Asks for each area that is still locked although the one before it is done. Success redraws
  // the panel, which then shows the area as open.
  for (const auto& area : SearchAreas)
    if (!Store().IsExistArea(area->ID) && IsTargetRewarded(area->SearchIDForUnlock))
      TarnHandler::doOpenArea(area->ID)->SetSuccessAction(
          {this, &DailyDungeonAreasPanel::UpdateUI});
}
void DailyDungeonAreasPanel::OnFrame() {
  const int64_t nextDay = Util::GetNextDayServerTime();
  // The exchange stores the new value and returns the old one, so the rest runs when the server's
  // next day changes and not on every frame.
  if (std::exchange(m_NextDay, nextDay) == nextDay) return;
  remainingTimeText->SetServerEndTime(nextDay);
  UpdateTokens();  // each day has new ones
}

std::vector<Row<Datatable::Search_Area>> DailyDungeonAreasPanel::FindSearchAreas() const {
  std::vector<Row<Datatable::Search_Area>> areas;
  // Keeps the order of the table. Cells and scroll position both depend on it, as they use the
  // index in this list.
  for (const auto& [id, row] : Datatable::dtSearch_Area)
    if (row->DailyDungeonType == DailyDungeonType) areas.push_back(row);
  return areas;
}

void DailyDungeonAreasPanel::UpdateUI() {
  // Without a HUD the panel still draws its own contents.
  if (auto hud = HudManager::inst()) {
    if (auto badge = hud->GetHudObject(HudType::BackButton)->Get<NotificationBadgeBehaviour>())
      badge->ActivateBadge(false);
    // Of the three currencies only the one that belongs to this dungeon type stays visible.
    hud->GetHudObject(HudType::Ether)->SetActive(DailyDungeonType == DailyDungeonTypes::Ether);
    hud->GetHudObject(HudType::Ethereum)
        ->SetActive(DailyDungeonType == DailyDungeonTypes::Ethereum);
    hud->GetHudObject(HudType::Gold)->SetActive(DailyDungeonType == DailyDungeonTypes::Gold);
  }
  monsterImage->SetDailyDungeonType(DailyDungeonType);
  treasureImage->SetDailyDungeonType(DailyDungeonType);
  nameText->SetText(DailyDungeonMenuButton::GetDungeonName(DailyDungeonType));
  remainingTimeText->SetTextFormat(Datatable::GetUIText(UITextEnum::COMMON_FORMAT_TIME_LEFT_0));
  UpdateTokens();
  // Cleared first, since the loop fills the list from the start at each redraw.
  areasScrollRect->Clear();
  for (const auto& area : SearchAreas) {
    auto cell = areasScrollRect->GetReuseItem(dailyDungeonAreaCellPrefab);
    cell->SetArea(area);
    // Assigned and not added, so a cell that is used again doesn't call the panel twice.
    cell->OnCellClick = {this, &DailyDungeonAreasPanel::OnDailyDungeonAreaCellClick};
  }
  if (!SearchAreas.empty()) areasScrollRect->SetContentOffset(FindLastOpenedSearchAreaIndex());
}

void DailyDungeonAreasPanel::UpdateTokens() {
  const int32_t count = Store().user->dailyDungeonTokenCount(),
                all = Datatable::settingData->DailyDungeonInitToken;
  // Empty slots come first. With 3 initial tokens and 1 left, slots 0 and 1 are empty and slot 2
  // is filled; slots from 3 on are hidden. If the player has more than the initial number, all the
  // visible ones are filled.
  for (size_t i = 0; i < dailyDungeonTokenSlots.size(); ++i) {
    const auto n = static_cast<int32_t>(i);
    dailyDungeonTokenSlots[i]->object()->SetActive(n < all);
    dailyDungeonTokenSlots[i]->SetEmpty(count + n < all);
  }
  const int32_t purchases = Token().GetRemainingPurchasesCount();
  // Restoring is offered only when the tokens don't cover one entry and purchases remain. With a
  // cost of 1 that means none left.
  const bool isRestore = count < Token().GetCostValue() && purchases > 0;
  restoreGobject->SetActive(isRestore);
  if (!isRestore) return;
  priceText->SetText(Util::ConvertToPriceMark(Token().GetTokenPrice()));
  restoreRemainingCountText->SetText(
      Datatable::GetUIText(UITextEnum::DailyDungeonRestoreRemainingCount, purchases));
}

int32_t DailyDungeonAreasPanel::FindLastOpenedSearchAreaIndex() const {
  int32_t last = 0;
  for (size_t i = 0; i < SearchAreas.size(); ++i)
    if (Store().IsExistArea(SearchAreas[i]->ID)) last = static_cast<int32_t>(i);
  // Starts the list three cells before the last open area, so the ones leading up to it are seen
  // too: index 5 gives 2, while 0 to 2 give 0.
  return last > 2 ? last - 3 : 0;
}

void DailyDungeonAreasPanel::OnDailyDungeonAreaCellClick(Ref<DailyDungeonAreaCell> cell) {
  const int32_t id = cell->AreaData()->ID;
  // Shared by the direct way in and the one after a search. It captures the id and not the cell,
  // because a redraw may give the cell another area before the answer comes.
  const Action<> enter(this, [this, id] {
    panelManager()->PushPanel(PanelType::DailyDungeonExploration, false, {id});
  });
  // Checked before the tokens, so a search that has begun can be entered again even with none
  // left.
  if (Store().IsExistEps(id)) return enter();
  // Too few tokens turn the click into a purchase, and the search is not started by this click.
  if (Store().user->dailyDungeonTokenCount() < Token().GetCostValue()) return Purchase();
  // Entering waits for the answer, and its three flags are not looked at.
  Store().DoSearchArea(id, false, Bound(this, [enter](bool, bool, bool) { enter(); }));
}
void DailyDungeonAreasPanel::OnRestoreButtonClick() {
  // UpdateTokens hides the button while the tokens suffice, so getting here with enough of them is
  // treated as an error.
  if (Store().user->dailyDungeonTokenCount() >= Token().GetCostValue())
    throw std::runtime_error("아직 토큰이 남아있습니다.");
  Purchase();
}
// Both the restore button and a click on an area without enough tokens end up here, so they share
// one response handler.
void DailyDungeonAreasPanel::Purchase() {
  DailyDungeonTokenController{{this, &DailyDungeonAreasPanel::OnDailyDungeonTokenPurchaseResponse}}
      .Purchase();
}

}  // namespace Tarn
