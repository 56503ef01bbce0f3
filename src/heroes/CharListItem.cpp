/*
 * Draws the parts that character cards share and passes on their touches. SetData lets the derived
 * card reset itself, then fills the face, the quality pictures, the level and the button. A tap
 * goes to onSelectAction; a long hold goes to onLongClick or, without one, to a tooltip chosen by
 * the virtual GetCharType and GetID. Optional parts are tested before use, so one class serves
 * cards with different layouts.
 */
#include "heroes/CharListItem.h"

#include "data/GameLabels.h"
#include "data/base_guild_pvp/WorldBossLookup.h"
#include "data/base_guild_pvp/WorldBossTables.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/TarnHeroData.h"
#include "records/WorldBossRecords.h"
#include "shell/AssetBundleManager.h"
#include "ui/LookupBehaviours.h"
#include "ui/QXExtensions.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CharListItem,
           FIELDS(m_TouchBtn, m_RankBackgroundImage, m_RankBackgroundRawImage, m_FaceImage,
                  m_FaceRawImage, m_RankFrameImage, m_LevelText, m_SelectedFrameObj,
                  m_RankFrameSpriteSet, m_RankBackgroundSpriteSet),
           SET(m_FaceRawImage, nullptr), SET(m_RankBackgroundRawImage, nullptr),
           WITH(m_RankBackgroundImage, QualitySpriteBehaviour),
           WITH(m_RankFrameImage, QualitySpriteBehaviour), OFF(m_SelectedFrameObj),
           UNDER(m_TouchBtn, *), BIND(m_TouchBtn, OnClickBtn_Touch),
           TRIGGER(m_TouchBtn, LongDown, OnLongDownItem), TRIGGER(m_TouchBtn, LongUp, OnLongUpItem),
           SET(self.rect, "topleft 140x170"), WITH(m_TouchBtn, UITextSetter),
           SET(m_TouchBtn.UITextSetter.textParams, {"Hero"}))

Ref<Graphic> CharListItem::faceGraphic() const {
  // The image comes before the raw image. A card with neither gives null, which callers have to
  // test as SetGrayScale does.
  return m_FaceImage ? Ref<Graphic>(m_FaceImage) : m_FaceRawImage;
}
Ref<Graphic> CharListItem::rankBackgroundGraphic() const {
  return m_RankBackgroundImage ? Ref<Graphic>(m_RankBackgroundImage) : m_RankBackgroundRawImage;
}

void CharListItem::SetGrayScale(bool isActive) {
  for (const auto& graphic :
       {rankBackgroundGraphic(), Ref<Graphic>(m_RankFrameImage), faceGraphic()})
    if (graphic) QXExtensions::SetGrayScale(graphic, isActive);
}

void CharListItem::SetData(const std::string& faceImage, int32_t level, Qualities quality,
                           bool isLocked, bool isEnableTouch) {
  // Comes first, so that what a derived card resets can't undo the values set below.
  ResetControl();
  SetFaceImage(AssetBundleManager::GetFaceSprite(faceImage));
  SetQuality(quality);
  // The text is emptied rather than left alone, as the card may have shown another character.
  // Level 40 gives "40", while level 0 or a locked 40 gives "".
  if (m_LevelText) m_LevelText->SetText(level < 1 || isLocked ? "" : std::to_string(level));
  if (m_TouchBtn) m_TouchBtn->SetEnabled(isEnableTouch);
}

void CharListItem::SetQuality(Qualities quality) {
  // Each image takes its sprite from the QualitySpriteBehaviour on its own object, so one quality
  // gives the background and the frame different pictures.
  for (const auto& image : {m_RankBackgroundImage, m_RankFrameImage})
    if (image) image->SetSprite(image->object()->Get<QualitySpriteBehaviour>()->GetSprite(quality));
}

void CharListItem::SetRankBackgroundImage(int32_t rankFrame) {
  // Sprite ids are a base plus the rank: rank 3 takes 1003 from the background set and 203 from
  // the frame set. Both sets have to be present.
  const auto background = m_RankBackgroundSpriteSet->GetSprite(To<SpriteType>(1000 + rankFrame));
  if (m_RankBackgroundImage)
    m_RankBackgroundImage->SetSprite(background);
  else if (m_RankBackgroundRawImage)
    Util::SetSprite(*m_RankBackgroundRawImage, background);
  m_RankFrameImage->SetSprite(m_RankFrameSpriteSet->GetSprite(To<SpriteType>(200 + rankFrame)));
}

void CharListItem::SetFaceImage(const Ref<Sprite>& sprite) {
  if (m_FaceImage)
    m_FaceImage->SetSprite(sprite);
  else if (m_FaceRawImage)
    Util::SetFaceSprite(*m_FaceRawImage, sprite);
}

void CharListItem::SetLevel(int32_t level) {
  if (m_LevelText) Util::SetCommonLevel(*m_LevelText, level, 35);
}
void CharListItem::SetButtonMarker(int32_t marker, const std::vector<int32_t>& addMarkers) {
  m_TouchBtn->SetMarker(marker, addMarkers);
}
void CharListItem::Selected(bool val) { Show(m_SelectedFrameObj, val); }

void CharListItem::OnLongDownItem() {
  if (onLongClick) return onLongClick(this);
  // The derived card has to override GetID and GetCharType for this to name its character; the
  // base gives id 0 and a type that ends up as Max.
  TooltipManager::Inst()->ShowTooltip(GetTooltipType(), m_RankFrameImage->object(), GetID());
}
// Hides by type, even when onLongClick took the hold and no tooltip was opened.
void CharListItem::OnLongUpItem() { TooltipManager::Inst()->HideTooltip(GetTooltipType()); }

TooltipType CharListItem::GetTooltipType() const {
  switch (GetCharType()) {
    case CHARACTER_TYPE::HERO:
      return TooltipType::Hero;
    case CHARACTER_TYPE::TARN:
      return TooltipType::Tarn;
    case CHARACTER_TYPE::TOWER:
      return TooltipType::Tower;
    default:
      return TooltipType::Max;
  }
}

// Fitting options are packed from the first icon on, in their own order. With two icons and
// options of which the first and third fit, these two get the icons and the result is 2. Icons
// beyond the result aren't touched, so the caller has to hide them. Options that find no icon left
// are dropped.
size_t CharListItem::ShowBossIcons(const std::vector<Ref<QXImage>>& icons,
                                   const TarnWorldBossData& worldBossData,
                                   const TarnHeroData& hero) {
  size_t used = 0;
  for (const auto& option : worldBossData.options()) {
    if (used == icons.size()) break;
    if (!DatatableExtensions::IsFitTarget(option, hero.role(), hero.race())) continue;
    // A ban comes before the number's colour: an option with both shows the cross.
    icons[used]->SetSprite(AssetBundleManager::GetBuffIcon(option->Icon));
    // The colour of its number says whether an option helps.
    SetCaption(*icons[used], option->HeroBan != 0 ? "✗" : option->NumberColor != 0 ? "▼" : "▲");
    icons[used++]->object()->SetActive(true);
  }
  return used;
}

}  // namespace Tarn
