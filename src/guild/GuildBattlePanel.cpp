/*
 * Hosts the three pages of the guild's battle tower and opens its ranking, log and info tooltip. A
 * wanted tab, whether from Show or from a touch, passes through OpenTab, which may replace it, and
 * UpdateTab then switches the matching page on and the others off. Hide saves the selected tab as
 * a GuildBattleTabType, the type that Show reads from its first argument.
 */
#include "guild/GuildBattlePanel.h"

#include <algorithm>

#include "engine/SceneData.h"
#include "guild/GuildBattleSubPageFormation.h"
#include "guild/GuildBattleSubPageJoinEdit.h"
#include "guild/GuildBattleSubPageUpgrade.h"
#include "guild/GuildBuildingTitle.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(
    GuildBattlePanel,
    FIELDS(m_InfoRectTransform, m_BetaSeasonObject, m_TabButtonGroup, m_FormationTabBtn, m_Objects,
           m_GuildRankingPopupPrefab, m_GuildBattleLogPopupPrefab),
    TABS(m_TabButtonGroup, COMMON_UPGRADE, BATTLE_TOWER_TAB_DEFENSE, BATTLE_TOWER_TARGET_GUILD),
    ON(m_FormationTabBtn, m_TabButtonGroup.m_TabItems[1]), SET(m_Objects, 3), OFF(m_Objects),
    WITH(m_Objects[0], GuildBattleSubPageUpgrade), WITH(m_Objects[1], GuildBattleSubPageFormation),
    WITH(m_Objects[2], GuildBattleSubPageJoinEdit), BIND(m_InfoRectTransform, OnClickBtnInfo),
    HANDLERS(OnClickBtnGuildRaking, OnClickBtnHistory), HUD(BackButton, GuildCoin, GuildResource),
    LABEL(m_InfoRectTransform, BASE_NAVIGATION_BUTTON_TYPE_INFO),
    LABEL(OnClickBtnGuildRaking, COMMON_RANKING),
    LABEL(OnClickBtnHistory, BATTLE_TOWER_LOG_POPUP_TITLE), LABEL(m_BetaSeasonObject, COMMON_BETA))

constexpr auto kTower = GUILD_BUILDING::BATTLE_TOWER;

static bool IsSettling() { return Datatable::GetGBCalculateSeasonID() > 0; }
// The defence stays closed while the results of a season are worked out.
static int32_t OpenTab(int32_t tab) {
  // While a season is settled, Organize turns into Upgrade. Other tabs pass unchanged, except that
  // -1, for no tab at all, becomes 0.
  const bool isClosed = IsSettling() && tab == GuildBattleTabType::Organize;
  return isClosed ? ToInt(GuildBattleTabType::Upgrade) : std::max(tab, 0);
}

void GuildBattlePanel::OnCreated() {
  Super::OnCreated();
  // This check answers a touch on the defence tab and can tell the player why it is closed.
  // OpenTab covers the tabs that Show asks for, where no button is touched.
  m_FormationTabBtn->isCheckRunEnableFunc.Add({this, &GuildBattlePanel::OnCheckButtonRunEnable});
}
// The pages load when they are shown, so none may be before its tab is chosen.
void GuildBattlePanel::OnEnabled() {
  for (const auto& page : m_Objects) page->SetActive(false);
}

void GuildBattlePanel::Show(const Args& values) {
  const int32_t tab = values.empty() ? -1 : ToInt(values[0].As<GuildBattleTabType>());
  // A negative selection means the tab group isn't set up yet. InitTab then registers the handler
  // and touches the tab, which leads to UpdateTab through OnClickTabButton; later openings call
  // UpdateTab directly.
  if (m_TabButtonGroup->SelectedIndex() < 0)
    InitTab(tab);
  else
    UpdateTab(tab);
  ShowGuildBuildingTitle(kTower);
  m_BetaSeasonObject->SetActive(Datatable::isGBBetaSeason());
  CompleteShowAnimation();
}
void GuildBattlePanel::Hide(const Args&) {
  SavePanelData({To<GuildBattleTabType>(m_TabButtonGroup->SelectedIndex())});
  CompleteHideAnimation();
}

void GuildBattlePanel::InitTab(int32_t tab) {
  m_TabButtonGroup->Init({this, &GuildBattlePanel::OnClickTabButton})
      ->OnTouchTabButton(OpenTab(tab));
}
void GuildBattlePanel::UpdateTab(int32_t tab) {
  // Without a wanted tab the selected one is kept, but it is checked again, as settling may have
  // begun since the panel was last shown.
  const int32_t index = OpenTab(tab < 0 ? m_TabButtonGroup->SelectedIndex() : tab);
  // The index can differ from the tab that was asked for, so the tab group is set to it as well
  // and matches the page.
  m_TabButtonGroup->SelectTab(index);
  for (int32_t i = 0; const auto& page : m_Objects) page->SetActive(i++ == index);
}
bool GuildBattlePanel::OnCheckButtonRunEnable() {
  if (!IsSettling()) return true;
  SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::BATTLE_TOWER_CALCULATE_TIME);
  return false;
}

void GuildBattlePanel::OnClickBtnGuildRaking() {
  GlobalPopupManager::Inst()->ShowPopup(m_GuildRankingPopupPrefab);
}
void GuildBattlePanel::OnClickBtnHistory() {
  // The log popup waits for this answer because its first page reads the store as soon as it is
  // shown. If the request fails, the popup isn't opened.
  TarnHandler::doGetGuildBattleLog()->SetSuccessAction(
      Bound(this, [this] { GlobalPopupManager::Inst()->ShowPopup(m_GuildBattleLogPopupPrefab); }));
}
void GuildBattlePanel::OnClickBtnInfo() {
  TooltipManager::Inst()->ShowTooltip(TooltipType::GuildBuilding, m_InfoRectTransform,
                                      ToInt(kTower));
}

}  // namespace Tarn
