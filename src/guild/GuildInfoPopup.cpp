/*
 * Shows a guild with its members and lets the player join, leave or manage it. UpdateUI redraws
 * everything from m_TargetGuildData and runs again after each successful change. Pressing a member
 * of the own guild opens a box of tools beside the row, and the selection kept from that press
 * feeds the questions and requests that follow. Leaving or joining fetches the player's guild data
 * anew before the screen moves on. The flag given on closing tells the opener whether to close as
 * well.
 */
#include "guild/GuildInfoPopup.h"
#include "guild/GuildRefresh.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/types/GuildTypes.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "framework/StringFormat.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "shell/BaseOperatorUnit.h"
#include "social/ChatManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildMemberItem,
           FIELDS(m_NormalBG, m_MasterBG, m_MasterIcon, m_TextName, m_TextAuthority, m_TextLevel,
                  m_TextPoint, m_TextTotalPoint, m_TextLastVisit),
           HANDLERS(OnClickBtnItem), UNDER(OnClickBtnItem, *),
           HEADING(m_TextLevel, COMMON_MASTER_LEVEL), HEADING(m_TextPoint, COMMON_GUILD_POINT),
           HEADING(m_TextTotalPoint, "In all"), HEADING(m_TextLastVisit, "Here"),
           SET(self.rect, "topleft 1100x100"))
SCENE_DATA(GuildInfoPopup,
           FIELDS(m_InfoBackground, m_TextName, m_TextLevel, m_TextMemberCount, m_TextServicePeriod,
                  m_TextJoinType, m_TextIntroduction, m_TextRule, m_BtnJoin, m_BtnSecede,
                  m_BtnSetting, m_ScrollRect, m_ToolBoxTouchImages, m_ToolBox,
                  m_GuildMemberItemPrefab, m_GuildJoinPopupPrefab, m_GuildSettingPopupPrefab),
           IN(m_ToolBox, m_ToolBoxName, m_BtnToolBox, m_ToolBoxTailUp, m_ToolBoxTailDown),
           IN(m_BtnToolBox, m_TextToolBox), SET(m_BtnToolBox, 4), SET(m_TextToolBox, 4),
           SET(m_ToolBoxTouchImages, 1), OFF(m_ToolBoxTouchImages, m_ToolBox),
           SET(m_BtnToolBox.rect, "topleft 200x70"),
           BIND(m_ToolBoxTouchImages, OnClickBackGroundOfToolBox),
           BIND(m_BtnToolBox[0], OnClickBtn_ShowProfile),
           BIND(m_BtnToolBox[1], OnClickBtn_AutorityPromotion),
           BIND(m_BtnToolBox[2], OnClickBtn_AutorityDemotion),
           BIND(m_BtnToolBox[3], OnClickBtn_ExileMember), BIND(m_BtnJoin, OnClickBtn_Join),
           BIND(m_BtnSecede, OnClickBtn_Secede), BIND(m_BtnSetting, OnClickBtn_GuildSetting),
           HANDLERS(OnClickBtn_Hide), LABEL(m_BtnJoin, GUILD_JOIN), EXPECTED(m_BtnJoin),
           LABEL(m_BtnSecede, GUILD_SECEDE), LABEL(m_BtnSetting, GUILD_SETTING),
           LABEL(OnClickBtn_Hide, COMMON_CLOSE), LABEL(m_ToolBoxTouchImages, COMMON_CANCEL),
           LABEL(m_TextToolBox[3], GUILD_AUTHORITY_EXILE), HEADING(m_TextLevel, GUILD_LEVEL),
           HEADING(m_TextMemberCount, "Members"), HEADING(m_TextServicePeriod, "Stands for"),
           HEADING(m_TextJoinType, GUILD_JOIN_TYPE),
           HEADING(m_TextIntroduction, GUILD_INTRODUCTION), HEADING(m_TextRule, GUILD_RULE))

static constexpr int32_t kNormal = static_cast<int32_t>(GuildAuthority::Normal);

// ----- a member -----

