#pragma once
#include "framework/Record.h"
#include "heroes/CharListItem.h"
#include "heroes/EvoStarItem.h"
#include "records/Rows.h"
#include "ui/QXGrayScaleGroup.h"

namespace Tarn {

// A card for a hero of a team, a battle or a reward: filled from a record or from plain values,
// with marks that say whether the hero can be used in a formation.
class GameCharListItem : public CharListItem {
  SCENE_CLASS(GameCharListItem, CharListItem)
 public:
  int32_t HeroId = 0;      // 0: an empty card
  Rec<TarnHeroData> Hero;  // the last record that it was filled from

  // Those that return the card can be chained.
  Ref<GameCharListItem> SetHeroData(const Rec<TarnHeroData>& hero);
  Ref<GameCharListItem> SetHeroData(const Rec<TarnHeroData>& hero, int32_t evo);
  // A card shows neither the rank value nor the limit break.
  Ref<GameCharListItem> SetCharData(const std::string& faceImage, int32_t level, Qualities quality,
                                    int32_t rankValue, int32_t evo, int32_t role,
                                    int32_t limitBreak, int32_t idHero);
  void SetEvo(int32_t evo);
  void SetRole(int32_t role);
  void ShowSelectNotiObject(bool isShow) { Show(m_SelectNotiObj, isShow); }

  // ----- marks -----
  void ResetUsableData();
  // A penalty, or what the boss's options give this hero, or a rank below `minRank`.
  void CheckUsableData(const Rec<TarnHeroData>& heroData, bool isPenalty,
                       const Rec<TarnWorldBossData>& worldBossData, int32_t minRank);
  void CheckUsableDuelData(const Rec<TarnHeroData>& heroData, int32_t raceBuff);

  Ref<GameCharListItem> SetRankObjectActive(bool isActive);
  Ref<GameCharListItem> SetRoleObjectActive(bool isActive);
  Ref<GameCharListItem> SetEvoObjectActive(bool isActive);
  Ref<GameCharListItem> SetLimitBreakObjectActive(bool) { return this; }
  Ref<GameCharListItem> SetLevelStringEmpty();

  int32_t GetID() const override { return HeroId; }
  CHARACTER_TYPE GetCharType() const override {
    return GetID() != 0 ? CHARACTER_TYPE::HERO : CHARACTER_TYPE::ENDINDEX;
  }
  void SetGrayScale(bool isActive) override;
  // An id of 0 means the kept record's hero.
  Row<Datatable::HeroData> GetHeroData(int32_t heroId) const;

 private:
  bool HasMarks() const { return m_PenaltyBgObj && !m_StatIcons.empty(); }

  Ref<QXImage> m_RankValueImage;
  Ref<QXText> m_RankValueText;
  Ref<QXImage> m_RoleImage;
  Ref<SceneObject> m_PenaltyBgObj;
  std::vector<Ref<QXImage>> m_StatIcons;
  Ref<SceneObject> m_BuffAnimationObj, m_SelectNotiObj;
  Shared<SpriteSet> m_HeroSpriteSet, m_IconRoleSpriteSet;
  Ref<EvoStarItem> m_EvoStarItem;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
};

}  // namespace Tarn
