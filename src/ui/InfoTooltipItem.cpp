/*
 * Fills a tooltip with text about an item, skill, hero, tower or other subject, then sizes and
 * places it. ShowTooltip picks a Set method by type and reads the values in the order that type
 * expects. Each Set method looks up the static row, adds the player's own progress from
 * AccountDataStore where it matters, and returns whether there is something to show. Only then is
 * the object switched on, given its width, colours and height, and moved into place.
 */
#include "ui/InfoTooltipItem.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameTime.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/SkillTexts.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/base_guild_pvp/GuildTables.h"
#include "data/character/CharacterTables.h"
#include "data/character/GrowthTables.h"
#include "data/character/SkillLookup.h"
#include "data/character/StatLookup.h"
#include "data/items/ItemLookup.h"
#include "data/types/GuildTypes.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"
#include "framework/LogFormat.h"
#include "framework/SafeMath.h"
#include "framework/StringFormat.h"
#include "records/TarnHeroData.h"
#include "records/TarnPostData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "records/TarnUserData.h"
#include "stats/CombatPoint.h"

namespace Tarn {

using ZU::Util::StringFormat;

// The widths and both colour lists are indexed by the same InfoTooltipWidthType, so they need
// equal lengths and the same order.
SCENE_DATA(InfoTooltipItem, FIELDS(m_BGImage, m_BGColors, m_FontColors, m_Widths),
           IN(m_BGImage, m_InfoText), SET(m_Widths, {560, 360}),
           SET(m_BGColors, {"1A1A26F0", "1A1A26F0"}), SET(m_FontColors, {"FFFFFF", "E6E6E6"}),
           SET(m_InfoText.fontSize, 24))

namespace {

template <class Wanted>
int32_t FindSkill(int32_t idChar, Wanted wanted) {
  // Takes the first slot that fits and skips empty ones. The result is 0 when none fits.
  for (auto& slot : Datatable::GetDict(*Datatable::dtCharSkillSets, idChar))
    if (slot && wanted(*slot)) return slot->SkillID;
  return 0;
}
int32_t GetIDFataSkill(int32_t idChar) {
  // A character without such a skill gives 0, for which GetSkillNameLevel returns an empty text if
  // the table has no row 0.
  return FindSkill(idChar, [](auto& slot) { return slot.Type == SKILL_TYPE::FATAL_SKILL; });
}

std::string GetSkillNameLevel(int32_t idSkill, int32_t level) {
  auto row = Datatable::dtActiveSkill[idSkill];
  if (!row) return {};
  // A level below 1 is shown as 1, so a skill that was never raised still reads as level 1.
  return StringFormat("{0} {1}", DatatableExtensions::SkillName(row),
                      Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, std::max(level, 1)));
}

std::string GetLimitBreakString(int32_t limitbreak) {
  // 0 gives no text and 3 gives "+3".
  return limitbreak < 1 ? "" : StringFormat("+{0}", limitbreak);
}

std::string GetSkillTypeColorString(SKILL_TYPE skillType) {
  // Whatever is neither a touch nor a fatal skill gets the colour of automatic ones, passive
  // skills included.
  const ColorType color = skillType == SKILL_TYPE::TOUCH_SKILL   ? ColorType::SkillTouch
                          : skillType == SKILL_TYPE::FATAL_SKILL ? ColorType::SkillFatal
                                                                 : ColorType::SkillAuto;
  return GlobalDataStore::Inst()->GetGameColorString(color);
}

std::string CoolTimeText(const Datatable::ActiveSkill& row) {
  // Only these two kinds of use have a cool time to tell, each in its own wording. The others
  // leave the line empty.
  if (row.UseType == SKILL_USE::COOL)
    return Datatable::GetUIText(UITextEnum::HERO_SKILL_COOLTIME_COOL, row.CoolTime);
  if (row.UseType == SKILL_USE::TOUCH)
    return Datatable::GetUIText(UITextEnum::HERO_SKILL_COOLTIME_TOUCH, row.CoolTime);
  return {};
}

template <class... A>
bool Warn(const char* text, const A&... id) {
  // Puts the id behind the text, as in "invalid idHero : 17", and returns false so that a Set
  // method can warn and give up in one statement.
  LogWarning(StringFormat(std::string(text) + "{0}", id...));
  return false;
}

// Screens pass an enumeration or its number.
template <class E>
E EnumOf(const Arg& value) {
  // A number is converted with To, and a value that already is the enumeration is taken as it
  // stands.
  return value.Is<E>() ? value.As<E>() : To<E>(value.As<int32_t>());
}

}  // namespace

