#pragma once
#include <optional>
#include <vector>

#include "data/Table.h"
#include "heroes/HeroListItem.h"
#include "heroes/HeroPageTypes.h"
#include "heroes/HeroSelectModeInfo.h"
#include "heroes/UICharacterListHandler.h"
#include "records/Rows.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

struct TarnWorldBossData;

// A hero that a list shows as selected from the start.
struct SelectedHeroData {
  int32_t idHero = 0;
  HeroSelectType selectType = HeroSelectType::Default;
};

// The one list of heroes, for all screens. The mode decides who appears, which marks the cells
// carry, what a touch does and how many can be selected; what a selection means is up to the
// screen, which listens:
//
//   m_HeroList->onClickHeroListItem.Add(this, &FormationPage::OnClickHero);
//   m_HeroList->OpenHeroList(HeroSelectMode::Battle, 0, 10, selected, false);
class HeroList : public UICharacterListHandler<HeroListItem> {
  SCENE_CLASS(HeroList, UICharacterListHandler<HeroListItem>)
 public:
  using RoleTabType = HeroListRoleTabType;
  using Selection = std::optional<std::vector<SelectedHeroData>>;

  Event<int32_t> onClickHeroID;
  Event<Ref<HeroListItem>> onClickHeroListItem;
  Event<RoleTabType> onClickRoleTabButton;
  Row<Datatable::StageAdvice> StageAdvice;  // of the stage that a formation is for

  // Without a selection the list touches a hero itself, unless isAutoSelect is off. isCallAction:
  // the selected ones are reported like touches.
  void OpenHeroList(HeroSelectMode mode, int32_t modeValue, int32_t maxCount,
                    const Selection& datas, bool isCallAction, bool isAutoSelect = true,
                    const Rec<TarnWorldBossData>& worldBossData = {});
  void OpenPvpHeroList(HeroSelectMode mode);
  // The partners with which a hero can swap equipment: all others of the role.
  void OpenEquipSwapHeroList(RoleTabType roleTabType, HeroSelectMode mode, int32_t filterHero,
                             int32_t targetHero);
  void Close() override;

  void InitSelectedList(const std::vector<SelectedHeroData>& datas, bool isCallAction);
  void InitSelectedList(const std::vector<int32_t>& idHeroes, bool isCallAction);
  void SetSelectType(HeroSelectType type) { m_SelectType = type; }  // of the next touches
  void ExpectHero(bool isWanted);  // whoever only goes on takes the first free one
  void SelectItem(int32_t idHero);
  void ReleaseItem(int32_t idHero);
  void UpdateUI(const std::vector<int32_t>& selectedHeroList);  // for the PvP deck
  void SetCostumeMode(bool val);
  void SetStageAdvice(Row<Datatable::StageAdvice> stageAdvice) { StageAdvice = stageAdvice; }
  void RefreshData();

  void OnPressTab_Role(int32_t role);
  void OnClickBtn_SelectMode();

  Ref<SceneObject> rectTransformRef() const { return object(); }
  Ref<HeroListItem> Find(int32_t idHero) const { return FindListItem(idHero); }

  using Super::OnSelectItem;
  void OnSelectItem(const Ref<HeroListItem>& item) override;
  bool Sort(const Ref<HeroListItem>& data1, const Ref<HeroListItem>& data2) const override {
    return data1->CompareTo(data2);
  }
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Open(HeroSelectMode mode, RoleTabType tab);
  void InitList();
  void SetMarks(const Ref<HeroListItem>& item, const HeroSupplies& supplies) const;
  void Filtering(RoleTabType roleTabType, bool isForced);
  bool IsFit(const HeroListItem& item) const;
  void TouchMultiSelect(const Ref<HeroListItem>& item);
  bool Refuses(const Ref<HeroListItem>& item);
  void AddOrRefuse(const Ref<HeroListItem>& item);
  void Deselect(const Ref<HeroListItem>& item);
  bool IsSelected(const Ref<HeroListItem>& item) const;
  void CallAction(const Ref<HeroListItem>& item);
  void CallRecoveryGBBroken(const Ref<HeroListItem>& item, bool isRelease);
  void UpdateHeroData(int32_t key, Rec<TarnHeroData> data);
  void UpdateUserData(UserDataFlag updateFlag);
  void UpdateMode();

  Ref<SceneObject> m_RootObj, m_EmptyObj;
  Ref<TabButtonGroup> m_TabButton;
  HeroSelectModeInfo m_HeroSelectModeInfo;
  Shared<SpriteSet> m_HeroSpriteSet;
  RoleTabType m_CurrentRoleTabType = RoleTabType::ALL;
  HeroSelectMode m_SelectMode = HeroSelectMode::Detail;
  int32_t m_SelectModeValue = 0;  // a race
  HeroSelectType m_SelectType = HeroSelectType::Default;
  int32_t m_MaxNumber = 0;
  Rec<TarnWorldBossData> m_WorldBossData;
  int32_t m_FilterdHero = 0;
  std::vector<Ref<HeroListItem>> m_SelectedList;  // in the modes that select several
};

}  // namespace Tarn
