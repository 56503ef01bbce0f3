/*
 * Shows an NPC's figure with name, title and friendship, and slides it into place. SetData fills
 * in the figure and the texts, while the moving methods act only on the holder around the figure.
 * Each of them first stops the tween still running there, so the latest call decides where the
 * figure ends up.
 */
#include "explore/NPCCharacterInfoLinker.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "heroes/CharacterDetailViewItem.h"
#include "records/TarnNPCData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(NPCCharacterInfoLinker, FIELDS(m_CharacterHolder, m_TextObject),
           IN(m_CharacterHolder, m_CharacterDetailViewItem),
           IN(m_TextObject, m_NameText, m_DescText, m_LikeText), HEADING(m_LikeText, "Friendship"))

static constexpr float kBelow = -500, kAside = 500, kSeconds = 0.5f;

Ref<NPCCharacterInfoLinker> NPCCharacterInfoLinker::SetData(Row<Datatable::NPCData> npcData) {
  // An unknown NPC leaves the figure and texts as they were.
  if (!npcData) return this;
  m_CharacterDetailViewItem->Show(npcData->CharID, false);
  m_TextObject->SetActive(true);
  m_NameText->SetText(npcData->Name());
  m_DescText->SetText(npcData->Title());
  // The friendship text is optional. An NPC without a record in the account gets an empty text and
  // not a 0.
  if (m_LikeText) {
    const auto npc = AccountDataStore::instance()->npc.Get(npcData->ID);
    m_LikeText->SetText(npc ? std::to_string(npc->like) : "");
  }
  return this;
}
Ref<NPCCharacterInfoLinker> NPCCharacterInfoLinker::Hide() {
  m_CharacterDetailViewItem->HideAndRelease();
  return this;
}

void NPCCharacterInfoLinker::InstantlyMoveUp() {
  KillTweens(m_CharacterHolder);
  m_CharacterHolder->SetLocalPosition(Vector3(0));
}
Tween NPCCharacterInfoLinker::ShowMoveUp(bool isFirstMove) {
  KillTweens(m_CharacterHolder);
  // Only the first move starts from 500 below; a later one goes on from wherever the holder is,
  // without a jump.
  if (isFirstMove) {
    const Vector3 view = m_CharacterDetailViewItem->object()->localPosition();
    m_CharacterHolder->SetLocalPosition({view.x, kBelow, view.z});
  }
  return LocalMoveTo(m_CharacterHolder, {0, 0}, kSeconds);
}
Tween NPCCharacterInfoLinker::ShowSide(NPCCharacterSideType type) {
  KillTweens(m_CharacterHolder);
  // At the sides the figure stands without its texts.
  m_TextObject->SetActive(type == NPCCharacterSideType::Center);
  const float x = type == NPCCharacterSideType::Left    ? -kAside
                  : type == NPCCharacterSideType::Right ? kAside
                                                        : 0;
  return LocalMoveTo(m_CharacterHolder, Goal::X(x), kSeconds);
}

}  // namespace Tarn
