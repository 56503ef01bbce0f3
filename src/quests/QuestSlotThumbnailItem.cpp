/*
 * Draws the inside of a quest slot: locked, empty, or a quest's icon with level and progress, and
 * the two animations for progress. SetSlotType comes first and shows or hides the parts, then
 * SetData fills in a running quest. m_ObjectiveIndex decides which objective is pictured: 0 looks
 * for the first one still open, another value stays with that objective. The animations share
 * their text and mark with the still picture, so painting and starting an animation both begin
 * with CancelAnimations.
 */
#include "quests/QuestSlotThumbnailItem.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/world/QuestLookup.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "quests/QuestObjectiveTexts.h"
#include "records/TarnSubQuestData.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(QuestSlotThumbnailItem,
           FIELDS(m_UnlockObject, m_IconGroup, m_LevelText, m_ProgressText, m_IncreaseText,
                  m_CompleteObject, m_CompleteAllEffectParent, m_CompleteAllEffectPrefab,
                  m_ObjectiveIndex, m_QuestSpriteSet),
           IN(self, m_LockObject, m_IconFrameImage), IN(m_LockObject, m_LockImages),
           IN(m_IconGroup, m_RankBackgroundImage, m_FaceImage, m_RawIconImage),
           UNDER(m_UnlockObject, *), SET(m_LockImages, 1), WITH(m_CompleteObject, QXImage),
           OFF(m_CompleteObject), SET(m_CompleteAllEffectPrefab, "RewardReady"))

void QuestSlotThumbnailItem::OnCreated() {
  // Read before an animation can move the mark, because this is the place it returns to.
  m_CompletePosition = m_CompleteObject->localPosition();
  // Prefab and parent are optional. Without them m_CompleteAllEffect stays empty, which is why it
  // is tested before each use.
  if (m_CompleteAllEffectPrefab && m_CompleteAllEffectParent) {
    Util::MakeItem(m_CompleteAllEffectPrefab, m_CompleteAllEffectParent, m_CompleteAllEffect);
    m_CompleteAllEffect->object()->SetActive(false);
  }
}

// ----- what stands in the slot -----

void QuestSlotThumbnailItem::SetSlotType(QuestSlotType type, bool enableUnlock) {
  CancelAnimations();
  // Lock and empty slot are drawn by the thumbnail with index 0. The others just stop their
  // animations here.
  if (m_ObjectiveIndex != 0) return;
  const bool isLocked = type == QuestSlotType::Lock || type == QuestSlotType::Disable;
  m_UnlockObject->SetActive(!isLocked);
  if (m_LockObject) m_LockObject->SetActive(isLocked);
  if (isLocked) {
    // The lock keeps its colours for a slot that can still be opened, and turns grey otherwise.
    for (auto& image : m_LockImages) QXExtensions::SetGrayScale(image, !enableUnlock);
    m_IconFrameImage->SetColor(Color(1));
    m_IconFrameImage->SetSprite(m_QuestSpriteSet->GetSprite(SpriteType::Quest_Normal_Frame));
  } else if (type == QuestSlotType::Empty) {
    // A slot whose quest has gone still carries its icon, texts and effects, so each is cleared
    // one by one.
    m_IconGroup->SetActive(false);
    m_RawIconImage->object()->SetActive(false);
    m_RankBackgroundImage->object()->SetActive(false);
    m_IconFrameImage->SetColor(Color(1));
    m_IconFrameImage->SetSprite(m_QuestSpriteSet->GetSprite(SpriteType::Quest_Empty_Frame));
    m_LevelText->SetText("");
    m_ProgressText->SetText("");
    m_CompleteObject->SetActive(false);
    if (m_CompleteAllEffect) m_CompleteAllEffect->object()->SetActive(false);
  }
}

void QuestSlotThumbnailItem::SetData(int32_t idQuest, bool isComplete) {
  CancelAnimations();
  if (m_LockObject) m_LockObject->SetActive(false);
  // Both tests are needed: the id must have a daily row and also count as a daily quest, or it is
  // treated as a hero quest.
  if (const auto daily = Datatable::dtDailyQuest[idQuest];
      daily && Util::GetQuestType(idQuest) == QuestType::DailyQuest) {
    m_UnlockObject->SetActive(true);
    SetIcon(Util::GetDailyQuestIconData(static_cast<DAILY_QUEST_OBJECTIVE>(daily->ObjType),
                                        daily->ObjTarget));
    // The mark comes when the player has seen the objective reached.
    const auto shown = Store().tempSubQuestDatas ? Store().tempSubQuestDatas->Get(idQuest)
                                                 : Rec<TarnSubQuestData>();
    // With 2 to reach, a finished quest gets its mark when the shown count is 2, not while it is
    // 1. If no shown counts are kept for it, the mark comes at once.
    SetProgress(Store().GetProgressDailyQuestValue(idQuest),
                isComplete && (!shown || (daily->ObjNumber_0 >= 1 &&
                                          shown->GetIndexValue(0) >= daily->ObjNumber_0)));
    return;
  }
  const auto row = Datatable::dtSubQuest[idQuest];
  using enum QUEST_OBJECTIVE;
  const auto type = row ? static_cast<QUEST_OBJECTIVE>(row->ObjType) : ENDINDEX;
  const auto objective = [&](int32_t index) {
    return row ? Datatable::GetObjective(*row, index) : QuestObjective();
  };
  // Moves on while the objective at hand is reached and another one follows. With 4 of 4 done and
  // then 0 of 1, index 1 is pictured. The last objective stays even when it is reached too, so a
  // finished quest keeps an icon.
  int32_t index = m_ObjectiveIndex;
  if (index == 0)  // what is left to do
    while (objective(index + 1).target > 0 &&
           Store().GetQuestCurrentValue(idQuest, index) >= objective(index).number)
      ++index;
  const int32_t target = objective(index).target;
  // These kinds count something without naming a target, so a target of 0 doesn't mean that the
  // objective is absent.
  const bool isShown = target > 0 || type == HERO_NUMBER || type == GET_TREASURE ||
                       type == PVP_BASE_BATTLE || type == PVP_HERO_BATTLE ||
                       type == CLEAR_EXTRABOSS;
  m_UnlockObject->SetActive(isShown);
  if (!isShown) return;
  SetIcon(Util::GetQuestIconData(type, target));
  // The percentage covers the whole quest, though the icon stands for a single objective.
  const int32_t percent = Store().GetTotalProgressValue(idQuest);
  SetProgress(percent, isComplete && percent >= 100);
}

