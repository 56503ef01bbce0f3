/*
 * Draws one cell for a core, a hero, an item or nothing, and answers touches on it. The SetData
 * overloads lead to two writers: the one with a core record, and the one with a face name, which
 * the others and an empty core use. The first also works out m_EnableFlage, the reasons against
 * selecting the core, which CheckEnableClick, GetIsEnableCondition and the enchant rate read
 * later. No SetData touches the rank and bonus effects, so whoever reuses a cell sets them afresh.
 */
#include "cores/CoreListItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/items/CoreLookup.h"
#include "engine/Caption.h"
#include "engine/Input.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "heroes/EvoStarItem.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "shell/AssetBundleManager.h"
#include "shell/WorldMap.h"
#include "ui/LookupBehaviours.h"
#include "ui/QXButton.h"
#include "ui/QXExtensions.h"
#include "ui/TooltipManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreListItem,
           FIELDS(m_CoreRankBGImage, m_FaceRawImage, m_CoreRankFrameImage, m_EvoStarItem,
                  m_LikeIconImage, m_EquipObject, m_DisableImage, m_EnchantRateObject,
                  m_SelectImage, m_CheckImage, m_RankEffectObjects, m_BonusEffectObject,
                  m_CoreSpriteSet, m_GrayScaleGroup, m_CanvasGroup, m_ThisButton,
                  m_DisableAlphaValue),
           IN(m_EnchantRateObject, m_EnchantRateText), ON(m_GrayScaleGroup, self),
           ON(m_CanvasGroup, self), ON(m_ThisButton, self), SET(m_RankEffectObjects, 6),
           OFF(m_LikeIconImage, m_EquipObject, m_DisableImage, m_EnchantRateObject, m_SelectImage,
               m_CheckImage, m_RankEffectObjects, m_BonusEffectObject),
           LABEL(m_EquipObject, "worn"), WITH(m_CoreRankBGImage, QualitySpriteBehaviour),
           WITH(m_CoreRankFrameImage, QualitySpriteBehaviour), BIND(m_ThisButton, OnClickItem),
           TRIGGER(m_ThisButton, LongDown, OnLongClickDownItem),
           TRIGGER(m_ThisButton, LongUp, OnLongClickUpItem), SET(self.rect, "topleft 140x140"),
           WITH(m_ThisButton, UITextSetter), SET(m_ThisButton.UITextSetter.textParams, {"Core"}))

// ----- cores -----

void CoreListItem::SetData(const Rec<TarnCoreData>& core, CoreListType type, int32_t idTarget,
                           bool isInitSelect) {
  // The type and target are kept even for an empty cell, so UpdateUI() can repeat the call with
  // the same ones.
  if (!core) {
    SetData("", 0, 0, 0, 0, 0);
    m_CoreListType = type;
    m_IdTarget = idTarget;
    return;
  }
  m_Core = core;
  m_IdItem = 0;
  m_CoreListType = type;
  m_IdTarget = idTarget;
  // UpdateUI passes false, which draws the present selection again instead of dropping it.
  SetSelectItem(isInitSelect ? CoreListItemSelectType::NotSelect : m_SelectType);
  ShowCore();
  SetCaption(*m_FaceRawImage, core->name());
  SetCaption(*m_CoreRankFrameImage, Datatable::GetCoreGrade(*core));
  m_LikeIconImage->object()->SetActive(core->isLock());
  SetSprite(m_LikeIconImage, SpriteType::Core_Like);
  m_EquipObject->SetActive(type != CoreListType::Normal && core->isEquip());

  // The reasons in own grey and fade the cell. The lock and wear flags are added to m_EnableFlage
  // alone, which is enough to show m_DisableImage and to make CheckEnableClick refuse.
  const int32_t own = core->GetEnableSelectFlag(type, true, idTarget);
  m_EnableFlage = own | core->GetEnableSelectLockEquipFlag(type);
  // One that is only locked or worn keeps its colours.
  const bool isTarget = core->idCore == idTarget;
  m_DisableImage->object()->SetActive(!isTarget && m_EnableFlage != 0);
  SetGrayScale(!isTarget && own != 0);
  // Three levels: m_DisableAlphaValue if own holds a reason, 1 if the store has the core's hero,
  // 0.7 if not.
  m_CanvasGroup->SetAlpha(own != 0                              ? m_DisableAlphaValue
                          : Store().IsExistHero(core->idHero()) ? 1
                                                                : 0.7f);
  // Comes last, as it reads the type, target and flags set above.
  UpdateEnchantRate();
}

