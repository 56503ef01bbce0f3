/*
 * Draws one place of the guild battle's line-up, filled either from a battle slot by SetData or
 * from the account's own Tarns by SetMyData. Both feed the stat calculator first and then call
 * ShowTarn, which switches between the looks before, during and after a defence. ShowDefense adds
 * the hit points for a slot under attack.
 */
#include "guild/GuildFormEditTarnListItem.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/character/CharacterLookup.h"
#include "data/character/StatLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "records/GuildBattleData.h"
#include "records/TarnTarnData.h"
#include "shell/AssetBundleManager.h"
#include "town/TarnAndTowerInfoPopup.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildFormEditTarnListItem,
           FIELDS(m_IndexText, m_ActiveObject, m_EmptyObject, m_SelectObject, m_GrayScale),
           IN(m_ActiveObject, m_FaceImage, m_LevelText, m_BattleBeforeObject, m_BattleDefenseObject,
              m_BattleClearObject),
           IN(m_BattleBeforeObject, m_InfoText),
           IN(m_BattleDefenseObject, m_HpGauge, m_HpPctText, m_ValueCountText, m_DefenseCountText),
           ON(m_GrayScale, self), OFF(m_SelectObject), HANDLERS(OnClickItem),
           TRIGGER(OnClickItem, LongDown, OnLongDownItem), SET(self.rect, "topleft 280x170"),
           LABEL(m_BattleClearObject, BATTLE_TOWER_DEFENSE_CLEAR), HEADING(m_IndexText, "Place"))

using Datatable::GetUIText;
using View = GuildFormEditTarnListItem::View;

View GuildFormEditTarnListItem::SetData(const TarnSlot& slot, const Levels& guildResearchSkill,
                                        TarnSlotUIMode uiMode) {
  // Slots leave this at 0 even when filled, since their Tarn isn't picked from the account.
  // OnLongDownItem relies on it.
  idTarn = 0;
  SetActive(slot.idTarn != 0)->SetSelect(false);
  if (slot.idTarn == 0) return this;
  m_StatCalculator.SetData(slot, &slot.researchSkill, &guildResearchSkill);
  m_StatCalculator.CalculateStat();
  // A maximum that the slot brings along replaces the calculated one. It has to come after
  // CalculateStat and before ShowDefense, which reckons the bars from it.
  if (slot.maxHp > 0) m_StatCalculator.SetMaxHP(slot.maxHp);
  ShowTarn(slot.idTarn, slot.level, uiMode);
  if (uiMode == TarnSlotUIMode::Defense) ShowDefense(slot);
  return this;
}

View GuildFormEditTarnListItem::SetMyData(int32_t id) {
  idTarn = id;
  SetActive(id != 0)->SetSelect(false);
  // An empty place never gets to ShowTarn, so the grey of an earlier use is taken off here.
  m_GrayScale->SetActive(false);
  if (id == 0) return this;
  const auto tarn = Store().GetTarnData(id);
  m_StatCalculator.SetData(*tarn, &Store().researchSkill, &Store().GetMyGuildResearchSkill());
  m_StatCalculator.CalculateStat();
  ShowTarn(id, tarn->level, TarnSlotUIMode::Normal);
  return this;
}

// Expects m_StatCalculator to be ready. The info text is filled only in Normal mode, because it
// lies inside m_BattleBeforeObject, which the other modes hide.
void GuildFormEditTarnListItem::ShowTarn(int32_t id, int32_t level, TarnSlotUIMode uiMode) {
  Util::SetFaceSprite(*m_FaceImage,
                      AssetBundleManager::GetFaceSprite(Datatable::GetTarnFaceImage(id)));
  SetCaption(*m_FaceImage, Datatable::GetTarnName(id));
  m_LevelText->SetText(GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, level));
  m_BattleBeforeObject->SetActive(uiMode == TarnSlotUIMode::Normal);
  m_BattleDefenseObject->SetActive(uiMode == TarnSlotUIMode::Defense);
  m_BattleClearObject->SetActive(uiMode == TarnSlotUIMode::Clear);
  m_GrayScale->SetActive(uiMode == TarnSlotUIMode::Clear);
  if (uiMode == TarnSlotUIMode::Normal) m_InfoText->SetText(GetInfoText(m_StatCalculator));
}

// Hit points stand in bars behind each other; the gauge is the one in front.
void GuildFormEditTarnListItem::ShowDefense(const TarnSlot& slot) {
  const auto [bars, fill] = m_StatCalculator.GetHPInfo(slot.hp);
  // A fill of 0.456 reads 45.6%, and 0.5 reads 50%, without a decimal. The count of bars is shown
  // from two upwards: 3 bars give x3, a single one gives no text.
  m_HpPctText->SetText(ZU::Util::StringFormat("{0:0.#}%", fill * 100));
  m_HpGauge->SetFillAmount(fill);
  m_ValueCountText->SetText(bars >= 2 ? "x" + std::to_string(bars) : "");
  // The order matters: without hit points the slot counts as beaten, even if its defense is 4.
  // Only a slot still standing shows that number, or the text for an ongoing defence while it is
  // below 1.
  m_DefenseCountText->SetText(
      slot.hp <= 0       ? GetUIText(UITextEnum::BATTLE_TOWER_DEFENSE_CLEAR)
      : slot.defense < 1 ? GetUIText(UITextEnum::BATTLE_TOWER_DEFENSE_ING)
                         : GetUIText(UITextEnum::BATTLE_TOWER_DEFENSE_COUNT, slot.defense));
}

// Static, so that the enemy page can use the same wording with a calculator of its own. The
// calculator has to have calculated already.
std::string GuildFormEditTarnListItem::GetInfoText(StatCalculator& stats) {
  return ZU::Util::StringFormat(
      "<size=40>{0}</size>\n{1} <color=#ffffff> x {2}</color>",
      Datatable::GetCombatPointString(ZU::Util::Truncate<int64_t>(stats.GetCombatPoint(false))),
      TarnAndTowerInfoItem::GetStatString(stats, true), stats.GetGBMaxHPMultiplier());
}

View GuildFormEditTarnListItem::SetIndex(int32_t index) {
  m_IndexText->SetText(std::to_string(index));
  return this;
}
View GuildFormEditTarnListItem::SetActive(bool isActive) {
  // Exactly one of the two objects is visible at a time.
  m_ActiveObject->SetActive(isActive);
  m_EmptyObject->SetActive(!isActive);
  return this;
}
View GuildFormEditTarnListItem::SetSelect(bool isSelect) {
  m_SelectObject->SetActive(isSelect);
  return this;
}
View GuildFormEditTarnListItem::SetOnClickItem(Action<View> action) {
  m_OnClickItem = std::move(action);
  return this;
}
View GuildFormEditTarnListItem::SetOnLongClickItem(Action<View> action) {
  m_OnLongClickItem = std::move(action);
  return this;
}
void GuildFormEditTarnListItem::OnLongDownItem() {
  // Empty places and those filled by SetData ignore a long press, while OnClickItem passes on a
  // short one for these as well.
  if (idTarn != 0) m_OnLongClickItem(this);
}

}  // namespace Tarn
