#pragma once
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

class CharListItem;
class CoreList;
class CoreListItem;
class HeroListItem;
class TarnListItem;
class TowerListItem;

// One tab of a character page. The page tells it which character is selected, what the player
// touches in the lists beside it, and when the account has changed. It implements what it needs:
//
//   class UIHeroQuestHandler : public UICharacterSubPageHandler {
//     using Super::SetData;
//     void SetData(const Ref<HeroListItem>& item) override;
class UICharacterSubPageHandler : public Component {
  SCENE_CLASS(UICharacterSubPageHandler, Component)
 public:
  virtual void Close() {}
  // The selected character, by the kind of its cell; no cell resets the page.
  void SetData(const Ref<CharListItem>& item);
  virtual void SetData(const Ref<HeroListItem>&) {}
  virtual void SetData(const Ref<TarnListItem>&) {}
  virtual void SetData(const Ref<TowerListItem>&) {}
  virtual void SetCostumeData(int32_t /*idCostume*/) {}
  virtual void SetSwapTargetHeroData(const Ref<HeroListItem>&) {}
  virtual void SetSubPageType(int32_t) {}
  virtual void SetCoreList(const Ref<CoreList>&) {}
  virtual void SetTargetIDCore(const Ref<CoreList>&, int32_t /*idCore*/) {}
  // What the page does on touches of the sub-page's own controls. Each replaces the one before.
  virtual void SetOnClearSwapTarget(Action<>) {}
  virtual void SetOnClickEmptySlotItem(Action<>) {}
  virtual void SetOnClickSwapTargetSlotItem(Action<int32_t /*source hero*/, int32_t /*target*/>) {}
  virtual void SetTargetSelected(bool) {}
  virtual void OnClickCoreItem(const Ref<CoreList>&, const Ref<CoreListItem>&) {}
  virtual void OnLongClickCoreItem(const Ref<CoreList>&, const Ref<CoreListItem>&) {}
  virtual void UpdateData() {}
  virtual void ResetControls() {}
};

}  // namespace Tarn
