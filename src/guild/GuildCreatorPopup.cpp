#include "guild/GuildCreatorPopup.h"

#include "account/AccountDataStore.h"
#include "data/NameRules.h"
#include "data/ProhibitedWords.h"
#include "data/SettingData.h"
#include "engine/Log.h"
#include "engine/SceneData.h"
#include "framework/Logger.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "social/ChatManager.h"
#include "ui/InputBlocker.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildCreatorPopup, FIELDS(m_Inputfield),
           HANDLERS(OnClickBtnCreateGuild, OnClickBtn_Hide),
           IN(OnClickBtnCreateGuild, m_CostButton), LABEL(self, GUILD_CREATE_1),
           LABEL(OnClickBtnCreateGuild, GUILD_CREATE_2), LABEL(OnClickBtn_Hide, COMMON_CLOSE),
           HEADING(m_Inputfield, GUILD_INPUT_NAME))

void GuildCreatorPopup::Show(const Args& values) {
  Super::Show(values);
  m_Inputfield->filter = &Util::CheckValidateInput;
  UpdateUI();
  CompleteShowAnimation();
}
void GuildCreatorPopup::Hide(const Args& values) {
  Datatable::UnloadProhibitedNick();
  m_IsProhibitedNickLoaded = false;
  CompleteHideAnimation();
}
void GuildCreatorPopup::UpdateUI() {
  m_CostButton->SetEnoughCostType(PlayerDataFieldType::Gold,
                                  Datatable::settingData->GuildCreationGold);
}

void GuildCreatorPopup::OnClickBtnCreateGuild() {
  if (!m_CostButton->IsEnoughCost()) return m_CostButton->DefaultNotEnoughAction();
  if (m_IsProhibitedNickLoaded) return CheckName();
  InputBlocker::SetBlock(this);
  Datatable::LoadProhibitedNick([self = Ref<GuildCreatorPopup>(this)](bool failure) {
    if (self) self->OnProhibitedNickLoaded(!failure);
  });
}
void GuildCreatorPopup::OnProhibitedNickLoaded(bool isLoaded) {
  InputBlocker::ResetBlock(this);
  m_IsProhibitedNickLoaded = isLoaded;
  if (isLoaded) return CheckName();
  LogError(Logger::Write("LoadProhibitedNick"));
  SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::BUILTIN_DATA_FAIL);
}

void GuildCreatorPopup::CheckName() {
  Util::CheckValidName(m_Inputfield->text(), TextLimitType::GuildName,
                       Bound(this, [this](bool isValid) {
                         if (isValid) CreateGuild();
                       }));
}
void GuildCreatorPopup::CreateGuild() {
  const std::string name = m_Inputfield->text();
  HideNoArgument();
  TarnHandler::doCreateGuild(name)->SetSuccessAction(Bound(this, [this] {
    ChatManager::Inst()->JoinChat(CHAT_TYPE::GUILD, AccountDataStore::instance()->guildData->_id);
    m_GuildCreateAction(false);
  }));
}

}  // namespace Tarn
