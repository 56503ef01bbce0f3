/*
 * Edits the settings of the player's guild in copies and sends them together. Show fills the input
 * fields and the two join values from the stored guild, and the arrows change only those copies
 * and redraw. OnClickBtn_Save checks the texts and sends all four values in one request; the popup
 * closes when that succeeds and stays open with the edits when it doesn't. Closing it otherwise
 * drops them.
 */
#include "guild/GuildSettingPopup.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameLabels.h"
#include "data/ProhibitedWords.h"
#include "engine/SceneData.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The arrows of the level take clicks and long presses, those of the join type only clicks.
SCENE_DATA(GuildSettingPopup,
           FIELDS(m_TextGuildName, m_InputFieldIntroduction, m_InputFieldRule, m_JoinTypeRow,
                  m_JoinLevelRow),
           IN(m_JoinTypeRow, OnClickBtn_JoinMethodLeft, m_TextJoinType, OnClickBtn_JoinMethodRight),
           IN(m_JoinLevelRow, m_JoinLevelLeft, m_TextJoinLevel, m_JoinLevelRight),
           HANDLERS(OnClickBtn_Save, OnClickBtn_Hide),
           BIND(m_JoinLevelLeft, OnClickBtn_JoinLevelLeft),
           TRIGGER(m_JoinLevelLeft, LongDown, OnPointDown_JoinLevelLeft),
           TRIGGER(m_JoinLevelLeft, LongUp, OnPointUp_JoinLevelLeft),
           BIND(m_JoinLevelRight, OnClickBtn_JoinLevelRight),
           TRIGGER(m_JoinLevelRight, LongDown, OnPointDown_JoinLevelRight),
           TRIGGER(m_JoinLevelRight, LongUp, OnPointUp_JoinLevelRight), LABEL(self, GUILD_SETTING),
           HEADING(m_InputFieldIntroduction, GUILD_INTRODUCTION),
           HEADING(m_InputFieldRule, GUILD_RULE), HEADING(m_TextJoinType, GUILD_JOIN_TYPE),
           HEADING(m_TextJoinLevel, GUILD_JOIN_LEVEL), LABEL(OnClickBtn_JoinMethodLeft, "Previous"),
           LABEL(OnClickBtn_JoinMethodRight, "Next"), LABEL(OnClickBtn_Save, GUILD_OPTION_SAVE),
           LABEL(m_JoinLevelLeft, "-"), LABEL(m_JoinLevelRight, "+"),
           LABEL(OnClickBtn_Hide, COMMON_CLOSE))

static GuildData& Guild() { return *AccountDataStore::instance()->guildData; }
// Behind the last value comes 0 again.
static int32_t Wrapped(int32_t value, int32_t most) {
  // With most = 30, a step from 30 to 31 gives 0, and one from 0 to -1 gives 30. Anything beyond
  // an end lands on the other end, so a larger step isn't carried over: 35 gives 0 as well.
  return value < 0 ? most : value > most ? 0 : value;
}

void GuildSettingPopup::Show(const Args& values) {
  Super::Show(values);
  m_InputFieldIntroduction->SetText(Guild().introduction);
  m_InputFieldRule->SetText(Guild().rule);
  m_CurrentJoinLevel = Guild().joinLevel;
  m_CurrentJoinMethod = Guild().joinMethod;
  UpdateUI();
  CompleteShowAnimation();
}
void GuildSettingPopup::Hide(const Args& values) {
  // An arrow may still be held when the popup closes, and the count has no end of its own.
  m_LevelRoutine.Stop();
  m_UpdateAction();
  CompleteHideAnimation();
}

void GuildSettingPopup::UpdateUI() {
  m_TextJoinType->SetText(Util::GetJoinMethodString(m_CurrentJoinMethod));
  m_TextJoinLevel->SetText(std::to_string(m_CurrentJoinLevel));
  m_TextGuildName->SetText(Guild().name);
}
void GuildSettingPopup::StepMethod(int32_t by) {
  m_CurrentJoinMethod = Wrapped(m_CurrentJoinMethod + by, kMaxJoinMethod);
  UpdateUI();
}
void GuildSettingPopup::StepLevel(int32_t by) {
  m_CurrentJoinLevel = Wrapped(m_CurrentJoinLevel + by, kMaxJoinLevel);
  UpdateUI();
}
void GuildSettingPopup::StartLevel(int32_t by) {
  // Both arrows share one handle. A running count is stopped before the handle passes to the next,
  // or two could change the level at once.
  m_LevelRoutine.Stop();
  m_LevelRoutine = StartRoutine(ChangeLevel(by));
}
Routine GuildSettingPopup::ChangeLevel(int32_t by) {
  // The first step comes without a wait, then one every 0.1 seconds, so going from 0 to 30 takes
  // about three seconds. Only stopping the routine ends it.
  for (;; co_await WaitRealSeconds(0.1)) StepLevel(by);
}

void GuildSettingPopup::OnClickBtn_Save() {
  const std::string& introduction = m_InputFieldIntroduction->text();
  const std::string& rule = m_InputFieldRule->text();
  // One prohibited text is enough to hold everything back: nothing is sent, and the popup stays
  // open for a correction.
  if (Datatable::CheckProhibitedChat(introduction) || Datatable::CheckProhibitedChat(rule))
    return Say(UITextEnum::COMMON_PROHIBITED_WORD_ALERT);
  TarnHandler::doChangeGuildSetting(Guild()._id, introduction, rule, m_CurrentJoinLevel,
                                    m_CurrentJoinMethod)
      ->SetSuccessAction(Bound(this, [this] { HideNoArgument(); }));
}

}  // namespace Tarn
