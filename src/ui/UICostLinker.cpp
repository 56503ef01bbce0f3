/*
 * Shows an amount beside its icon and keeps the pair centred in the object's width. A currency
 * gets a sprite from the common set and an item gets a texture loaded by path, each in its own
 * image, of which InitImageType leaves one switched on. Every SetText ends in UpdateUI, which
 * measures the text and the active icon and places both. OnCreated has to run first, as it sets
 * the anchors and decides on which side the icon stands. Number animations call UpdateUI as they
 * run, because the width changes with the digits.
 */
#include "ui/UICostLinker.h"

#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/items/ItemLookup.h"
#include "data/types/StringFormat.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(UICostLinker, FIELDS(m_Image_Cost, m_RawImage_Cost, m_Text_Cost, m_CommonSpriteSet),
           SET(self.rect, "center 160x40"), SET(m_Image_Cost.rect, "left 36x36"),
           SET(m_RawImage_Cost.rect, "left 36x36"), SET(m_Text_Cost.rect, "left 120x36"),
           SET(m_Text_Cost.alignment, TextAlignment::MiddleLeft), SET(m_Text_Cost.fontSize, 24))

namespace {

constexpr float kGap = 2;

SpriteType IconOf(PlayerDataFieldType type) {
  using enum PlayerDataFieldType;
  switch (type) {
    case Ether:
      return SpriteType::Icon_Ether;
    case Gold:
      return SpriteType::Icon_Gold;
    case Ethereum:
      return SpriteType::Icon_Ethereum;
    case DungeonToken:
      return SpriteType::Icon_DungeonToken;
    case Cash:
      return SpriteType::Icon_Cash;
    case ArenaCurrency:
      return SpriteType::Icon_ArenaCurrency;
    case DarkEther:
      return SpriteType::Icon_DarkEther;
    case Lumber:
      return SpriteType::Icon_Lumber;
    case Cubic:
      return SpriteType::Icon_Cubic;
    case GuildPoint:
      return SpriteType::Icon_GuildPoint;
    case GuildCoin:
      return SpriteType::Icon_GuildCoin;
    case Energy:
      return SpriteType::Icon_Energy;
    case CashRed:
      return SpriteType::Icon_CashRed;
    default:
      return SpriteType::None;
  }
}

float ScaledWidth(const Text& text) {
  // The preferred width leaves out the object's scale: a text 50 wide at scale 0.5 counts as 25.
  return text.PreferredWidth() * text.object()->localScale().x;
}

}  // namespace

void UICostLinker::OnCreated() {
  ChangeAnchor();
  const SceneObject* icon = m_Image_Cost      ? m_Image_Cost->object()
                            : m_RawImage_Cost ? m_RawImage_Cost->object()
                                              : nullptr;
  // Decided once, before UpdateUI moves anything. With equal positions, as in the scene data
  // above, the strict comparison puts the icon on the right; a number moved to 60 beside an icon
  // at 0 puts it on the left.
  m_IsLeftIcon = icon && m_Text_Cost->object()->localPosition().x > icon->localPosition().x;
  m_Text_Cost->SetChangeNumberAnimationUpdateCB({this, &UICostLinker::UpdateUI});
}

void UICostLinker::ChangeAnchor() {
  const Ref<Graphic> parts[] = {m_RawImage_Cost, m_Image_Cost, m_Text_Cost};
  for (auto& part : parts)
    if (part) QXExtensions::ChangeAnchorType(*part->object(), ChangeAnchorType::Left);
  // Alignments are numbered in rows of three with left first, so taking off the remainder keeps
  // the row and goes to its left column: 4 becomes 3, and 8 becomes 6. UpdateUI places the text by
  // its left edge.
  const int32_t alignment = ToInt(m_Text_Cost->alignment());
  m_Text_Cost->SetAlignment(static_cast<TextAlignment>(alignment - alignment % 3));
}

void UICostLinker::SetCostTypeAndValue(PlayerDataFieldType type, int32_t costValue) {
  m_CostType = type;
  // Clears what an earlier item left, so that a reader of the two fields finds only the currency.
  m_IDCostItem = 0;
  SetSpriteType(IconOf(type));
  SetText(costValue, true);
}
void UICostLinker::SetCostTypeAndValue(int32_t idItem, int32_t costValue) {
  const auto type = Util::ConvertIDItemToPlayerDataFieldType(idItem);
  // An item that stands for a currency is shown as that currency, with its sprite and, if the icon
  // is on the left, its plus sign.
  if (type != PlayerDataFieldType::None) return SetCostTypeAndValue(type, costValue);
  m_CostType = type;
  m_IDCostItem = idItem;
  SetLoadImgPath(Datatable::GetItemIcon(idItem));
  if (m_RawImage_Cost) SetCaption(*m_RawImage_Cost, Datatable::GetItemName(idItem));
  SetText(costValue, false);
}
void UICostLinker::SetCostTypeAndValue(RESOURCE type, int32_t costValue) {
  SetCostTypeAndValue(QXExtensions::ConvertPlayerDataFieldType(type), costValue);
}

