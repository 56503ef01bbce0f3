#pragma once
#include <vector>

#include "explore/ExploreTypes.h"
#include "framework/Record.h"
#include "ui/QXImage.h"
#include "ui/TimeTextLinker.h"
#include "ui/UICostLinker.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnHeroData;

// One of an NPC's places for heroes: locked, free, or with the job that a hero does there.
class NPCAssignHeroInfoLinker : public Component {
  SCENE_CLASS(NPCAssignHeroInfoLinker, Component)
 public:
  Ref<NPCAssignHeroInfoLinker> Show(int32_t idNPC, int32_t slotIndex);
  // Called when a job was ended by the player.
  Ref<NPCAssignHeroInfoLinker> SetOnChangeAssign(Action<> onChange);

  void OnClickSlot();
  void OnClickComplete();
  void OnClickInatantlyComplete();
  void OnClickCancel();

 private:
  void InitLockUI(int32_t idNPC, int32_t slotIndex);
  void InitEmptyFrame(int32_t idNPC);
  void InitAssignUI(int32_t idHero);
  bool ShowTarget();
  void InitCompeleteUI();
  Routine SetRemainTime();
  void DoComplete(bool isInstantly);
  void EndComplete();

  Ref<SceneObject> m_EmptyFrameObject;
  Ref<QXImage> m_EmptyNormalFrameImage, m_EmptyInscriptionFrameImage;
  Ref<SceneObject> m_LockObject;
  Ref<UICostLinker> m_UnlockCostLinker;
  Ref<SceneObject> m_AssignObject;
  Ref<RewardItemSlotItem> m_HeroItem, m_TargetItem;
  Ref<SceneObject> m_CompleteObject, m_NotCompleteObject;
  Ref<TimeTextLinker> m_RemainTimeText;
  Ref<UICostLinker> m_InstantlyCompleteCostLinker;
  Action<> m_OnChangeAssign;
  Rec<TarnHeroData> m_HeroData;
  int32_t m_UnlockLike = 0;
  int32_t m_InstantlyCompleteCost = 0;  // cash
  NPCSlotState m_State = NPCSlotState::Lock;
};

// All places of an NPC.
class NPCSlotItem : public Component {
  SCENE_CLASS(NPCSlotItem, Component)
 public:
  void Show(int32_t idNPC, Action<> onChangeAssign);
  void Hide() { object()->SetActive(false); }

 private:
  std::vector<Ref<NPCAssignHeroInfoLinker>> m_NPCAssignHeroInfoLinker;
};

}  // namespace Tarn
