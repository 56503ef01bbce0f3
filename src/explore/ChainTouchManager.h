#pragma once
#include <map>
#include <vector>

#include "explore/ExplorationCardItem.h"

namespace Tarn {

class ExplorationItemCardItem;
class ExplorationTreasureBoxCardItem;

// Collects gold and treasure cards that are tapped in quick succession: each opens at once, and all
// go to the server together, shortly after the last tap or when the player touches anything else.
class ChainTouchManager : public Component {
  SCENE_CLASS(ChainTouchManager, Component)
 public:
  static Ref<ChainTouchManager> inst();  // none outside the lobby

  // Asked when the player can't take more of an item: true has dealt with it, and the tap ends.
  Question<bool, int32_t /*idItem*/> onOverItemAction;

  bool isChainTouch() const { return !m_ChainItems.empty(); }
  void CheckChainTouch(const Ref<ExplorationCardItem>& item);  // a tap
  void SetOnUpdateSubQuest(Action<> action) { m_OnUpdateSubQuest = std::move(action); }
  // A click on something else, which waits until the cards are collected.
  void SetOnOtherTouch(Action<> action);

  void OnCreated() override;

 private:
  using Cards = std::vector<Ref<ExplorationCardItem>>;

  bool CheckReceiveItem(int32_t idItem, int32_t count, bool isCheckItemType);
  void CheckReceiveItemSingleTreasure(const Ref<ExplorationItemCardItem>& item);
  void CheckReceiveNormalTreasure(const Ref<ExplorationTreasureBoxCardItem>& item);
  void OpenNormalTreasure(const Ref<ExplorationTreasureBoxCardItem>& item);
  // Asks about each of these in turn, then opens the chest.
  void ShowPopup(std::vector<int32_t> idItems, Action<> open);
  void StartChainTouch(const Ref<ExplorationCardItem>& item);
  Routine CheckChainTouchEnumerator();
  void DoSuccessEPs();
  Routine Collect(Cards items, int32_t treasureBoxCount);
  void SuccessAction(int32_t treasureBoxCount);

  Cards m_ChainItems;
  std::vector<int32_t> m_NotAnimationItems;      // full: a chest doesn't show them
  std::map<int32_t, int32_t> m_TempDryRunItems;  // what the cards above bring
  int32_t m_CoreTempCount = 0, m_TreasureBoxCount = 0;
  Action<> m_OnUpdateSubQuest, m_OnOtherTouch;
};

}  // namespace Tarn