void GuildMemberItem::SetData(int64_t idMember, const Rec<GuildMemberData>& member,
                              bool isMyGuild) {
  m_IDMember = idMember;
  m_MemberData = member;
  if (!member) return;
  m_TextName->SetText(member->GetNickname());
  m_TextLevel->SetText(std::to_string(member->level));
  m_TextAuthority->SetText(Util::GetGuildAuthorityString(member->authority));
  m_TextPoint->SetText(Util::ConvertToPriceMark(member->point));
  m_TextTotalPoint->SetText(Util::ConvertToPriceMark(member->totalPoint));
  // Visits are shown to the guild's own members only; for other guilds the text is cleared, as
  // rows are reused.
  m_TextLastVisit->SetText(isMyGuild ? Util::GetBeforeTimeString(member->lastActionTime) : "");
  // A smaller number is a higher rank, so this covers the sub-master and everybody above.
  const bool isOfficer = member->authority <= ToInt(GuildAuthority::SubMaster);
  m_MasterBG->SetActive(isOfficer);
  m_MasterIcon->SetActive(isOfficer);
  m_NormalBG->SetActive(!isOfficer);
}
void GuildMemberItem::SetOnClickBtnItemAction(Action<Ref<GuildMemberItem>> action) {
  AppendOrClear(m_OnClickItemAction, std::move(action));
}
void GuildMemberItem::OnClickBtnItem() { m_OnClickItemAction(this); }

// ----- the guild -----

void GuildInfoPopup::OnCreated() {
  Super::OnCreated();
  // The box stands at a fixed spot beside its row, so it would point at the wrong member once the
  // list moves.
  m_ScrollRect->changed.Add(Bound(this, [this](Vector2) { HideToolBox(); }));
}
void GuildInfoPopup::Show(const Args& values) {
  Super::Show(values);
  // The argument itself is required, and at() throws without it. A null record is accepted:
  // UpdateUI then only clears the list.
  m_TargetGuildData = values.at(0).As<Rec<GuildData>>();
  UpdateUI();
  CompleteShowAnimation();
}
void GuildInfoPopup::Hide(const Args& values) {
  m_ScrollRect->Clear();
  // Closing without an argument reports false. Secede is the case here that closes with true.
  m_UpdateCallBackAction(!values.empty() && values[0].As<bool>());
  CompleteHideAnimation();
}

void GuildInfoPopup::UpdateUI() {
  m_ScrollRect->Clear();
  if (!m_TargetGuildData) return;
  const GuildData& guild = *m_TargetGuildData;
  const bool isOurs = Store().IsOurGuild(guild._id);

  // Copied into a vector to be sorted, which leaves the guild's own record untouched.
  std::vector<std::pair<int64_t, Rec<GuildMemberData>>> members(guild.member.begin(),
                                                                guild.member.end());
  // Highest rank first. The sort is stable, so ranks 2, 0, 2, 1 become 0, 1, 2, 2 and the two
  // equals keep their order.
  std::ranges::stable_sort(members, {}, [](const auto& m) { return m.second->authority; });
  for (const auto& [id, member] : members)
    m_ScrollRect
        ->GetReuseItem(m_GuildMemberItemPrefab,
                       [this](const Ref<GuildMemberItem>& item) {
                         item->SetOnClickBtnItemAction({this, &GuildInfoPopup::OnClickItemList});
                       })
        ->SetData(id, member, isOurs);
  m_ScrollRect->ScrollToFirst();

  m_TextName->SetText(guild.name);
  m_TextLevel->SetText(std::to_string(guild.level));
  m_TextMemberCount->SetText(std::to_string(guild.memberCount()) + " / " +
                             std::to_string(guild.maxHeadCount));
  m_TextIntroduction->SetText(guild.introduction);
  m_TextRule->SetText(guild.rule);
  m_TextJoinType->SetText(Util::GetJoinMethodString(guild.joinMethod));
  // UpdateUI runs many times while the popup is open; without the stop, each run would leave one
  // more routine writing the same text every second.
  m_ServicePeriod.Stop();
  m_ServicePeriod = StartRoutine(ShowServicePeriod());

  const auto me = Store().guildData->GetGuildMyMemberData();
  // The player's own record can be absent, so it is checked before its rank is read.
  m_BtnSetting->SetActive(isOurs && me && me->authority <= ToInt(GuildAuthority::SubMaster));
  m_BtnSecede->SetActive(isOurs);
  // Joining is offered only to players without a guild, and not for a private one.
  m_BtnJoin->SetActive(!isOurs && !Store().IsOnGuildMembership() &&
                       guild.joinMethod != ToInt(GuildJoinMehod::Private));
  // The selected member may just have left or changed rank, so the box and its selection don't
  // outlive a redraw.
  HideToolBox();
}
Routine GuildInfoPopup::ShowServicePeriod() {
  // The wait stands in the loop's step, so the text is written at once and then every second.
  for (;; co_await WaitRealSeconds(1)) {
    // Both times are in milliseconds: a guild founded 90,000 ms ago gives 90 seconds.
    const int64_t seconds = (TarnHandler::serverTime() - m_TargetGuildData->createDate) / 1000;
    m_TextServicePeriod->SetText(
        Util::GetFormattedTime(ZU::Util::Truncate(static_cast<double>(seconds)), 35));
  }
}

