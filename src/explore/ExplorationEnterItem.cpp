/*
 * Runs the places that can be touched on the world map: search areas, the daily dungeon and the
 * arena or duel. InitData works out from the account whether a place is open and draws it through
 * the shared helpers of the base class. A tap then leads to the click action, to another panel, to
 * unlocking or to a message that says why not. Unlocking is a chain of callbacks, in which effects
 * and server requests follow each other and the caller's action runs last. SetID comes before an
 * area's InitData, and the type and search number must be known before the button is coloured,
 * because IsEnableEnter reads them.
 */
#include "explore/ExplorationEnterItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/types/Constant.h"
#include "data/types/SpecialItemID.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnClientData.h"
#include "records/TarnUserData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "server/QuestRequests.h"
#include "shell/WorldMap.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/Offer.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ExplorationEnterItem,
           FIELDS(m_EnterButton, m_WorldMapSpriteSet, m_EnterButtonColors, m_ExploringObject),
           // Placed from the middle of the map's left side.
           SET(self.rect, {0, 0.5, 0, 0.5, 0.5, 0.5, 0, 0, 200, 200}),
           SET(m_EnterButton.rect, "center 200x200"), IN(m_EnterButton, m_AreaNameText),
           OFF(m_ExploringObject), BIND(m_EnterButton, OnClickArea),
           LABEL(m_ExploringObject, "You are here"))
SCENE_DATA(ExplorationEnterAreaStateItem, FIELDS(m_FeverObject, m_StateText),
           UNDER(m_FeverObject, *))
SCENE_DATA(ExplorationEnterAreaItem,
           FIELDS(m_DisableObject, m_LockObject, m_NormalObject, m_UnlockAnimationItem,
                  m_CloudAnimationItem, m_AllClearObject, m_InfoTouchObject),
           WITH(m_DisableObject, QXImage), SET(m_DisableObject.QXImage.sprite, "IconState_Lock"),
           IN(m_LockObject, m_LockStateCost),
           IN(m_NormalObject, m_EnterAreaStateItem, m_NormalStateCost),
           UNDER(m_NormalObject, m_ExploringObject),
           SET(m_UnlockAnimationItem.m_Animator.clips, {{"Idle", 0}, {"Unlock", 0.3}}),
           SET(m_CloudAnimationItem.m_Animator.clips, {{"Idle", 0}, {"Move", 0.3}}),
           BIND(m_InfoTouchObject, OnClickAreaInfo),
           TRIGGER(m_EnterButton, LongDown, OnLongDownArea),
           LABEL(m_InfoTouchObject, BASE_NAVIGATION_BUTTON_TYPE_INFO))
SCENE_DATA(ExplorationEnterDungeonItem,
           EXPLAINED_AS(m_EnterButton, "Their bosses pay ether, ethereum or gold."))
SCENE_DATA(ExplorationEnterMatchItem,
           FIELDS(m_LockObject, m_CloudAnimationItem, m_UnlockAnimationItem, m_DuelNormalObject,
                  m_IconSpriteSet),
           IN(m_DuelNormalObject, m_DuelRewardCountImages), SET(m_DuelRewardCountImages, 10),
           LABEL(m_DuelNormalObject, DUEL_DAILY_REWARD),
           SET(m_UnlockAnimationItem.m_Animator.clips, {{"Idle", 0}, {"Unlock", 0.3}}),
           SET(m_CloudAnimationItem.m_Animator.clips, {{"Idle", 0}, {"Move", 0.3}}),
           EXPLAINED_AS(m_EnterButton, "Fight other players here, with your best heroes."))
SCENE_DATA(ExplorationEnterArenaItem, FIELDS(m_AreaImage))
SCENE_DATA(ExplorationEnterDuelItem)

static constexpr const char* kUnlock = "Unlock";

// Names the area that has to come first. Areas and the arena share this message.
static void SayAfterArea(int32_t idSearch) {
  AccountHooks::ShowMessage(Datatable::GetUIText(UITextEnum::LOBBY_MAIN_AREA_DISABLE_MODE,
                                                 Datatable::GetAreaName(idSearch)));
}

// ----- ExplorationEnterItem -----

