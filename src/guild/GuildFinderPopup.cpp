/*
 * Lets the player look for a guild by name or among suggestions. Both requests end in UpdateUI,
 * which rebuilds the rows from the account's list of suggested guilds. Pressing a row fetches that
 * guild's details and opens them in an info popup, whose closing flag decides whether the finder
 * closes as well.
 */
#include "guild/GuildFinderPopup.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "engine/SceneData.h"
#include "guild/GuildInfoPopup.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildListItem, FIELDS(m_TextName, m_TextLevel, m_TextJoinMethod, m_TextMemberCount),
           HANDLERS(OnClickItem), UNDER(OnClickItem, *), HEADING(m_TextLevel, GUILD_LEVEL),
           HEADING(m_TextJoinMethod, GUILD_JOIN_TYPE), HEADING(m_TextMemberCount, "Members"))
SCENE_DATA(GuildFinderPopup,
           FIELDS(m_InputField, m_ScrollRect, m_EmptyObject, m_GuildListItemPrefab,
                  m_GuildInfoPopupPrefab),
           OFF(m_EmptyObject), HANDLERS(OnClickBtn_Find, OnClickBtn_Suggestion, OnClickBtn_Hide),
           LABEL(self, GUILD_FIND_1), LABEL(m_EmptyObject, GUILD_NOT_FOUND),
           LABEL(OnClickBtn_Find, GUILD_FIND_2), LABEL(OnClickBtn_Suggestion, GUILD_SUGGESTION),
           LABEL(OnClickBtn_Hide, COMMON_CLOSE), HEADING(m_InputField, GUILD_INPUT_NAME_OF_FIND))

void GuildListItem::SetData(const Rec<GuildInfoData>& data) {
  m_GuildInfoData = data;
  m_TextName->SetText(data->name);
  m_TextLevel->SetText(std::to_string(data->level));
  m_TextJoinMethod->SetText(Util::GetJoinMethodString(data->joinMethod));
  m_TextMemberCount->SetText(std::to_string(data->memberCount) + " / " +
                             std::to_string(data->maxHeadCount));
}
void GuildListItem::SetOnClickItem(Action<Rec<GuildInfoData>> action) {
  AppendOrClear(m_OnClickItemAction, std::move(action));
}
// Hands over the row's own record, so the listener needn't know which row was pressed.
void GuildListItem::OnClickItem() { m_OnClickItemAction(m_GuildInfoData); }

void GuildFinderPopup::Show(const Args& values) {
  Super::Show(values);
  // Opening starts with suggestions. The animation doesn't wait for them; the rows appear when the
  // answer arrives.
  OnClickBtn_Suggestion();
  CompleteShowAnimation();
}
void GuildFinderPopup::Hide(const Args& values) {
  m_ScrollRect->Clear();
  // A missing argument counts as false, which means that the opener's own screen may stay.
  m_UpdateAction(!values.empty() && values[0].As<bool>());
  CompleteHideAnimation();
}

void GuildFinderPopup::UpdateUI() {
  // Old rows go first, so a search replaces the suggestions instead of adding to them.
  m_ScrollRect->Clear();
  for (const auto& [id, guild] : Store().suggestGuildInfoData)
    m_ScrollRect
        ->GetReuseItem(m_GuildListItemPrefab,
                       [this](const Ref<GuildListItem>& item) {
                         item->SetOnClickItem({this, &GuildFinderPopup::OnClickListItem});
                       })
        ->SetData(guild);
  m_ScrollRect->ScrollToFirst();
  m_EmptyObject->SetActive(Store().suggestGuildInfoData.empty());
}

void GuildFinderPopup::OnClickBtn_Find() {
  // An empty name sends nothing and leaves the present rows alone.
  if (m_InputField->text().empty()) return;
  TarnHandler::doSearchGuild(m_InputField->text())
      ->SetSuccessAction({this, &GuildFinderPopup::UpdateUI});
}
void GuildFinderPopup::OnClickBtn_Suggestion() {
  TarnHandler::doSuggestGuild()->SetSuccessAction({this, &GuildFinderPopup::UpdateUI});
}

void GuildFinderPopup::OnClickListItem(Rec<GuildInfoData> data) {
  // Only the id of the row's record is used; the popup shows the fuller record that this request
  // leaves in reviewGuildData.
  TarnHandler::doGetGuildInfo(data->_id)->SetSuccessAction(Bound(this, [this] {
    GlobalPopupManager::Inst()
        ->ShowPopup(m_GuildInfoPopupPrefab, {Store().reviewGuildData})
        ->SetUpdateCallBack({this, &GuildFinderPopup::OnCloseInfo});
  }));
}
void GuildFinderPopup::OnCloseInfo(bool isHideAll) {
  // True is passed on, so the opener closes too. After joining, only the finder closes. In the
  // remaining case, a player still without a guild, it stays open for another choice.
  if (isHideAll)
    HidePopupByManager({true});
  else if (Store().guildData->memberCount() >= 1)  // the player has joined
    HidePopupByManager({false});
}

}  // namespace Tarn
