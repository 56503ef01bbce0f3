#pragma once
#include "data/Table.h"
#include "data/character/CharacterTables.h"
#include "engine/Tween.h"
#include "explore/ExploreTypes.h"
#include "ui/QXText.h"

namespace Tarn {

class CharacterDetailViewItem;

// An NPC: the character, its name and how much it likes the player. It steps aside for lists.
class NPCCharacterInfoLinker : public Component {
  SCENE_CLASS(NPCCharacterInfoLinker, Component)
 public:
  Ref<NPCCharacterInfoLinker> SetData(Row<Datatable::NPCData> npcData);
  Ref<NPCCharacterInfoLinker> Hide();
  void InstantlyMoveUp();
  Tween ShowMoveUp(bool isFirstMove);
  Tween ShowSide(NPCCharacterSideType type);

 private:
  Ref<SceneObject> m_CharacterHolder;
  Ref<CharacterDetailViewItem> m_CharacterDetailViewItem;
  Ref<SceneObject> m_TextObject;
  Ref<QXText> m_NameText, m_DescText, m_LikeText;
};

}  // namespace Tarn
