/*
 * Fills one side of a battle log entry with name, grade badge, background and hero slots, taking
 * the user or the enemy half of the same log according to isAttackSide. The earlier hero items are
 * released before new ones are added, so the same object can be filled again for another log.
 */
#include "pvp/PvpHeroList.h"

#include <algorithm>

#include "engine/SceneData.h"
#include "records/PvpLog.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PvpHeroList,
           FIELDS(m_ImageBG, m_MyDataMark, m_PvpGradeItem, m_TextNickname, m_HeroParent,
                  m_HeroItemPrefab, m_SpriteSetHeroSkillListBG),
           LABEL(m_MyDataMark, DUEL_MYINFO))

void PvpHeroList::UpdateData(bool isAttackSide, const Rec<PvpUserLog>& userLog, bool isMyData,
                             bool isWin) {
  constexpr size_t kSlots = 5;
  Clear();
  m_TextNickname->SetText(isAttackSide ? userLog->GetUserNickname() : userLog->GetEnemyNickname());
  m_TextNickname->SetColorType(isMyData ? ColorType::New : ColorType::Rank1);
  // Rank -1 keeps the crown off the badge.
  m_PvpGradeItem->SetData(isAttackSide ? userLog->userGrade : userLog->enemyGrade, -1);
  m_MyDataMark->SetActive(isMyData);
  m_ImageBG->SetSprite(m_SpriteSetHeroSkillListBG->GetSprite(
      isWin ? SpriteType::Hero_SkillListItem_BG_0 : SpriteType::Hero_SkillListItem_BG_1));

  const auto& heroes = isAttackSide ? userLog->userHero : userLog->enemyHero;
  // At least five slots are laid out: 3 heroes fill slots 0 to 2 and leave 3 and 4 empty, while 6
  // heroes get 6 slots.
  const size_t count = std::max(heroes.size(), kSlots);
  GameFormEditCharListItem::Add(m_ItemList, m_HeroItemPrefab, m_HeroParent,
                                static_cast<int32_t>(count), true, 0, {});
  size_t slot = 0;
  for (const auto& [idHero, hero] : heroes) m_ItemList.at(slot++)->SetPvpHero(idHero, *hero);
  for (; slot < count; ++slot) m_ItemList.at(slot)->SetEmpty();
}

}  // namespace Tarn
