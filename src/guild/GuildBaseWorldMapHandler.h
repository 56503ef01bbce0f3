/*
 * Declares the guild map and the buildings standing on it. The map owns the list of buildings and
 * is reached through inst(), which a building uses to report a tap. Each building keeps its lock
 * state between updates, and the map decides what a tap opens.
 */
#pragma once
#include <string>
#include <vector>

#include "data/types/GuildTypes.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PlayerDataCallbackLinker.h"
#include "ui/QXButton.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// A building on the map.
class GuildBaseBuildingItem : public Component, public IPlayerDataField, public Explained {
  SCENE_CLASS(GuildBaseBuildingItem, Component)
 public:
  GUILD_BUILDING id() const { return m_IdGuildBuilding; }
  void UpdateUI();
  // Neither the field nor its data matters, since UpdateUI reads everything again from the tables
  // and the account.
  void UpdateData(PlayerDataFieldType type, const std::string& data) override { UpdateUI(); }
  bool OnCheckButtonRunEnable();
  void OnClickBuilding();
  std::string Explanation() const override;

  void OnFirstFrame() override;
  void OnEnabled() override { UpdateUI(); }  // it may have been raised meanwhile
  void OnDestroyed() override;

 private:
  void SetText();

  GUILD_BUILDING m_IdGuildBuilding = GUILD_BUILDING::NONE;
  Ref<QXButton> m_Button;
  Ref<QXText> m_NameText, m_LevelText, m_UnlockLevelText;
  Ref<SceneObject> m_LockObject;
  // Set by UpdateUI and read by the button check, so it is only as current as the last update.
  bool m_IsUnlock = false;
};

class GuildBaseWorldMapHandler : public Component {
  SCENE_CLASS(GuildBaseWorldMapHandler, Component)
 public:
  static Ref<GuildBaseWorldMapHandler> inst();
  void SetBlur(bool val);
  void SetEnableScroll(bool val) { m_ScrollImage->SetTouch(val); }
  void OnClickTypeButton(const Ref<GuildBaseBuildingItem>& item);

  void OnCreated() override;

 private:
  // Called once fresh guild data has confirmed the membership.
  void Open(GUILD_BUILDING id);

  Shared<SpriteSet> m_MapSpriteSet;
  Ref<QXImage> m_ImageWorldMap01, m_ImageWorldMap02, m_ScrollImage;
  Ref<SceneObject> m_BuildingParent;
  std::vector<Ref<GuildBaseBuildingItem>> m_Buildings;
};

}  // namespace Tarn