void CoreListItem::ShowCore() {
  // A core that the tables don't know has no picture, rather than that of the cell's last one.
  ShowFace("");
  // Stands before the branch for unique cores, which returns early, so that they get their stars
  // as well.
  m_EvoStarItem->SetEvo(m_Core->evo);
  if (m_Core->isUniqueCore()) {
    const auto row = Datatable::dtCoreUnique[m_Core->idDtCore];
    if (!row) return;
    m_FaceRawImage->SetPart({0, 0, 1, 1});
    m_FaceRawImage->AsyncLoadTexture(row->Icon);
    SetSprite(m_CoreRankBGImage, SpriteType::Core_Rank_BG_Unique);
    SetSprite(m_CoreRankFrameImage, SpriteType::Core_Rank_Frame_Unique);
    return;
  }
  const auto character = m_Core->dtCharData();
  if (!character) return;
  const auto quality = Util::GetQuality(To<Rarities>(m_Core->dtCoreData()->Rarity));
  for (auto& image : {m_CoreRankBGImage, m_CoreRankFrameImage})
    image->SetSprite(image->object()->Get<QualitySpriteBehaviour>()->GetSprite(quality));
  ShowFace(character->FaceImage);
}

void CoreListItem::ShowFace(const std::string& faceImage) {
  m_FaceRawImage->AsyncLoadTexture("");  // forgets the one of a unique core, even if it's to come
  if (!faceImage.empty())
    Util::SetFaceSprite(*m_FaceRawImage, AssetBundleManager::GetFaceSprite(faceImage));
}

// Hides the rate and shows it again only if every check passes: an enchant material list, no
// reason against the core, a known base that isn't this core itself, and a rule with a rate other
// than 0.
void CoreListItem::UpdateEnchantRate() {
  m_EnchantRateObject->SetActive(false);
  if (m_CoreListType != CoreListType::CoreEnchantMaterial || m_EnableFlage != 0) return;
  const auto base = Store().GetCoreData(m_IdTarget);
  if (!base || base == m_Core) return;
  const auto rule = Datatable::findCoreEnchant(*base, *m_Core);
  if (!rule || rule->SuccessRate == 0) return;
  m_EnchantRateObject->SetActive(true);
  m_EnchantRateText->SetText(Datatable::GetCoreEnchantSuccessRateStr(rule));
}

// ----- other things -----

void CoreListItem::SetData(const Rec<TarnHeroData>& heroData) {
  SetData(heroData->faceImage(), 0, 0, heroData->evo, 0, 0);
  SetCaption(*m_FaceRawImage, heroData->name());
}
void CoreListItem::SetData(Row<Datatable::CoreSelect> coreSelect) {
  SetData(coreSelect->CoreID, coreSelect->Rank, coreSelect->Evo, 0);
}
// An id that the tables don't know is logged and leaves the cell as it was. The captions follow
// the inner SetData because that one empties the frame's; rank 5 takes the text at CORE_RANK_START
// + 5.
void CoreListItem::SetData(int32_t idDTCore, int32_t rank, int32_t evo, int32_t idItem) {
  const auto row = Datatable::dtCore[idDTCore];
  if (!row) return LogWarning("invalid dtCore id : " + std::to_string(idDTCore));
  const auto character = Datatable::dtCharData[row->CharID];
  if (!character) return LogWarning("invalid char id : " + std::to_string(row->CharID));
  SetData(character->FaceImage, 0, rank, evo, 0, idItem);
  SetCaption(*m_FaceRawImage, DatatableExtensions::GetName(row));
  SetCaption(*m_CoreRankFrameImage,
             Datatable::GetUIText(ToInt(UITextEnum::CORE_RANK_START) + rank));
}
// Undoes what a core may have left in a reused cell: record, flags, marks, grey, fade and
// selection. It clears m_Core, and the core overload sets m_IdItem to 0, so a cell never holds
// both.
void CoreListItem::SetData(const std::string& faceImage, int32_t /*enchant*/, int32_t rank,
                           int32_t evo, int32_t /*role*/, int32_t idItem) {
  m_Core = nullptr;
  m_IdItem = idItem;
  m_EnableFlage = 0;
  m_EvoStarItem->SetEvo(evo);
  ShowFace(faceImage);
  SetSprite(m_CoreRankBGImage, SpriteType::Core_Rank_BG_Default, rank);
  SetSprite(m_CoreRankFrameImage, SpriteType::Core_Rank_Frame_Default, rank);
  SetCaption(*m_CoreRankFrameImage, "");
  m_EnchantRateObject->SetActive(false);
  m_LikeIconImage->object()->SetActive(false);
  m_EquipObject->SetActive(false);
  m_DisableImage->object()->SetActive(false);
  SetGrayScale(false);
  m_CanvasGroup->SetAlpha(1);
  Unselect();
}

