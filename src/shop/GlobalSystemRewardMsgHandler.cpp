/*
 * Puts one line of text on a toast in the scene and lets the account code reach it without a
 * reference to it. The component registers itself in a static reference when it is created, and
 * the overloads for rewards and missing items end in the one that takes a plain string. Three
 * hooks of AccountHooks are filled during static initialization. Each looks up the instance when
 * it is called, so a message that comes before there is one is dropped.
 */
#include "shop/GlobalSystemRewardMsgHandler.h"

#include "account/AccountHooks.h"
#include "data/items/ItemLookup.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnRewardData.h"
#include "ui/SlideMessageItem.h"

namespace Tarn {

SCENE_DATA(GlobalSystemRewardMsgHandler, FIELDS(m_SlideMessageObject))

static Ref<GlobalSystemRewardMsgHandler>& s_Instance() {
  static Ref<GlobalSystemRewardMsgHandler> i;
  return i;
}
Ref<GlobalSystemRewardMsgHandler> GlobalSystemRewardMsgHandler::instance() { return s_Instance(); }
void GlobalSystemRewardMsgHandler::OnCreated() { s_Instance() = this; }

void GlobalSystemRewardMsgHandler::ShowMessage(const std::string& msg, Vector3 pos) {
  if (msg.empty()) return;
  object()->SetLocalPosition(pos);
  m_SlideMessageObject->Play();
  m_SlideMessageObject->SetDescText(msg);
}
void GlobalSystemRewardMsgHandler::ShowMessage(const Rec<TarnRewardData>& reward,
                                               Vector3 position) {
  ShowMessage(GetRewardMsg(*reward), position);
}
void GlobalSystemRewardMsgHandler::ShowNotEnoughItemMessage(int32_t idItem) {
  ShowMessage(UITextEnum::COMMON_RESOURCE_LACK, Datatable::GetItemName(idItem));
}

std::string GlobalSystemRewardMsgHandler::GetRewardMsg(const TarnRewardData& reward) {
  // Mail goes first: its text names the reward but leaves out the amount.
  if (reward.isOpenedInMail())
    return Datatable::GetUIText(UITextEnum::PURCHASE_SEND_POSTBOX, reward.name());
  // A value of 1500 reads "+1,500" after the name of a system resource and "x1,500" after that of
  // another reward.
  return ZU::Util::StringFormat(reward.isSystemResource() ? "{0} +{1:N0}" : "{0} x{1:N0}",
                                reward.name(), reward.value);
}

static const bool areHooksSet = [] {
  AccountHooks::ShowMessage = [](const std::string& text) {
    if (const auto toast = s_Instance()) toast->ShowMessage(text);
  };
  AccountHooks::ShowNotEnoughItemMessage = [](int32_t idItem) {
    if (const auto toast = s_Instance()) toast->ShowNotEnoughItemMessage(idItem);
  };
  AccountHooks::ShowRewardMessage = [](Rec<TarnRewardData> reward) {
    if (const auto toast = s_Instance()) toast->ShowMessage(reward);
  };
  return true;
}();

}  // namespace Tarn
