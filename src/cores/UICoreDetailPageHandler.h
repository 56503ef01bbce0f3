#pragma once
#include "cores/CorePageTypes.h"
#include "engine/Args.h"
#include "heroes/HeroListItem.h"
#include "heroes/UICharacterPageHandler.h"

namespace Tarn {

struct TarnCoreData;

// The core page: the list of cores beside the sub-page of a tab. It says what the list is for and
// passes on what the player touches there.
class UICoreDetailPageHandler : public UICharacterPageHandler<HeroListItem> {
  SCENE_CLASS(UICoreDetailPageHandler, UICharacterPageHandler<HeroListItem>)
 public:
  void Open() override;
  void Close() override;
  void Init(const Args& args);  // those of CoreDetailPanel
  void SelectTab(int32_t tabIndex, bool isForced) override;
  void CheckAndActiveSubPage(int32_t index, bool isActive) override;
  Ref<CoreListItem> GetCoreListItem(int32_t idChar, int32_t evo, int32_t rank, int32_t enchant);
  void InitSelectCore();
  void UpdateCoreData(int32_t key, Rec<TarnCoreData> data);

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void ReceiveClick(Ref<CoreList> list, Ref<CoreListItem> item) { OnClickCoreItem(list, item); }
  void ReceiveLongClick(Ref<CoreList> list, Ref<CoreListItem> item) {
    OnLongClickCoreItem(list, item);
  }
  int32_t FindTarget(int32_t idCore) const;

  Template<CoreList> m_CoreListPrefab;
  Ref<SceneObject> m_CoreListPrentTransform;
  Ref<CoreList> m_CoreList;
  int32_t m_IdTargetCore = 0;  // for the tab that the page is being opened with
  int32_t m_OrignIndex = 0;
};

}  // namespace Tarn
