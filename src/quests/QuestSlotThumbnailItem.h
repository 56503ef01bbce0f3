#pragma once
#include <vector>

#include "data/Table.h"
#include "engine/Tween.h"
#include "quests/QuestPageTypes.h"
#include "ui/QXEffectItem.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

namespace Datatable {
struct DailyQuest;
struct SubQuest;
}  // namespace Datatable
namespace Util {
struct QuestIconData;
}

// The icon of an objective of a running quest, with the progress of the quest.
class QuestSlotThumbnailItem : public Component {
  SCENE_CLASS(QuestSlotThumbnailItem, Component)
 public:
  void SetSlotType(QuestSlotType type, bool enableUnlock);
  void SetData(int32_t idQuest, bool isComplete);
  // The action runs at the end, unless another animation or other data come in between.
  Tween ShowCompleteAnimation(Action<> endCB);
  Tween ShowIncreaseAnimation(int32_t increaseValue, Action<> endCB);
  void CancelAnimations();

  void OnCreated() override;
  void OnDisabled() override { CancelAnimations(); }

 private:
  void SetIcon(const Util::QuestIconData& icon);
  void SetProgress(int32_t percent, bool isAllComplete);

  Ref<SceneObject> m_UnlockObject;
  Ref<SceneObject> m_LockObject;  // not every one has it
  Ref<SceneObject> m_IconGroup;
  Ref<QXRawImage> m_RawIconImage;
  std::vector<Ref<QXImage>> m_LockImages;
  Ref<QXImage> m_RankBackgroundImage, m_FaceImage, m_IconFrameImage;
  Ref<QXText> m_LevelText, m_ProgressText, m_IncreaseText;
  Ref<SceneObject> m_CompleteObject, m_CompleteAllEffectParent;
  Template<QXAnimationItem> m_CompleteAllEffectPrefab;
  int32_t m_ObjectiveIndex = 0;
  Shared<SpriteSet> m_QuestSpriteSet;

  Tween m_IncreaseTween, m_CompleteTween;
  Vector3 m_CompletePosition{0};
  Ref<QXAnimationItem> m_CompleteAllEffect;
};

}  // namespace Tarn
