/*
 * Fills the text block of a core: rank, name, wearer, combat points and either its stats or a
 * description. SetData does the whole fill and works out the height of the content;
 * SetCombatWeightPoint adds one more number afterwards.
 */
#include "cores/CoreInfoItem.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "heroes/StatNormalInfoItem.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"

namespace Tarn {

SCENE_DATA(CoreInfoItem,
           FIELDS(m_NameText, m_RankText, m_EquipText, m_CombatPotintText, m_CombatWeightPointText,
                  m_DescText, m_StatInfoParentTransform, m_StatInfoPrefab, m_NormalContentHeight,
                  m_DescContentHeight, m_StatContentHeight, m_StatContentMarginHeight))

void CoreInfoItem::SetData(const Rec<TarnCoreData>& coreData, bool isMyCore) {
  // Without a core the item keeps what it showed before.
  if (!coreData) return LogWarning("coreData is Null");
  const auto& core = *coreData;
  std::string rank = core.isUniqueCore()
                         ? Datatable::GetUIText(UITextEnum::CORE_UNIQUE_CORE)
                         : ZU::Util::StringFormat("{0} {1}", core.coreRankString(),
                                                  Datatable::GetUIText(UITextEnum::COMMON_RANK));
  // With the rank string "A" and an enchant of 3 the text is "A", the word for rank, then " +3".
  // At 0 nothing is added.
  if (core.enchant > 0) rank += " +" + std::to_string(core.enchant);
  m_RankText->SetText(rank);
  m_NameText->SetText(core.name());
  for (const auto& text : {m_RankText, m_NameText}) text->SetColorType(core.rankColor());

  // useHero is looked up among this account's heroes, so for a core of someone else it could name
  // the wrong one.
  const auto hero = isMyCore ? AccountDataStore::instance()->heroes.Get(core.useHero) : nullptr;
  m_EquipText->SetText(
      hero ? Datatable::GetUIText(UITextEnum::CORE_EQUIPED_HERO_FORMAT, hero->name()) : "");
  m_CombatPotintText->SetText(core.combatPointStr());
  // Emptied so that no number of an earlier core stays; SetCombatWeightPoint must therefore come
  // after SetData.
  m_CombatWeightPointText->SetText("");

  m_DescText->object()->SetActive(core.isEmptyStat());
  m_StatInfoParentTransform->SetActive(!core.isEmptyStat());
  if (core.isEmptyStat())
    m_DescText->SetText(core.descStr());
  else
    Util::MakeItem(m_StatInfoPrefab, m_StatInfoParentTransform, m_StatInfoItem)->SetData(coreData);
  // Three stats make the normal height, plus the margin, plus three times m_StatContentHeight.
  // Without stats the fixed height of the description takes the place of both.
  m_ContentHeight =
      m_NormalContentHeight +
      (core.isEmptyStat() ? m_DescContentHeight
                          : m_StatContentMarginHeight +
                                m_StatContentHeight * static_cast<float>(core.statCount()));
}

void CoreInfoItem::SetCombatWeightPoint(int64_t combatWeightPoint) {
  m_CombatWeightPointText->SetText(Util::ConvertToPriceMark(combatWeightPoint));
}

}  // namespace Tarn
