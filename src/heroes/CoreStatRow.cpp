/*
 * Shows what a core's stat is tied to, as an icon and a text, and greys the row when the stat
 * isn't enabled. The condition is a role, a race or a content, tried in that order. Each path ends
 * in ShowCondition, which hides an empty icon or text, so nothing stays from an earlier stat.
 */
#include "heroes/CoreStatRow.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "records/TarnCoreData.h"

namespace Tarn {

SCENE_DATA(CoreStatRow,
           FIELDS(m_GrayScaleGroup, m_NameText, m_ConditionText, m_ConditionIcon,
                  m_RoleIconSpriteSet, m_RaceIconSpriteSet, m_ContentIconSpriteSet),
           ON(m_GrayScaleGroup, self))

void CoreStatRow::ShowCondition(const Ref<Sprite>& icon, const std::string& text) {
  if (m_ConditionIcon) {
    m_ConditionIcon->object()->SetActive(static_cast<bool>(icon));
    m_ConditionIcon->SetSprite(icon);
  }
  if (!m_ConditionText) return;
  m_ConditionText->object()->SetActive(!text.empty());
  m_ConditionText->SetText(text);
}

void CoreStatRow::SetStatConditionUI() {
  ShowCondition({}, "");
  m_GrayScaleGroup->SetActive(false);
}

void CoreStatRow::SetStatConditionUI(int32_t index, const TarnCoreData& coreData) {
  // The text found by idText is put into the format text.
  const auto show = [this](const Shared<SpriteSet>& sprites, int32_t sprite, UITextEnum format,
                           int32_t idText) {
    ShowCondition(sprites->GetSprite(To<SpriteType>(sprite)),
                  Datatable::GetUIText(format, Datatable::GetUIText(idText)));
  };
  // An id of 0 means no condition of that kind, so the first other id wins and the rest aren't
  // looked at. Role 2 takes sprite 302 and text 101102.
  if (const int32_t role = coreData.GetStatConditionRole(index))
    show(m_RoleIconSpriteSet, 300 + role, UITextEnum::CORE_STAT_EQUIP_CONDITION, 101100 + role);
  else if (const int32_t race = coreData.GetStatConditionRace(index))
    show(m_RaceIconSpriteSet, 280 + race, UITextEnum::CORE_STAT_EQUIP_CONDITION, 101000 + race);
  else if (const int32_t content = coreData.GetStatConditionContent(index))
    show(m_ContentIconSpriteSet, 3400 + content, UITextEnum::CORE_STAT_CONDITION_CONTENT,
         101700 + content);
  else
    ShowCondition({}, "");
  // Goes by the stat being enabled, whether or not a condition was shown.
  m_GrayScaleGroup->SetActive(!coreData.IsEnableCoreStatByIndex(index));
}

}  // namespace Tarn
