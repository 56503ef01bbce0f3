#pragma once
#include <vector>

#include "heroes/HeroListItem.h"
#include "heroes/HeroQuestItem.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

class SubQuestInfoPopup;

// A hero's quests: those that run or can be taken, then those that the hero isn't ready for.
class UIHeroQuestHandler : public UICharacterSubPageHandler {
  SCENE_CLASS(UIHeroQuestHandler, UICharacterSubPageHandler)
 public:
  using Super::SetData;
  void SetData(const Ref<HeroListItem>& item) override;
  void RefreshData() { UpdateControls(); }

 private:
  void UpdateControls();
  void AddRow(Row<Datatable::SubQuest> quest, bool isProgress);
  void OnClickQuestInfo(int32_t idQuest);
  void ShowQuestInfoPopup(int32_t idQuest);
  void OnClickMove(bool isNext);
  void OnClickAccept(int32_t idQuest);
  void OnClickGiveUp(int32_t idQuest, Action<> hideAction);
  void OnClickComplete(int32_t idQuest);
  void UpdateItemProgress(int32_t idQuest, bool isProgress);

  Ref<QXScrollRect> m_ScrollRect;
  Template<HeroQuestItem> m_ItemPrefab;
  Ref<SceneObject> m_Obj_Empty;
  Template<SubQuestInfoPopup> m_SubQuestInfoPopupPrefab;
  std::vector<Ref<HeroQuestItem>> m_AllList;   // the rows in order
  Ref<SubQuestInfoPopup> m_SubQuestInfoPopup;  // while it is open
  int32_t m_ShowPopupIndex = 0;                // of its quest
  Ref<HeroListItem> m_HeroItem;
};

}  // namespace Tarn
