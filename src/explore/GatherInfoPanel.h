/*
 * Declares a list of heroes' jobs and the panel that holds it. A row keeps the id of its hero and
 * hands its clicks out through delegates that carry this id and the row itself. The panel's
 * handlers take the same pair, so they know both the job and the row that was pressed. Work that
 * runs over time is declared as routines, on the row for its own job and on the panel for the
 * whole list.
 */
#pragma once
#include <vector>

#include "explore/GatherCompleteHandler.h"
#include "framework/Record.h"
#include "ui/Panel.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/SpriteSet.h"
#include "ui/TimeTextLinker.h"
#include "ui/UICostLinker.h"

namespace Tarn {

// Declarations are enough here, because these types appear only inside handles, references and
// signatures. Code that uses their members has to include their headers.
class NPCCharacterInfoLinker;
class QXPrefabGenerator;
class RewardItemSlotItem;
struct TarnHeroAssignData;
struct TarnHeroData;

// A hero's job. Its button ends the job: at once for cash while it runs.
class GatherListItem : public QXScrollRectItem {
  SCENE_CLASS(GatherListItem, QXScrollRectItem)
 public:
  using OnClick = Action<int32_t /*idHero*/, Ref<GatherListItem>>;
  // Cancel and extract clicks go straight out through these with the idHero of that moment, so
  // idHero has to be right before the row can be pressed.
  OnClick clickCompleteButtonDelegate, clickInstantlyCompleteButtonDelegate,
      clickCancelButtonDelegate, clickExtractInfoButtonDelegate;
  int32_t category = 0, idAssign = 0;
  int32_t idHero = 0;

  bool isComplete() const;
  // 64 bits, because 32 would overflow after about 24.8 days of milliseconds.
  int64_t remainTime() const;  // milliseconds
  // Returns the stored price and computes nothing, so a fresh row gives 0.
  int32_t instantlyCost() const { return m_InstantlyCost; }

  // Tells whether the job still runs. index: how many do above it.
  bool SetData(int32_t id, int32_t index);
  void SetCompleteIconActive(bool isActive) { m_CompleteIconObject->SetActive(isActive); }
  void OnClickCompleteButton();
  void OnClickCancelButton() { clickCancelButtonDelegate(idHero, this); }
  void OnClickExtractInfoButton() { clickExtractInfoButtonDelegate(idHero, this); }

 private:
  void Init();
  void SetGatherCardData(const TarnHeroAssignData& job);
  void ShowRewards(const TarnHeroAssignData& job);
  Routine CheckLeftTime(int64_t endMillis);
  Routine CheckInstantlyCost(int64_t endMillis);

  Ref<QXImage> m_BackgroundImage, m_FaceImage, m_FrameImage, m_NPCIconImage;
  Ref<QXText> m_NameText, m_CostTimeText;
  Ref<SceneObject> m_RewardInfoObject, m_ExtractInfoObject;
  std::vector<Ref<RewardItemSlotItem>> m_RewardItemSlots;
  Ref<RewardItemSlotItem> m_ExtractTargetSlot;
  Ref<UICostLinker> m_XPLinker, m_InstantlyCostLinker;
  Ref<QXText> m_CompleteText;
  Ref<TimeTextLinker> m_LeftTimeText;
  Ref<SceneObject> m_CompleteIconObject;
  Ref<QXButton> m_CompleteButton;
  Ref<SceneObject> m_CompleteObject, m_InstantlyCompleteObject, m_CancelButton;
  Shared<SpriteSet> m_GradeSpriteSet, m_NPCSpriteSet;
  Ref<QXPrefabGenerator> m_HeroItemGenerator;
  int32_t m_InstantlyCost = 0;  // cash
  int64_t m_CompleteTime = 0;
  RoutineHandle m_CheckLeftTimeEnumerator, m_CheckInstantlyCostEnumerator;
};

// All heroes who are out on jobs: at gathering points and with NPCs.
class GatherInfoPanel : public Panel {
  SCENE_CLASS(GatherInfoPanel, Panel)
 public:
  static constexpr int32_t ID_GATHER_INFO_NPC = 901;

  // Both overrides drop their arguments, so a caller can't choose the heroes or the NPC through
  // them.
  void Show(const Args& values) override { ShowPanel(); }
  void Hide(const Args& values) override { HidePanel(); }
  void Init();
  void OnClickCompleteAllButton();

 private:
  using Row = Ref<GatherListItem>;
  void ShowPanel();
  void HidePanel();
  void SetNPC();
  void MakeList();
  std::vector<Rec<TarnHeroData>> FindHeroes() const;
  void InitGatherListItem(const Row& row);
  void RemoveItem(const Row& row);
  void CheckEmptyMessage();
  void CheckAllComplete();
  void SetAnyComplete(bool isComplete);
  Routine WaitCheckAllComplete();
  // This handler and the next three have the signature of GatherListItem::OnClick and can be bound
  // to a row's delegates as they are.
  void OnClickCompleteButton(int32_t idHero, Row row);
  void OnClickInstantlyCompleteButton(int32_t idHero, Row row);
  void OnClickCancelButton(int32_t idHero, Row row);
  void OnClickExtractInfoButton(int32_t idHero, Row row);
  // The server has answered: counts it for the quests, shows the rewards, then goes on.
  void Finish(const GatherCompleteHandler& jobs, Action<> then);

  Ref<NPCCharacterInfoLinker> m_NPCCharacterInfoLinker;
  Ref<QXText> m_NPCDialogText;
  Ref<QXScrollRect> m_ScrollRect;
  Template<GatherListItem> m_GatherListItemPrefab;
  Ref<SceneObject> m_EmptyMessageObject;
  Ref<QXGrayScaleGroup> m_AllCompleteGrayScaleGroup;
  // This is a length of time and not a clock time, so it holds only for the moment it was worked
  // out: 90000 means a minute and a half from then.
  int64_t m_AllCompleteCheckTime = 0;  // milliseconds until the next job ends; 0: one has
  GatherCompleteHandler m_GatherCompleteHandler;
};

}  // namespace Tarn
