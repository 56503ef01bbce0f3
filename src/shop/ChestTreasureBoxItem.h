#pragma once
#include "framework/Record.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

namespace Tarn {

struct TarnTreasureChestData;

// The treasure chest for a new level of the account.
class ChestTreasureBoxItem : public Component {
  SCENE_CLASS(ChestTreasureBoxItem, Component)
 public:
  void Init() { m_bIsEnable = false; }
  void SetTreasureChest(const TarnTreasureChestData& data);
  bool IsUnused() const { return m_bIsEnable; }
  // Runs the first action when the server has given it, the second one when it refuses: then the
  // chest stays as it was.
  void GetReward(Action<> cb, Action<> onRefused = {});
  void OnClickBtn_Touch();
  void Release() { object()->SetActive(false); }

 private:
  void Update_();
  void Open();
  void OpenBoxAnimation();
  void PlayRewardAnimation();
  void SetOpenTreasureBoxSprite();
  Ref<Sprite> BoxSprite(SpriteType first) const;

  Ref<QXImage> m_BoxShadowImage, m_BoxImage;
  Shared<SpriteSet> m_BoxOpenSpriteSet;
  Ref<SceneObject> m_RewardPositionObject;  // where the rewards start; otherwise at the box
  bool m_bIsEnable = false;
  int32_t m_iGrade = 1;
  Action<> m_RewardEndCB, m_RefusedCB;
};

}  // namespace Tarn
