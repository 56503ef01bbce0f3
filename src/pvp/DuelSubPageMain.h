/*
 * Declares the page that leads into a duel, with its views and the state its methods share.
 * SetGameFormation records the team and whether it can fight, SetStartButton whether the next duel
 * costs cash, and SetReward how the daily reward stands. The click handlers rely on these results,
 * so OnEnabled works them all out first.
 */
#pragma once
#include <vector>

#include "pvp/DuelMatchingPopup.h"
#include "pvp/DuelPanel.h"
#include "pvp/DuelRuleItem.h"
#include "pvp/PvpPageTypes.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

struct GameFormData;

// The duel's heroes, its rules, the way into a duel, and the reward for some duels a day.
class DuelSubPageMain : public DuelSubPageBase {
  SCENE_CLASS(DuelSubPageMain, DuelSubPageBase)
 public:
  void SelectFormMemberSlot(int32_t index);
  void OnClickStartButton();
  void OnClickRewardButton();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void SetGameFormation();
  void SetStartButton();
  void SetReward();
  void SetRule();
  void UpdateStartButton();
  // Says nothing about an empty team, so m_IsValidForm has to be tested as well.
  bool IsUsableHeroes() const { return !m_UnusableHero; }
  Routine CheckTime();
  void Save();
  void ConfirmCash();
  void DoRequestDuel();

  Ref<QXGrayScaleGroup> m_StartButtonGrayScaleGroup;
  Ref<QXText> m_StartButtonRemainText;
  Ref<UICostButtonLinker> m_StartInstantCost;
  Template<GameFormEditCharListItem> m_GameFormEditCharSlotPrefab;
  Ref<SceneObject> m_GameFormEditCharSlotParent;
  std::vector<Ref<QXImage>> m_RewardCountImages;
  Shared<SpriteSet> m_IconSpriteSet;
  Ref<TimeTextLinker> m_RewardTimeText;
  Ref<SceneObject> m_RewardNotReadyObject, m_RewardReadyObject, m_RewardReceivedObject;
  Ref<QXPrefabGenerator> m_DuelRulePrefabGenerator;
  Template<DuelMatchingPopup> m_DuelMatchingPopup;

  Ref<DuelRuleItem> m_DuelRuleItem;
  // With its index, this names the formation that the editor opens; its ids go to the server with
  // the request.
  Rec<GameFormData> m_GameFormData;
  int32_t m_GameFormIndex = 0;
  // True if at least one elite place is filled.
  bool m_IsValidForm = false;
  // A hero of the team who is away or banned; none if all may fight.
  Rec<TarnHeroData> m_UnusableHero;
  GameFormEditCharListItem::Slots m_Slots;
  bool m_IsCash = false;  // no free duel is left today
  DuelDailyRewardState m_RewardState = DuelDailyRewardState::NotReady;
};

}  // namespace Tarn
