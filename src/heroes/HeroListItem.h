#pragma once
#include "data/types/HeroTypes.h"
#include "framework/Record.h"
#include "heroes/CharListItem.h"
#include "heroes/EvoStarItem.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class HeroSupplies;

// The cell of a hero: in the hero list, where it carries badges and marks, and alone on other
// screens, which fill it with SetHeroData.
class HeroListItem : public CharListItem {
  SCENE_CLASS(HeroListItem, CharListItem)
 public:
  // With equipSwapMode it shows neither stars nor the level.
  void SetHeroData(const Rec<TarnHeroData>& data, bool equipSwapMode = false);
  const Rec<TarnHeroData>& GetHeroData() const { return hero; }
  const Rec<TarnHeroData>& Hero() const { return hero; }
  void UpdateControl();
  void RefreshData() { UpdateData(); }
  int32_t GetLevel() const;
  std::string GetName() const;
  bool CompareTo(const Ref<HeroListItem>& item) const;  // whether it goes before that one

  void SetRank(int32_t rank);
  void SetSelectType(HeroSelectType type);
  void SetPvpSelectType(bool isShow, int32_t deckIdx);
  void SetRecommended(bool value);

  // ----- badges: what the hero could do -----
  void CheckNotification(const HeroSupplies& supplies);
  void ResetNotification();

  // ----- on a job -----
  void CheckAssignData();
  void ResetAssignData() { m_CoverImage->object()->SetActive(false); }
  void CheckCompleteAssign();

  // ----- whether it can be used in the battle that the list is for -----
  void ResetUsableData();
  void CheckUsableData(int32_t race);
  void CheckUsableData(const Rec<TarnWorldBossData>& worldBossData);
  void CheckUsableDuelData(int32_t raceBuff);
  void CheckUsableGuildData(int32_t minRank);
  void CheckBrokenEnd();
  void ResetBrokenData() { Show(m_BrokenObj, false); }
  // As the next one for a formation; tells whether the hero is free for that.
  bool Expect(bool isWanted);

  void SetGrayScale(bool isActive) override;
  void UpdateData() override;
  int32_t GetID() const override;
  CHARACTER_TYPE GetCharType() const override { return CHARACTER_TYPE::HERO; }
  bool IsAutoTouch() const override;
  void Release() override;
  void ResetControl() override;
  void ShowOn(UICharacterSubPageHandler& page) override;
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void ShowStatIcon(SpriteType type);
  Routine WaitForJob();

  Ref<QXImage> m_RoleImage, m_RankIconImage;
  Ref<QXText> m_RankValueText;
  std::vector<Ref<QXImage>> m_SelectTypeImages;  // [0] for a selection, [i] for the PvP deck i
  Ref<SceneObject> m_NotiEvolutionObj, m_NotiCostumeObj, m_NotiOtherObj;
  std::vector<Ref<QXImage>> m_NotiOtherImages;  // equipment, level-up, skill
  Ref<QXImage> m_CoverImage;                    // over a hero that can't be taken
  Ref<SceneObject> m_PenaltyBgObj;
  std::vector<Ref<QXImage>> m_StatIcons;
  Ref<SceneObject> m_BuffAnimationObj, m_AssignCompleteObjects;
  Ref<QXText> m_AssignText;
  Ref<EvoStarItem> m_EvoStarItem;
  Ref<SceneObject> m_BrokenObj;
  Ref<TimeTextLinker> m_BrokenTimeTextLinker;
  Shared<SpriteSet> m_HeroSpriteSet;
  Ref<QXImage> recommendationImage;
  Rec<TarnHeroData> hero;
  bool m_EquipSwapMode = false;
};

}  // namespace Tarn