// ----- looks -----

void CoreListItem::SetSprite(const Ref<QXImage>& image, SpriteType first, int32_t index) {
  // The sprite types of one family follow one another: index 2 takes the second after first, and
  // index 0 takes first itself.
  image->SetSprite(m_CoreSpriteSet->GetSprite(To<SpriteType>(ToInt(first) + index)));
}

// Keeps the type for UpdateUI to draw again. A type other than NotSelect shows the frame, but the
// check mark is just for a base or a material.
void CoreListItem::SetSelectItem(CoreListItemSelectType type) {
  using enum CoreListItemSelectType;
  m_SelectType = type;
  m_SelectImage->object()->SetActive(type != NotSelect);
  m_CheckImage->object()->SetActive(type == BaseSelect || type == MaterialSelect);
  if (type == NotSelect) return;
  const bool isMaterial = type == MaterialSelect;
  QXExtensions::SetGameColor(m_SelectImage, isMaterial ? ColorType::Supporter : ColorType::Elite);
  SetSprite(m_CheckImage,
            isMaterial ? SpriteType::Core_Select_Material : SpriteType::Core_Select_Base);
}
// Changes the stars alone: m_Core keeps its own evo, which the next UpdateUI shows again.
void CoreListItem::SetRank(int32_t rank) { m_EvoStarItem->SetEvo(rank); }
void CoreListItem::SetGrayScale(bool isGrayScale) {
  m_GrayScaleGroup->SetActive(isGrayScale);
  QXExtensions::SetGrayScale(m_FaceRawImage, isGrayScale);
}
// Rank 1 lights the object at index 0. Without a core, or with a rank that has no object, none is
// lit.
void CoreListItem::ShowRnakEffectObject(bool isShow) {
  for (size_t i = 0; i < m_RankEffectObjects.size(); ++i)
    m_RankEffectObjects[i]->SetActive(isShow && m_Core &&
                                      m_Core->rank == static_cast<int32_t>(i) + 1);
}

// ----- use -----

bool CoreListItem::CheckEnableClick() const {
  if (m_EnableFlage == 0) return true;
  Util::CheckNotSelectEnum(m_EnableFlage);
  return false;
}
// Tests a single reason: with flags 5, conditions 1 and 4 give false and 2 gives true.
bool CoreListItem::GetIsEnableCondition(CoreListNotSelectReason condition) const {
  return (m_EnableFlage & ToInt(condition)) == 0;
}
Ref<CoreListItem> CoreListItem::SetOnClickItem(OnItem onClickItem) {
  m_OnClickItem = std::move(onClickItem);
  return this;
}
Ref<CoreListItem> CoreListItem::SetOnLongClickItem(OnItem onLongClickItem) {
  m_OnLongClickItem = std::move(onLongClickItem);
  return this;
}

void CoreListItem::OnClickItem() {
  if (m_OnClickItem) return m_OnClickItem(this);
  // The touch was meant for what this lies in.
  if (Input::HandlerOf(TouchKind::Click, object()->parent())) return;
  // A tap explains items, and cores that the store finds by id; a long press has no such check.
  if (m_IdItem == 0 && !(m_Core && Store().GetCoreData(m_Core->idCore))) return;
  ShowTooltip();
}
void CoreListItem::OnLongClickDownItem() {
  if (m_OnLongClickItem) return m_OnLongClickItem(this);
  // Items stay silent while the tutorial plays; cores don't.
  if (m_IdItem != 0 && LobbyHooks::isTutorialPlaying()) return;
  ShowTooltip();
}
void CoreListItem::OnLongClickUpItem() {
  if (auto tooltips = TooltipManager::Inst()) tooltips->HideAllToolTip();
}
void CoreListItem::ShowTooltip() const {
  const auto tooltips = TooltipManager::Inst();
  if (!tooltips) return;
  if (m_IdItem != 0)
    tooltips->ShowTooltip(TooltipType::Item, object(), m_IdItem);
  else if (m_Core)
    tooltips->ShowTooltip(TooltipType::Core, object(), m_Core);
}

}  // namespace Tarn
