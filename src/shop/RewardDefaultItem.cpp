/*
 * Fills one reward cell with an icon, a frame and a count. The setters for new content first go
 * through ResetControls, directly or by way of ShowItem or SetSprite, and then switch on just the
 * parts they need, so a reused cell keeps no icon or count of its former content. Gray, tooltip
 * and click settings therefore have to be made after the content, because the reset takes them
 * back. The setters for items store idItem, which the rank effect and the long press read later.
 */
#include "shop/RewardDefaultItem.h"

#include "account/AccountDataStore.h"
#include "data/GameRules.h"
#include "data/character/CharacterTables.h"
#include "data/character/EquipmentTables.h"
#include "data/items/ItemLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "records/TarnPostData.h"
#include "shell/AssetBundleManager.h"
#include "ui/QXButton.h"
#include "ui/QXEventTrigger.h"
#include "ui/QXExtensions.h"

namespace Tarn {

// There are seven rank effects, switched off at first, so ShowRankEffect can light one for tiers 1
// to 7.
SCENE_DATA(RewardDefaultItem,
           FIELDS(m_BackgroundRawImage, m_ItemIconImage, m_ItemFullIconImage, m_ItemFrameImage,
                  m_ItemCountText, m_IconSpriteSet, m_IconFrameSpriteSet, m_GraySacleGroup,
                  m_RankEffectObjects),
           ON(m_GraySacleGroup, self), SET(m_RankEffectObjects, 7), OFF(m_RankEffectObjects),
           TRIGGER(self, LongDown, OnPointerLongDown), TRIGGER(self, LongUp, OnPointerLongUp))

void RewardDefaultItem::OnCreated() { m_OriginalCountTextColor = m_ItemCountText->color(); }

// Brings the cell back to a blank state. It has to run before a setter fills anything, since it
// also hides the images, empties the count and zeroes idItem.
void RewardDefaultItem::ResetControls() {
  for (auto& image : {m_BackgroundRawImage, m_ItemIconImage, m_ItemFullIconImage}) {
    image->AsyncLoadTexture("");  // a texture that is still on its way comes too late
    image->object()->SetActive(false);
    image->object()->SetLocalScale(Vector3(1));
  }
  SetGrayScale(false);
  m_ItemFrameImage->object()->SetActive(false);
  m_ItemCountText->SetText("");
  // SetItemRequiredCount may have left the warning colour here; OnCreated kept the colour to
  // return to.
  m_ItemCountText->SetColor(m_OriginalCountTextColor);
  SetUseTooltip(true);
  // An empty listener also drops the touch entry, disables a button that was added earlier and
  // empties the tag.
  SetOnClickListener({});
  m_IsMyItem = true;
  // With 0 a long press shows no tooltip, which suits content that is no item, such as a sprite or
  // an inscription.
  idItem = 0;
}

// ----- parts -----

void RewardDefaultItem::ShowIconSprite(SpriteType spriteType) {
  m_ItemIconImage->object()->SetActive(true);
  Util::SetSprite(*m_ItemIconImage, m_IconSpriteSet->GetSprite(spriteType));
}
// The part goes back to the whole texture, 0 to 1 both ways, in case the image last showed only a
// piece of one.
static void Load(const Ref<QXRawImage>& image, const std::string& fileName) {
  image->object()->SetActive(true);
  image->SetPart({0, 0, 1, 1});
  image->AsyncLoadTexture(fileName);
}
void RewardDefaultItem::ShowIconTexture(const std::string& fileName) {
  Load(m_ItemIconImage, fileName);
}
// Chooses between two images: icons that are sprites and items with a frame use m_ItemIconImage,
// the rest use m_ItemFullIconImage. ShowIconSprite writes to m_ItemIconImage, so `image` has to
// name the same one in that case for the caption to land on the visible icon.
void RewardDefaultItem::ShowItemIcon(int32_t idItem) {
  const auto sprite = Util::GetIconSpriteType(idItem);
  const bool isSprite = sprite != SpriteType::None;
  const auto& image =
      isSprite || Datatable::GetItemIsFrame(idItem) ? m_ItemIconImage : m_ItemFullIconImage;
  isSprite ? ShowIconSprite(sprite) : Load(image, Datatable::GetItemIcon(idItem));
  SetCaption(*image, Datatable::GetItemName(idItem));
}
void RewardDefaultItem::ShowFrame(SpriteType spriteType) {
  if (!m_ItemFrameImage) return;
  m_ItemFrameImage->object()->SetActive(true);
  m_ItemFrameImage->SetSprite(m_IconFrameSpriteSet->GetSprite(spriteType));
}
// Relies on the frames following IconFrame_0 in the order of the tiers: tier 3 gives the value 3
// above IconFrame_0. The tier must be one that has a frame.
static SpriteType FrameOf(int32_t tier) {
  return To<SpriteType>(ToInt(SpriteType::IconFrame_0) + tier);
}
void RewardDefaultItem::ShowItemFrame(int32_t idItem) {
  if (Datatable::IsShowItemFrame(idItem)) ShowFrame(FrameOf(Datatable::GetItemTier(idItem)));
}
// Both icon images are set, since the caller doesn't know which of them ShowItemIcon has chosen.
void RewardDefaultItem::SetIconGray(bool isGrayScale) {
  QXExtensions::SetGrayScale(m_ItemIconImage, isGrayScale);
  QXExtensions::SetGrayScale(m_ItemFullIconImage, isGrayScale);
}

// ----- what is shown -----

void RewardDefaultItem::ShowItem(int32_t id) {
  ResetControls();
  // Must follow the reset, which sets it to 0.
  idItem = id;
  ShowItemIcon(id);
  ShowItemFrame(id);
}
// An empty format falls back to the price mark, and a count below 2 leaves the text empty.
void RewardDefaultItem::SetItem(int32_t id, int32_t count, const std::string& SetCountFormat) {
  ShowItem(id);
  m_ItemCountText->SetText(CountText(count, SetCountFormat));
}
// Here the count also helps to choose the icon: a currency card if there is one for this id and
// count, otherwise the item's own texture. Both go to m_ItemIconImage, so the caption can be put
// there without asking which it was.
void RewardDefaultItem::SetItemForEPCard(int32_t id, int32_t count) {
  ResetControls();
  idItem = id;
  const auto card = Util::GetCurrencyCardSpriteType(id, count);
  if (card != SpriteType::None)
    ShowIconSprite(card);
  else
    ShowIconTexture(Datatable::GetItemIcon(id));
  SetCaption(*m_ItemIconImage, Datatable::GetItemName(id));
  ShowItemFrame(id);
  m_ItemCountText->SetText(CountText(count));
}
void RewardDefaultItem::SetItemForGrayMask(int32_t id, int32_t count) {
  SetItem(id, count, {});
  // CountText gives nothing below 2, so the zero has to be written by hand; a count of 1 still
  // shows no number.
  if (count == 0) m_ItemCountText->SetText("0");
  SetIconGray(count == 0);
}
// Shows what the account has against what is needed. With 3 of 5 the text is "3 / 5" with the 3
// coloured, and the result is false. An id of 0 means that nothing is needed: the cell is hidden
// and the requirement counts as met.
bool RewardDefaultItem::SetItemHaveCount(int32_t id, int32_t requiredCount) {
  object()->SetActive(id != 0);
  if (id == 0) return true;
  ShowItem(id);
  const int32_t have = Store().GetItemCount(id);
  const bool isEnough = have >= requiredCount;
  m_ItemCountText->SetText(ZU::Util::StringFormat(
      isEnough ? "{0:N0} / {1:N0}" : "<color=#ff0054>{0:N0}</color> / {1:N0}", have,
      requiredCount));
  // Gray depends on having none at all, not on having too few: 3 of 5 keeps its colours.
  SetIconGray(have == 0);
  return isEnough;
}
// Shows only the price, while the result tells whether the account can pay it. As above, an id of
// 0 hides the cell and returns true.
bool RewardDefaultItem::SetItemRequiredCount(int32_t id, int32_t requiredCount) {
  object()->SetActive(id != 0);
  if (id == 0) return true;
  SetItem(id, requiredCount, {});
  const bool isEnough = Store().CheckEnoughCostType(id, requiredCount, false);
  // No else is needed, because SetItem has just restored the original colour through the reset.
  if (!isEnough) QXExtensions::SetGameColor(m_ItemCountText, ColorType::Warning);
  return isEnough;
}

// A rankFrame of 0 or less means no frame; 3 gives the frame of tier 3. idItem stays 0 after the
// reset, so a long press does nothing.
void RewardDefaultItem::SetSprite(SpriteType spriteType, int32_t rankFrame, int32_t count) {
  ResetControls();
  ShowIconSprite(spriteType);
  if (rankFrame > 0) ShowFrame(FrameOf(rankFrame));
  m_ItemCountText->SetText(CountText(count));
}
void RewardDefaultItem::SetFeverStar(int32_t count) {
  SetSprite(SpriteType::Icon_FeverStar_Large, 0, count);
}
// An unknown id still gets the inscription frame, only without icon and caption.
void RewardDefaultItem::SetInscription(int32_t idInscriptionData) {
  ResetControls();
  if (auto row = Datatable::dtInscriptionData[idInscriptionData]) {
    ShowIconTexture(row->ImageRes);
    SetCaption(*m_ItemIconImage, row->Name());
  }
  ShowFrame(SpriteType::IconFrame_Inscription);
}
// Background and frame are drawn in any case. The portrait needs two lookups, the Tarn and then
// its character, and is left out if either row is not found.
void RewardDefaultItem::SetTarn(int32_t idTarn) {
  ResetControls();
  m_BackgroundRawImage->object()->SetActive(true);
  Util::SetSprite(*m_BackgroundRawImage,
                  m_IconFrameSpriteSet->GetSprite(SpriteType::RankBackground_7));
  const auto tarn = Datatable::dtTarnData[idTarn];
  if (const auto character = tarn ? Datatable::dtCharData[tarn->CharID] : nullptr) {
    m_ItemIconImage->object()->SetActive(true);
    Util::SetSprite(*m_ItemIconImage, AssetBundleManager::GetFaceSprite(character->FaceImage));
    SetCaption(*m_ItemIconImage, tarn->Name());
  }
  ShowFrame(SpriteType::IconFrame_7);
}
void RewardDefaultItem::SetPost(const std::string& idPost) {
  ResetControls();
  const auto post = Store().posts.Get(idPost);
  // An unknown post leaves the blank cell of the reset.
  if (!post) return;
  idItem = post->idItem;
  ShowIconTexture(Datatable::GetItemIcon(post->idItem));
  SetCaption(*m_ItemIconImage, Datatable::GetItemName(post->idItem));
  ShowItemFrame(post->idItem);
  m_ItemCountText->SetText(CountText(post->value));
}
// Sets no frame, count or idItem, so there is nothing for a tooltip to describe.
void RewardDefaultItem::SetRandomItem(const std::string& iconName) {
  ResetControls();
  ShowIconTexture(iconName);
}

// ----- looks -----

void RewardDefaultItem::SetUnEquipedItem() {
  // Works on top of what is shown: there is no reset, so icon and count stay as they were.
  ShowFrame(SpriteType::IconFrame_0);
  QXExtensions::SetGrayScale(m_ItemFrameImage, false);
}
// Adds a background without a reset. It has to come after the setter for the content, whose reset
// would hide the background again.
void RewardDefaultItem::SetSystemResourceBackground() {
  m_BackgroundRawImage->object()->SetActive(true);
  Util::SetSprite(*m_BackgroundRawImage,
                  m_IconFrameSpriteSet->GetSprite(SpriteType::IconFrame_BackgroundRank_0));
}
void RewardDefaultItem::SetGrayScale(bool isGrayScale) {
  if (m_GraySacleGroup) m_GraySacleGroup->SetActive(isGrayScale);
  SetIconGray(isGrayScale);
  QXExtensions::SetGrayScale(m_BackgroundRawImage, isGrayScale);
}
// Reads idItem, so the item must be set first. Effects are stored from tier 1 on: tier 3 lights
// m_RankEffectObjects[2], and tier 0 lights none.
void RewardDefaultItem::ShowRankEffect(bool isShow) {
  const int32_t tier = isShow ? Datatable::GetItemTier(idItem) : 0;
  for (size_t i = 0; i < m_RankEffectObjects.size(); ++i)
    m_RankEffectObjects[i]->SetActive(isShow && tier == static_cast<int32_t>(i) + 1);
}

// ----- touches -----

void RewardDefaultItem::SetUseTooltip(bool isUseTooltip) {
  object()->Get<QXEventTrigger>()->SetEnabled(isUseTooltip);
}
// May be called again and again on the same cell. The button is added with the first real listener
// and then kept, merely switched on and off, so that OnPointerClick is connected once and a click
// doesn't fire twice.
void RewardDefaultItem::SetOnClickListener(Action<> onClickListener) {
  OnClickListener = std::move(onClickListener);
  auto button = object()->Get<QXButton>();
  auto& touches = object()->Get<QXEventTrigger>()->entries;
  // Otherwise repeated calls would pile up click entries.
  touches.clear();
  if (OnClickListener) {
    if (!button) {
      button = object()->Add<QXButton>();
      button->clicked.Add(this, &RewardDefaultItem::OnPointerClick);
    }
    // Or the click would go on to the row that this lies in.
    touches.push_back({TouchKind::Click, [](TouchEvent&) {}});
  }
  if (button) button->SetEnabled(static_cast<bool>(OnClickListener));
  object()->SetTag(OnClickListener ? "Expected" : "");  // it waits to be taken
}
// The tooltip is placed at the frame object, and m_IsMyItem chooses which kind of tooltip opens.
void RewardDefaultItem::OnPointerLongDown() {
  if (idItem != 0) ShowItemTooltip(m_ItemFrameImage->object(), m_IsMyItem);
}

}  // namespace Tarn
