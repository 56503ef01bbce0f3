/*
 * Declares a list row with two ways to be filled, which share the widgets and the quest id but
 * little else. The owner sets the click actions once, through setters that return the row for
 * chaining, and then calls the SetData that suits the quest. The row changes no quest itself; it
 * reports clicks and waits to be filled again.
 */
#pragma once
#include <vector>

#include "data/Table.h"
#include "framework/Record.h"
#include "ui/MaxResourceObserver.h"
#include "ui/QXButton.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class RewardSlotItem;
struct TarnHeroData;
namespace Datatable {
struct DailyQuest;
struct SubQuest;
}  // namespace Datatable
namespace Util {
struct QuestIconData;
}

// A row of a list of quests: a hero's own, or those of the day.
class HeroQuestItem : public QXScrollRectItem, public INeedCheckItems {
  SCENE_CLASS(HeroQuestItem, QXScrollRectItem)
 public:
  Ref<HeroQuestItem> SetData(Rec<TarnHeroData> heroData, Row<Datatable::SubQuest> subQuest,
                             bool isProgress, int32_t seq);
  Ref<HeroQuestItem> SetData(Row<Datatable::DailyQuest> dailyQuest);
  // Needs a row that was filled with a hero's quest, because the daily overload does not store a
  // hero, quest or place. The record is passed by value, so SetData can move it back into the same
  // field.
  void UpdateProgress(bool isProgress) { SetData(m_HeroData, m_SubQuest, isProgress, m_Seq); }
  int32_t idQuest() const { return m_idQuest; }

  Ref<HeroQuestItem> SetOnClickInfo(Action<int32_t> a);
  Ref<HeroQuestItem> SetOnClickGiveUp(Action<int32_t, Action<>> a);  // then the action
  Ref<HeroQuestItem> SetOnClickAccept(Action<int32_t> a);
  Ref<HeroQuestItem> SetOnClickComplete(Action<int32_t> a);

  void OnClickBtn_Progress() { m_OnClickAccept(m_idQuest); }
  void OnClickBtn_Reward() { m_OnClickComplete(m_idQuest); }
  void OnClickBtn_GiveUp() { m_OnClickGiveUp(m_idQuest, {}); }
  void OnClickImg_Icon() { m_OnClickInfo(m_idQuest); }
  void OnClickBtn_Lock();

  std::vector<CheckedItem> OnNeedCheckItems() override;
  void OnCreated() override;

 private:
  void SetButtonsUI(bool isComplete, bool isProgress, bool isFit);
  void SetRewardItems();
  void SetIcon(const Util::QuestIconData& icon, bool isFit);
  void SetLock(bool isLocked);

  std::vector<Ref<Sprite>> m_Sprites_Bg;  // can be played, locked
  Ref<QXImage> m_Img_Bg;
  Ref<SceneObject> m_Obj_Lock;
  Ref<QXImage> m_Img_RankBackground, m_Img_Face;
  Ref<QXRawImage> m_RawImg_Icon;
  Ref<QXImage> m_Img_IconFrame;
  Ref<QXText> m_Text_QuestName, m_Text_AreaName;
  Ref<SceneObject> m_Obj_AreaTextBG, m_Obj_Condition;
  Ref<QXText> m_Text_Condition;
  Ref<SceneObject> m_Obj_Progress, m_Obj_Reward, m_Obj_GiveUp;
  std::vector<Ref<RewardSlotItem>> m_RewardItems;
  Shared<SpriteSet> m_QuestSpriteSet;

  Rec<TarnHeroData> m_HeroData;
  Row<Datatable::SubQuest> m_SubQuest;
  // The id is a sub quest's or a daily quest's, depending on the last SetData, and the click
  // actions are not told which.
  int32_t m_Seq = 0, m_idQuest = 0;
  // The area text's colour as the scene had it, put back before a closed area turns it to the
  // warning colour.
  Color m_Col_AreaTextOrg{1};
  Ref<QXButton> m_Btn_Progress;
  Action<int32_t> m_OnClickInfo, m_OnClickAccept, m_OnClickComplete;
  Action<int32_t, Action<>> m_OnClickGiveUp;
};

}  // namespace Tarn
