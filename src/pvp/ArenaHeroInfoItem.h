#pragma once
#include "framework/Record.h"
#include "heroes/EvoStarItem.h"
#include "pvp/GameFormEditCharListItem.h"

namespace Tarn {

// A hero of either side before a real-time battle.
class ArenaHeroInfoItem : public Component {
  SCENE_CLASS(ArenaHeroInfoItem, Component)
 public:
  void SetData(const Rec<TarnHeroData>& hero);  // none: the place is empty

 private:
  Ref<SceneObject> m_EmptyObject, m_NotEmptyObject;
  Ref<QXText> m_NameText, m_LevelText;
  Ref<QXImage> m_RoleImage, m_FaceImage;
  Shared<SpriteSet> m_RoleIconSpriteSet;
  Ref<EvoStarItem> m_EvoStarItem;  // optional
};

// One of those who wait for their turn.
class ArenaSupportItem : public Component {
  SCENE_CLASS(ArenaSupportItem, Component)
 public:
  void SetData(const Rec<TarnHeroData>& hero);

 private:
  Template<GameFormEditCharListItem> m_GameFormEditCharListItemPrefab;
  Ref<SceneObject> m_EmptyObject;
  Ref<GameFormEditCharListItem> m_GameFormEditCharListItem;
};

}  // namespace Tarn
