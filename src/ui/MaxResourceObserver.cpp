/*
 * Holds back a button's click while items that it would bring are full. OnCreated takes the
 * button's listeners away and puts its own handler there; that handler collects the ids of full
 * items and raises the kept listeners at once when there are none. Otherwise ShowPopup and
 * ShowCheckPopup call each other, with a shorter list each time, until it is empty and the kept
 * listeners run.
 */
#include "ui/MaxResourceObserver.h"

#include <algorithm>
#include <utility>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/types/SceneName.h"
#include "data/types/SpecialItemID.h"
#include "engine/Input.h"
#include "engine/SceneData.h"
#include "engine/Scenes.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

SCENE_DATA(MaxResourceObserver, FIELDS(m_CheckType, m_IsAllow))

namespace {

int32_t CheckTypeToIDItem(CheckType type) {
  switch (type) {
    case CheckType::Gold:
      return SpecialItemID::Gold;
    case CheckType::Cash:
      return SpecialItemID::Cash;
    case CheckType::Ether:
      return SpecialItemID::Ether;
    case CheckType::Ethereum:
      return SpecialItemID::Ethereum;
    case CheckType::DungeonToken:
      return SpecialItemID::DungeonToken;
    case CheckType::DarkEther:
      return SpecialItemID::DarkEther;
    case CheckType::Lumber:
      return SpecialItemID::Lumber;
    case CheckType::Cubic:
      return SpecialItemID::Cubic;
    case CheckType::Core:
      return SpecialItemID::CoreInventory;
    case CheckType::None:
      break;
  }
  // CheckType::None, or a value without a case, gives item id 0.
  return 0;
}

}  // namespace

void MaxResourceObserver::OnCreated() {
  m_Button = object()->Get<Button>();
  if (!m_Button) return;
  // The exchange leaves the button with an empty event before the own handler is added. Listeners
  // added to the button later are not held back, as they are not in the kept event.
  m_ButtonClickedEvent = std::exchange(m_Button->clicked, {});
  m_Button->clicked.Add(this, &MaxResourceObserver::OnClickButton);
}

void MaxResourceObserver::OnClickButton() {
  std::vector<int32_t> full;
  auto add = [&](const CheckedItem& item) {
    if (IsOverItem(item)) full.push_back(item.idItem);
  };
  const SceneObject* screen = object();
  // The search starts at the button's own object and stops at the first one that has either
  // interface; without one, screen ends as null.
  while (screen && !screen->Get<INeedCheckItems>() && !screen->Get<INeedCheckItem>())
    screen = screen->parent().get();
  if (auto several = screen ? screen->Get<INeedCheckItems>() : nullptr)
    std::ranges::for_each(several->OnNeedCheckItems(), add);
  // The single item is asked for only when the several gave nothing that is full.
  if (auto one = screen && full.empty() ? screen->Get<INeedCheckItem>() : nullptr)
    if (auto item = one->OnNeedCheckItem()) add(*item);
  // The fixed types come last and are checked with a count of 0, since no amount is known for
  // them.
  if (full.empty())
    for (auto type : m_CheckType) add({CheckTypeToIDItem(type), 0});
  if (full.empty())
    m_ButtonClickedEvent.Raise(m_Button.get());
  else
    ShowPopup(std::move(full));
}

bool MaxResourceObserver::IsOverItem(const CheckedItem& item) const {
  auto store = AccountDataStore::instance();
  // Ids for which the player ticked "never again" count as not full, but only where a full item
  // may be confirmed; a blocking button still reports them.
  if (m_IsAllow && std::ranges::count(store->maxOverNotiOffIDItems, item.idItem)) return false;
  return !store->IsEnableReceiveItemMaxValue(item.idItem, 0, item.count, true, false);
}

void MaxResourceObserver::ShowPopup(std::vector<int32_t> idItems) {
  const bool isAutomatic = onInvokeAction && !Input::Delivering();
  for (size_t i = 0; i < idItems.size(); ++i) {
    const int32_t idItem = idItems[i];
    // With {A, B} full, a player's click and m_IsAllow set, A gets a popup that carries {B}, and
    // the loop ends. Its OK comes back here with {B}, then with an empty list, which skips the
    // loop and raises the click. Without m_IsAllow both only get a message and the click is
    // dropped.
    if (isAutomatic ? onInvokeAction(m_IsAllow, idItem) : m_IsAllow) {
      if (!isAutomatic)
        ShowCheckPopup(idItem,
                       {idItems.begin() + static_cast<std::ptrdiff_t>(i) + 1, idItems.end()});
      return;
    }
    AccountHooks::ShowMessage(
        Datatable::GetUIText(UITextEnum::COMMON_RESOURCE_MAX, Datatable::GetItemName(idItem)));
  }
  if (m_IsAllow) m_ButtonClickedEvent.Raise(m_Button.get());
}

void MaxResourceObserver::ShowCheckPopup(int32_t idItem, std::vector<int32_t> others) {
  const bool isCore = idItem == SpecialItemID::CoreInventory;
  auto popup = SystemPopupManager::Inst()->ShowCheckSystemPopup(
      Datatable::GetUIText(UITextEnum::COMMON_RESOURCE_MAX_CONTINUE,
                           Datatable::GetItemName(idItem)),
      UITextEnum::COMMON_NEVER_SEE_AGAIN,
      isCore ? UITextEnum::LOBBY_MAIN_MOVE_TO_CORE : SystemPopupManager::Label(""));
  popup->SetOnClickOKButton(Bound(this, [=, this](bool isNeverAgain) {
    // Remembered before going on, so that the next click skips this id. The others were collected
    // earlier and are not checked again.
    if (isNeverAgain) AccountDataStore::instance()->maxOverNotiOffIDItems.push_back(idItem);
    ShowPopup(others);
  }));
  if (!isCore) return;
  popup->SetOnClickETCButton([] { PanelManager::inst()->PushPanel(PanelType::Core); })
      ->SetETCButtonGrayScale(Scenes::present() == SceneName::PreGame);
}

}  // namespace Tarn