void UICostLinker::InitImageType(bool isSTImage) {
  // The two images are switched in opposite ways, and UpdateUI takes the active one as the icon.
  // Either may be absent.
  if (m_Image_Cost) m_Image_Cost->object()->SetActive(isSTImage);
  if (m_RawImage_Cost) m_RawImage_Cost->object()->SetActive(!isSTImage);
}
void UICostLinker::SetSprite(const Ref<Sprite>& sprite) {
  InitImageType(true);
  if (m_Image_Cost) m_Image_Cost->SetSprite(sprite);
}
void UICostLinker::SetSpriteType(SpriteType spriteType) {
  SetSprite(m_CommonSpriteSet->GetSprite(spriteType));
}
void UICostLinker::SetLoadImgPath(const std::string& path) {
  InitImageType(false);
  if (m_RawImage_Cost) m_RawImage_Cost->AsyncLoadTexture(path);
}

void UICostLinker::SetText(int32_t costValue, bool isUseNumberPlus) {
  // Only this overload records the amount; the one for strings changes the text and leaves
  // m_CostValue alone.
  m_CostValue = costValue;
  SetText(Util::ConvertToPriceMark(costValue), isUseNumberPlus);
}
void UICostLinker::SetText(const std::string& text, bool isUseNumberPlus) {
  // The plus sign needs both the caller's wish and an icon on the left, so the same call writes
  // 120 plainly when the icon is on the right.
  m_Text_Cost->SetText(m_IsLeftIcon && isUseNumberPlus
                           ? ZU::Util::StringFormat(StringFormat::NUMBER_PLUS, text)
                           : text);
  object()->SetActive(true);
  // Comes last because the layout needs the width of the new text.
  UpdateUI();
}

void UICostLinker::SetDisableImage(bool isDisable) {
  if (!m_Image_Cost) return;
  QXExtensions::SetGrayScale(m_Image_Cost, isDisable);
  QXExtensions::SetGrayScaleAlpha(m_Image_Cost, isDisable);
}

float UICostLinker::GetWidth() const {
  return ScaledWidth(*m_Text_Cost) +
         (m_Image_Cost ? QXExtensions::GetLocalScaledWidth(*m_Image_Cost->object()) : 0);
}

void UICostLinker::ChangeNumberAnimation(double startValue, double targetValue, float animationTime,
                                         const std::string& formatString) {
  m_Text_Cost->ChangeNumberAnimation(startValue, targetValue, animationTime, formatString);
}
void UICostLinker::SetChangeNumberAnimationUpdateCB(Action<> cb) {
  // This replaces the callback set in OnCreated, so it has to call UpdateUI itself. The layout is
  // done before the caller's code runs.
  m_Text_Cost->SetChangeNumberAnimationUpdateCB(Bound(this, [this, cb = std::move(cb)] {
    UpdateUI();
    cb();
  }));
}
void UICostLinker::SetChangeNumberAnimationUpdateRateCB(Action<float> cb) {
  m_Text_Cost->SetChangeNumberAnimationUpdateRateCB(
      Bound(this, [this, cb = std::move(cb)](float rate) {
        UpdateUI();
        cb(rate);
      }));
}

void UICostLinker::UpdateUI() {
  SceneObject* icon = nullptr;
  if (m_Image_Cost && m_Image_Cost->object()->active())
    icon = m_Image_Cost->object();
  else if (m_RawImage_Cost && m_RawImage_Cost->object()->active())
    icon = m_RawImage_Cost->object();
  // Without an active icon the text stays where it is.
  if (!icon) return;
  const float textWidth = ScaledWidth(*m_Text_Cost);
  const float iconWidth = QXExtensions::GetLocalScaledWidth(*icon);
  // Half of what the pair leaves free. In a width of 160, a text of 58 and an icon of 36 take 96
  // with the gap, so left is 32. An icon on the right then starts at 92 and ends at 128, with 32
  // free again. A pair that is too wide gives a negative left and sticks out equally on both
  // sides.
  const float left = (object()->size().x - (textWidth + kGap + iconWidth)) / 2;
  QXExtensions::SetAnchoredPositionX(*icon, m_IsLeftIcon ? left : left + textWidth + kGap);
  QXExtensions::SetAnchoredPositionX(*m_Text_Cost->object(),
                                     m_IsLeftIcon ? left + iconWidth + kGap : left);
}

}  // namespace Tarn
