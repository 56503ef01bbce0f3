/*
 * Shows the guild's battle history in three tabs: attacks, defences and perfect wins. The popup
 * itself just switches page objects on and off, and a page fills its list from the account store
 * when it becomes enabled. The records must therefore be in the store before their page is
 * switched on, which is why OnClickTabButton holds the perfect wins page back until its request
 * has succeeded.
 */
#include "guild/GuildBattleLogPopup.h"

#include "account/AccountDataStore.h"
#include "data/types/UITextEnum.h"
#include "engine/SceneData.h"
#include "guild/GuildPageTypes.h"
#include "guild/ShowLongList.h"
#include "records/GuildBattleLogData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// One component serves two tabs: the popup's scene data puts it on page 0 with m_isAttack set to
// true and on page 1 with the default, false.
SCENE_DATA(GuildLogSubPageBattleLog,
           FIELDS(m_EmptyObject, m_ScrollRect, m_GuildBattleLogListItemPrefab, m_isAttack),
           LABEL(m_EmptyObject, BATTLE_TOWER_LOG_NO_LOG))
SCENE_DATA(GuildLogSubPagePerfectWin,
           FIELDS(m_EmptyObject, m_ScrollRect, m_GuildPerfectWinLogListItemPrefab),
           LABEL(m_EmptyObject, BATTLE_TOWER_LOG_NO_LOG))
SCENE_DATA(GuildPastBattleLogListItem)
SCENE_DATA(GuildLogSubPagePastBattleLog, FIELDS(m_ScrollRect, m_GuildPastBattleLogListItemPrefab))
SCENE_DATA(GuildBattleLogPopup, FIELDS(m_TabButtonGroup, m_Objects),
           TABS(m_TabButtonGroup, BATTLE_TOWER_LOG_TAB_ATTACK, BATTLE_TOWER_LOG_TAB_DEFENSE,
                BATTLE_TOWER_LOG_TAB_PERFECT_WIN),
           SET(m_Objects, 3), OFF(m_Objects), WITH(m_Objects[0], GuildLogSubPageBattleLog),
           SET(m_Objects[0].GuildLogSubPageBattleLog.m_isAttack, true),
           WITH(m_Objects[1], GuildLogSubPageBattleLog),
           WITH(m_Objects[2], GuildLogSubPagePerfectWin), HANDLERS(OnClickBtnClose),
           LABEL(self, BATTLE_TOWER_LOG_POPUP_TITLE), LABEL(OnClickBtnClose, COMMON_CLOSE))

// ----- pages -----

void GuildLogSubPageBattleLog::OnEnabled() {
  const auto& logs = m_isAttack ? Store().guildBattleAttackLogs : Store().guildBattleDefenseLogs;
  // The filler keeps a reference to the store's list, not a copy, so that list must stay at least
  // as long as the count given here. The time is taken once and shared by the rows.
  ShowLongList(
      m_ScrollRect, m_EmptyObject, logs.size(), m_GuildBattleLogListItemPrefab,
      [this, &logs, now = TarnHandler::serverTime()](GuildBattleLogListItem& row, size_t i) {
        row.SetData(*logs.at(i), now, m_isAttack);
      });
}
void GuildLogSubPagePerfectWin::OnEnabled() {
  const auto& logs = Store().guildBattleFullyLogs;
  ShowLongList(m_ScrollRect, m_EmptyObject, logs.size(), m_GuildPerfectWinLogListItemPrefab,
               [&logs, now = TarnHandler::serverTime()](GuildPerfectWinLogListItem& row, size_t i) {
                 row.SetData(*logs.at(i), now);
               });
}

void GuildLogSubPagePastBattleLog::OnEnabled() {
  constexpr size_t kRows = 10;
  // The count is fixed and above 0, so no object for an empty list is passed.
  ShowLongList(m_ScrollRect, {}, kRows, m_GuildPastBattleLogListItemPrefab,
               [](GuildPastBattleLogListItem&, size_t) {});
}

// ----- the popup -----

void GuildBattleLogPopup::Show(const Args& values) {
  Super::Show(values);
  // Cleared here so that each opening asks for the perfect wins anew, though at most one success
  // is needed until the next opening.
  m_isReceivedPerfectWin = false;
  // An index of -1 means that no tab was ever chosen, so the handler is set at the first opening
  // and not again.
  if (m_TabButtonGroup->SelectedIndex() == -1)
    m_TabButtonGroup->Init({this, &GuildBattleLogPopup::OnClickTabButton});
  m_TabButtonGroup->OnTouchTabButton(ToInt(GuildBattleLogPopupTabType::Attack));
  CompleteShowAnimation();
}
void GuildBattleLogPopup::OnClickTabButton(int32_t index) {
  // Until the answer comes, the page shown before stays on. The flag is set on success alone, so a
  // failed request is repeated at the next touch.
  if (index != GuildBattleLogPopupTabType::PerfectWin || m_isReceivedPerfectWin)
    return UpdateTabPage(index);
  TarnHandler::doGetGuildBattleFullyLog()
      ->SetSuccessAction(Bound(this,
                               [this, index] {
                                 m_isReceivedPerfectWin = true;
                                 UpdateTabPage(index);
                               }))
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        TarnHandler::DefaultRequestFailure(error);
        // UpdateTabPage hasn't run, so m_PageIndex is still the old page. Coming from tab 1, a
        // failure on tab 2 selects 1 again.
        m_TabButtonGroup->SelectTab(m_PageIndex);  // the tab can be tried again
      }));
}
void GuildBattleLogPopup::UpdateTabPage(int32_t index) {
  m_PageIndex = index;
  for (int32_t i = 0; const auto& page : m_Objects) page->SetActive(i++ == index);
}

}  // namespace Tarn
