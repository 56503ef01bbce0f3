#pragma once
#include <functional>
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"
#include "heroes/AutoEnableSkillSettingItem.h"
#include "heroes/GameCharListItem.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

struct UserHero;

// A slot of a formation: a hero, or what kind of hero belongs there. Many screens take it from the
// pool, so it goes back as it came:
//
//   Add(m_EliteSlots, m_SlotPrefab, m_SlotParent->object(), 5, true, 0, {this,
//   &Page::OnClickSlot});
//   ...
//   Release(m_EliteSlots);
class GameFormEditCharListItem : public Component {
  SCENE_CLASS(GameFormEditCharListItem, Component)
 public:
  using Slots = std::vector<Ref<GameFormEditCharListItem>>;

  static void Add(Slots& slots, const Template<GameFormEditCharListItem>& prefab,
                  const Ref<SceneObject>& parent, int32_t count, bool isElite, int32_t firstIndex,
                  const Action<int32_t>& clickAction);
  static void Release(Slots& slots);
  // Own heroes in their slots, in grey those who can't fight; tells the first of them. The function
  // may add marks.
  static Rec<TarnHeroData> ShowTeam(
      const Slots& slots, const std::vector<int32_t>& idHeroes,
      const std::function<bool(GameFormEditCharListItem&, const Rec<TarnHeroData>&)>& isUsable);

  Event<int32_t> clickAction;  // with the slot's index
  int32_t slotIndex = 0;

  Ref<GameFormEditCharListItem> Init(bool isElite, int32_t slotIndex, Action<int32_t> clickAction);
  Ref<GameFormEditCharListItem> SetData(const Rec<TarnHeroData>& hero, bool isMyData);
  void SetPvpHero(int32_t idHero, const UserHero& userHero);  // of a battle's log
  void SetTargetHeroData(const Rec<TarnHeroData>& hero);      // another player's
  void ResetData();
  void SetEmpty();  // there is no such slot

  void SetGrayScale(bool isActive) { m_GameCharListItem->SetGrayScale(isActive); }
  // He can't fight. Whoever only goes on takes him out, where a touch does that.
  void ShowUnusable(bool isUnusable, bool isRemovable = true);
  void CheckUsableData(const Rec<TarnHeroData>& hero, bool isPenalty,
                       const Rec<TarnWorldBossData>& worldBossData, int32_t minRank) {
    m_GameCharListItem->CheckUsableData(hero, isPenalty, worldBossData, minRank);
  }
  void CheckUsableDuelData(const Rec<TarnHeroData>& hero, int32_t raceBuff) {
    m_GameCharListItem->CheckUsableDuelData(hero, raceBuff);
  }
  void SetSelect(bool value);

  // ----- whether the hero uses its touch skill by itself -----
  void SetAutoSkillEnableSetting(bool isOn, bool isElite);
  void ShowAutoSkillEnableSettingItem(bool isShow);
  bool isAutoSkillEnable() const;  // also where there is no choice

  void OnClickButton() { clickAction(slotIndex); }
  void OnLongDownItem();
  void OnLongUpItem();

 private:
  void ShowCharacter(int32_t idHero, int32_t level, int32_t evo);
  void SetMyHero(int32_t idHero);

  Ref<AutoEnableSkillSettingItem> m_AutoSkillSettingItem;
  Ref<SceneObject> m_EmptyObj;
  Ref<QXImage> m_EmptyImage;
  Ref<QXText> m_EmptyText;
  Ref<QXPrefabGenerator> m_CharListPrefabGenerator;
  Ref<SceneObject> m_SelectObject;
  Ref<GameCharListItem> m_GameCharListItem;
  int32_t m_IDMyHero = 0;  // 0: none, or somebody else's
};

}  // namespace Tarn
