#include "town/TarnAndTowerInfoPopup.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/SkillTexts.h"
#include "data/Texts.h"
#include "data/character/SkillLookup.h"
#include "data/character/SkillTables.h"
#include "data/character/StatLookup.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "pvp/GameTarnListItem.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(TarnAndTowerInfoItem,
           FIELDS(m_TitleText, m_GameTarnListItemPrefabGenerator,
                  m_GameTowerListItemPrefabGenerator, m_InfoText, m_ButtonObject,
                  m_SelectButtonQXGrayScaleGroup, m_ItemChangeAnimation),
           IN(m_ButtonObject, m_ButtonText), ON(m_SelectButtonQXGrayScaleGroup, m_ButtonObject),
           BIND(m_ButtonObject, OnClickSelectButton),
           SET(m_GameTarnListItemPrefabGenerator.m_Prefab, "GameTarnListItem"),
           SET(m_GameTowerListItemPrefabGenerator.m_Prefab, "GameTowerListItem"))
SCENE_DATA(TarnAndTowerInfoPopup,
           FIELDS(m_TarnAndTowerInfoItemPrefabGenerator, m_MoveButtonObject, m_IsLeft),
           SET(m_IsUseDefaultBackground, false),  // stands beside the list
           SET(m_TarnAndTowerInfoItemPrefabGenerator.m_Prefab, "TarnAndTowerInfoItem"),
           HANDLERS(OnClickHideButton), IN(m_MoveButtonObject, OnClickLeftArrow, OnClickRightArrow),
           LABEL(OnClickLeftArrow, "Previous"), LABEL(OnClickRightArrow, "Next"),
           LABEL(OnClickHideButton, COMMON_CLOSE))

using Datatable::GetUIText;

// ----- TarnAndTowerInfoItem -----

void TarnAndTowerInfoItem::OnCreated() {
  m_GameTarnListItem = m_GameTarnListItemPrefabGenerator->Get<GameTarnListItem>();
  m_GameTowerListItem = m_GameTowerListItemPrefabGenerator->Get<GameTowerListItem>();
}

void TarnAndTowerInfoItem::SetTarn(int32_t idTarn, int32_t idTargetSlotItem) {
  m_IDTarn = idTarn;
  m_IDTower = 0;
  InitItem(idTarn != idTargetSlotItem && !Store().IsBrokenTarn(idTarn), idTargetSlotItem);
}
void TarnAndTowerInfoItem::SetTower(int32_t idTower, int32_t idTargetSlotItem) {
  m_IDTarn = 0;
  m_IDTower = idTower;
  InitItem(idTower != idTargetSlotItem, idTargetSlotItem);
}

void TarnAndTowerInfoItem::InitItem(bool isSelectable, int32_t idTargetSlotItem) {
  const bool isTarn = m_IDTarn != 0;
  m_SelectButtonQXGrayScaleGroup->SetActive(!isSelectable);
  m_TitleText->SetText(
      GetUIText(isTarn ? UITextEnum::TARNTOWER_TARN_TITLE : UITextEnum::TARNTOWER_TOWER_TITLE));
  m_GameTarnListItem->object()->SetActive(isTarn);
  m_GameTowerListItem->object()->SetActive(!isTarn);
  if (isTarn) {
    const auto tarn = Store().GetTarnData(m_IDTarn);
    m_GameTarnListItem->SetData(tarn->idTarn, tarn->level);
  } else {
    m_GameTowerListItem->SetData(m_IDTower);
  }
  m_ItemChangeAnimation->Play();
  m_InfoText->SetText(isTarn ? GetTarnText() : GetTowerText());
  m_ButtonText->SetText(
      GetUIText(idTargetSlotItem != 0 ? UITextEnum::COMMON_CHANGE : UITextEnum::COMMON_PLACEMENT));
}

