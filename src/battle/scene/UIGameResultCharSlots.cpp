/*
 * Fills the hero slots of a battle's result: one counts up gained experience and levels, the other
 * shows a face with a kill count.
 */
#include "battle/scene/UIGameResultCharSlots.h"

#include "battle/scene/GameStatData.h"
#include "data/character/CharacterLookup.h"
#include "data/character/GrowthLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "heroes/HeroListItem.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

SCENE_DATA(UIGameResultCharExpSlot, FIELDS(m_HeroListPrefabGenerator, m_ExpNumberText),
           KIND(m_HeroListPrefabGenerator.m_Prefab, HeroListItem),
           SET(self.rect, "topleft 200x320"))
SCENE_DATA(UIGameResultCharKillSlot, FIELDS(m_FaceImage, m_KillCountText),
           SET(self.rect, "topleft 120x160"))

void UIGameResultCharExpSlot::SetInfo(const Rec<TarnHeroData>& heroData, const GameStatData& data,
                                      float duration) {
  // The level is the last one if the table allows no step beyond it.
  const bool isLvMax = !Datatable::IsPossibleLevelUp(CHARACTER_TYPE::HERO, data.nextLv + 1);
  // The target rate counts whole levels plus a part. From level 10 to 12 with a next rate of 0.3
  // it is 2.3; if 12 is the last level, one less is added to the next rate.
  const int32_t levels = data.nextLv - data.curLv;
  // The last level has no bar to fill: it ends full.
  const auto gained = static_cast<float>(levels - (isLvMax && levels > 0 ? 1 : 0));
  auto cell = m_HeroListPrefabGenerator->Get<HeroListItem>();
  cell->SetHeroData(heroData);
  // The cell starts with the hero's data, and setLevelAction then changes its level as the
  // animation reports it.
  m_ExpNumberText->ChangeNumberAnimation(
      {.isLvMax = isLvMax,
       .lv = data.curLv,
       .to = data.nextExp - data.curExp,
       .fromRate = data.curExpRate,
       .toRate = data.nextExpRate + gained,
       .duration = duration,
       .stringFormat = "+ {0:N0}",
       .levelUpTextParent = object(),
       .setLevelAction = Bound(cell, [cell](int32_t level) { cell->SetLevel(level); })});
}

void UIGameResultCharKillSlot::SetHeroData(int32_t idHero, int32_t killCount) {
  m_FaceImage->SetSprite(AssetBundleManager::GetFaceSprite(Datatable::GetHeroFaceImage(idHero)));
  // The hero's name is attached to the face as its caption.
  SetCaption(*m_FaceImage, Datatable::GetHeroName(idHero));
  m_KillCountText->SetText(ZU::Util::StringFormat("x {0}", killCount));
}

}  // namespace Tarn
