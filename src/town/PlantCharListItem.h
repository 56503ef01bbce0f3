#pragma once
#include <string>

#include "data/Table.h"
#include "framework/Record.h"
#include "heroes/CharListItem.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

struct TarnTarnData;
struct TarnTowerData;

namespace Datatable {
struct ActiveSkill;
}

// The base of the cards of those who defend the town: says which plant has the character.
class PlantCharListItem : public CharListItem {
  SCENE_CLASS(PlantCharListItem, CharListItem)
 public:
  bool IsUsed() const { return m_isUsed; }
  void SetUsedPlant(bool isUsed, int32_t idPlant);
  void ResetNotification() { m_NotiObj->SetActive(false); }
  void ResetControl() override { m_UsedObj->SetActive(false); }

 protected:
  Ref<SceneObject> m_UsedObj;
  Ref<QXImage> m_UsedPlantImage;
  Ref<SceneObject> m_NotiObj;
  Shared<SpriteSet> m_IconBaseSpriteSet;
  bool m_isUsed = false;
};

class TarnListItem : public PlantCharListItem {
  SCENE_CLASS(TarnListItem, PlantCharListItem)
 public:
  const Rec<TarnTarnData>& Tarn() const { return m_MyData; }
  const Rec<TarnTarnData>& GetTarnData() const { return m_MyData; }
  int32_t GetLevel() const;
  std::string GetName() const;
  bool CompareTo(const Ref<TarnListItem>& other) const;  // whether it goes before that one
  bool isGuildBattleBroken() const;

  void SetTarnData(const Rec<TarnTarnData>& data);
  Ref<TarnListItem> SetGuildBattleItem(const Rec<TarnTarnData>& data,
                                       Action<Ref<CharListItem>> onLongClick);
  void CheckNotification();

  void UpdateData() override;
  int32_t GetID() const override;
  CHARACTER_TYPE GetCharType() const override { return CHARACTER_TYPE::TARN; }
  void ShowOn(UICharacterSubPageHandler& page) override;

 private:
  void UpdateControl();

  Ref<SceneObject> m_CoolTimeObject;  // it was broken in the guild battle
  Rec<TarnTarnData> m_MyData;
};

// A tower; one that isn't built yet can be bought here.
class TowerListItem : public PlantCharListItem {
  SCENE_CLASS(TowerListItem, PlantCharListItem)
 public:
  const Rec<TarnTowerData>& Tower() const { return m_MyData; }
  const Rec<TarnTowerData>& GetTowerData() const { return m_MyData; }
  int32_t GetLevel() const;
  std::string GetName() const;
  std::string GetDesc() const;            // of its active skill; empty without one
  std::string GetCooltimeString() const;  // the same
  bool CompareTo(const Ref<TowerListItem>& other) const;

  void SetTowerData(const Rec<TarnTowerData>& data);
  Ref<TowerListItem> SetGuildBattleItem(const Rec<TarnTowerData>& data,
                                        Action<Ref<CharListItem>> onLongClick);
  Ref<TowerListItem> SetPurchaseTowerMarker(int32_t marker);
  void CheckNotification();
  void OnClickBtn_Purchase();

  void UpdateData() override;
  int32_t GetID() const override;
  CHARACTER_TYPE GetCharType() const override { return CHARACTER_TYPE::TOWER; }
  void ResetControl() override;
  void ShowOn(UICharacterSubPageHandler& page) override;

 private:
  void UpdateActiveSkill();
  void UpdateControl();
  void PurchaseTower(int32_t isCash);

  Ref<UICostButtonLinker> m_ConditionCost;
  Ref<SceneObject> m_ConditionLvObj;
  Ref<QXText> m_ConditionLvText;  // the hall level that it needs
  Ref<QXButton> m_PurchaseBtn;
  Rec<TarnTowerData> m_MyData;
  Row<Datatable::ActiveSkill> m_MyActiveSkill;  // its first skill, when it is an active one
};

}  // namespace Tarn
