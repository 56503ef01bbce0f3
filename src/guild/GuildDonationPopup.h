#pragma once
#include <vector>

#include "data/types/AccountTypes.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// One of the amounts that can be given.
class GuildDonationListItem : public Component {
  SCENE_CLASS(GuildDonationListItem, Component)
 public:
  void SetData(int32_t idBuilding, int32_t index, Action<> refreshAction, Action<> hidePopupAction);
  void UpdateUI();
  void OnClickBtnItem();

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void Donate(bool isCash);
  void PlayEffect();

  Ref<QXImage> m_IconImage;
  Ref<QXText> m_AmountText;
  Shared<SpriteSet> m_DonationSpriteSet;
  std::vector<Ref<QXEffectGenerator>> m_CompleteEffects;  // by resource
  int32_t m_Index = 0, m_IdBuilding = 0;                  // of the town
  PlayerDataFieldType m_ResourceType = PlayerDataFieldType::None;
  int32_t m_DonationCount = 0;
  Color m_DefaultColor{1};
  Action<> m_RefreshAction, m_HidePopupAction;
};

// Gives a resource of the town to the guild. Opened with the plant's building and an action for
// after the donation.
class GuildDonationPopup : public PopupUI {
  SCENE_CLASS(GuildDonationPopup, PopupUI)
 public:
  static constexpr int32_t DonationItemCount = 3;
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void UpdateUI();
  void HideAction();
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  void ShowPopup(int32_t idBuilding);

  Ref<QXText> m_DescText;
  Ref<SceneObject> m_DonationItemParent;
  Template<GuildDonationListItem> m_GuildDonationListItemPrefab;
  std::vector<Ref<GuildDonationListItem>> m_DonationItemList;
  Action<> m_ShowNavigateion;
};

}  // namespace Tarn
