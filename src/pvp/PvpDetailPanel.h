#pragma once
#include <optional>
#include <vector>

#include "data/types/PvpTypes.h"
#include "engine/Graphic.h"
#include "heroes/HeroList.h"
#include "pvp/UIPvpDeckPageHandler.h"
#include "pvp/UIPvpHistoryPageHandler.h"
#include "pvp/UIPvpMyRankingInfoPageHandler.h"
#include "pvp/UIPvpRankingListPageHandler.h"
#include "pvp/UIPvpRewardPageHandler.h"
#include "ui/Panel.h"
#include "ui/QXGrayScaleGroup.h"

namespace Tarn {

class QXRequest;

// Hero PvP: ranking, rewards, past battles and the defence. May be opened with a PvpMainTabType;
// else it shows the tab that it showed last.
class PvpDetailPanel : public Panel {
  SCENE_CLASS(PvpDetailPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  bool OnCallByBackButtonManager() override;

  void OnSelectTab(int32_t tabIdx);
  void OnSelectItem(Ref<HeroListItem> item);
  void OnClickPvpSlot(int32_t slotIdx);
  void OnClickUseDeck(int32_t deckIdx);
  Rec<QXRequest> SaveDefenseDeck();  // none when nothing has changed
  void OnEndTime();
  bool OnCheckButtonRunEnable();

 private:
  void ShowPanel();
  Routine RenewSeason();
  void UpdateUI();
  void UpdateLock();
  void UpdateCloseTime();
  void ShowPages(std::optional<PvpMainTabType> tab);  // none hides them all
  bool RefusesToRemoveTheLast() const;                // and says so
  static std::vector<int32_t> StoredDeck();
  void LoadDeck();

  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<TimeTextLinker> m_TextRankCloseTime;
  Ref<UIPvpRankingListPageHandler> m_RankingListHandler;
  Ref<UIPvpMyRankingInfoPageHandler> m_MyRankingInfoHandler;
  Ref<UIPvpRewardPageHandler> m_PvpRewardHandler;
  Ref<UIPvpHistoryPageHandler> m_PvpHistoryHandler;
  Ref<UIPvpDeckPageHandler> m_PvpDeckHandler;
  Ref<SceneObject> m_HeroListParent;
  Template<HeroList> m_HeroListPrefab;
  Ref<SceneObject> m_RevengeNoti;
  // What needs an open area.
  std::vector<Ref<QXGrayScaleGroup>> m_pvpGrayGroup;
  std::vector<Ref<CanvasGroup>> m_pvpCanvasGroup;
  std::vector<Ref<QXButton>> m_pvpButtons;

  Ref<HeroList> m_HeroList;
  std::vector<int32_t> m_SelectedHeroList;  // the defence as it is being edited
  bool m_IsDeckUnsaved = false;             // the server hasn't accepted it yet
  bool m_isOpenedPvpDeck = false;
  PvpMainTabType m_CurrentTab = PvpMainTabType::PvpRanking;
  bool m_IsUpdateTry = false;
  bool m_IsRankingMissing = false;  // refused
};

}  // namespace Tarn