// ----- the box of tools -----

void GuildInfoPopup::ShowToolBox(bool visible, const Ref<GuildMemberItem>& row) {
  const auto me = Store().guildData->GetGuildMyMemberData();
  // Only rows of the player's own guild open the box, and never the player's own row.
  if (!visible || !Store().IsOurGuild(m_TargetGuildData->_id) || !me ||
      TarnHandler::IsMyUidUser(row->IDMember()))
    return HideToolBox();
  // Everybody may deal with those below; the master of a guild is above all.
  const int32_t authority = row->MemberData()->authority;
  // Equals are out of reach, too: a member of rank 1 can deal with rank 2, but not with 1 or 0.
  if (authority <= me->authority) return HideToolBox();
  // The buttons don't know which row they belong to, so their handlers work with these two values.
  m_IDSelectedMember = row->IDMember();
  m_SelectedAuthority = authority;
  m_ToolBoxName->SetText(row->MemberData()->GetNickname());
  // The lowest rank can't sink further. Its box has two buttons instead of three, and the height
  // follows from that.
  const bool canDemote = authority < kNormal;
  // The scene data binds the handlers by position in m_BtnToolBox, so the Tool values have to keep
  // to that order.
  m_BtnToolBox.at(kProfile)->SetActive(false);
  m_BtnToolBox.at(kPromotion)->SetActive(true);
  m_BtnToolBox.at(kDemotion)->SetActive(canDemote);
  m_BtnToolBox.at(kExile)->SetActive(true);
  PlaceToolBox(row, canDemote ? 3 : 2);

  const auto show = [this](Tool tool, UITextEnum text, int32_t rank) {
    // The clamp keeps the rank valid for the lookup of its name. For the lowest rank the demotion
    // text is still set, though its button is hidden.
    m_TextToolBox.at(tool)->SetText(
        Datatable::GetUIText(text, Util::GetGuildAuthorityString(std::clamp(rank, 0, kNormal))));
  };
  show(kPromotion, UITextEnum::GUILD_AUTHORITY_PROMOTION, authority - 1);
  show(kDemotion, UITextEnum::GUILD_AUTHORITY_DEMOTION, authority + 1);
}