void InfoTooltipItem::ShowTooltip(TooltipType type, const Args& values, Vector2 itemSize) {
  // Holds for all types but Info, which brings its own width as the second value.
  auto widthType = InfoTooltipWidthType::Small;
  // Read only in the cases that call it, because the first value isn't a number for each type: a
  // post passes a string.
  const auto id = [&] { return values.at(0).As<int32_t>(); };
  const auto fill = [&] {
    switch (type) {
      case TooltipType::Skill:
        return SetSkillData(EnumOf<SKILL_TYPE>(values.at(0)), values.at(1).As<int32_t>(),
                            values.at(2).As<int32_t>());
      case TooltipType::Item:
      case TooltipType::TargetItem:
        // The same text for both, except that Item may add how many the player owns.
        return SetItemData(id(), type == TooltipType::Item);
      case TooltipType::Post:
        return SetPostData(values.at(0).As<std::string>());
      case TooltipType::Info:
        widthType = values.at(1).As<InfoTooltipWidthType>();
        m_InfoText->SetText(GetInfoString(values.at(0).As<InfoTooltipType>()));
        return true;
      case TooltipType::Hero:
        return SetHeroData(id());
      case TooltipType::Tarn:
        return SetTarnData(id());
      case TooltipType::Tower:
        return SetTowerData(id());
      case TooltipType::GuildBuilding:
        return SetGuildBuildingData(ToInt(EnumOf<GUILD_BUILDING>(values.at(0))));
      case TooltipType::HeroBan:
        return SetHeroBanData(id());
      default:
        return false;
    }
  };
  // Nothing to show: the tooltip is neither switched on nor moved.
  if (!fill()) return;
  object()->SetActive(true);
  // The order matters from here on. The size follows from the new text, the canvases are brought
  // up to date with it, and the placing then works with the final measures.
  SetToolTipUI(widthType);
  UpdateCanvases();
  DoAdjustPosition(object(), itemSize);
}

void InfoTooltipItem::SetToolTipUI(InfoTooltipWidthType widthType) {
  // Used as an index with at(), which throws for a width type that the lists don't cover.
  const auto i = static_cast<size_t>(widthType);
  // The width comes before the height, because the preferred height depends on where the lines
  // wrap.
  object()->SetWidth(m_Widths.at(i));
  m_BGImage->SetColor(m_BGColors.at(i));
  m_InfoText->SetColor(m_FontColors.at(i));
  object()->SetHeight(m_InfoText->PreferredHeight());
}

std::string InfoTooltipItem::GetInfoString(InfoTooltipType type) const {
  using Datatable::GetUIText;
  const auto account = AccountDataStore::instance();
  const auto& user = account->user;
  switch (type) {
    case InfoTooltipType::FeverGauge:
      return GetUIText(UITextEnum::INFO_TOOLTIP_TEXT_FEVER_GAUGE, user->fever.star,
                       Datatable::settingData->FeverMaxGauge);
    case InfoTooltipType::HardModeExtraBossGauge:
      // The remaining time is divided by a thousand and loses its fraction, so 90,500 becomes 90
      // before it is formatted. The font size goes along for the formatting.
      return GetUIText(
          UITextEnum::INFO_TOOLTIP_TEXT_EXTRA_BOSS_GAUGE,
          Util::GetFormattedTime(static_cast<int32_t>(account->remainExtraBossResetTime() * 0.001),
                                 m_InfoText->fontSize()));
    case InfoTooltipType::BaseExp:
      return StringFormat(
          "<color=#ff9900><size=40>{0} {1}</size></color>\n{2}\n{3}",
          GetUIText(UITextEnum::COMMON_MASTER_LEVEL), user->level,
          GetUIText(UITextEnum::LOBBY_MAIN_CURRENT_EXP, Datatable::baseLevelExpCurrent()),
          GetUIText(UITextEnum::LOBBY_MAIN_REMAIN_EXP, Datatable::baseLevelRemainExp()));
    case InfoTooltipType::GoldInfo:
      // Each of the two currencies is kept in two amounts, and the text names both.
      return GetUIText(UITextEnum::INFO_TOOLTIP_TEXT_GOLD_INFO, user->gold, user->rGold);
    case InfoTooltipType::CashInfo:
      return GetUIText(UITextEnum::INFO_TOOLTIP_TEXT_CASH_INFO, user->cash, user->rCash);
    default:
      // The other texts lie behind the start number in the order of InfoTooltipType: type 7 reads
      // start + 7. A new type therefore needs its text at the matching place.
      return GetUIText(ToInt(UITextEnum::INFO_TOOLTIP_TEXT_START) + ToInt(type));
  }
}