void ExplorationEnterItem::OnCreated() {
  Super::OnCreated();
  m_EnterButton->image()->alphaThreshold = 0.001f;  // the place's own shape is touched
}
// Only stores the two. An area turns the id into its search number later, in InitData, when the
// difficulty is known.
void ExplorationEnterItem::SetID(AreaEnterItemType type, int32_t id) {
  m_AreaEnterItemType = type;
  m_Id = id;
}
void ExplorationEnterItem::SetClickDelegate(ClickAction onClick, Action<int32_t> onClickInfo) {
  m_OnClickAction = std::move(onClick);
  m_OnClickInfoAction = std::move(onClickInfo);
}
void ExplorationEnterItem::SetTouchImagePosition(Vector2 position) {
  m_EnterButton->object()->SetLocalPosition({position, 0});
}
// A place without an unlocking of its own is done at once. The failure action is not used, because
// nothing is asked of the server.
void ExplorationEnterItem::UnlockAnimation(Action<> onComplete, Action<const std::string&>) {
  onComplete();
}

// Duel and arena are opened by flags in the client data. Other places count as open when the
// account has their search area.
bool ExplorationEnterItem::IsEnableEnter() const {
  switch (m_AreaEnterItemType) {
    case AreaEnterItemType::Duel:
      return Store().clientData->isOpenDuel;
    case AreaEnterItemType::Arena:
      return Store().clientData->isOpenArena;
    default:
      return Store().IsExistArea(m_IdSearch);
  }
}
// A marker of 0 means that the button gets none. The sprite must be set before SizeToSprite, which
// takes the size from it.
void ExplorationEnterItem::InitEnterButton(int32_t marker, SpriteType sprite, bool isCurrent) {
  if (marker > 0) m_EnterButton->SetMarker(marker);
  m_EnterButton->image()->SetSprite(m_WorldMapSpriteSet->GetSprite(sprite));
  m_EnterButton->image()->SizeToSprite();
  SetEnterButtonColorBlocks(IsEnableEnter(), isCurrent);
}
// Colour 0 is the plain one, 1 marks the place where one is, and 2 answers a press on an open
// place. A closed place uses 0 for the press as well, so it does not seem to react. The list needs
// at least three entries.
void ExplorationEnterItem::SetEnterButtonColorBlocks(bool isEnableEnter, bool isCurrent) {
  StateColors& colors = m_EnterButton->colors;
  colors.pressed = m_EnterButtonColors.at(isEnableEnter ? 2 : 0);
  colors.normal = colors.highlighted = m_EnterButtonColors.at(isCurrent ? 1 : 0);
}
void ExplorationEnterItem::InitExploringObject(bool isCurrent) {
  // A place may come without this object, hence the test.
  if (m_ExploringObject) m_ExploringObject->SetActive(isCurrent);
}

// Asks the server to open the area. Exactly which of the two actions follows depends on its
// answer, so nothing may be treated as open before onOpened runs.
void ExplorationEnterItem::DoOpenArea(Action<> onOpened, Action<const std::string&> onFail) {
  TarnHandler::doOpenArea(m_IdSearch)
      ->SetSuccessAction(std::move(onOpened))
      ->SetFailureAction(std::move(onFail));
}

void ExplorationEnterItem::PlayEffect(const Ref<QXAnimationItem>& effect, AnimatorName state,
                                      Action<> onComplete) {
  // An effect that is not active in the scene would not play to its end and report it. Going on at
  // once keeps the rest of the unlocking from getting stuck.
  if (!effect->object()->ActiveInScene()) return onComplete();
  // The animator may be off, since the unlocking methods switch it off when an effect is over.
  effect->animator()->SetEnabled(true);
  effect->Play(state)->SetOnCompleteAction(
      Bound(this, [done = std::move(onComplete)](Ref<QXEffectItem>) { done(); }));
}

// ----- ExplorationEnterAreaStateItem -----

void ExplorationEnterAreaStateItem::SetData(int32_t idSearch) {
  // Normal hides the badge, and Ready and Active each have their text. For other states the badge
  // is left as it is.
  const FeverState state = Store().GetFeverState(idSearch);
  if (state == FeverState::Normal) return m_FeverObject->SetActive(false);
  if (state != FeverState::Ready && state != FeverState::Active) return;
  m_FeverObject->SetActive(true);
  m_StateText->SetText(Datatable::GetUIText(state == FeverState::Ready
                                                ? UITextEnum::LOBBY_MAIN_RAINBOW_READY
                                                : UITextEnum::LOBBY_MAIN_RAINBOW_FEVER));
}

// ----- ExplorationEnterAreaItem -----

void ExplorationEnterAreaItem::SetCloudPosition(Vector2 position) {
  m_CloudAnimationItem->object()->SetLocalPosition({position, 0});
}

