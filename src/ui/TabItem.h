#pragma once
#include "data/types/ColorType.h"
#include "data/types/WidgetTypes.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/UIBaseLvUnlockContentsLinker.h"

namespace Tarn {

// One tab of a TabButtonGroup. It is a list row, too, for tabs that stand in a list. All parts but
// the button are optional. With a UIBaseLvUnlockContentsLinker it looks locked until that opens.
class TabItem : public QXScrollRectItem {
  SCENE_CLASS(TabItem, QXScrollRectItem)
 public:
  // For tabs that are added at run time. ColorType::None leaves the title's own colour.
  void SetData(Action<int32_t> onTouchCB, int32_t index, ColorType normalColorType,
               ColorType selectColorType, ColorType disableColorType);
  int32_t Index() const { return m_Index; }
  void SetState(TabButtonState state, const Ref<Sprite>& sprite);

  void OnCreated() override;

 protected:
  void OnClickThisButton();

  Ref<QXText> m_TitleText;
  Ref<QXImage> m_SelectImage;
  Ref<QXButton> m_ThisButton;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Ref<SceneObject> m_NormalObject, m_SelectObject;

 private:
  void SetTitleColor(ColorType type);

  int32_t m_Index = 0;
  Action<int32_t> m_OnTouchCB;
  ColorType m_NormalColorType = ColorType::None, m_SelectColorType = ColorType::None,
            m_DisableColorType = ColorType::None;
  Color m_OrgTextColor{1};
  Ref<UIBaseLvUnlockContentsLinker> m_BaseLvUnlockContentsLinker;
};

}  // namespace Tarn
