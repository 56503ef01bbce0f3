/*
 * Keeps the state of a formation editor as hero ids in two lists, elites apart from supporters,
 * with a list of slot views for each. Taps on a hero, a slot or a button come in through the
 * public handlers. The caller hands in the record together with its type and index, so the result
 * goes back to the same place on the device.
 */
#pragma once
#include <map>
#include <vector>

#include "data/types/DeckTypes.h"
#include "pvp/GameFormEditCharListItem.h"
#include "ui/Panel.h"

namespace Tarn {

// These types are only named through Ref, Template and Rec here, so declarations are enough.
class CoreListFilterButtonItem;
class DuelRuleItem;
class HeroList;
class HeroListItem;
struct GameFormData;

// Edits a formation that the device keeps, without a battle at hand: a numbered one, or that of the
// arena or the duel. Leaving saves it.
//   {GameFormBattleType, GameFormType, int32_t index, Rec<GameFormData> or none, bool isAutoIndex}
class DeckSettingPanel : public Panel {
  SCENE_CLASS(DeckSettingPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

  // Elite places fill before supporter places, and a hero for whom no place is left is not taken.
  void OnClickHeroListItem(Ref<HeroListItem> item);
  void SelectFormMemberSlot(int32_t slotIndex);
  void OnClickAutoSettingButton();
  void OnClickAutoExplorationButton(Ref<CoreListFilterButtonItem> box);

 private:
  void ShowPanel();
  void ShowType();
  void ShowDuelRule();
  void MakeSlots();
  void LoadForm(bool isAutoSkillAvailable);
  void OpenHeroList(bool isSaved);
  void SetAutoSkillShown(bool isShow);
  void UpdateFormationUI();
  void SortByProtect(std::vector<int32_t>& ids) const;
  void ShowSlot(const Ref<GameFormEditCharListItem>& slot, int32_t idHero, bool isElite);
  void SaveForm();
  double GetMyHeroCombatPoint(const Rec<TarnHeroData>& hero);
  bool IsNotUsableHero(const Rec<TarnHeroData>& hero) const;

  Ref<QXText> m_TypeText;
  Ref<SceneObject> m_EliteParent, m_SupportParent;
  Template<GameFormEditCharListItem> m_GameFormEditCharListItemPrefab;
  Ref<SceneObject> m_HeroListParent;
  Template<HeroList> m_HeroListPrefab;
  Ref<QXText> m_CombatPointText;
  Ref<QXButton> m_AutoSkillEnableSettingButton;
  Ref<QXImage> m_AutoSkillEnableOnImage, m_AutoSkillEnableOffImage;
  Ref<SceneObject> m_AutoExplorationObject;
  Ref<CoreListFilterButtonItem> m_AutoExplorationButton;
  Ref<QXPrefabGenerator> m_DuelRulePrefabGenerator;

  Ref<DuelRuleItem> m_DuelRuleItem;
  Ref<HeroList> m_HeroList;
  std::map<int32_t, double> myCombatPoints;  // by hero
  GameFormEditCharListItem::Slots m_EliteListItems, m_SupportListItems;
  // The order of taps does not reach the saved record: heroes tapped as 4, then 2 are saved as 2,
  // 4. Elites are saved first, then supporters.
  std::vector<int32_t> m_EliteHeroIDs, m_SupportHeroIDs;  // by slot, 0 for an empty one
  bool m_isShowAutoSkillEnable = false;
  int32_t m_MaxEliteHeroNum = 0, m_MaxSupportHeroNum = 0;

  GameFormBattleType m_GameFormBattleType = GameFormBattleType::None;
  GameFormType m_GameFormType = GameFormType::Deck5;
  int32_t m_GameFormIndex = 0;
  bool m_isGameFormAutoIndex = false;
  Rec<GameFormData> m_GameFormData;
};

}  // namespace Tarn