void GuildInfoPopup::PlaceToolBox(const Ref<GuildMemberItem>& row, int32_t buttons) {
  constexpr float kMargin = 70;
  // Has to be read before the box is activated below, as it chooses the animation.
  const bool wasShown = m_ToolBox->active();
  const Vector2 cell = m_BtnToolBox.at(kPromotion)->size();
  // With the buttons 70 high, as the scene data has them, three need 3 * 70 + 70 = 280.
  const float height = cell.y * static_cast<float>(buttons) + kMargin;
  m_ToolBox->SetSizeDelta({cell.x, height});

  const Vector3 at = row->object()->position();
  // Half of both widths puts the box right next to the row: a row of 1100 and a box of 200 lie 650
  // apart from centre to centre.
  const float x = at.x + (row->width() + cell.x) / 2;
  const float middle = m_InfoBackground->position().y;
  // How far the box may move from the middle without leaving the background: a height of 800 and a
  // box of 280 allow 260 each way. A box taller than the background gets 0 and is centred, which
  // also keeps the bounds of the clamp in order.
  const float room = std::max(m_InfoBackground->size().y - height, 0.f) / 2;
  const float y = std::clamp(at.y, middle - room, middle + room);
  m_ToolBox->SetPosition({x, y, at.z});
  // Decided by the final place, after the clamp. The lower half shows one tail and the upper half
  // the other, with 0 counted as upper.
  m_ToolBoxTailDown->SetActive(m_ToolBox->localPosition().y < 0);
  m_ToolBoxTailUp->SetActive(m_ToolBox->localPosition().y >= 0);

  m_ToolBox->SetActive(true);
  for (const auto& image : m_ToolBoxTouchImages) image->object()->SetActive(true);
  // A press on another row can come while the last animation still runs; both would then set the
  // scale.
  KillTweens(m_ToolBox);
  const auto pops = MakeSequence();
  // A visible box shrinks first, so that the change of member is noticed. A hidden one starts out
  // at that size. Both then overshoot to 1.1 and settle at 1.
  if (wasShown)
    pops.Append(ScaleTo(m_ToolBox, Vector3(0.9f), 0.05).SetEase(Ease::InExpo));
  else
    m_ToolBox->SetLocalScale(Vector3(0.9f));
  pops.Append(ScaleTo(m_ToolBox, Vector3(1.1f), 0.2).SetEase(Ease::OutExpo));
  pops.Append(ScaleTo(m_ToolBox, Vector3(1), 0.1).SetEase(Ease::OutExpo));
}

void GuildInfoPopup::HideToolBox() {
  KillTweens(m_ToolBox);
  m_ToolBox->SetLocalScale(Vector3(0.9f));
  m_ToolBox->SetActive(false);
  for (const auto& image : m_ToolBoxTouchImages) image->object()->SetActive(false);
  // -1 means that nobody is selected. The requests look the member up again before they are sent.
  m_IDSelectedMember = -1;
}

// ----- members -----

std::string GuildInfoPopup::AskAboutMember(UITextEnum question) const {
  // Looked up by id, because rows are reused. A member who is gone leaves the name blank.
  const auto member = m_TargetGuildData->GetGuildMemberData(m_IDSelectedMember);
  return Datatable::GetUIText(question, member ? member->GetNickname() : "");
}
// A negative step promotes and a positive one demotes, since smaller numbers rank higher. The
// question repeats the text of the button that was pressed.
void GuildInfoPopup::AskToChangeAuthority(int32_t by) {
  const int32_t authority = m_SelectedAuthority + by;
  std::string question = AskAboutMember(UITextEnum::GUILD_CHANGE_AUTHORITY) + "\n" +
                         m_TextToolBox.at(by < 0 ? kPromotion : kDemotion)->text();
  const auto member = m_TargetGuildData->GetGuildMemberData(m_IDSelectedMember);
  // Promotion to master hands over the player's own position, so the question says so before it
  // can be confirmed.
  if (member && authority == ToInt(GuildAuthority::Master))
    question += "\n" + ZU::Util::StringFormat(Translate("{0} will lead the guild in your place."),
                                              member->GetNickname());
  SystemPopupManager::Inst()->ShowTwoButtonPopup(question)->SetClickOKButtonAction(
      Bound(this, [this, authority] { ChangeAuthority(authority); }));
}
void GuildInfoPopup::ChangeAuthority(int32_t authority) {
  // The question may have stood open for a while, and the selection may have been reset or the
  // member may have left meanwhile.
  if (!m_TargetGuildData->GetGuildMemberData(m_IDSelectedMember)) return;
  TarnHandler::doChangeAuthority(m_TargetGuildData->_id, m_IDSelectedMember, authority)
      ->SetSuccessAction({this, &GuildInfoPopup::UpdateUI});
}
void GuildInfoPopup::OnClickBtn_ExileMember() {
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(AskAboutMember(UITextEnum::GUILD_EXILE_MEMBER))
      ->SetClickOKButtonAction({this, &GuildInfoPopup::ExileMember});
}
void GuildInfoPopup::ExileMember() {
  // The same check as in ChangeAuthority, for the same reason.
  if (!m_TargetGuildData->GetGuildMemberData(m_IDSelectedMember)) return;
  TarnHandler::doExileMember(m_TargetGuildData->_id, m_IDSelectedMember)
      ->SetSuccessAction({this, &GuildInfoPopup::UpdateUI});
}

