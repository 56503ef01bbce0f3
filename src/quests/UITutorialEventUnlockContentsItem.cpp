/*
 * Shows a title, a text and a picture until the close button is pressed, then hides itself and
 * lets the script go on.
 */
#include "quests/UITutorialEventUnlockContentsItem.h"

#include "engine/SceneData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UITutorialEventUnlockContentsItem,
           FIELDS(m_subTitleText, m_contentsText, m_contentsImage), HANDLERS(OnClickCloseButton),
           SET(OnClickCloseButton.QXImage.touch, true), LABEL(OnClickCloseButton, COMMON_CLOSE))

void UITutorialEventUnlockContentsItem::Show(const Args& values) {
  m_subTitleText->SetText(values.at(0).As<std::string>());
  m_contentsText->SetText(values.at(1).As<std::string>());
  m_contentsImage->AsyncLoadTexture(
      values.at(2).As<std::string>(), Bound(this, [this](Ref<Texture> texture) {
        // Gives the image the picture's own size, known once it has loaded; without a texture the
        // size stays.
        if (texture) m_contentsImage->object()->SetSizeDelta({texture->width, texture->height});
      }));
  object()->SetActive(true);
}
void UITutorialEventUnlockContentsItem::Hide(const Args&) {
  HideItem();
  CallNextAction();
}

}  // namespace Tarn
