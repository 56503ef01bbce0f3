/*
 * Declares the common base of the guild's building screens and its two kinds, the hall and a
 * storage. The base handles showing, the info button and the redraw after an upgrade, and leaves
 * the contents to UpdateUI.
 */
#pragma once
#include <vector>

#include "guild/GuildUpgradeItem.h"
#include "ui/Panel.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// What the hall and the storages share.
class GuildBuildingPanel : public Panel {
  SCENE_CLASS(GuildBuildingPanel, Panel)
 public:
  void Show(const Args& values) override;
  // Nothing is played on hiding, so the end is reported at once.
  void Hide(const Args& values) override { CompleteHideAnimation(); }
  void OnClickBtnInfo();

  void OnCreated() override;

 protected:
  // Called on showing and again on each change of the upgrade item, so it must be repeatable and
  // set everything that can differ.
  virtual void UpdateUI() = 0;

  Ref<GuildUpgradeItem> m_UpgradeItem;
  // Stays as it is for the hall; a storage replaces it in Show.
  GUILD_BUILDING m_IdBuilding = GUILD_BUILDING::GUILD_HALL;

 private:
  Ref<SceneObject> m_InfoButton;
};

class GuildHallPanel : public GuildBuildingPanel {
  SCENE_CLASS(GuildHallPanel, GuildBuildingPanel)
 protected:
  void UpdateUI() override;

 private:
  Ref<QXText> m_CurrentLevelText, m_NextLevelText, m_MaxLevelText;
  Ref<QXText> m_CurrentMemberText, m_NextMemberText, m_MaxMemberText;
  // One for each of the three storages, at the same index as its gauge.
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