void ExplorationEnterAreaItem::InitData(int32_t difficulty) {
  m_Difficulty = difficulty;
  // The same area id has a separate search number for each difficulty. A result of 0 means that
  // there is none, and the name then stays empty.
  m_IdSearch = Datatable::GetIDSearchArea(m_Id, difficulty);
  m_State = State::None;
  m_EnterButton->object()->SetTag("");
  // The area's id goes before its name, so area 3 reads as "3." and the name.
  m_AreaNameText->SetText(
      m_IdSearch == 0
          ? ""
          : ZU::Util::StringFormat("{0}.{1}", m_Id, Datatable::GetAreaName(m_IdSearch)));
  // Ids start at 1, so area 1 takes the first sprite and area 4 the third one after it. This needs
  // the area sprites to follow each other in the enum, in the order of the ids.
  InitEnterButton(Constant::Marker_Exploration_EnterArea + m_Id,
                  To<SpriteType>(ToInt(SpriteType::Exploration_World_Area_1) - 1 + m_Id),
                  Store().IsCurrentIDSearch(m_IdSearch));
  // The order matters: an area that the account already has is normal, whatever the unlocking
  // rules say. Only then is it asked whether it could be unlocked now.
  if (Store().IsExistArea(m_IdSearch))
    SetNormal();
  else if (Store().IsPossibleUnlockArea(m_IdSearch))
    SetLock();
  else
    SetDisable();
}

// Callers set at most one of the two flags, and with neither the area is disabled. The cloud
// covers locked and disabled areas alike, while the clear mark and the info button belong to open
// ones.
void ExplorationEnterAreaItem::ShowState(bool isNormal, bool isLock) {
  m_CloudAnimationItem->object()->SetActive(!isNormal);
  m_DisableObject->SetActive(!isNormal && !isLock);
  m_LockObject->SetActive(isLock);
  m_NormalObject->SetActive(isNormal);
  m_AllClearObject->SetActive(isNormal && Store().IsExistAreaClearFlag(m_IdSearch));
  m_InfoTouchObject->SetActive(isNormal);
}
void ExplorationEnterAreaItem::SetNormal() {
  m_State = State::Normal;
  // Where one is, or was never yet. What lies there already costs nothing more.
  const int32_t current = Store().GetCurrentIDSearch();
  const int32_t idCost = Datatable::GetAreaCostItemID(m_IdSearch);
  // The token is charged for a new search, so cards that still lie there make the visit free.
  const bool takesToken = idCost == SpecialItemID::DungeonToken && !Store().IsExistEps(m_IdSearch);
  // "Pays" goes before "Expected": an area that would take a token is not marked as expected, even
  // if one is there already. A current area of 0 means that none was entered yet.
  m_EnterButton->object()->SetTag(takesToken                              ? "Pays"
                                  : current == 0 || current == m_IdSearch ? "Expected"
                                                                          : "");
  // One amount serves both the offer and the cost display. Only an area that takes a token gets an
  // offer, made of the item's name and the number.
  const int32_t cost = Datatable::GetAreaCost(m_IdSearch);
  if (takesToken)
    SetOffer(*m_EnterButton, Datatable::GetAreaName(m_IdSearch),
             Datatable::GetItemName(idCost) + " " + std::to_string(cost));
  ShowState(true, false);
  m_NormalStateCost->SetEnoughCostType(idCost, cost);
  m_EnterAreaStateItem->SetData(m_IdSearch);
  InitExploringObject(Store().IsCurrentIDSearch(m_IdSearch));
}
// Shows the cost while the area is still closed, so that it is known before a tap starts the
// unlocking.
void ExplorationEnterAreaItem::SetLock() {
  m_State = State::Lock;
  ShowState(false, true);
  m_LockStateCost->SetEnoughCostType(Datatable::GetAreaCostItemID(m_IdSearch),
                                     Datatable::GetAreaCost(m_IdSearch));
}
void ExplorationEnterAreaItem::SetDisable() {
  m_State = State::Disable;
  ShowState(false, false);
}

