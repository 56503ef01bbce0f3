#pragma once
#include <optional>
#include <string>
#include <vector>

#include "data/Table.h"
#include "explore/ExplorationCardsItem.h"
#include "records/TarnNetElement.h"
#include "ui/Panel.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"
#include "ui/UIEffectPopup.h"

namespace Tarn {

class ExplorationButtonItem;
class ExplorationDungeonButtonItem;
class ExplorationFeverButtonItem;
class ExplorationFeverGaugeItem;
class ExplorationFindExtraItem;
class ExplorationTargetInfoItem;
class ExtraBossSearchInfoItem;
class FeverEffectPopup;
class QuickQuestInfoHandler;
class SearchBuffMainItem;
struct TarnSearchBuff;
namespace Datatable {
struct Search_Area;
}

// The exploration screen: the cards that the last search of an area laid out, and the button that
// searches it again. Areas of the world map and of the daily dungeons are panels of their own, both
// of this class.
class ExplorationMainPanel : public Panel {
  SCENE_CLASS(ExplorationMainPanel, Panel)
 public:
  // None when another panel is on the screen.
  static Ref<ExplorationMainPanel> Current();

  int32_t SearchId() const { return m_SearchId; }
  Row<Datatable::Search_Area> SearchArea() const;
  // From the opening or a search until the player can go on.
  bool isPlayingShowExplorationCardAnimation() const { return m_IsPlayingShowCards; }
  const Ref<ExplorationCardsItem>& ExplorationCards() const { return m_ExplorationCards; }
  const std::vector<Ref<ExplorationCardItem>>& explorationCardItems() const {
    return m_ExplorationCards->explorationCardItems();
  }

  void OnCreated() override;
  void OnDestroyed() override;
  void OnEnabled() override;
  void OnDisabled() override;
  // idSearch, and perhaps isAnimation, isLevelUp, isFeverReadyStart, isChangeFloor
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

  // ----- searching (ExplorationSearch.cpp) -----
  void OnClickWorldExplorationButton();
  void OnDailyDungeonExplorationButtonClick();

  // ----- cards (ExplorationPlay.cpp) -----
  void OnClickExplorationCard(Ref<ExplorationCardItem> item);

  // ----- what stands around the board (ExplorationWidgets.cpp) -----
  void UpdateExplorationUI();
  void UpdateAutoExplorationButton();
  bool IsEnableAutoExploration() const;
  std::string GetAutoExplorationDisableMsg() const;
  void OnClickAutoExplorationButton();

 private:
  using Card = Ref<ExplorationCardItem>;
  bool isDailyDungeon() const;

  // The board is filled, at the opening and after each search.
  Routine InitialPopupRoutine(bool isInit, bool isAnimation, bool isLevelUp,
                              bool isFeverReadyStart);
  void InitExplorationCards(bool isAnimation, bool isFeverReadyStart);
  void SetExplorationCards(bool isAnimation, bool isAfterExploration, bool isFeverReadyStart);
  // What the player is shown when the cards lie there. One runs at a time.
  struct Reveal {
    bool isAnimation = false, isFeverReadyStart = false, isAfterExploration = false;
    bool isNewBoard = false;  // otherwise a quest has changed something
  };
  void AfterCardDraw(Reveal reveal);
  Routine RunReveals(Reveal reveal);
  Routine AfterCardDrawRoutine(Reveal reveal);

  void AskForSearch(bool isExtraBossLeft);
  void CheckRemainCards() { StartRoutine(CheckRemainCardsRoutine()); }
  Routine CheckRemainCardsRoutine();
  void CheckRemainFeverCard();
  void DoExploration();

  void ClickExplorationStageBattleCard(const Card& item);
  static void ProcessSuccStageBattleCard(const TarnEPData& ep);
  void ShowGameFormEdit(const Card& item);
  void ClickExplorationBaseRaidCard(const Card& item);
  void ClickExplorationHeroBattleCard(const Card& item);
  void ClickExplorationGuildTagetCard(const Card& item);
  void ClickExplorationNPCCard(const Card& item);
  void ClickExplorationFeverCard(const Card& item, Action<> cb);
  void ShowFeverAnimation(Vector3 position, Action<> explorationAction);

  // ----- quests and levels (ExplorationFlows.cpp) -----
  Routine MainQuestRoutine();
  bool CheckTargetWasClearedInLastStage() const;
  Routine CompleteMainQuestRoutine();
  Routine AfterTargetRoutine();
  static int32_t GetNextDailyDungeonAreaId(int32_t areaId);
  Routine ShowLevelUpPopup();
  void SetQuickQuestInfo();
  void ShowCardTargetAnimation(bool isAnimation);
  static void CheckInitExplorationEvent();
  static void CheckExplorationEvent();

  void UpdateFeverState();
  void SetFeverState();
  void UpdateFeverButtonData();
  void SetExplorationButton();
  void MakeExplorationDungeonButton();
  void MakeExplorationFeverButton();
  void CheckLureExplorationButton();
  void RebuildUpperLeftLayout();
  void SetDesc();
  void UpdateSearchBuff(int32_t type, Rec<TarnSearchBuff> searchBuff);
  void UpdateSubQuestLog(int32_t key, Rec<TarnNetElement> value);
  void UpdateSubQuest(int32_t idQuest, bool isRemove);

  Ref<ExplorationCardsItem> m_ExplorationCards;
  Ref<ExplorationTargetInfoItem> m_ExplorationTargetInfo;
  Ref<QuickQuestInfoHandler> m_QuickQuestInfo;
  Ref<ExplorationButtonItem> m_ExplorationButton;
  Ref<ExplorationFeverGaugeItem> m_ExplorationFeverGauge;
  Ref<ExplorationFindExtraItem> m_FindExtraItem;
  Ref<ExtraBossSearchInfoItem> m_ExtraBossInfo;
  Ref<SearchBuffMainItem> m_SearchBuffMainItem;
  Ref<SceneObject> m_AutoExplorationButtonObject;
  Ref<QXGrayScaleGroup> m_AutoExplorationButtonGrayScale;
  Ref<SceneObject> m_UpperLeftLayoutGroup;
  Ref<QXEffectGenerator> m_FeverReadyEffect, m_FeverOnEffect;
  Ref<SceneObject> m_FeverEffectObject;
  Ref<QXText> m_DescText;
  Template<ExplorationFeverButtonItem> m_ExplorationFeverButtonPrefab;
  Template<ExplorationDungeonButtonItem> m_ExplorationDungeonButtonPrefab;
  Template<UIEffectPopup> m_FindMainQuestTargetPopupPrefab, m_FindExtraBossPopupPrefab,
      m_DungeonFloorMovePopupPrefab;
  Template<FeverEffectPopup> m_FeverStartPopupPrefab, m_FeverBoostPopupPrefab;

  int32_t m_SearchId = 0;
  bool m_IsPlayingShowCards = false;
  RoutineHandle m_Reveals;
  std::optional<Reveal> m_NextReveal;
  std::optional<bool> m_IsLevelUpAfterTarget;  // until all that follows a beaten target was shown
  Ref<ExplorationFeverButtonItem> m_ExplorationFeverButton;
  Ref<ExplorationDungeonButtonItem> m_ExplorationDungeonButton;
  Rec<TarnSearchBuff> m_OldSearchBuff;  // the elixir
};

}  // namespace Tarn
