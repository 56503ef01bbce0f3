#pragma once
#include <vector>

#include "data/Table.h"
#include "engine/Animator.h"
#include "engine/Tween.h"
#include "pvp/ArenaGradeIconItem.h"
#include "pvp/PvpGradeItem.h"
#include "pvp/PvpPageTypes.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGauge.h"

namespace Tarn {

// How a battle has changed the player's points and grade. The account has the new values already;
// the changes are new minus old. After `interval` seconds the points count up for `duration`.
class PvpResultItem : public Component {
  SCENE_CLASS(PvpResultItem, Component)
 public:
  using Type = PvpResultItemType;

  void SetPVPData(bool isPlus, int32_t deltaPoint, int32_t deltaGrade, float interval,
                  float duration);
  void SetArenaData(bool isPlus, int32_t deltaPoint, int32_t deltaGrade, float interval,
                    float duration);
  void SetDuelData(bool isPlus, int32_t deltaPoint, float interval, float duration);
  void StopAnimation();  // shows the end

  void OnDisabled() override;

 private:
  void Start(Type newType, bool isPlus, int32_t deltaPoint, int32_t deltaGrade, float interval,
             float duration);
  void InitUI();
  void UpdateUI(float rate);
  void RunAnimation();
  void EndUI();
  void SetGradeItem(int32_t grade);
  void SetOldPvpPointGauge(float fillAmount);
  void ShowUpDownEffect();
  void ShowUpDownTextAnimation();

  // ----- of the account, by type -----
  int32_t Point() const;
  int32_t Grade() const;
  float GradeRate() const;
  int32_t GradeCount() const;
  int32_t StartOfGrade(int32_t grade) const;
  float RateInGrade(float point, int32_t grade) const;

  Ref<QXImage> m_BackImage;
  std::vector<Color> m_BackImageColors{Color(0.2f, 0.4f, 0.8f, 1), Color(0.7f, 0.2f, 0.2f, 1)};
  Ref<SceneObject> m_UpLightObject;
  Ref<QXEffectGenerator> m_UpGenerator, m_DownGenerator;
  Ref<PvpGradeItem> m_PvpGradeItem;
  Ref<ArenaGradeIconItem> m_ArenaGradeItem;
  Ref<SceneObject> m_DuelObject;
  Ref<Animator> m_UpDownTextAnimator;
  Ref<QXText> m_UpDownText;
  Ref<QXGauge> m_OldPvpPointGauge, m_NewPvpPointGauge;
  Ref<QXImage> m_OldPvpPointGaugeImage, m_NewPvpPointGaugeImage;
  Ref<QXText> m_PvpPointText, m_PvpPointDeltaText;

  Type type = Type::Pvp;
  bool isPlus = false;
  float duration = 0;
  int32_t startPoint = 0, deltaPoint = 0;
  int32_t deltaThreshold = -1;  // the change with which the next grade begins; -1: none will
  int32_t curGrade = 0, startGrade = 0;
  float startGradeRate = 0;
  std::vector<Row<Datatable::ArenaGrade>> arenaGradeList;  // the highest first
  Tween m_Run;
  bool m_IsStopping = false;
};

}  // namespace Tarn
