/*
 * Declares four small widgets that pass states and strings on to the scene parts they refer to,
 * without keeping a checked, disabled or badge state that could be asked for.
 */
#pragma once
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

class UICheckBox : public Component {
  SCENE_CLASS(UICheckBox, Component)
 public:
  void SetCheckBoxOn(bool value);
  // Doesn't lock the box: a later SetCheckBoxOn puts the colour and mark of its state back.
  void SetDisable();

 private:
  void SetBoxColor(ColorType type);
  Ref<SceneObject> m_IconCheck;
  Ref<Image> m_ImageBox;
  // The default for off is the colour SetDisable uses, so unless scene data changes it, an
  // unticked box looks like a disabled one.
  ColorType m_ColorBoxOn = ColorType::Rank2, m_ColorBoxOff = ColorType::Disable;
};

// A centred text with an image in front of it.
class AttachImageFromText : public Component {
  SCENE_CLASS(AttachImageFromText, Component)
 public:
  const std::string& text() { return label()->text(); }
  void SetText(const std::string& value);
  Color color() { return label()->color(); }
  void SetColor(Color c) { label()->SetColor(c); }

 private:
  Ref<Text> label();
  Ref<Image> m_Img;
  // Empty until label() first looks it up on the own object, then kept.
  Ref<Text> m_Text;
};

// Two texts, one on top of the other, that say the same.
class OffsetTextBehaviour : public Component {
  SCENE_CLASS(OffsetTextBehaviour, Component)
 public:
  Ref<QXText> ValueText() const { return valueText; }
  void SetText(const std::string& value);

 private:
  Ref<QXText> valueText;
};

class NotificationBadgeBehaviour : public Component {
  SCENE_CLASS(NotificationBadgeBehaviour, Component)
 public:
  Ref<QXImage> NotificationBadgeImage() const { return notificationBadgeImage; }
  void ActivateBadge(bool active) { notificationBadgeImage->object()->SetActive(active); }

 private:
  Ref<QXImage> notificationBadgeImage;
};

}  // namespace Tarn