void QuestSlotThumbnailItem::SetIcon(const Util::QuestIconData& icon) {
  // An empty slot has switched the group off, so it must come back before its parts can be seen.
  m_IconGroup->SetActive(true);
  ShowQuestIcon(icon, m_RankBackgroundImage, m_FaceImage, m_RawIconImage, m_QuestSpriteSet);
  // Background and frame take the same colour, so that they agree on the rank.
  const ColorType color = GetRankColor(icon);
  QXExtensions::SetGameColor(m_RankBackgroundImage, color);
  m_IconFrameImage->SetSprite(m_QuestSpriteSet->GetSprite(SpriteType::Quest_Normal_Frame));
  QXExtensions::SetGameColor(m_IconFrameImage, color);
  if (icon.lv >= 1)
    Util::SetCommonLevel(*m_LevelText, icon.lv, 35);
  else
    m_LevelText->SetText("");
}

void QuestSlotThumbnailItem::SetProgress(int32_t percent, bool isAllComplete) {
  // This mark belongs to the animation for a finished quest. In the still picture the effect
  // stands in its place.
  m_CompleteObject->SetActive(false);
  if (m_CompleteAllEffect) m_CompleteAllEffect->object()->SetActive(isAllComplete);
  m_ProgressText->SetText(ZU::Util::StringFormat("{0}%", percent));
  // 99 still has the colour of progress, 100 the one of completion.
  m_ProgressText->SetColorType(percent < 100 ? ColorType::Progress : ColorType::Complete);
}

// ----- news -----

Tween QuestSlotThumbnailItem::ShowCompleteAnimation(Action<> endCB) {
  // Also sets the scale back to 1. Without that, a second start in the middle of the first would
  // multiply an enlarged mark by 4 again.
  CancelAnimations();
  m_CompleteObject->SetActive(true);
  // The mark starts at the origin of its parent at four times its size, shrinks to 1 in 0.8
  // seconds and then moves to its own place in 0.5, so endCB runs after 1.3 seconds plus any
  // delay.
  m_CompleteObject->SetLocalPosition({0, 0, 0});
  m_CompleteObject->SetLocalScale(m_CompleteObject->localScale() * 4.f);
  const TweenSequence all = MakeSequence();
  all.Append(ScaleTo(m_CompleteObject, 1, 0.8))
      .Append(LocalMoveTo(m_CompleteObject, m_CompletePosition, 0.5));
  all.OnComplete(std::move(endCB));
  return m_CompleteTween = all;
}

Tween QuestSlotThumbnailItem::ShowIncreaseAnimation(int32_t increaseValue, Action<> endCB) {
  CancelAnimations();
  m_IncreaseText->SetText(ZU::Util::StringFormat("+{0}%", increaseValue));
  m_IncreaseText->object()->SetLocalPosition({0, -50, 0});
  // Within one second the text rises from -50 to 50 and fades out. Halfway, at share 0.5, it is at
  // height 0 and half transparent.
  m_IncreaseTween = TweenValue(this, 0.f, 1.f, 1, [this](float share) {
    const Vector3 p = m_IncreaseText->object()->localPosition();
    m_IncreaseText->object()->SetLocalPosition({p.x, -50 + 100 * share, p.z});
    m_IncreaseText->SetRendererAlpha(1 - share);
  });
  // endCB is copied into the lambda because it runs long after this method has returned. The text
  // is emptied first, so the callback finds the slot ready to be painted.
  m_IncreaseTween.OnComplete(Bound(this, [this, endCB] {
    m_IncreaseText->SetText("");
    endCB();
  }));
  return m_IncreaseTween;
}

void QuestSlotThumbnailItem::CancelAnimations() {
  std::exchange(m_IncreaseTween, {}).Kill();
  // Asked before the tween is taken out below. A zoom that is cut off would leave the mark too
  // large.
  if (m_CompleteTween) m_CompleteObject->SetLocalScale({1, 1, 1});
  std::exchange(m_CompleteTween, {}).Kill();
  // A killed tween doesn't get to empty the text itself, and it would stay half faded over the
  // slot.
  m_IncreaseText->SetText("");
}

}  // namespace Tarn
