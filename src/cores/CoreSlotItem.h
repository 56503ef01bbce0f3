/*
 * Declares the component for one core slot, whose setters return the slot for chaining and whose
 * click actions receive it as their argument.
 */
#pragma once
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/QXButton.h"

namespace Tarn {

class CoreListItem;
struct DeckInfo;
struct TarnCoreData;
struct TarnHeroData;

// A place for a core: of a hero, or on a page that works on cores.
class CoreSlotItem : public Component {
  SCENE_CLASS(CoreSlotItem, Component)
 public:
  using Slot = Ref<CoreSlotItem>;

  // Set by the hero setters and SetLockSlot. SetSlotData leaves it as it was.
  int32_t slotIndex = 0;
  Rec<TarnCoreData> coreData;  // none: it is empty, or locked

  // An empty record gives an open slot without a core, not a locked one.
  Slot SetSlotData(const Rec<TarnCoreData>& core, bool isEnableClick);
  Slot SetSlotData(int32_t idCore, bool isEnableClick);
  Slot SetHeroSlotData(const Rec<TarnHeroData>& heroData, int32_t slotIndex);
  // Of another player's hero.
  Slot SetTargetHeroSlotData(const Rec<DeckInfo>& targetDeckInfo, int32_t heroIndex,
                             int32_t slotIndex);
  Slot SetLockSlot(int32_t slotIndex);
  Slot SetCancelButtonActive(bool isActive);
  Slot SetSelect(bool isSelect);
  Slot SetButtonMarker(int32_t marker, const std::vector<int32_t>& addMarkers = {});
  Slot SetOnClickSlot(Action<Slot> onClick);
  Slot SetOnLongClickSlot(Action<Slot> onLongClick);
  Slot SetOnClickCancelButton(Action<> onCancel);
  Ref<CoreListItem> MakeCoreListItem();

  void OnClickSlot() { m_OnClickSlot(this); }
  void OnClickCanelButton() { m_OnCancel(); }
  void OnClickLockSlot();  // says when it opens

 private:
  // Drops the list item and passes the slot on, so a listener needs to know one kind of sender.
  void OnClickCoreItem(Ref<CoreListItem>) { m_OnClickSlot(this); }
  void OnLongClickCoreItem(Ref<CoreListItem>) { m_OnLongClickSlot(this); }

  Ref<SceneObject> m_SelectObject;
  Ref<QXButton> m_CancelButton, m_SlotButton;
  Template<CoreListItem> m_CoreListItemPrefab;
  Ref<SceneObject> m_CoreListItemParentTransform, m_UnlockObject, m_LockObject;
  // Kept by SetLockSlot for the message of OnClickLockSlot.
  int32_t m_SlotOpenEvo = 0;
  // Not cleared when the slot becomes empty or locked, so coreData is what tells whether there is
  // a core.
  Ref<CoreListItem> m_CoreItem;
  Action<Slot> m_OnClickSlot, m_OnLongClickSlot;
  Action<> m_OnCancel;
};

}  // namespace Tarn