// A disabled area explains itself, and a locked one hands over to the map, which checks the
// unlocking. An open one is entered only if the cost display agrees. In State::None, before
// InitData has decided, a tap does nothing.
void ExplorationEnterAreaItem::OnClickArea() {
  if (m_State == State::Disable) return ShowDisableMessage();
  if (m_State == State::Lock) return WorldMap::Inst()->CheckUnLockArea(m_Difficulty, {});
  if (m_State == State::Normal && m_NormalStateCost->IsCheckBuffEvent()) CallOnClickAction();
}
// What can be found there, or what opens it.
void ExplorationEnterAreaItem::OnLongDownArea() {
  // A locked area shows its info as well. The info button is hidden there, so the long press is
  // the way to it.
  m_State == State::Disable ? ShowDisableMessage() : OnClickAreaInfo();
}
// Goes from the general reason to the particular one, and the first that fits is said. Only at the
// end is it certain that there is an earlier area to name.
void ExplorationEnterAreaItem::ShowDisableMessage() {
  const auto row = Datatable::dtSearch_Area[m_IdSearch];
  const auto& setting = *Datatable::settingData;
  // The highest area in service is set per difficulty: if OpenedAreaNormal were 8, normal area 9
  // would be announced as not ready, whatever the player has cleared.
  if (!row || m_Id > (m_Difficulty == 0 ? setting.OpenedAreaNormal : setting.OpenedAreaHard))
    return Say(UITextEnum::LOBBY_MAIN_AREA_NOT_READY_MODE);
  const int32_t before = row->SearchIDForUnlock;
  // The earlier area is cleared already, so naming it would not help. Hard areas have their own
  // text for this.
  if (row->Difficulty == StageDifficulty::Hard && Store().IsExistAreaClearFlag(before))
    return Say(UITextEnum::LOBBY_MAIN_AREA_HARD_DISABLE_MODE);
  // Without a row for the earlier area there is no name to put into the message.
  if (!Datatable::dtSearch_Area[before]) return Say(UITextEnum::LOBBY_MAIN_AREA_NOT_READY_MODE);
  SayAfterArea(before);
}

void ExplorationEnterAreaItem::UnlockAnimation(Action<> onComplete,
                                               Action<const std::string&> onFail) {
  // The cloud moves away first, then the server is asked, and only its consent starts the unlock
  // effect. The lambdas copy both actions, because they run long after this call has returned.
  PlayEffect(m_CloudAnimationItem, CLOUD_MOVE_ANIMATION_STR, Bound(this, [=, this] {
               // The cloud is hidden before the request goes out, so it is already gone while the
               // answer is awaited.
               m_CloudAnimationItem->object()->SetActive(false);
               m_CloudAnimationItem->animator()->SetEnabled(false);
               DoOpenArea(Bound(this, [=, this] { PlayUnlockAnimation(onComplete); }), onFail);
             }));
}
void ExplorationEnterAreaItem::PlayUnlockAnimation(Action<> onComplete) {
  PlayEffect(m_UnlockAnimationItem, kUnlock, Bound(this, [=, this] {
               // The state changes before onComplete runs, so whatever that starts already finds
               // an open area.
               m_State = State::Normal;
               m_UnlockAnimationItem->animator()->SetEnabled(false);
               onComplete();
             }));
}

// ----- ExplorationEnterDungeonItem -----

void ExplorationEnterDungeonItem::InitData() {
  // Set before the early return, because UnlockAnimation needs the number while the place is still
  // hidden.
  m_IdSearch = Datatable::GetDailyDungeonStartSearchID(ToInt(DailyDungeonTypes::Ether));
  const bool isOpen = Store().IsExistArea(m_IdSearch);
  // Unlike an area, a closed dungeon is not shown locked but left out altogether.
  object()->SetActive(isOpen);
  if (!isOpen) return;
  m_AreaNameText->SetText(Datatable::GetUIText(UITextEnum::DailyDungeon));
  InitEnterButton(0, SpriteType::Icon_Exploration_World_Dungeon, false);
  InitExploringObject(false);
}
void ExplorationEnterDungeonItem::OnClickArea() {
  // The panel on top is taken away first, so that the dungeon's panel replaces it instead of lying
  // over it.
  PanelManager::inst()->PopPanel();
  PanelManager::inst()->PushPanel(PanelType::DailyDungeonHome);
}
// There is no cloud or lock to animate here, so the request goes out at once.
void ExplorationEnterDungeonItem::UnlockAnimation(Action<> onComplete,
                                                  Action<const std::string&> onFail) {
  DoOpenArea(Bound(this,
                   [=, this] {
                     // The areas of this difficulty are brought up to date before onComplete,
                     // which can then rely on the new one.
                     UpdateAreaData(Datatable::GetAreaDifficulty(m_IdSearch));
                     onComplete();
                   }),
             onFail);
}

// ----- ExplorationEnterMatchItem -----

