/*
 * Declares the arena's main page, which keeps the loaded team beside the slots that show it.
 * SetArenaFormation sets the team, its validity and its unusable hero together, and the start
 * button and its click read them until the page is enabled again.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/Value.h"
#include "pvp/ArenaMatchingPopup.h"
#include "pvp/ArenaSubPageBase.h"
#include "pvp/GameFormEditCharListItem.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

struct GameFormData;

// The arena's heroes, what can still be earned today, and the way into a battle.
class ArenaSubPageMain : public ArenaSubPageBase {
  SCENE_CLASS(ArenaSubPageMain, ArenaSubPageBase)
 public:
  void SelectFormMemberSlot(int32_t index);
  void OnClickStartButton();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void SetArenaFormation();
  void SetDailyReward();
  Routine CheckTime();
  void UpdateStartButton();
  bool IsUsableHeroes() const { return !m_UnusableHero; }
  void Save();
  void ShowLoading(bool isShow);
  void LeaveRoom();
  void OnMatchingArena(const std::string& cmd, const Map& dic);
  void OnDisconnectedSocket(bool isCalledByCloseSocket);

  Ref<QXGrayScaleGroup> m_StartButtonGrayScaleGroup;
  Template<GameFormEditCharListItem> m_GameFormEditCharSlotPrefab;
  Ref<SceneObject> m_GameFormEditCharSlotParent;
  Ref<QXText> m_DailyArenaCurrencyText, m_DailyGoldText;
  Ref<TimeTextLinker> m_DailyRemainTimeText;
  Template<ArenaMatchingPopup> m_ArenaMatchingPopup;

  Rec<GameFormData> m_GameFormData;  // its heroes: the elite first, 0 for nobody
  // Goes to the deck panel along with the team, which is saved there under the same index.
  int32_t m_GameFormIndex = 0;
  bool m_IsValidForm = false;
  // Null if the whole team can go, which is what IsUsableHeroes() tests.
  Rec<TarnHeroData> m_UnusableHero;
  GameFormEditCharListItem::Slots m_Slots;
};

}  // namespace Tarn
