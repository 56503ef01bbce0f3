#pragma once
#include <set>
#include <string>
#include <vector>

#include "data/types/GuildTypes.h"
#include "data/types/PanelTypes.h"
#include "data/types/TownTypes.h"
#include "data/types/UITextEnum.h"
#include "ui/Panel.h"
#include "ui/QXEffectItem.h"
#include "ui/QXText.h"

namespace Tarn {

// The strip along the top: back button, player card, what the player owns, shortcuts. The panel on
// the screen says what of it is shown. What a shortcut does is added by its screen:
//
//   HudManager::inst()->GetHudObject(HudType::HeroButton)->Get<Button>()->clicked.Add(...);
class HudManager : public Component {
  SCENE_CLASS(HudManager, Component)
 public:
  static constexpr int kSceneOrder = -650;
  struct HudData {
    using Self = HudData;
    void DescribeScene(SceneFields& s);
    HudType hudType = HudType::BackButton;
    Ref<SceneObject> hudObject;
  };

  static Ref<HudManager> inst();  // none in scenes without a bar

  const std::vector<HudData>& HudTypeGobjects() const { return m_HudDatas; }
  Ref<SceneObject> GetHudObject(HudType hudType) const;  // an error when the bar has none
  bool IsActiveHudObject(HudType hudType) const;         // the bar has it, shown or not

  // Shows these and hides the others. Some come only in their season, and the base's never.
  void SetHud(const std::vector<HudType>& activeHuds);
  void SetTitle(UITextEnum textEnum);  // 0: empty
  void SetTitle(const std::string& title);
  void PlayNickNameAnimation(const std::string& animationName);
  void OnClickBackButton();

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  static bool IsInSeason(HudType hudType);
  Routine CheckNickNameAnimation();

  Ref<QXText> m_TitleText;
  std::vector<HudData> m_HudDatas;
  Ref<SceneObject> m_RefreshLayoutGroup;
  std::set<HudType> m_TempHudTypes;
  Ref<QXAnimationItem> m_NickNameAnimationItem;
};

// Stands on a panel: what the bar shows while the panel is on the screen.
//   HUD(BackButton, Gold, Ether), SET(self.HudController.m_TitleTextEnum, UITextEnum::PVP_TITLE)
class HudController : public Component, public PanelHud {
  SCENE_CLASS(HudController, Component)
 public:
  const std::vector<HudType>& types() const { return m_ActiveHudTypes; }
  void UpdateHud() override;

 private:
  std::vector<HudType> m_ActiveHudTypes;
  UITextEnum m_TitleTextEnum{};
  BUILDING m_IDBuilding = BUILDING::NONE;                   // its name is the title
  GUILD_BUILDING m_IDGuildBuilding = GUILD_BUILDING::NONE;  // the same until it is built
};

#define HUD(...)                       \
  [&s] {                               \
    using enum ::Tarn::HudType;        \
    ::Tarn::ShowHud(s, {__VA_ARGS__}); \
  }()
void ShowHud(Engine::SceneFields& s, std::initializer_list<Engine::Value> parts);

}  // namespace Tarn
