/*
 * Locks a button according to whether a content is open for the player. OnFirstFrame gathers the
 * parts and registers for changes of the player's level; each change runs UpdateControls, which
 * reads the state again and sets the looks.
 */
#include "ui/UIBaseLvUnlockContentsLinker.h"

#include "account/AccountHooks.h"
#include "data/UnlockContents.h"
#include "engine/SceneData.h"
#include "ui/LockedContents.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(UIBaseLvUnlockContentsLinker, FIELDS(m_UnlockType, m_Btn, m_Objs, m_LockObject),
           ON(m_Btn, self), SET(m_Objs, 0))

void Lock(SceneFields& s, const std::string& place, UNLOCK_CONTENTS contents) {
  // The component has to be there before its field can be set by path.
  s.Classes(SceneOp::With, place.c_str(), {&SceneClassOf<UIBaseLvUnlockContentsLinker>});
  s.Set((place + ".UIBaseLvUnlockContentsLinker.m_UnlockType").c_str(), contents);
}

void UIBaseLvUnlockContentsLinker::OnCreated() {
  // Known before the first frame, as TabItem::SetState reads it.
  isUnlock = Datatable::IsUnlockContents(m_UnlockType);
}
void UIBaseLvUnlockContentsLinker::OnFirstFrame() {
  m_CanvasGroup = object()->GetOrAdd<CanvasGroup>();
  m_Text = object()->GetInChildren<QXText>(true);
  if (m_Text) m_TextColor = m_Text->color();
  // The check stays on after the unlock and then simply returns true.
  if (!isUnlock)
    m_Btn->isCheckRunEnableFunc.Add({this, &UIBaseLvUnlockContentsLinker::OnCheckButtonRunEnable});
  PlayerDataStore::RegistCallback(PlayerDataFieldType::PlayerLv, this);
}
void UIBaseLvUnlockContentsLinker::OnDestroyed() {
  // The store was given this pointer, which is about to become invalid.
  PlayerDataStore::UnregistCallback(PlayerDataFieldType::PlayerLv, this);
}

void UIBaseLvUnlockContentsLinker::UpdateControls() {
  isUnlock = Datatable::IsUnlockContents(m_UnlockType);
  if (auto image = m_Btn->image()) QXExtensions::SetGrayScale(image, !isUnlock);
  for (auto& o : m_Objs) o->SetActive(isUnlock);
  m_LockObject->SetActive(!isUnlock);
  if (m_Text) {
    // Back to its own colour first, so that an unlock removes the disabled one.
    m_Text->SetColor(m_TextColor);
    if (!isUnlock) QXExtensions::SetGameColor(m_Text, ColorType::Disable);
  }
  m_CanvasGroup->SetAlpha(isUnlock ? 1 : 0.5f);
}

bool UIBaseLvUnlockContentsLinker::OnCheckButtonRunEnable() {
  // Without a level text the touch is refused silently.
  if (!isUnlock)
    if (auto level = Datatable::GetUnlockContentsLevelString(m_UnlockType))
      AccountHooks::ShowMessage(*level);
  return isUnlock;
}

}  // namespace Tarn
