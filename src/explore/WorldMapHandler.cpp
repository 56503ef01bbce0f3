/*
 * Builds the world map's places from the scene's entry list, moves the map close to one of them
 * and back, and swaps it for a still picture behind panels. Creation works out how far the content
 * may move and makes the items, which later steps find by area key. Entering remembers the place,
 * locks scrolling and hands a clamped target to MoveContent; leaving uses that memory to find the
 * way back, then clears it. The button at the end keeps its badge in step with the account's areas
 * and clear flags.
 */
#include "explore/WorldMapHandler.h"

#include <algorithm>
#include <stdexcept>

#include "account/AccountDataStore.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "framework/LogFormat.h"
#include "records/TarnAreaData.h"
#include "records/TarnClientData.h"
#include "ui/LookupBehaviours.h"
#include "ui/PanelManager.h"
#include "ui/QXExtensions.h"

namespace Tarn {
namespace {

// Keys of still pictures that stand for no area's number.
constexpr int32_t kDailyDungeon = 200, kPvp = 500, kWorldBoss = 600, kRaceBattle = 700;

// Pairs of a key and a sprite name for StaticSprite to look up. The number ranges must stay apart,
// since one key stands for one picture; the keys 51 to 60 share a single sprite name.
Value StaticSprites() {
  List all;
  for (int32_t area = 1; area <= 10; ++area)
    all.push_back(List{area, "Exploration_Static_Area_" + std::to_string(area)});
  for (int32_t dungeon = 51; dungeon <= 60; ++dungeon)
    all.push_back(List{dungeon, "Exploration_Static_Dungeon"});
  all.push_back(List{kDailyDungeon, "Exploration_World_Map_Dungeon"});
  all.push_back(List{kPvp, "Exploration_World_Map_Arena"});
  all.push_back(List{kWorldBoss, "Exploration_World_Map_WorldBoss"});
  all.push_back(List{kRaceBattle, "Exploration_World_Map_Duel"});
  return all;
}

Ref<WorldMapHandler> instance;

}  // namespace

void WorldMapHandler::EnterAreaData::DescribeScene(SceneFields& s) {
  FIELDS(idDungeon, idArea, type, position, cloudLocalPosition, touchImageLocalPosition);
}
SCENE_DATA(WorldMapHandler,
           FIELDS(m_OceanImage, m_ScrollMapImage, m_ScrollRect, m_StaticMapImage, m_OverColors,
                  m_WorldMapSpriteSet, m_EnterAreaItemPrefab, m_EnterDungeonItemPrefab,
                  m_EnterArenaItemPrefab, m_EnterDuelItemPrefab, m_EnterAreaDataList),
           IN(m_ScrollRect.content, m_WorldMapImageList, m_OverImage, m_EnterAreaParent),
           ON(m_ScrollRect, m_ScrollMapImage), SET(m_WorldMapImageList, 5),
           SET(m_ScrollRect.content.rect, "left 3200x720"), SET(m_ScrollRect.vertical, false),
           SET(m_ScrollMapImage.touch, true), WITH(m_StaticMapImage, IntegerSpriteBehaviour),
           SET(m_StaticMapImage.IntegerSpriteBehaviour.integerSprites, StaticSprites()),
           OFF(m_StaticMapImage), SET(m_EnterAreaDataList, 0))
SCENE_DATA(WorldMapButtonItem, FIELDS(m_NotiObject), WITH(self, QXButton),
           BIND(self, OnClickWorldMapButton))

// ----- places -----

Ref<WorldMapHandler> WorldMapHandler::inst() { return instance; }

// The limits are the view size minus the content size. A 1280x720 view on the 3200x720 content
// lets x run from -1920 to 0 at normal scale; at 1.5 the content is 4800x1080, so x runs from
// -3520 to 0 and y from -180 to 180.
void WorldMapHandler::OnCreated() {
  Super::OnCreated();
  instance = this;
  const Vector2 view = object()->size(), size = content()->size();
  const Vector2 close = size * FocusInScale;
  m_ContentOffset = {view.x - size.x, 0, 0, 0};
  m_FocusedInContentOffset = {view.x - close.x, (view.y - close.y) / 2, 0, (close.y - view.y) / 2};
  MakeEnterAreaItems();
  SetEnterAreaItemActive(false);
}

void WorldMapHandler::MakeEnterAreaItems() {
  for (const EnterAreaData& data : m_EnterAreaDataList) MakeEnterAreaItem(data);
}
// The id given to an item and the key it is stored under can differ: a dungeon entry with idArea 9
// and idDungeon 1 gets id 1 but is found under 9. Of two entries with the same idArea, just the
// later one could be found.
void WorldMapHandler::MakeEnterAreaItem(const EnterAreaData& data) {
  Ref<ExplorationEnterItem> item;
  int32_t id = data.idArea;
  switch (data.type) {
    case AreaEnterItemType::Duel:
      item = GameObjectPool::Pop(m_EnterDuelItemPrefab, m_EnterAreaParent);
      break;
    case AreaEnterItemType::Arena:
      item = GameObjectPool::Pop(m_EnterArenaItemPrefab, m_EnterAreaParent);
      break;
    case AreaEnterItemType::Dungeon:
      item = GameObjectPool::Pop(m_EnterDungeonItemPrefab, m_EnterAreaParent);
      id = data.idDungeon;
      break;
    default: {
      auto area = GameObjectPool::Pop(m_EnterAreaItemPrefab, m_EnterAreaParent);
      area->SetCloudPosition(data.cloudLocalPosition);
      item = area;
    }
  }
  item->SetID(data.type, id);
  item->SetClickDelegate({this, &WorldMapHandler::ClickEnterAreaItem},
                         {this, &WorldMapHandler::ClickEnterAreaItemInfo});
  item->rectTransform()->SetAnchoredPosition(data.position);
  item->SetTouchImagePosition(data.touchImageLocalPosition);
  m_EnterAreaItems[data.idArea] = item;
}
// Looks up without inserting, so an unknown key leaves no null item in the map, which
// UpdateAreaData walks without a check.
Ref<ExplorationEnterItem> WorldMapHandler::EnterItem(int32_t idArea) const {
  const auto found = m_EnterAreaItems.find(idArea);
  return found == m_EnterAreaItems.end() ? nullptr : found->second;
}

void WorldMapHandler::ClickEnterAreaItem(AreaEnterItemType type, int32_t idDungeon,
                                         int32_t idSearch) {
  clickEnterAreaItemAction(type, idDungeon, idSearch);
}
void WorldMapHandler::ClickEnterAreaItemInfo(int32_t idSearch) {
  clickEnterAreaItemInfoAction(idSearch);
}

void WorldMapHandler::SetEnterAreaItemActive(bool isActive) {
  // Hidden places can't show their opening: the next check goes on with them.
  if (!isActive) StopUnlock();
  m_EnterAreaParent->SetActive(isActive);
}
void WorldMapHandler::UpdateOcean(int32_t difficulty) {
  // Difficulty is an offset into the sprite enum, so the oceans must stand there in order of
  // difficulty; at() throws for a difficulty that has no colour.
  m_OceanImage->SetSprite(m_WorldMapSpriteSet->GetSprite(
      To<SpriteType>(ToInt(SpriteType::Exploration_World_Ocean_Normal) + difficulty)));
  m_OverImage->SetColor(m_OverColors.at(static_cast<size_t>(difficulty)));
}
void WorldMapHandler::UpdateAreaData(int32_t difficulty) {
  UpdateOcean(difficulty);
  for (auto& [key, item] : m_EnterAreaItems) item->UpdateAreaData(difficulty);
}

// ----- moving close -----

int32_t WorldMapHandler::KeyOf(int32_t idSearch) {
  // A search that belongs to a dungeon, with an id of 1 or more, leads to the key of that
  // dungeon's start area; others use their own area.
  const int32_t idDungeon = Datatable::GetIDDungeon(idSearch);
  return idDungeon >= 1 ? Datatable::GetDungeonStartAreaID(idDungeon)
                        : Datatable::GetIDArea(idSearch);
}

void WorldMapHandler::EnterArea(int32_t idSearch, bool isAnimation, bool isCenterPosition) {
  const int32_t key = KeyOf(idSearch);
  const auto item = EnterItem(key);
  if (!item) return LogError(ZU::Util::LogFormat("Not Found IDArea", key));
  // A second place is ignored until ExitArea, so the remembered id still names the one the map is
  // close to.
  if (isEnterArea()) return;
  m_IDSearch = idSearch;
  SetIsAbleScroll(false);
  FocusIn(item, isAnimation, isCenterPosition, {});
}
// The arena has a flag in place of a search id: m_IDSearch stays -1, and either of the two makes
// isEnterArea true.
void WorldMapHandler::EnterArena() {
  const auto item = EnterItem(Constant::ArenaAreaID);
  if (isEnterArea() || !item) return;
  m_IsEnterArena = true;
  SetIsAbleScroll(false);
  FocusIn(item, false, false, {});
}
void WorldMapHandler::ExitArea(bool isAnimation) {
  if (!isEnterArea()) return;
  // FocusOut reads the flag and the id to find the place, so they are cleared after it. Scrolling
  // comes back once the move is done, which is at once without animation.
  FocusOut(isAnimation, Bound(this, [this] { SetIsAbleScroll(true); }));
  m_IsEnterArena = false;
  m_IDSearch = -1;
}

// If from lies above to, as when the view is wider than the content, from wins.
static float Clamp(float v, float from, float to) { return std::max(from, std::min(v, to)); }

void WorldMapHandler::FocusIn(const Ref<ExplorationEnterItem>& data, bool isAnimation,
                              bool isCenterPosition, Action<> completeFocusInAnimation) {
  // Item positions are in unscaled content units, so they grow with the scale. A place at (1000,
  // 100) becomes (1500, 150); the centre margin of 750 then puts the content at (-750, -150), the
  // margin of 450 at (-1050, -150).
  const Vector2 p = data->rectTransform()->anchoredPosition() * FocusInScale;
  const Vector4& to = m_FocusedInContentOffset;
  const float margin =
      isCenterPosition ? FocusInAreaItemLeftMargin : FocusInEnterAreaItemLeftMargin;
  MoveContent({Clamp(margin - p.x, to.x, to.z), Clamp(-p.y, to.y, to.w)}, FocusInScale, isAnimation,
              std::move(completeFocusInAnimation));
}
void WorldMapHandler::FocusOut(bool isAnimation, Action<> completeFocusOutAnimation) {
  // Needs an entered place: EnterArea and EnterArena set their state only once the item is found,
  // so the item exists here.
  const auto item = EnterItem(m_IsEnterArena ? Constant::ArenaAreaID : KeyOf(m_IDSearch));
  const float x = item->rectTransform()->anchoredPosition().x;
  MoveContent({Clamp(FocusOutAreaItemCenter - x, m_ContentOffset.x, m_ContentOffset.z), 0},
              FocusOutScale, isAnimation, std::move(completeFocusOutAnimation));
}
void WorldMapHandler::MoveContent(Vector2 position, float scale, bool isAnimation,
                                  Action<> onComplete) {
  // An earlier move or leftover scroll speed would pull the content away from the new target.
  KillTweens(content(), true);
  m_ScrollRect->StopMovement();
  if (!isAnimation) {
    content()->SetAnchoredPosition(position);
    content()->SetLocalScale({scale, scale, 1});
    return onComplete();
  }
  AnchoredMoveTo(content(), position, FocusInAnimationTime).SetEase(Ease::OutQuad);
  // Both tweens last equally long; the completion hangs on one of them so that it runs once.
  ScaleTo(content(), Vector2(scale), FocusInAnimationTime)
      .SetEase(Ease::OutQuad)
      .OnComplete(std::move(onComplete));
}

// ----- behind panels -----

Ref<Sprite> WorldMapHandler::StaticSprite(int32_t key) const {
  return m_StaticMapImage->object()->Get<IntegerSpriteBehaviour>()->GetSprite(key);
}
void WorldMapHandler::SetWorldBackground(int32_t idSearch) {
  SetWorldBackground(Datatable::dtSearch_Area[idSearch]);
}
void WorldMapHandler::SetWorldBackground(Row<Datatable::Search_Area> row) {
  // An empty row hides the picture and clears its sprite. The moving map and m_IsStatic stay as
  // they are; SetStatic is what switches between the two.
  m_StaticMapImage->object()->SetActive(static_cast<bool>(row));
  m_StaticMapImage->SetSprite(GetWorldBackgroundSprite(row));
}
Ref<Sprite> WorldMapHandler::GetWorldBackgroundSprite(Row<Datatable::Search_Area> row) const {
  if (!row) return {};
  // The daily dungeon type outranks the area: a row with Area 9 and type 1 gives key 200, not 9.
  return StaticSprite(row->DailyDungeonType != 0 ? kDailyDungeon : row->Area);
}
void WorldMapHandler::SetWorldBackground(PanelType panelType) {
  m_StaticMapImage->object()->SetActive(true);
  m_StaticMapImage->SetSprite(StaticSprite(GetAreaId(panelType)));
}
int32_t WorldMapHandler::GetAreaId(PanelType panelType) {
  switch (panelType) {
    case PanelType::DailyDungeonHome:
    case PanelType::DailyDungeonAreas:
      return kDailyDungeon;
    case PanelType::PvpInfo:
      return kPvp;
    case PanelType::WorldBoss:
      return kWorldBoss;
    case PanelType::RaceBattleRewards:
      return kRaceBattle;
    default:
      throw std::runtime_error("PanelType이 유효하지 않습니다.");
  }
}

void WorldMapHandler::SetStatic(bool isStatic) {
  m_IsStatic = isStatic;
  m_ScrollMapImage->object()->SetActive(!isStatic);
  m_StaticMapImage->object()->SetActive(isStatic);
}
void WorldMapHandler::SetStaticImage(SpriteType spriteType) {
  m_StaticMapImage->SetSprite(m_WorldMapSpriteSet->GetSprite(spriteType));
}
void WorldMapHandler::SetBlur(BlurType type) {
  // The wish isn't kept for later: after SetStatic(false) the blur has to be set again.
  if (m_IsStatic) return;
  const SpriteType first = type == BlurType::Low    ? SpriteType::Exploration_Blur_World_Map_1
                           : type == BlurType::High ? SpriteType::Hero_Blur_World_Map_1
                                                    : SpriteType::Exploration_World_Map_1;
  // Image i takes the enum entry i places after the first, so the sprites of each set must follow
  // one another in the order of the images.
  for (size_t i = 0; i < m_WorldMapImageList.size(); ++i)
    m_WorldMapImageList[i]->SetSprite(
        m_WorldMapSpriteSet->GetSprite(To<SpriteType>(ToInt(first) + static_cast<int32_t>(i))));
}

// ----- WorldMapButtonItem -----

void WorldMapButtonItem::OnCreated() {
  auto& store = *AccountDataStore::instance();
  store.areas.newDelegate.Add(this, &WorldMapButtonItem::OnNewArea);
  store.clientData->areaClearFlags.updateDelegate.Add(
      this, &WorldMapButtonItem::OnNewClientDataAreaClearFlag);
  CheckNoti();
}
void WorldMapButtonItem::OnDestroyed() {
  auto store = AccountDataStore::instance();
  // The store can be gone before the button, and then there is nothing to detach from.
  if (!store) return;
  store->areas.newDelegate.Remove(this, &WorldMapButtonItem::OnNewArea);
  store->clientData->areaClearFlags.updateDelegate.Remove(
      this, &WorldMapButtonItem::OnNewClientDataAreaClearFlag);
}
void WorldMapButtonItem::CheckNoti() {
  m_NotiObject->SetActive(Datatable::IsExistPossibleUnlockSearchArea());
}
void WorldMapButtonItem::OnClickWorldMapButton() {
  PanelManager::inst()->PushPanel(PanelType::LobbyMain);
}

}  // namespace Tarn
