/*
 * Builds the bar at the top of the screen from one table and shows the part of it that the current
 * panel wants. While the scene is described, AllElements turns the table's rows into scene objects
 * and EquipElements adds labels, explanations and locks to them. At run time
 * HudController::UpdateHud finds the bar through HudManager::inst(), hands its list to SetHud and
 * then sets the title. SetHud also remembers the list, because the animation of the player card is
 * chosen from it one frame later.
 */
#include "ui/HudManager.h"

#include <algorithm>
#include <stdexcept>

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "data/types/Constant.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "engine/Selectable.h"
#include "records/WorldBossRecords.h"
#include "ui/BackButtonManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LockedContents.h"
#include "ui/PlayerDataCallbackLinker.h"
#include "ui/QXButton.h"
#include "ui/UICheckBox.h"
#include "ui/UITextSetter.h"
#include "ui/UserHUDItem.h"

namespace Tarn {
namespace {

Ref<HudManager> instance;

// What the player owns of one or several kinds.
class HudCounter : public Component {
  SCENE_CLASS(HudCounter, Component)
  std::vector<Ref<PlayerDataCallbackLinker>> m_Counters;
};
// One counter is the default, without gauge or maximum. AllElements raises the number for elements
// that show several kinds.
SCENE_DATA(HudCounter, FIELDS(m_Counters), SET(m_Counters, 1), SET(m_Counters.m_Gauge, nullptr),
           SET(m_Counters.m_MaxText, nullptr))

class HudBackButton : public Component {
  SCENE_CLASS(HudBackButton, Component)
};
// The button has the badge component, but its image starts switched off.
SCENE_DATA(HudBackButton, WITH(self, QXButton, NotificationBadgeBehaviour),
           OFF(self.NotificationBadgeBehaviour.notificationBadgeImage))

struct Element {
  // OnCreated gives this name to the scene object.
  std::string_view name;
  // Empty for buttons. The number of entries is the number of counters, so BaseResource gets
  // three.
  std::vector<PlayerDataFieldType> counters = {};
  Value label = {};
  const char* words = nullptr;    // what it is for
  InfoTooltipType info = {};      // what a finger on it tells
  UNLOCK_CONTENTS contents = {};  // locked until the player's level opens it
};
using Field = PlayerDataFieldType;
// By HudType.
const Element kElements[] = {
    {"BackButton", {}, "Back"},
    {"NickName"},
    {"Ether", {Field::Ether}, {}, "Pays for the levels of heroes."},
    {"Crystal", {Field::Cash}, {}, {}, InfoTooltipType::CashInfo},
    {"BaseResource", {Field::DarkEther, Field::Lumber, Field::Cubic}},
    {"ChatButton",
     {},
     UITextEnum::LOBBY_MAIN_CHATTING,
     "Talk with other players, and find a guild."},
    {"MailBoxButton", {}, UITextEnum::POST_TITLE},
    {"GameSettingButton", {}, UITextEnum::SETTING_TITLE},
    {"NoticeButton", {}, UITextEnum::LOBBY_MAIN_NOTICE},
    {"WorldMapButton", {}, UITextEnum::LOBBY_MAIN_WORLDMAP, "Areas, dungeons, the arena, a town."},
    {"InventoryButton", {}, UITextEnum::INVENTORY_TITLE},
    {"FoldGroupButton",
     {},
     UITextEnum::LOBBY_MAIN_MENU,
     "Mail, inventory, settings, and fights with other players."},
    {"PVPButton", {}, UITextEnum::PVP_TITLE},
    {"Ethereum", {Field::Ethereum}, {}, "The finest ether. It buys what money can't."},
    {"HotTimeButton", {}, {}, "Now and then some things bring more, or cost less, for a while."},
    {"ArenaCurrency", {Field::ArenaCurrency, Field::CashRed}},
    {"WebEvent", {}, UITextEnum::COMMON_EVENT},
    {"WebEventSpecial"},
    {"DailyQuest", {}, UITextEnum::DAILY_QUEST_TITLE, "New ones every day, for rewards."},
    {"GuildPoint", {Field::GuildPoint}},
    {"GuildCoin", {Field::GuildCoin}},
    {"WorldBossButton", {}, UITextEnum::WORLD_BOSS_TITLE},
    {"RaceBattleButton", {}, UITextEnum::RaceBattle},
    {"GuildButton"},
    {"GuildResource", {Field::GuildDarkEther, Field::GuildLumber, Field::GuildCubic}},
    {"AchievementButton", {}, {}, "Rewards for what you have done so far."},
    {"HeroButton", {}, UITextEnum::LOBBY_MAIN_HERO, "Here heroes grow: levels, equipment, skills."},
    {"CoreButton",
     {},
     UITextEnum::LOBBY_MAIN_CORE,
     "A hero carries them, and is stronger.",
     {},
     UNLOCK_CONTENTS::CORE},
    {"AssignButton", {}, UITextEnum::LOBBY_MAIN_GATHER, "Who gathers for you, and what was found."},
    {"BaseButton"},
    {"ShopButton", {}, UITextEnum::LOBBY_MAIN_STORE, "New heroes, cores, equipment, gold."},
    {"WorldBossButtonEx", {}, UITextEnum::WORLD_BOSS_TITLE},
    {"GameFormSettingButton", {}, UITextEnum::GAMEFORMSETTING_TITLE},
    {"DuelButton", {}, UITextEnum::DUEL_TITLE},
    {"Energy", {Field::Energy}, {}, "Searches cost energy. It comes back with time."},
    {"EquipmentButton", {}, UITextEnum::LOBBY_MAIN_EQUIPMENTS, "All that your heroes could wear."},
    {"EquipmentDungeonToken", {Field::EquipmentDungeonToken}},
    {"EtherDungeonToken", {Field::EtherDungeonToken}},
    {"GoldDungeonToken", {Field::GoldDungeonToken}},
    {"DailyDungeonToken", {Field::DailyDungeonToken}},
    {"Gold", {Field::Gold}, {}, {}, InfoTooltipType::GoldInfo},
    {"DungeonToken",
     {Field::DungeonToken},
     {},
     "Searches in a dungeon cost these. They come back with time."},
};

// A row's place in the table is its HudType, so a row can't be moved, inserted or dropped without
// changing the enumeration as well.
Value AllElements() {
  List all;
  for (const Element& e : kElements) {
    Map element;
    // The list's size before the row is added is the row's index: 0 for BackButton, 40 for Gold.
    const auto type = static_cast<HudType>(all.size());
    element["hudType"] = type;
    // The back button and the player card have templates of their own. Any other row is a plain
    // button if it counts nothing, and a counter if it does.
    element["hudObject"] = type == HudType::BackButton ? "HudBackButton"
                           : type == HudType::NickName ? "UserHUDItem"
                           : e.counters.empty()        ? "QXButton"
                                                       : "HudCounter";
    // For GuildResource this sets the size to 3, and the loop then fills m_Counters[0] to
    // m_Counters[2] with its three fields.
    if (!e.counters.empty()) element["hudObject.m_Counters"] = e.counters.size();
    for (size_t i = 0; i < e.counters.size(); ++i)
      element["hudObject.m_Counters[" + std::to_string(i) + "].m_DataFieldType"] = e.counters[i];
    all.push_back(std::move(element));
  }
  return all;
}
// Comes last in the scene data of the bar, because its paths, such as "m_HudDatas[40].hudObject",
// lead into the list that AllElements fills.
void EquipElements(SceneFields& s) {
  for (size_t i = 0; i < std::size(kElements); ++i) {
    const Element& e = kElements[i];
    const std::string place = "m_HudDatas[" + std::to_string(i) + "].hudObject";
    if (!e.label.isNull()) Label(s, place, e.label);
    // Zero stands for no tooltip here, so a tooltip type with the number 0 can't be requested
    // through the table.
    if (ToInt(e.info) != 0) Explain(s, place, e.info);
    if (e.words) Explain(s, place, e.words);
    if (e.contents != UNLOCK_CONTENTS::NONE) Lock(s, place, e.contents);
  }
}

}  // namespace

void HudManager::HudData::DescribeScene(SceneFields& s) { FIELDS(hudType, hudObject); }
SCENE_DATA(HudManager, FIELDS(m_TitleText, m_RefreshLayoutGroup),
           IN(m_RefreshLayoutGroup, m_HudDatas), WITH(m_RefreshLayoutGroup, GridLayout),
           SET(m_RefreshLayoutGroup.GridLayout.cellSize, {120, 40}), SET(self.rect, "top 80"),
           SET(m_HudDatas, AllElements()), EquipElements(s))
SCENE_DATA(HudController,
           FIELDS(m_ActiveHudTypes, m_TitleTextEnum, m_IDBuilding, m_IDGuildBuilding))

// ----- HudManager -----

Ref<HudManager> HudManager::inst() { return instance; }

void HudManager::OnCreated() {
  instance = this;
  for (auto& data : m_HudDatas) {
    if (!data.hudObject) continue;
    const auto type = static_cast<size_t>(data.hudType);
    // A type beyond the table keeps the name it has in the scene instead of reading past the end.
    if (type < std::size(kElements)) data.hudObject->SetName(kElements[type].name);
    // The marker is a base number plus the HudType, which gives each kind of button its own.
    if (const auto button = data.hudObject->Get<QXButton>())
      button->AddMarker(Constant::Marker_HudButton + ToInt(data.hudType));
    if (data.hudType == HudType::BackButton) {
      if (auto button = data.hudObject->Get<Button>()) {
        // Removing the handler first keeps it from being called twice for one click if it was
        // added before.
        button->clicked.Remove(this, &HudManager::OnClickBackButton);
        button->clicked.Add(this, &HudManager::OnClickBackButton);
      }
    }
    if (data.hudType == HudType::NickName) {
      m_NickNameAnimationItem = data.hudObject->Get<QXAnimationItem>();
      // SetHud asks for a card clip each time it is called. Without this, the clip already shown
      // would start over at each such call.
      if (m_NickNameAnimationItem) m_NickNameAnimationItem->SetDontRepeat(true);
    }
  }
}
void HudManager::OnDestroyed() {
  // Clears the pointer only if it still means this bar. A new bar created before the old one is
  // destroyed thus stays reachable.
  if (instance == Ref<HudManager>(this)) instance = {};
}

Ref<SceneObject> HudManager::GetHudObject(HudType hudType) const {
  for (auto& data : m_HudDatas)
    if (data.hudType == hudType) return data.hudObject;
  // Reached when no entry has the type. Whether the element is shown plays no part, so hidden ones
  // can be fetched and wired up too.
  throw std::runtime_error("HudType이 유효하지 않습니다.");
}
bool HudManager::IsActiveHudObject(HudType hudType) const {
  return std::ranges::any_of(m_HudDatas, [&](auto& data) { return data.hudType == hudType; });
}

// A second condition on top of the panel's list: SetHud shows an element only if it passes both.
// Without an account store, the two elements that depend on it stay hidden.
bool HudManager::IsInSeason(HudType hudType) {
  auto store = AccountDataStore::instance();
  switch (hudType) {
    case HudType::BaseButton:
      return false;
    case HudType::WorldBossButtonEx:
      return store && store->worldBossSeasonInfo->isOnSeason();
    case HudType::GuildButton:
      // Needs a current season of at least 1 and membership in a guild. The store is tested first,
      // so that it isn't used when there is none.
      return store && Datatable::GetCurrentGBSeason() >= 1 && store->IsOnGuildMembership();
    default:
      return true;
  }
}

void HudManager::SetHud(const std::vector<HudType>& activeHuds) {
  if (m_HudDatas.empty()) return;
  // Kept in a member because CheckNickNameAnimation reads it after this call has returned.
  m_TempHudTypes = {activeHuds.begin(), activeHuds.end()};
  for (auto& data : m_HudDatas)
    if (data.hudObject)
      data.hudObject->SetActive(m_TempHudTypes.contains(data.hudType) && IsInSeason(data.hudType));
  // Elements have just appeared or vanished, so the layout group has to place the rest anew.
  if (m_RefreshLayoutGroup) RebuildLayout(m_RefreshLayoutGroup);
  // Drops the routine of an earlier call that is still waiting. With two calls in one frame, only
  // the second list decides the clip.
  StopRoutine("CheckNickNameAnimation");
  StartRoutine(CheckNickNameAnimation());
}

Routine HudManager::CheckNickNameAnimation() {
  if (!m_TempHudTypes.contains(HudType::NickName)) co_return;
  // The card may have been switched on just now, so the clip starts one frame later.
  co_await NextFrame();
  // The card has one clip for standing beside the back button and one for standing without it. The
  // choice follows the list that was asked for.
  PlayNickNameAnimation(m_TempHudTypes.contains(HudType::BackButton) ? "WithBackButton"
                                                                     : "WithoutBackButton");
}
void HudManager::PlayNickNameAnimation(const std::string& animationName) {
  // Does nothing while the card, or something above it in the scene, is switched off.
  if (m_NickNameAnimationItem && m_NickNameAnimationItem->object()->ActiveInScene())
    m_NickNameAnimationItem->Play(animationName);
}

void HudManager::SetTitle(UITextEnum textEnum) {
  // Text number 0 means no title and is never looked up.
  SetTitle(ToInt(textEnum) == 0 ? "" : Datatable::GetUIText(textEnum));
}
void HudManager::SetTitle(const std::string& title) {
  if (m_TitleText) m_TitleText->SetText(title);
}

void HudManager::OnClickBackButton() {
  // Takes the same way as the back key, so the manager decides what going back means at the
  // moment. Without a manager the click does nothing.
  if (auto manager = BackButtonManager::Inst()) manager->InvokeBackButton();
}

// ----- HudController -----

void ShowHud(SceneFields& s, std::initializer_list<Value> parts) {
  // The HUD macro ends up here: the component is added to the panel first, because the next line
  // sets a field of it.
  WITH(self, HudController);
  SET(self.HudController.m_ActiveHudTypes, parts);
}

void HudController::UpdateHud() {
  auto hud = HudManager::inst();
  // A scene may have no bar, and then there is nothing to update.
  if (!hud) return;
  hud->SetHud(m_ActiveHudTypes);
  // Titles are set from the weakest to the strongest, and a later one replaces an earlier one: the
  // fixed text, then the building's name, then the guild building's.
  hud->SetTitle(m_TitleTextEnum);
  if (m_IDBuilding != BUILDING::NONE)
    hud->SetTitle(Datatable::GetBuildingName(ToInt(m_IDBuilding)));
  if (m_IDGuildBuilding == GUILD_BUILDING::NONE) return;
  // Only a guild building of level 0 puts its name in the title. From level 1 on, the title set
  // above stays.
  if (AccountDataStore::instance()->GetGuildBuildingLevel(ToInt(m_IDGuildBuilding)) == 0)
    hud->SetTitle(Datatable::GetGuildBuildingName(m_IDGuildBuilding));
}

}  // namespace Tarn