// ----- joining, settings, leaving -----

void GuildInfoPopup::OnClickBtn_Join() {
  // The id is still set when a join went through but the guild data hasn't arrived. Another press
  // then only repeats that fetch and doesn't send a second letter.
  if (m_AskedGuild == m_TargetGuildData->_id) return OnPopupCallBackJoinSuccess();
  GlobalPopupManager::Inst()
      ->ShowPopup(m_GuildJoinPopupPrefab, {m_TargetGuildData})
      ->SetJoinAction({this, &GuildInfoPopup::OnPopupCallBackJoinSuccess});
}
void GuildInfoPopup::OnPopupCallBackJoinSuccess() {
  m_AskedGuild = m_TargetGuildData->_id;
  TarnHandler::doGetGuildData()->SetSuccessAction(Bound(this, [this] {
    m_AskedGuild.clear();
    // A successful request doesn't always mean membership: some guilds have to approve it first,
    // and the popup stays as it is.
    if (!Store().IsOnGuildMembership())
      return AccountHooks::ShowMessage(
          Translate("The guild has your letter. Somebody there has to let you in."));
    // From here on the popup shows the account's own guild, so the redraw swaps the join button
    // for the one to leave.
    m_TargetGuildData = Store().guildData;
    ChatManager::Inst()->JoinChat(CHAT_TYPE::GUILD, m_TargetGuildData->_id);
    UpdateUI();
    AccountHooks::ShowMessage(
        ZU::Util::StringFormat(Translate("Welcome to {0}! The guild's base is open to you now."),
                               m_TargetGuildData->name));
  }));
}
void GuildInfoPopup::OnClickBtn_GuildSetting() {
  GlobalPopupManager::Inst()
      ->ShowPopup(m_GuildSettingPopupPrefab)
      ->SetUpdateAction({this, &GuildInfoPopup::UpdateUI});
}

void GuildInfoPopup::OnClickBtn_Secede() {
  const auto me = Store().guildData->GetGuildMyMemberData();
  // A master may leave only as the last member; with others remaining, the lead has to be handed
  // over first.
  if (Store().guildData->memberCount() > 1 && me && me->authority == ToInt(GuildAuthority::Master))
    return void(
        SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::GUILD_MASTER_CANT_SECEDE_SELF));
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::GUILD_SECEDE_MESSAGE)
      ->SetClickOKButtonAction({this, &GuildInfoPopup::Secede});
}
void GuildInfoPopup::Secede() {
  // Put together before the request, while the guild's name is still at hand.
  const std::string text =
      ZU::Util::StringFormat(Translate("You have left {0}."), m_TargetGuildData->name);
  const Action<> left = Bound(this, [this, text] {
    ChatManager::Inst()->LeaveChat(CHAT_TYPE::GUILD);
    const auto app = BaseOperatorUnit::instance();
    if (app->sceneType() == PlaySceneType::GuildBase)
      app->LoadLevel_Async(PlaySceneType::Lobby, false,
                           Free([text](const std::string&) { AccountHooks::ShowMessage(text); }));
    else
      AccountHooks::ShowMessage(text);
    // Closes the opener's screen, too, since it may belong to the guild just left.
    HidePopupByManager({true});
  });
  TarnHandler::doSecedeGuild(m_TargetGuildData->_id)->SetSuccessAction(Bound(this, [left] {
    // The closing steps are handed over with a new fetch of the guild data, instead of being run
    // right after the server has confirmed the leave.
    ShowAfter(TarnHandler::doGetGuildData(), left);
  }));
}

}  // namespace Tarn
