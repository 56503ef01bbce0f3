/*
 * Decides what each class of component means to the reader of the screen, as a set of bits.
 * RolesByType asks for every known type in turn and then compares the class name with a short
 * table. RolesOf keeps the result for each class, so this search is made once and not for each
 * object. The reader and AddLooks choose their casts by these bits, so a bit may promise a type
 * only if it was found by a cast.
 */
#include "app/screen/Roles.h"

#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>

#include "battle/BuffIconItem.h"
#include "battle/UIDamageText.h"
#include "battle/scene/GameStatisticsTable.h"
#include "engine/Canvas.h"
#include "engine/EventTrigger.h"
#include "engine/InputField.h"
#include "engine/Layout.h"
#include "engine/ScrollView.h"
#include "engine/Selectable.h"
#include "engine/Text.h"
#include "heroes/EvoStarItem.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "quests/UITutorialEventFocusItem.h"
#include "ui/DefaultToolTipItem.h"
#include "ui/HudManager.h"
#include "ui/InputBlocker.h"
#include "ui/Panel.h"
#include "ui/PlayerDataCallbackLinker.h"
#include "ui/PopupUI.h"
#include "ui/QXGauge.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/TabItem.h"
#include "ui/UICheckBox.h"
#include "ui/UITextSetter.h"

namespace App {

using namespace Engine;

// The roles are added up, not chosen: a component that is of several types here gets the bits of
// all.
static uint32_t RolesByType(Component* c) {
  uint32_t roles = 0;
  auto add = [&]<class T>(std::type_identity<T>, uint32_t role) {
    // A dynamic_cast also finds derived classes, so these have the roles of their base without a
    // line of their own.
    if (dynamic_cast<T*>(c)) roles |= role;
  };
  add(std::type_identity<Text>(), kText);
  add(std::type_identity<Graphic>(), kPicture);
  add(std::type_identity<Selectable>(), kSelectable);
  add(std::type_identity<Slider>(), kSlider);
  add(std::type_identity<Toggle>(), kToggle);
  add(std::type_identity<InputField>(), kField);
  add(std::type_identity<EventTrigger>(), kTrigger);
  add(std::type_identity<Tarn::QXGauge>(), kGauge);
  add(std::type_identity<Tarn::EvoStarItem>(), kStars);
  add(std::type_identity<LayoutGroup>(), kTiles);
  add(std::type_identity<CanvasGroup>(), kGroup);
  add(std::type_identity<Canvas>(), kCanvas);
  // kPage stands beside other roles because it only tells which page the things inside belong to,
  // while kPopup makes a layer.
  add(std::type_identity<Tarn::PopupUI>(), kPopup | kPage);
  add(std::type_identity<Tarn::Panel>(), kPage);
  add(std::type_identity<Tarn::UICharacterSubPageHandler>(), kPage);
  add(std::type_identity<Tarn::QXGrayScaleGroup>(), kGray);
  add(std::type_identity<Tarn::UIHeading>(), kHeading);
  add(std::type_identity<Tarn::DefaultToolTipItem>(), kMessage);
  add(std::type_identity<Tarn::HudManager>(), kHud | kPage);
  add(std::type_identity<Tarn::PlayerDataCallbackLinker>(), kCounter);
  // This one leaves out the object with all that lies in it, whatever other roles its components
  // have.
  add(std::type_identity<Tarn::InputBlocker>(), kNothing);
  add(std::type_identity<ScrollView>(), kScroll);
  add(std::type_identity<Tarn::TabItem>(), kTab);
  add(std::type_identity<Tarn::UITutorialEventItem>(), kPage);
  add(std::type_identity<Tarn::UITutorialEventFocusItem>(), kNothing);
  add(std::type_identity<Tarn::UICheckBox>(), kCheckBox);
  add(std::type_identity<Tarn::UIDamageText>(), kBattleText);
  add(std::type_identity<Tarn::BuffIconItem>(), kBuff);
  add(std::type_identity<Tarn::GameStatisticsTable>(), kTable);
  // A Text is a Graphic as well. Without this line it would be read once as text and once more as
  // a picture.
  if (roles & kText) roles &= ~kPicture;
  // These are told by their exact name, so a derived class with another name isn't found. Roles
  // that lead to a static_cast, such as kText or kSlider, have no place here, as a name proves no
  // type.
  static constexpr std::pair<std::string_view, uint32_t> kByName[] = {
      {"MainUI", kPopup | kPage},
      {"ExternalMessageItem", kMessage},
      {"GlobalSystemRewardMsgHandler", kMessage},
      {"RewardBoxManager", kMessage | kGains},
      {"UITutorialEventItemManager", kPopup | kPage},
      {"UITutorialEventUnlockContentsItem", kPopup},
      {"SceneLoadingHandler", kPopup | kPage},
      {"LoadingManager", kMessage},
      {"UIGameCharHP", kNothing},
      {"PreGameUIHandler", kBattle | kPage},
      {"WorldMapHandler", kPage},
      {"GameStatisticsItem", kPage},
      {"CoreInfoForPopupItem", kPage},
      {"HudBackButton", kCounter},
      {"UserHUDItem", kCounter},
  };
  // Goes on after a match and adds to what the types gave.
  for (auto& [name, role] : kByName)
    if (name == c->sceneClass().name) roles |= role;
  return roles;
}

// Asked once for each class.
uint32_t RolesOf(Component* c) {
  // Kept as long as the program runs and without a lock, so calls have to come from one thread at
  // a time.
  static std::unordered_map<const SceneClass*, uint32_t> known;
  // The address of the class is the key. Roles may therefore depend on the class alone, never on
  // the state of one component: the first one asked answers for all others.
  const SceneClass* type = &c->sceneClass();
  auto it = known.find(type);
  if (it == known.end()) it = known.emplace(type, RolesByType(c)).first;
  return it->second;
}

}  // namespace App
