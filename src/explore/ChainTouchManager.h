#pragma once
#include <map>
#include <memory>
#include <vector>

#include "engine/Component.h"
#include "explore/ExplorationCardItem.h"

namespace Tarn {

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
  bool CheckReceiveItem(int32_t idItem, int32_t count, bool isCheckItemType);
  void CheckReceiveNormalTreasure(const Ref<ExplorationCardItem>& item);
  // Asks about each of these in turn, then opens the chest.
  void ShowPopup(std::vector<int32_t> idItems, Action<> open);
  void StartChainTouch(const Ref<ExplorationCardItem>& item, bool isTreasureBox);
  Routine CheckChainTouchEnumerator();
  void DoSuccessEPs();
  void SuccessAction(int32_t treasureBoxCount);
  void FailAction(const std::string& error);

  std::vector<Ref<ExplorationCardItem>> m_ChainItems;
  std::vector<int32_t> m_NotAnimationItems;      // full: a chest doesn't show them
  std::map<int32_t, int32_t> m_TempDryRunItems;  // what the cards above bring
  int32_t m_CoreTempCount = 0, m_TreasureBoxCount = 0;
  Action<> m_OnUpdateSubQuest, m_OnOtherTouch;
};

}  // namespace Tarn
