#pragma once
#include <array>
#include <vector>

#include "data/Table.h"
#include "data/types/GuildTypes.h"
#include "guild/GuildPageTypes.h"
#include "ui/Panel.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGauge.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

namespace Datatable {
struct GuildBuilding;
struct GuildUpgrade;
}  // namespace Datatable

// The guild's resources are shown in thousands, as the server keeps them.
struct GuildResource {
  GUILD_BUILDING storage;
  int32_t (*isCharged)(const Datatable::GuildBuilding&);  // by the building's upgrades
};
extern const std::array<GuildResource, 3> kGuildResources;  // dark ether, lumber, cubic

// What the hall and the storages share: officers upgrade them from the guild's storages.
class GuildBuildingPanel : public Panel {
  SCENE_CLASS(GuildBuildingPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override { CompleteHideAnimation(); }
  void OnClickUpgrade();
  void OnClickUpgradeMax();
  void OnClickBtnInfo();

  void OnCreated() override;
  void OnEnabled() override;

 protected:
  virtual void UpdateUI() = 0;
  // The buttons, the price and which of the two groups of texts is shown.
  void ShowUpgrade(int32_t level, int32_t cost, int32_t unlockLevel);
  static void ShowStorage(const Ref<QXText>& text, const Ref<QXGauge>& gauge, GUILD_BUILDING id);

  GUILD_BUILDING m_IdBuilding = GUILD_BUILDING::GUILD_HALL;

 private:
  void Refresh(const std::string& error);

  Ref<QXText> m_CostText;
  std::vector<Ref<SceneObject>> m_CostIconObject;  // by resource
  Ref<SceneObject> m_UpgradeButton, m_UpgradeMaxButton, m_NextLevelInfo, m_MaxLevelInfo;
  Ref<QXEffectGenerator> m_UpgradeEffect;
  Ref<SceneObject> m_InfoButton;
  Color m_CostColor{1};
  GuildBuildingStatus m_BuildingStatus = GuildBuildingStatus::GuildBuildingNormal;
  int32_t m_UnlockLevel = 0;
};

class GuildHallPanel : public GuildBuildingPanel {
  SCENE_CLASS(GuildHallPanel, GuildBuildingPanel)
 protected:
  void UpdateUI() override;

 private:
  Ref<QXText> m_CurrentLevelText, m_NextLevelText, m_MaxLevelText;
  Ref<QXText> m_CurrentMemberText, m_NextMemberText, m_MaxMemberText;
  std::vector<Ref<QXText>> m_StorageTexts;
  std::vector<Ref<QXGauge>> m_StorageGauges;
};

// Opened with the storage's GUILD_BUILDING.
class GuildStoragePanel : public GuildBuildingPanel {
  SCENE_CLASS(GuildStoragePanel, GuildBuildingPanel)
 public:
  void Show(const Args& values) override;

 protected:
  void UpdateUI() override;

 private:
  Ref<QXText> m_CurrentCapacityText, m_NextCapacityText, m_MaxCapacityText;
  Ref<QXGauge> m_MainGauge;
  std::vector<Ref<QXText>> m_ResourceTexts;  // its own, then the two others
  std::vector<Ref<QXImage>> m_ResourceImages;
  Ref<QXImage> m_BuildingImage;
  Shared<SpriteSet> m_BaseSpriteSet;
};

}  // namespace Tarn
