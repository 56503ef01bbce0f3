/*
 * Shows the pictures of a story over the game and tells the script when to go on. Background, main
 * picture and small picture are switched and hidden separately, but share one text and one close
 * button. With a text, the script goes on when the close button is pressed; without one, when the
 * fade has ended. Hiding can take as long as a fade, and a counter raised whenever something is
 * shown keeps a late end from closing what came after.
 */
#include "quests/UITutorialEventNarrationItem.h"

#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "ui/InputBlocker.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The pictures and the close button start switched off: isEmpty takes a picture that is off for
// one that isn't shown.
SCENE_DATA(UITutorialEventNarrationItem,
           FIELDS(m_BGImage, m_MainImage, m_PopupImage, m_ContentText, m_CloseButton,
                  ANIMATION_TIME),
           OFF(m_BGImage, m_MainImage, m_PopupImage), SET(m_BGImage.touch, true),
           HANDLERS(OnClickCloseButton), ON(m_CloseButton, OnClickCloseButton),
           OFF(OnClickCloseButton), SET(OnClickCloseButton.QXImage.touch, true),
           LABEL(OnClickCloseButton, COMMON_CLOSE))

void UITutorialEventNarrationItem::Open() {
  // A hide that is still fading compares this number with the one it started with.
  ++m_ShowCount;
  object()->SetActive(true);
}

void UITutorialEventNarrationItem::SetText(const std::string& text) {
  m_ContentText->SetText(text);
  // Text and button come and go together, as the button is the way on from a text.
  m_CloseButton->object()->SetActive(true);
}
void UITutorialEventNarrationItem::HideText() {
  m_ContentText->SetText("");
  m_CloseButton->object()->SetActive(false);
}

// In real time: the battle behind may stand still.
void UITutorialEventNarrationItem::Fade(const Ref<Graphic>& image, bool isShow, bool isAnimation,
                                        Action<> complete) {
  // Two fades at once would pull the alpha of the same image in different directions.
  KillTweens(image, true);
  // The action runs before this returns, so callers have to switch the image on first. It may be
  // empty, as when a text waits for its button.
  if (!isAnimation) {
    QXExtensions::SetAlpha(image, isShow ? 1 : 0);
    return complete();
  }
  QXExtensions::SetAlpha(image, isShow ? 0 : 1);
  InputBlocker::SetBlock(this);
  AlphaTo(image, isShow ? 1 : 0, ANIMATION_TIME)
      .IgnoreTimeScale()
      .OnComplete(Bound(this, [this, complete] {
        // Runs while touches are still blocked, so that none gets between the end of the fade and
        // what the action shows.
        Guard("narration", [&] { complete(); });
        InputBlocker::ResetBlock(this);
      }));
}

// ----- background -----

void UITutorialEventNarrationItem::Show(const Args& values) {
  // A running fade has to be over before the lines below, since the end of a hide switches this
  // image off.
  KillTweens(m_BGImage, true);
  Open();
  m_BGImage->object()->SetActive(true);
  if (values.empty()) return;
  // The flag comes last in both forms: {true} fades in and then goes on, {"Hello!", true} fades in
  // and waits for the close button.
  const bool isFade = values.back().As<bool>();
  if (values.size() == 1)
    return Fade(m_BGImage, true, isFade, {this, &UITutorialEventNarrationItem::CallNextAction});
  SetText(values[0].As<std::string>());
  Fade(m_BGImage, true, isFade, {});
}

void UITutorialEventNarrationItem::Hide(const Args& values) {
  if (values.empty()) return;
  // What is shown meanwhile stays.
  Fade(m_BGImage, false, values[0].As<bool>(), Bound(this, [this, count = m_ShowCount] {
         m_BGImage->object()->SetActive(false);
         // If a hide starts at count 1 and a new picture raises it to 2 during the fade, the item
         // stays open, unless no picture is left on. With the count unchanged everything is
         // closed, the other pictures included.
         if (count == m_ShowCount || isEmpty()) HideItem();
       }));
}
bool UITutorialEventNarrationItem::isEmpty() const {
  return !m_BGImage->object()->active() && !m_MainImage->object()->active() &&
         !m_PopupImage->object()->active();
}
void UITutorialEventNarrationItem::HideItem() {
  Super::HideItem();
  for (const Ref<Graphic>& image :
       {Ref<Graphic>(m_MainImage), Ref<Graphic>(m_BGImage), Ref<Graphic>(m_PopupImage)})
    image->object()->SetActive(false);
  HideText();
  // Forgotten paths make the next show load its picture again, even the same one.
  m_MainImgPath.clear();
  m_PopupImgPath.clear();
}

// ----- pictures -----

void UITutorialEventNarrationItem::Load(const Ref<QXRawImage>& image, std::string& present,
                                        const std::string& path) {
  // A picture that is already there, or on its way, isn't loaded twice.
  if (!present.empty() && present == path) return;
  present = path;
  image->AsyncLoadTexture(path);
}
void UITutorialEventNarrationItem::LoadMainImage(const std::string& imgPath, bool isShowAnimation,
                                                 Action<> complete) {
  KillTweens(m_MainImage, true);
  Open();
  m_MainImage->object()->SetActive(true);
  Load(m_MainImage, m_MainImgPath, imgPath);
  Fade(m_MainImage, true, isShowAnimation, std::move(complete));
}
void UITutorialEventNarrationItem::ShowMainImage(const std::string& imgPath,
                                                 const std::string& contentString,
                                                 bool isShowAnimation) {
  LoadMainImage(imgPath, isShowAnimation, {});
  SetText(contentString);
}
void UITutorialEventNarrationItem::ShowMainImage(const std::string& imgPath, bool isShowAnimation) {
  LoadMainImage(imgPath, isShowAnimation, {this, &UITutorialEventNarrationItem::CallNextAction});
}

void UITutorialEventNarrationItem::HideMainImage(bool isShowAnimation) {
  Fade(m_MainImage, false, isShowAnimation,
       Bound(this, [this] { m_MainImage->object()->SetActive(false); }));
  if (!m_BGImage->object()->active()) Hide({true});  // nothing is left
  // Doesn't wait for the fade. What the next action shows raises the count, so the Hide that was
  // started above spares it.
  CallNextAction();
}

void UITutorialEventNarrationItem::ShowPopupImage(const std::string& imagePath,
                                                  const std::string& text) {
  Open();
  m_PopupImage->object()->SetActive(true);
  Load(m_PopupImage, m_PopupImgPath, imagePath);
  SetText(text);
}
void UITutorialEventNarrationItem::HidePopupImage() {
  m_PopupImgPath.clear();
  m_PopupImage->object()->SetActive(false);
  // The text alone doesn't keep the item open; another picture does.
  if (isEmpty()) HideItem();
  CallNextAction();
}

void UITutorialEventNarrationItem::OnClickCloseButton() {
  // Has to come before the next action, which may set the next text at once; the other way round
  // that text would be wiped.
  HideText();
  CallNextAction();
}

}  // namespace Tarn
