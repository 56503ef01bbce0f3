#pragma once
#include <string>
#include <vector>

#include "heroes/StatPopupInfo.h"
#include "pvp/GameFormEditCharListItem.h"
#include "ui/PopupUI.h"
#include "ui/QXText.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

class UITargetUserSubPageHandler;
struct DeckInfo;

// What another player has researched.
class TargetUserResearchStatItem : public Component {
  SCENE_CLASS(TargetUserResearchStatItem, Component)
 public:
  void SetData(int32_t idResearch, int32_t level);

 private:
  Ref<QXText> m_NameText, m_LevelText;
};

// The deck of another player: heroes in two rows, and tabs with all about the chosen one.
//   {std::string nickname, std::string level, Rec<DeckInfo>}
class TargetUserDeckInfoPopup : public PopupUI {
  SCENE_CLASS(TargetUserDeckInfoPopup, PopupUI)
 public:
  void OnCreated() override;
  void Show(const Args& values) override;
  void ShowPopup(const std::string& nickname, const std::string& level,
                 const Rec<DeckInfo>& deckInfo);
  void OnSelectHeroSlot(int32_t index);
  void OnClickTabButton(int32_t tabIndex) { ShowSubPage(tabIndex); }
  void OnClickBtn_Stat();  // opens and closes the research
  void OnClickCloseButton() { HideNoArgument(); }

  void OnDisabled() override { m_StatPopupInfo->Restore(); }

 private:
  void FillSlots();
  bool IsSlotShown(int32_t index) const;
  void ShowSubPage(int32_t tabIndex);
  void ShowResearch();

  Ref<QXText> m_NickNameText, m_LevelText;
  Ref<SceneObject> m_EliteParent, m_SupportParent, m_SubPageParent;
  Template<GameFormEditCharListItem> m_GameFormEditCharListItemPrefab;
  std::vector<Template<UITargetUserSubPageHandler>> m_SubPagePrefabs;  // by tab
  Ref<TabButtonGroup> m_TabButtonGroup;
  Template<TargetUserResearchStatItem> m_ResearchStatPrefab;
  Ref<StatPopupInfo> m_StatPopupInfo;
  Ref<SceneObject> m_StatListSubpage;
  Ref<QXText> m_ResearchText;
  Ref<SceneObject> m_PvpAttackMark, m_PvpDefenseMark;

  std::vector<Ref<UITargetUserSubPageHandler>> m_SubPageHandlers;
  std::vector<Ref<TargetUserResearchStatItem>> m_ResearchStatList;
  GameFormEditCharListItem::Slots m_HeroSlotItems;  // first the elite
  Rec<DeckInfo> m_TargetDeckInfo;
  int32_t m_SelectedIndex = 0;
};

}  // namespace Tarn
