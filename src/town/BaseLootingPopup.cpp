/*
 * Shows the player that a raid is going on, in two popups. BaseLootingPopup plays an animation
 * whose event unlocks the touch; the touch then loads the lobby if the player is in the town, and
 * hides the popup. BaseLootingNPCPopup fills in a teller's name and figure and may be closed at
 * once.
 */
#include "town/BaseLootingPopup.h"

#include "data/character/CharacterLookup.h"
#include "engine/SceneData.h"
#include "shell/BaseOperatorUnit.h"
#include "ui/QXEffectItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The name before the @ must stay the one OnAnimationEvent compares with; otherwise the animation
// would not unlock the popup.
SCENE_DATA(BaseLootingPopup, FIELDS(m_AnimationItem), HANDLERS(OnClickBackScreen),
           SET(m_AnimationItem.m_Animator.clips, {{"Looting", 0.5, "Enable_Touch@0.3"}}),
           LABEL(self, BASE_RAID_ING_ALERT_MESSAGE), LABEL(OnClickBackScreen, COMMON_TOUCHSCREEN))
SCENE_DATA(BaseLootingNPCPopup, FIELDS(m_CharacterImage, m_NameText), HANDLERS(OnClickBackScreen),
           LABEL(self, BASE_RAID_ING_ALERT_NPC_MESSAGE),
           LABEL(OnClickBackScreen, COMMON_TOUCHSCREEN))

void BaseLootingPopup::OnCreated() {
  Super::OnCreated();
  m_AnimationItem->SetOnAnimationEventAction({this, &BaseLootingPopup::OnAnimationEvent});
}
void BaseLootingPopup::Show(const Args& values) {
  Super::Show(values);
  // Locks the popup again, since the flag still stands from the last showing.
  isEnableTouch = false;
  m_AnimationItem->Play();  // another refusal may show it again
  CompleteShowAnimation();
}
void BaseLootingPopup::OnAnimationEvent(const std::string& eventName) {
  if (eventName == "Enable_Touch") EnableTouch();
}
void BaseLootingPopup::OnClickBackScreen() {
  if (!isEnableTouch) return;
  const auto app = BaseOperatorUnit::instance();
  if (app && app->sceneType() == PlaySceneType::Base)
    app->LoadLevel_Async(PlaySceneType::Lobby, false);
  HideNoArgument();
}

constexpr int32_t kTeller = 901;

void BaseLootingNPCPopup::Show(const Args& values) {
  Super::Show(values);
  SetNPCCharacter(kTeller);
  CompleteShowAnimation();
}
void BaseLootingNPCPopup::SetNPCCharacter(int32_t idNPC) {
  SetCharacter(Datatable::GetNPCName(idNPC), Datatable::GetNPCFaceImage(idNPC));
}
// The whole figure lies where the faces do, under another name.
void BaseLootingNPCPopup::SetCharacter(const std::string& name, std::string faceImage) {
  constexpr std::string_view kFace = "face", kBody = "character/body";
  // Replaces every occurrence, in folder and file name alike: "ui/face/face_7" becomes
  // "ui/character/body/character/body_7". The search goes on behind the inserted text.
  for (size_t at = 0; (at = faceImage.find(kFace, at)) != faceImage.npos; at += kBody.size())
    faceImage.replace(at, kFace.size(), kBody);
  m_NameText->SetText(name);
  m_CharacterImage->AsyncLoadTexture(faceImage + ".png");
}

}  // namespace Tarn
