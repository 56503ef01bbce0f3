/*
 * Shows who is sent to gather, how long it takes and what experience it brings. SetHero and
 * SetData are independent: the first follows the player's choice and keeps the hero for data(),
 * the second takes the figures from the card.
 */
#include "pvp/GameFormEditGatherInfoItem.h"

#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "records/TarnEPData.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameFormEditGatherInfoItem,
           FIELDS(m_CharListItem, m_EmptyText, m_CostTimeText, m_GainXPText,
                  m_IncludeGameFormation),
           ON(m_EmptyText, m_CharListItem.m_EmptyText), OFF(m_IncludeGameFormation),
           HEADING(m_CostTimeText, NPC_CRAFT_TIME),
           HEADING(m_GainXPText, COMMON_REWARD_FORMAT_HERO_EXP),
           LABEL(m_IncludeGameFormation, COMMON_INCLUDE_GAME_FORMATION))

void GameFormEditGatherInfoItem::OnCreated() {
  // Once is enough, because resetting the slot shows its label again without changing the text.
  m_EmptyText->SetText(Datatable::GetUIText(UITextEnum::GATHER_DISPATCH));
  m_EmptyText->SetColorType(ColorType::Supporter);
}

// An empty hero is valid and means that the choice was taken back: the slot is reset and the
// formation mark hidden.
void GameFormEditGatherInfoItem::SetHero(const Rec<TarnHeroData>& hero) {
  m_data = hero;
  if (hero)
    m_CharListItem->SetData(hero, true);
  else
    m_CharListItem->ResetData();
  m_IncludeGameFormation->SetActive(hero && hero->isIncludeGameFormation());
}

void GameFormEditGatherInfoItem::SetData(const TarnEPData& epData) {
  m_CostTimeText->SetText(
      Util::GetFormattedTime(epData.gatherCostTime(), Constant::FormattedTimeSize));
  m_GainXPText->SetText(Util::ConvertToPriceMark(epData.gatherGainXP()));
}

}  // namespace Tarn