bool InfoTooltipItem::SetItemData(int32_t idItem, bool isMyItem) {
  auto row = Datatable::dtItemBase[idItem];
  if (!row) {
    // An unknown item clears the text, so that the words of the last tooltip don't remain.
    m_InfoText->SetText("");
  } else if (row->IsTooltipAmount == 1 && isMyItem) {
    const int32_t count = AccountDataStore::instance()->GetItemCount(idItem);
    // The amount is drawn in the warning colour when there is none or when the limit is reached.
    // With a limit of 999, 998 is normal and 999 a warning.
    const bool isFine = count > 0 && count < Datatable::settingData->LimitNumPerItem;
    m_InfoText->SetText(
        StringFormat("<size=40>{0}</size>\n<color=#{1}>{2}</color>\n{3}", row->Name(),
                     GlobalDataStore::Inst()->GetGameColorString(isFine ? ColorType::Normal
                                                                        : ColorType::Warning),
                     Datatable::GetUIText(UITextEnum::ITEM_POSSESS, count),
                     DatatableExtensions::TooltipDesc(row)));
  } else {
    // For items whose amount isn't to be told, and for those that aren't looked at as the player's
    // own.
    m_InfoText->SetText(StringFormat("<size=40>{0}</size>\n\n{1}", row->Name(),
                                     DatatableExtensions::TooltipDesc(row)));
  }
  return true;
}

bool InfoTooltipItem::SetPostData(const std::string& idPost) {
  auto& posts = AccountDataStore::instance()->posts;
  // Posts come from the account and not from a table, so an id can be gone. It is logged, and the
  // false result keeps the tooltip from opening.
  if (!posts.contains(idPost)) {
    LogError(ZU::Util::LogFormat("Not found post", idPost));
    return false;
  }
  auto post = posts.Get(idPost);
  m_InfoText->SetText(StringFormat("<size=40>{0}</size>\n\n{1}", post->name(), post->desc()));
  return true;
}

bool InfoTooltipItem::SetSkillData(SKILL_TYPE skillType, int32_t idSkill, int32_t skillLv) {
  // Both tests rely on the order of SKILL_TYPE: active kinds run from FATAL_SKILL up to but not
  // including PASSIVE_SKILL1, passive ones from there up to ENDINDEX.
  const bool isActive =
      skillType >= SKILL_TYPE::FATAL_SKILL && skillType < SKILL_TYPE::PASSIVE_SKILL1;
  const bool isPassive =
      skillType >= SKILL_TYPE::PASSIVE_SKILL1 && skillType < SKILL_TYPE::ENDINDEX;
  // Stays null for a passive skill, which later leaves the line for the cool time empty.
  const auto active = isActive ? Datatable::dtActiveSkill[idSkill] : nullptr;
  if (active || (isPassive && Datatable::dtPassiveSkill.contains(idSkill))) {
    // Level 0 would mean a skill not learned yet. It is described as at level 1.
    const auto skill = Datatable::GetSkillText(idSkill, std::max(skillLv, 1));
    m_InfoText->SetText(
        StringFormat("<color=#{0}><size=40>{1}</size></color>\n"
                     "<color=#AAE6E6FF>{2}</color>\n{3}",
                     GetSkillTypeColorString(skillType), skill.name,
                     active ? CoolTimeText(*active) : "", skill.desc));
  }
  return true;
}

