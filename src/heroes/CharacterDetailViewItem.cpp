/*
 * Joins a raw image to the shared camera that films a character. Showing an id empties the view
 * and asks the camera for the character; OnShown receives it and makes the view visible. Until
 * then m_CharacterObject is empty, so dragging does nothing and a win animation is only noted for
 * later.
 */
#include "heroes/CharacterDetailViewItem.h"

#include "engine/SceneData.h"
#include "heroes/RenderTextureCamera.h"

namespace Tarn {

SCENE_DATA(CharacterDetailViewItem, FIELDS(m_image), ON(m_image, self))

static Ref<RenderTextureCamera> Film() { return RenderTextureCamera::instance(); }

void CharacterDetailViewItem::Show() {
  object()->SetActive(true);
  if (Film()) m_image->SetTexture(Film()->PlayCamera());
}

void CharacterDetailViewItem::Show(int32_t idCharData, bool isShowDialog) {
  // If the camera already has this character, nothing changes here, not even a hidden view; Show()
  // without an id makes it visible.
  if (!Film() || Film()->idCharData() == idCharData) return;
  Reset();
  // Clears the texture, so it has to run before the camera's texture is set.
  Hide();
  m_image->SetTexture(Film()->PlayCamera());
  Film()->ShowCharacter(idCharData, isShowDialog, {this, &CharacterDetailViewItem::OnShown});
}
void CharacterDetailViewItem::OnShown(Ref<SceneObject> character) {
  if (!character) return;
  m_CharacterObject = character;
  object()->SetActive(true);
  // The exchange also clears the wish, so it is played once.
  if (std::exchange(m_isReserveWinAnimation, false)) Film()->PlayCharacterWinAnimation();
}

void CharacterDetailViewItem::Reset() {
  m_CharacterObject = {};
  m_isReserveWinAnimation = false;
}
void CharacterDetailViewItem::Hide() {
  m_image->SetTexture({});
  object()->SetActive(false);
}
void CharacterDetailViewItem::HideAndRelease() {
  Reset();
  if (Film()) {
    Film()->ReleaseCharacterAsset();
    Film()->StopCamera();
  }
  Hide();
}

void CharacterDetailViewItem::PlayWinAnimation() {
  if (m_CharacterObject)
    Film()->PlayCharacterWinAnimation();
  else
    m_isReserveWinAnimation = true;
}

// ----- turning -----

void CharacterDetailViewItem::OnBeginDrag(TouchEvent& data) {
  if (m_CharacterObject) m_LastDragPosition = data.position;
}
void CharacterDetailViewItem::OnDrag(TouchEvent& data) {
  if (!m_CharacterObject || !data.hit || !data.hit->IsChildOf(object())) return;
  Vector3 angles = m_CharacterObject->localAngles();
  // Moving from x 100 to 130 lowers the angle by 30. The position is stored after each step, so
  // only the new movement counts.
  angles.y += m_LastDragPosition.x - data.position.x;  // a degree for each pixel
  m_CharacterObject->SetLocalAngles(angles);
  m_LastDragPosition = data.position;
}

}  // namespace Tarn
