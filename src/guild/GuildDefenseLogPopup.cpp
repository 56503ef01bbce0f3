/*
 * Lists how a target guild has defended itself, under its name and level. The entries come from
 * the store and aren't requested here, so they have to be loaded before the popup is shown with
 * the guild's id.
 */
#include "guild/GuildDefenseLogPopup.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "guild/ShowLongList.h"
#include "records/GuildBattleLogData.h"
#include "server/ServerTime.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildDefenseLogPopup,
           FIELDS(m_TitleText, m_GuildLevelText, m_EmptyObject, m_ScrollRect,
                  m_GuildDefenseLogListItemPrefab),
           LABEL(m_EmptyObject, BATTLE_TOWER_LOG_NO_LOG), HANDLERS(OnClickBtnClose),
           LABEL(OnClickBtnClose, COMMON_CLOSE), HEADING(m_GuildLevelText, GUILD_LEVEL))

void GuildDefenseLogPopup::Show(const Args& values) {
  Super::Show(values);
  if (!values.empty()) UpdateUI(values[0].As<std::string>());
  CompleteShowAnimation();
}
void GuildDefenseLogPopup::UpdateUI(const std::string& targetGid) {
  const auto store = AccountDataStore::instance();
  // A guild that isn't among the shared targets takes its title from the target record loaded
  // last.
  if (const auto shared = store->guildBattleTargetDic.Get(targetGid))
    SetTitle(shared->name, shared->level);
  else
    SetTitle(store->targetGuildBattleData->name, store->targetGuildBattleData->level);
  // A reference into the store, not a copy, so the rows can still read it after this method has
  // returned.
  const auto& logs = store->guildBattleDefenseLogs;
  // The time is taken once, so all rows count from the same moment however late they are filled.
  ShowLongList(m_ScrollRect, m_EmptyObject, logs.size(), m_GuildDefenseLogListItemPrefab,
               [&logs, now = TarnHandler::serverTime()](GuildDefenseLogListItem& row, size_t i) {
                 // Rows are numbered from 1: index 0 gets number 1.
                 row.SetData(*logs.at(i), now, static_cast<int32_t>(i) + 1);
               });
}
void GuildDefenseLogPopup::SetTitle(const std::string& name, int32_t level) {
  m_TitleText->SetText(
      Datatable::GetUIText(UITextEnum::BATTLE_TOWER_DEFENSE_LOG_POPUP_TITLE, name));
  m_GuildLevelText->SetText(std::to_string(level));
}

}  // namespace Tarn
