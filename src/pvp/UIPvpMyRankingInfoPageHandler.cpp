/*
 * Fills the page on the player's own standing from the user record: points, grade, rank, best
 * results and the attacking heroes. SetData() does all of it and calls the smaller methods for
 * their parts. The heroes are shown only once enough matches have been fought this week; until
 * then the page says how many are missing.
 */
#include "pvp/UIPvpMyRankingInfoPageHandler.h"

#include "account/AccountDataStore.h"
#include "account/PlayerDataField.h"
#include "data/GameLabels.h"
#include "data/GameRules.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/PvpLookup.h"
#include "engine/SceneData.h"
#include "pvp/Formation.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UIPvpMyRankingInfoPageHandler,
           FIELDS(m_TextNickname, m_TextRank, m_UpDownParent, m_PvpGradeItem, m_TextRankGrade,
                  m_TextPoint, m_Point4NextGrade, m_TextResetAlert, m_PvpBestGradeItem,
                  m_PvpBestRankCrown, m_TextBestRank, m_TextBestPoint, m_ActiveObjectTop,
                  m_EmptyObjectTop, m_HeroItemPrefab, m_CrownIconSpriteSet),
           IN(m_UpDownParent, m_IconUpDown, m_TextUpDown),
           IN(m_Point4NextGrade, m_TextPoint4NextGrade),
           IN(m_ActiveObjectTop, m_TextExpectedPoint, m_TextConquestPoint, m_HeroItemParent),
           IN(m_EmptyObjectTop, m_TextAttackCount), HEADING(m_TextPoint, PVP_POINT),
           HEADING(m_TextPoint4NextGrade, PVP_NEXT_PROMOTION),
           HEADING(m_PvpBestGradeItem, PVP_BEST_GRADE), HEADING(m_TextBestRank, PVP_BEST_RANK),
           HEADING(m_TextBestPoint, PVP_BEST_POINT),
           HEADING(m_TextExpectedPoint, PVP_EXPECTED_POINT),
           HEADING(m_TextConquestPoint, PVP_CONQUEST_POINT))

void UIPvpMyRankingInfoPageHandler::OnCreated() {
  // The slots are made once and in advance, one for each elite place. ShowFormation() only fills
  // or empties them.
  for (int32_t i = 0; i < GetElitePlaceCount(); ++i)
    m_ListHeroItem.push_back(MakeCopy(m_HeroItemPrefab, m_HeroItemParent));
}

void UIPvpMyRankingInfoPageHandler::SetData() {
  const auto& user = *Store().user;
  // This rank is worked out from the points. SetRank() is separate, so that a caller can replace
  // the rank without drawing the rest.
  const int32_t rank = Store().GetPvpRankByPoint();
  m_TextUpDown->SetText("");
  m_TextPoint->SetText(Util::ConvertToPriceMark(user.pvpHeroPoint()));
  m_TextExpectedPoint->SetText(Util::ConvertToPriceMark(user.pvpHeroPoint()));
  m_TextConquestPoint->SetText(Util::ConvertToPriceMark(user.pvpHeroTotalPoint));
  ShowGrade();
  SetRank(rank);
  m_TextNickname->SetText(user.nickname);
  const int32_t resetPoint = Datatable::settingData->PvpResetPoint;
  m_TextResetAlert->SetText(
      Datatable::GetUIText(UITextEnum::PVP_RESET_ALERT, resetPoint, resetPoint));
  ShowBests();

  // With 10 matches required and 7 fought, 3 are missing: the upper part is hidden and the text
  // asks for 3 more. At 10 or above the value is zero or negative, and the upper part opens.
  const int32_t missing =
      Datatable::settingData->PvpWeeklyRewardMatchCount - user.pvpHeroMatchCount;
  m_ActiveObjectTop->SetActive(missing <= 0);
  m_EmptyObjectTop->SetActive(missing > 0);
  if (missing > 0) {
    m_TextAttackCount->SetText(
        Datatable::GetUIText(UITextEnum::PVP_RANK_GOAL_COUNT,
                             Util::ColoredText(ColorType::Highlight, std::to_string(missing))));
  } else {
    m_TextAttackCount->SetText("");
    ShowFormation();
  }
}

void UIPvpMyRankingInfoPageHandler::SetRank(int32_t rank) {
  m_TextRank->SetText(Util::GetRankFormat(rank));
  m_TextRank->SetColorType(Util::GetRankColor(rank));
  UpdateRankUpDown(rank);
}

void UIPvpMyRankingInfoPageHandler::ShowGrade() {
  const auto& user = *Store().user;
  const int32_t grade = user.pvpHeroGrade();
  m_PvpGradeItem->SetData(grade, -1);
  if (const auto row = Datatable::dtPvpGrade[grade]) {
    m_TextRankGrade->SetText(row->Name());
    // The colours of the grade classes must follow PvpRewardRank0 in the enum without a gap, as a
    // class of 2 takes the colour two places after it.
    m_TextRankGrade->SetColorType(
        static_cast<ColorType>(ToInt(ColorType::PvpRewardRank0) + row->Class));
  }
  // The highest grade has no row after it, so the object is hidden and its text emptied. Otherwise
  // the text is the distance to the next grade: with 1,200 points and a threshold of 1,500 it
  // reads +300.
  const auto next = Datatable::dtPvpGrade[grade + 1];
  m_Point4NextGrade->SetActive(static_cast<bool>(next));
  m_TextPoint4NextGrade->SetText(
      next ? "+" + Util::ConvertToPriceMark(next->AccumPoint - user.pvpHeroPoint()) : "");
}

void UIPvpMyRankingInfoPageHandler::ShowBests() {
  const auto& user = *Store().user;
  // A best of zero means that there is none yet, so it reads as a dash and not as a result.
  const auto orDash = [](int32_t value) {
    return value > 0 ? Util::ConvertToPriceMark(value) : "-";
  };
  m_PvpBestGradeItem->SetData(user.pvpHeroMaxGrade, -1);
  if (const auto reward = Util::GetPvpWeeklyRewardByRank(user.pvpHeroMaxRanking))
    m_PvpBestRankCrown->SetSprite(
        m_CrownIconSpriteSet->GetSprite(static_cast<SpriteType>(reward->MedalImage)));
  m_TextBestRank->SetText(orDash(user.pvpHeroMaxRanking));
  m_TextBestRank->SetColorType(Util::GetRankColor(user.pvpHeroMaxRanking));
  m_TextBestPoint->SetText(orDash(user.pvpHeroMaxPoint));
}

void UIPvpMyRankingInfoPageHandler::ShowFormation() {
  const auto elite = Formation::LoadHeroes(GameFormBattleType::Pvp).elite;
  for (size_t i = 0; i < m_ListHeroItem.size(); ++i) {
    // A place may lie beyond the loaded formation or hold no hero. Both are emptied, so that a
    // hero who has left the formation doesn't stay on the page.
    if (i < elite.size() && elite[i])
      m_ListHeroItem[i]->SetData(elite[i], true);
    else
      m_ListHeroItem[i]->SetEmpty();
  }
}

}  // namespace Tarn