std::string TarnAndTowerInfoItem::GetTarnText() {
  const auto tarn = Store().GetTarnData(m_IDTarn);
  m_StatCalculator.SetData(*tarn, &Store().researchSkill, &Store().GetMyGuildResearchSkill());
  m_StatCalculator.CalculateStat();
  const auto skill = Datatable::GetSkillNameAndDesc(tarn->idCharData(), tarn->skillLevel(), true);
  const auto points = ZU::Util::Truncate<int64_t>(m_StatCalculator.GetCombatPoint(false));
  return ZU::Util::StringFormat(
      "<size=40>{0}</size>\n{1}\n{2}\n<color=#E42857FF>{3}</color>\n\n"
      "<color=#45B4FFFF>{4}</color>\n{5}",
      tarn->name(), Datatable::GetCombatPointString(points), GetStatString(m_StatCalculator, true),
      Store().IsBrokenTarn(m_IDTarn) ? GetUIText(UITextEnum::COMMON_BROKEN_COOLTIME) : "",
      skill.name, skill.desc);
}
std::string TarnAndTowerInfoItem::GetTowerText() {
  const auto tower = Store().GetTowerData(m_IDTower);
  m_StatCalculator.SetData(*tower);
  m_StatCalculator.CalculateStat();
  return ZU::Util::StringFormat(
      "<size=40>{0}</size>\n{1}\n\n{2}", tower->name(), GetStatString(m_StatCalculator, false),
      Datatable::GetSkillNameAndDesc(tower->idCharData(), tower->skillLevel(), false).desc);
}

std::string TarnAndTowerInfoItem::GetStatString(const StatCalculator& calculator, bool isTarn) {
  std::vector<CHILD_STAT> stats{CHILD_STAT::PHYSICAL, CHILD_STAT::MAGICAL};
  if (isTarn) stats.push_back(CHILD_STAT::MAX_HP);
  std::string lines;
  for (const auto stat : stats) {
    if (!lines.empty()) lines += "\n";
    lines += GetUIText(ToInt(UITextEnum::CHILD_STAT_START) + ToInt(stat)) + " " +
             Util::ColoredText(
                 Util::GetStatColorType(stat),
                 calculator.GetStatValueString(ToInt(STAT_TYPE::CHILD_STAT), ToInt(stat), false));
  }
  return lines;
}

void TarnAndTowerInfoItem::OnClickSelectButton() {
  const bool isTarn = m_IDTarn != 0;
  m_OnClickSelectButton(isTarn, isTarn ? m_IDTarn : m_IDTower);
}

// ----- TarnAndTowerInfoPopup -----

void TarnAndTowerInfoPopup::OnCreated() {
  Super::OnCreated();
  m_TarnAndTowerInfoItem = m_TarnAndTowerInfoItemPrefabGenerator->Get<TarnAndTowerInfoItem>();
}
void TarnAndTowerInfoPopup::Show(const Args& values) {
  if (values.size() < 4) return HideNoArgument();
  Super::Show(values);
  m_IsTarn = values[0].As<bool>();
  m_OnClickMove = values[3].isNull() ? Action<bool>() : values[3].As<Action<bool>>();
  m_MoveButtonObject->SetActive(static_cast<bool>(m_OnClickMove));
  UpdatePopupData(values[1].As<int32_t>(), values[2].As<int32_t>());
  m_TarnAndTowerInfoItem->SetSelectedButton(m_IsLeft);
  CompleteShowAnimation();
}
void TarnAndTowerInfoPopup::UpdatePopupData(int32_t id, int32_t idTargetSlotItem) {
  if (m_IsTarn)
    m_TarnAndTowerInfoItem->SetTarn(id, idTargetSlotItem);
  else
    m_TarnAndTowerInfoItem->SetTower(id, idTargetSlotItem);
}
Ref<TarnAndTowerInfoPopup> TarnAndTowerInfoPopup::SetOnClickSelectButton(
    Action<bool, int32_t> action) {
  m_TarnAndTowerInfoItem->SetOnClickSelectButton(std::move(action));
  return this;
}

}  // namespace Tarn
