/*
 * Keeps the hero items of one battle side in a single list, which UpdateData releases and refills
 * and Clear releases, so that the view can be reused.
 */
#pragma once
#include "framework/Record.h"
#include "pvp/GameFormEditCharListItem.h"
#include "pvp/PvpGradeItem.h"

namespace Tarn {

// Declared only, as the header just passes a Rec of it; the source file includes the full record.
struct PvpUserLog;

// One side of a past battle: the player and the heroes.
class PvpHeroList : public Component {
  SCENE_CLASS(PvpHeroList, Component)
 public:
  void UpdateData(bool isAttackSide, const Rec<PvpUserLog>& userLog, bool isMyData, bool isWin);
  void Clear() { GameFormEditCharListItem::Release(m_ItemList); }

 private:
  Template<GameFormEditCharListItem> m_HeroItemPrefab;
  Ref<SceneObject> m_HeroParent, m_MyDataMark;
  Ref<QXImage> m_ImageBG;
  Shared<SpriteSet> m_SpriteSetHeroSkillListBG;
  Ref<QXText> m_TextNickname;
  Ref<PvpGradeItem> m_PvpGradeItem;
  GameFormEditCharListItem::Slots m_ItemList;
};

}  // namespace Tarn