void ExplorationEnterMatchItem::OnCreated() {
  Super::OnCreated();
  // How many rewards there are is a setting and not part of the player's progress, so doing it
  // once is enough. With 3, the images 0 to 2 are shown and the others of the ten stay hidden.
  for (size_t i = 0; i < m_DuelRewardCountImages.size(); ++i)
    m_DuelRewardCountImages[i]->object()->SetActive(static_cast<int32_t>(i) <
                                                    Datatable::settingData->DuelAttendRewardCount);
}
// The type has to be set by now, as both calls below depend on it. The flag is copied into
// m_IsOpen, which the drawing and the taps go by.
void ExplorationEnterMatchItem::InitOpen() {
  m_IsOpen = openFlag();
  UpdateUI();
  InitEnterButton(0, SpriteType::Exploration_World_Arena, false);
}
void ExplorationEnterMatchItem::UpdateUI() {
  m_LockObject->SetActive(!m_IsOpen);
  m_CloudAnimationItem->object()->SetActive(!m_IsOpen);
  // The reward stars belong to an open duel. For the arena, or while closed, the whole group is
  // hidden and the loop is not needed.
  const bool isDuel = m_AreaEnterItemType == AreaEnterItemType::Duel && m_IsOpen;
  m_DuelNormalObject->SetActive(isDuel);
  if (!isDuel) return;
  for (size_t i = 0; i < m_DuelRewardCountImages.size(); ++i) {
    // Rewards taken today fill up from the left: with 2 taken, images 0 and 1 get the lit star and
    // the rest the dim one.
    const bool isTaken = static_cast<int32_t>(i) < Store().user->duelDailyRewardCount;
    m_DuelRewardCountImages[i]->SetSprite(m_IconSpriteSet->GetSprite(
        isTaken ? SpriteType::Icon_FeverStar_Small : SpriteType::Icon_FeverStar_Disable));
  }
}

// Both effects play before anything is saved, whereas an area asks the server between them.
void ExplorationEnterMatchItem::UnlockAnimation(Action<> onComplete,
                                                Action<const std::string&> onFail) {
  PlayEffect(m_CloudAnimationItem, CLOUD_MOVE_ANIMATION_STR, Bound(this, [=, this] {
               PlayEffect(m_UnlockAnimationItem, kUnlock,
                          Bound(this, [=, this] { SaveOpen(onComplete, onFail); }));
             }));
}
void ExplorationEnterMatchItem::SaveOpen(Action<> onComplete, Action<const std::string&> onFail) {
  // The flag is written before the request is built, because the whole client data is sent and has
  // to contain it.
  openFlag() = true;
  TarnHandler::doClientData(*Store().clientData)
      ->SetSuccessAction(Bound(this,
                               [=, this] {
                                 m_CloudAnimationItem->animator()->SetEnabled(false);
                                 m_UnlockAnimationItem->animator()->SetEnabled(false);
                                 // The place itself changes over only when the server has
                                 // accepted, and is redrawn before onComplete runs.
                                 m_IsOpen = openFlag();
                                 UpdateUI();
                                 onComplete();
                               }))
      ->SetFailureAction(std::move(onFail));
}

// ----- ExplorationEnterArenaItem, ExplorationEnterDuelItem -----

void ExplorationEnterArenaItem::InitData() {
  const bool isArena = Store().GetArenaDuelType() == ARENADUEL_TYPE::ARENA;
  m_AreaEnterItemType = isArena ? AreaEnterItemType::Arena : AreaEnterItemType::Duel;
  m_AreaImage->SetSprite(
      m_WorldMapSpriteSet->GetSprite(isArena ? SpriteType::Exploration_World_Area_Arena
                                             : SpriteType::Exploration_World_Area_Duel));
  m_AreaNameText->SetText(
      Datatable::GetUIText(isArena ? UITextEnum::ARENA_TITLE : UITextEnum::DUEL_TITLE));
  InitOpen();
}
// Returns a reference into the client data, so SaveOpen can write through it as well as read.
bool& ExplorationEnterArenaItem::openFlag() const { return Store().clientData->isOpenArena; }
void ExplorationEnterArenaItem::OnClickArea() {
  // Goes by the copied flag, so the place can be entered only after InitOpen or a successful
  // SaveOpen has set it. Until then the message names the area that opens it.
  if (m_IsOpen) return CallOnClickAction();
  SayAfterArea(Datatable::settingData->ArenaSearchIDForUnlock);
}

// Keeps the type that SetID gave, where the arena works out its own.
void ExplorationEnterDuelItem::InitData() { InitOpen(); }
bool& ExplorationEnterDuelItem::openFlag() const { return Store().clientData->isOpenDuel; }
void ExplorationEnterDuelItem::OnClickArea() { Say(UITextEnum::LOBBY_MAIN_AREA_NOT_READY_MODE); }

}  // namespace Tarn
