/*
 * Takes a name and founds a guild with it for gold. A click first checks the gold, then hands the
 * name to CheckName, which calls CreateGuild if it passes; the rest follows once the server has
 * agreed.
 */
#include "guild/GuildCreatorPopup.h"

#include "account/AccountDataStore.h"
#include "data/NameRules.h"
#include "data/SettingData.h"
#include "engine/SceneData.h"
#include "records/GuildData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "social/ChatManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildCreatorPopup, FIELDS(m_Inputfield),
           HANDLERS(OnClickBtnCreateGuild, OnClickBtn_Hide),
           IN(OnClickBtnCreateGuild, m_CostButton), LABEL(self, GUILD_CREATE_1),
           LABEL(OnClickBtnCreateGuild, GUILD_CREATE_2), LABEL(OnClickBtn_Hide, COMMON_CLOSE),
           HEADING(m_Inputfield, GUILD_INPUT_NAME), PAYS(OnClickBtnCreateGuild))

void GuildCreatorPopup::Show(const Args& values) {
  Super::Show(values);
  m_Inputfield->filter = &Util::CheckValidateInput;
  UpdateUI();
  CompleteShowAnimation();
}
void GuildCreatorPopup::UpdateUI() {
  m_CostButton->SetEnoughCostType(PlayerDataFieldType::Gold,
                                  Datatable::settingData->GuildCreationGold);
}

void GuildCreatorPopup::OnClickBtnCreateGuild() {
  // Checked before the name, so a player who can't pay isn't bothered with naming rules.
  if (!m_CostButton->IsEnoughCost()) return m_CostButton->DefaultNotEnoughAction();
  CheckName(m_Inputfield->text(), TextLimitType::GuildName,
            {this, &GuildCreatorPopup::CreateGuild});
}
void GuildCreatorPopup::CreateGuild() {
  // Read before the popup hides, as the request goes out after that.
  const std::string name = m_Inputfield->text();
  HideNoArgument();
  TarnHandler::doCreateGuild(name)->SetSuccessAction(Bound(this, [this] {
    // The guild's id can only be read in here: it comes with the success. After a failure neither
    // the chat nor the action is reached.
    ChatManager::Inst()->JoinChat(CHAT_TYPE::GUILD, AccountDataStore::instance()->guildData->_id);
    m_GuildCreateAction(false);
  }));
}

}  // namespace Tarn
