#pragma once
#include <array>
#include <vector>

#include "data/types/GuildTypes.h"
#include "guild/GuildPageTypes.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGauge.h"
#include "ui/QXText.h"

namespace Tarn {

namespace Datatable {
struct GuildBuilding;
}

// The guild's resources are shown in thousands, as the server keeps them.
struct GuildResource {
  GUILD_BUILDING storage;
  int32_t (*isCharged)(const Datatable::GuildBuilding&);  // by the building's upgrades
};
extern const std::array<GuildResource, 3> kGuildResources;  // dark ether, lumber, cubic

// Upgrades a building of the guild: its officers pay from the storages. Its screen puts what it
// tells of the next and of the highest level into the two groups.
class GuildUpgradeItem : public Component {
  SCENE_CLASS(GuildUpgradeItem, Component)
 public:
  Action<> onChange;  // the screen has to be drawn again

  void SetData(GUILD_BUILDING id, int32_t level, int32_t cost, int32_t unlockLevel = 0);
  void OnClickUpgrade();
  void OnClickUpgradeMax();
  static void ShowStorage(const Ref<QXText>& text, const Ref<QXGauge>& gauge, GUILD_BUILDING id);
  static void ShowStorages(const std::vector<Ref<QXText>>& texts,
                           const std::vector<Ref<QXGauge>>& gauges);  // by resource

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void Upgrade();

  Ref<QXText> m_CostText;
  std::vector<Ref<SceneObject>> m_CostIconObject;  // by resource
  Ref<SceneObject> m_EachObject;                   // the cost holds for several
  Ref<SceneObject> m_UpgradeButton, m_UpgradeMaxButton, m_NextLevelInfo, m_MaxLevelInfo;
  Ref<QXEffectGenerator> m_UpgradeEffect;
  Color m_CostColor{1};
  GUILD_BUILDING m_IdBuilding = GUILD_BUILDING::NONE;
  GuildBuildingStatus m_BuildingStatus = GuildBuildingStatus::GuildBuildingNormal;
  int32_t m_Level = 0, m_UnlockLevel = 0;
};

}  // namespace Tarn