bool InfoTooltipItem::SetHeroData(int32_t idHero) {
  auto row = Datatable::dtHeroData[idHero];
  if (!row) return Warn("invalid idHero : ", idHero);
  auto hero = AccountDataStore::instance()->GetHeroData(idHero);
  const int32_t idSkill = GetIDFataSkill(row->CharID);
  // A locked hero is shown with the skill at level 1, whatever is stored. For an unlocked one the
  // stored level counts, but at least 1.
  const int32_t level = hero->isLocked ? 1 : std::max(hero->skill.Get(idSkill), 1);
  // The combat power is cut to a whole number before it is turned into text.
  const auto power = ZU::Util::Truncate<int64_t>(Util::GetMyHeroCombatPoint(hero));
  m_InfoText->SetText(StringFormat(
      "<size=40>{0}<color=#ffcc00ff>{1}</color></size>\n{2}\n\n"
      "<color=#ff0054ff>{3}</color>\n{4}",
      row->Name(), GetLimitBreakString(hero->limitBreak), Datatable::GetCombatPointString(power),
      GetSkillNameLevel(idSkill, level), Datatable::GetSkillText(idSkill, level).desc));
  return true;
}

bool InfoTooltipItem::SetTarnData(int32_t idTarn) {
  auto row = Datatable::dtTarnData[idTarn];
  if (!row) return Warn("invalid idTarn : ", idTarn);
  auto account = AccountDataStore::instance();
  auto tarn = account->GetTarnData(idTarn);
  auto exp = tarn->tarnExp();  // none for one that the account doesn't own
  // Without an experience row the skill is described at rank 1.
  const auto skill = Datatable::GetSkillNameAndDesc(row->CharID, exp ? exp->BattleRank : 1, true);
  m_InfoText->SetText(StringFormat(
      "<size=40>{0}</size>\n{1}\n\n<color=#45B4FFFF>{2}</color>\n{3}", row->Name(),
      Datatable::GetCombatPointString(Util::GetTarnCombatPoint(*tarn, account->researchSkill)),
      skill.name, skill.desc));
  return true;
}

bool InfoTooltipItem::SetTowerData(int32_t idTower) {
  auto row = Datatable::dtTowerData[idTower];
  if (!row) return Warn("invaild idTower : ", idTower);
  // FindSkill looks the character up in this table, so its presence is checked first. The warning
  // names the character and not the tower.
  if (!Datatable::dtCharSkillSets->contains(row->CharID))
    return Warn("invalid idCharData : ", row->CharID);
  // Takes the first slot of a type up to and including PASSIVE_SKILL1 whose skill is in the active
  // table. A slot with a skill known only as passive is passed over.
  const int32_t idSkill = FindSkill(row->CharID, [](auto& slot) {
    return slot.Type <= SKILL_TYPE::PASSIVE_SKILL1 &&
           Datatable::dtActiveSkill.contains(slot.SkillID);
  });
  auto tower = AccountDataStore::instance()->GetTowerData(idTower);
  // A tower that is missing or locked has no cost row here, and its skill is then described at
  // rank 1.
  auto cost = tower && !tower->isLocked ? tower->towerUpCost() : nullptr;
  m_InfoText->SetText(
      StringFormat("<size=40>{0}</size>\n\n{1}", row->Name(),
                   Datatable::GetSkillText(idSkill, cost ? cost->BattleRank : 1).desc));
  return true;
}

bool InfoTooltipItem::SetGuildBuildingData(int32_t idGuildBuilding) {
  auto row = Datatable::dtGuildBuilding[idGuildBuilding];
  // An unknown building leaves the text alone, and the result of false keeps the tooltip closed
  // without a warning.
  if (row) m_InfoText->SetText(row->Desc());
  return static_cast<bool>(row);
}

bool InfoTooltipItem::SetHeroBanData(int32_t idHero) {
  auto row = Datatable::dtHeroData[idHero];
  if (!row) return Warn("invalid idHero : ", idHero);
  // Only the name is needed, so the player's own hero data isn't consulted.
  m_InfoText->SetText(row->Name());
  return true;
}

}  // namespace Tarn
