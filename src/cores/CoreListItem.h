#pragma once
#include <string>
#include <vector>

#include "data/types/CoreTypes.h"
#include "framework/Record.h"
#include "records/Rows.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

namespace Datatable {
struct CoreSelect;
}
class EvoStarItem;
class QXButton;
struct TarnCoreData;
struct TarnHeroData;

// The picture of a core: a cell of core lists, and on its own in slots, popups and rewards. A list
// for some purpose greys the cores that can't serve it.
class CoreListItem : public QXScrollRectItem {
  SCENE_CLASS(CoreListItem, QXScrollRectItem)
 public:
  using OnItem = Action<Ref<CoreListItem>>;

  const Rec<TarnCoreData>& Core() const { return m_Core; }  // none: a hero, an item or nothing
  Ref<QXImage> BackgroundImage() const { return m_CoreRankBGImage; }
  Ref<QXImage> FrameImage() const { return m_CoreRankFrameImage; }
  Ref<QXButton> thisButton() const { return m_ThisButton; }

  // ----- a core of the account or of another player; none is an empty cell -----
  // The target is the base core or hero that the others are for.
  void SetData(const Rec<TarnCoreData>& core, CoreListType type, int32_t idTarget = 0,
               bool isInitSelect = true);
  void UpdateUI() { UpdateUI(m_CoreListType, m_IdTarget); }
  void UpdateUI(CoreListType type, int32_t idTarget) { SetData(m_Core, type, idTarget, false); }

  // ----- anything else that looks like one -----
  void SetData(const Rec<TarnHeroData>& heroData);
  void SetData(Row<Datatable::CoreSelect> coreSelect);
  void SetData(int32_t idDTCore, int32_t rank, int32_t evo, int32_t idItem);
  // Neither the enchantment nor the role is shown.
  void SetData(const std::string& faceImage, int32_t enchant, int32_t rank, int32_t evo,
               int32_t role, int32_t idItem);

  // ----- looks -----
  void SetSelectItem(CoreListItemSelectType type);
  void Unselect() { SetSelectItem(CoreListItemSelectType::NotSelect); }
  void SetRank(int32_t rank);  // as stars
  void SetGrayScale(bool isGrayScale);
  void ShowRnakEffectObject(bool isShow);
  void ShowBonusEffectObject(bool isShow) { m_BonusEffectObject->SetActive(isShow); }

  // ----- use -----
  // A core that can't be selected says why.
  bool CheckEnableClick() const;
  bool GetIsEnableCondition(CoreListNotSelectReason condition) const;
  // In place of the tooltip.
  Ref<CoreListItem> SetOnClickItem(OnItem onClickItem);
  Ref<CoreListItem> SetOnLongClickItem(OnItem onLongClickItem);
  void OnClickItem();
  void OnLongClickDownItem();
  void OnLongClickUpItem();

 private:
  void ShowCore();                              // its face, ground, frame and stars
  void ShowFace(const std::string& faceImage);  // none for an empty name
  void SetSprite(const Ref<QXImage>& image, SpriteType first, int32_t index = 0);
  void UpdateEnchantRate();
  void ShowTooltip() const;

  Ref<QXImage> m_LikeIconImage, m_CoreRankFrameImage, m_CoreRankBGImage, m_SelectImage,
      m_CheckImage;
  Ref<SceneObject> m_EquipObject;  // in a list for some purpose: a hero wears it
  Ref<QXRawImage> m_FaceRawImage;
  Ref<QXImage> m_DisableImage;
  Ref<SceneObject> m_EnchantRateObject;
  Ref<QXText> m_EnchantRateText;
  Shared<SpriteSet> m_CoreSpriteSet;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Ref<CanvasGroup> m_CanvasGroup;
  Ref<QXButton> m_ThisButton;
  float m_DisableAlphaValue = 0.4f;
  std::vector<Ref<SceneObject>> m_RankEffectObjects;  // by rank, less 1
  Ref<SceneObject> m_BonusEffectObject;
  Ref<EvoStarItem> m_EvoStarItem;

  Rec<TarnCoreData> m_Core;
  OnItem m_OnClickItem, m_OnLongClickItem;
  int32_t m_EnableFlage = 0;  // CoreListNotSelectReason
  int32_t m_IdItem = 0;
  CoreListType m_CoreListType = CoreListType::Normal;
  int32_t m_IdTarget = 0;
  CoreListItemSelectType m_SelectType = CoreListItemSelectType::NotSelect;
};

}  // namespace Tarn
