#pragma once
#include "cores/CoreInfoForPopupItem.h"
#include "cores/CorePageTypes.h"
#include "data/types/CoreTypes.h"
#include "engine/Args.h"
#include "engine/Template.h"
#include "framework/Record.h"
#include "heroes/UICharacterSubPageHandler.h"

namespace Tarn {

class CoreInfoPopup;
class CoreSlotItem;
struct TarnCoreData;

// The base of pages that work on cores of a list beside them. Holding a finger on a core shows it
// in a popup: one of the list to the left, with arrows to its neighbours, one of the page to the
// right.
class UICoreSubPage : public UICharacterSubPageHandler {
  SCENE_CLASS(UICoreSubPage, UICharacterSubPageHandler)
 public:
  void Close() override { HideCoreInfoPopup(); }
  void SetCoreList(const Ref<CoreList>& coreList) override { m_CoreList = coreList; }
  void OnLongClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) override;

 protected:
  // What the popup for a core of the list is opened with, and what else is chained on it.
  virtual CoreInfoOptions LeftPopupOptions(int32_t idCore) const;
  virtual void OnShowLeftPopup(const Ref<CoreInfoPopup>&) {}
  virtual bool IsEnableLockButton(int32_t /*idCore*/) const { return true; }
  virtual void OnChangeInfo(int32_t idCore);      // in one of the popups
  virtual void GiveUpCore(int32_t /*idCore*/) {}  // it can't be used up any more
  virtual void OnClickMoveCoreButton(bool isNext);

  void ShowLeftCoreInfoPopup(const Rec<TarnCoreData>& core);
  Ref<CoreInfoPopup> ShowRightCoreInfoPopup(const CoreInfoOptions& options);
  void HideCoreInfoPopup();  // both
  void HideRightCoreInfoPopup();

  void MarkCell(int32_t idCore, CoreListItemSelectType type);  // if the list shows it

  Template<CoreInfoPopup> m_LeftCoreInfoPopupPrefab, m_RightCoreInfoPopupPrefab;
  Ref<CoreInfoPopup> m_LeftCoreInfoPopup;  // while it is open
  Ref<CoreList> m_CoreList;

 private:
  void OnChangeEvoElement(int32_t idCore);
};

}  // namespace Tarn
