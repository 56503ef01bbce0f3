/*
 * Turns enumerators into text and panel names back into enumerators. Each EnumName overload hands
 * the table of its argument's type to Find, which returns the matching name or, for a value that
 * the table lacks, the number in decimal. FindPanelType reads the panel table the other way round,
 * and the ClipName functions give audio clip names, the one for effects by way of EnumName. The
 * tables are constant and there is no other state, so calls may come in any order. An enumerator
 * without a row here still compiles, but comes out as its number.
 */
#include "data/types/EnumNames.h"

#include "data/types/AppTypes.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/ItemTypes.h"
#include "data/types/PanelTypes.h"
#include "data/types/SoundTypes.h"
#include "data/types/SpriteType.h"
#include "data/types/UITextEnum.h"

namespace Tarn {
namespace {

// One row of a table. The name is a view of a string literal, which lives as long as the program,
// so a row owns nothing and can be constexpr.
template <class E>
struct Named {
  E value;
  std::string_view name;
};

// Taking the array by reference lets N be deduced, so adding a row needs no count changed
// elsewhere. E is deduced from both arguments and must agree, so a value cannot be looked up in
// another type's table.
template <class E, size_t N>
std::string Find(const Named<E> (&names)[N], E value) {
  // The search runs from the front, so if two enumerators shared a number, the row listed first
  // would give the name.
  for (const Named<E>& n : names)
    if (n.value == value) return std::string(n.name);
  // Data can hold numbers that no enumerator names, and these still give readable text: 9 as a
  // RellLoginType gives "9". ToInt is needed because std::to_string does not take a scoped
  // enumeration.
  return std::to_string(ToInt(value));
}

// The strings repeat the enumerators letter for letter, underscores included. ENDINDEX has a row
// too, so it comes back as a name and not as a number.
constexpr Named<ITEM_TYPE> itemTypes[] = {{ITEM_TYPE::NONE, "NONE"},
                                          {ITEM_TYPE::MASTER_EXP, "MASTER_EXP"},
                                          {ITEM_TYPE::FEVER_STAR, "FEVER_STAR"},
                                          {ITEM_TYPE::GOLD, "GOLD"},
                                          {ITEM_TYPE::CASH, "CASH"},
                                          {ITEM_TYPE::ETHER, "ETHER"},
                                          {ITEM_TYPE::DARKETHER, "DARKETHER"},
                                          {ITEM_TYPE::LUMBER, "LUMBER"},
                                          {ITEM_TYPE::CUBIC, "CUBIC"},
                                          {ITEM_TYPE::TARN_SUMMON, "TARN_SUMMON"},
                                          {ITEM_TYPE::HERO_SUMMON, "HERO_SUMMON"},
                                          {ITEM_TYPE::CORE_SUMMON, "CORE_SUMMON"},
                                          {ITEM_TYPE::EQUIPMENT, "EQUIPMENT"},
                                          {ITEM_TYPE::MATERIAL, "MATERIAL"},
                                          {ITEM_TYPE::INSCRIPTION_SCROLL, "INSCRIPTION_SCROLL"},
                                          {ITEM_TYPE::ELIXIR, "ELIXIR"},
                                          {ITEM_TYPE::SCROLL, "SCROLL"},
                                          {ITEM_TYPE::QUEST, "QUEST"},
                                          {ITEM_TYPE::ETHEREUM, "ETHEREUM"},
                                          {ITEM_TYPE::DUNGEON_TOKEN, "DUNGEON_TOKEN"},
                                          {ITEM_TYPE::ARENA_GAUGE, "ARENA_GAUGE"},
                                          {ITEM_TYPE::ARENA_POINT, "ARENA_POINT"},
                                          {ITEM_TYPE::HERO_SELECT, "HERO_SELECT"},
                                          {ITEM_TYPE::CORE_SELECT, "CORE_SELECT"},
                                          {ITEM_TYPE::ITEM_SUMMON, "ITEM_SUMMON"},
                                          {ITEM_TYPE::ITEM_SELECT, "ITEM_SELECT"},
                                          {ITEM_TYPE::ARENA_CURRENCY, "ARENA_CURRENCY"},
                                          {ITEM_TYPE::GOLD_FREE, "GOLD_FREE"},
                                          {ITEM_TYPE::GOLD_PAID, "GOLD_PAID"},
                                          {ITEM_TYPE::CASH_FREE, "CASH_FREE"},
                                          {ITEM_TYPE::CASH_PAID, "CASH_PAID"},
                                          {ITEM_TYPE::CORESTAT_CHANGE, "CORESTAT_CHANGE"},
                                          {ITEM_TYPE::WORLDBOSS_TOKEN, "WORLDBOSS_TOKEN"},
                                          {ITEM_TYPE::TREASURE_CHEST, "TREASURE_CHEST"},
                                          {ITEM_TYPE::GUILD_POINT, "GUILD_POINT"},
                                          {ITEM_TYPE::GUILD_COIN, "GUILD_COIN"},
                                          {ITEM_TYPE::EVOELEMENT_MATERIAL, "EVOELEMENT_MATERIAL"},
                                          {ITEM_TYPE::EQUIP_MATERIAL, "EQUIP_MATERIAL"},
                                          {ITEM_TYPE::EVOELEMENT_SUMMON, "EVOELEMENT_SUMMON"},
                                          {ITEM_TYPE::EVOELEMENT_SUMMON2, "EVOELEMENT_SUMMON2"},
                                          {ITEM_TYPE::COSTUME, "COSTUME"},
                                          {ITEM_TYPE::ENERGY, "ENERGY"},
                                          {ITEM_TYPE::DAILYDUNGEON_TOKEN, "DAILYDUNGEON_TOKEN"},
                                          {ITEM_TYPE::ITEM_SUMMON_INSTANT, "ITEM_SUMMON_INSTANT"},
                                          {ITEM_TYPE::ENERGY_ITEM, "ENERGY_ITEM"},
                                          {ITEM_TYPE::CASH_RED, "CASH_RED"},
                                          {ITEM_TYPE::ENDINDEX, "ENDINDEX"}};

// Serves both directions. Changing a string here also changes the input that FindPanelType
// accepts, and a panel without a row cannot be found by name.
constexpr Named<PanelType> panelTypes[] = {
    {PanelType::LobbyMain, "LobbyMain"},
    {PanelType::ExplorationMain, "ExplorationMain"},
    {PanelType::DetailHero, "DetailHero"},
    {PanelType::GameFormEdit, "GameFormEdit"},
    {PanelType::Purchase, "Purchase"},
    {PanelType::BaseMain, "BaseMain"},
    {PanelType::DetailTarnAndTower, "DetailTarnAndTower"},
    {PanelType::DetailPlant, "DetailPlant"},
    {PanelType::Gather, "Gather"},
    {PanelType::NPC, "NPC"},
    {PanelType::Laboratory, "Laboratory"},
    {PanelType::Achievement, "Achievement"},
    {PanelType::Core, "Core"},
    {PanelType::ExplorationMonsterInfo, "ExplorationMonsterInfo"},
    {PanelType::Inventory, "Inventory"},
    {PanelType::PvpInfo, "PvpInfo"},
    {PanelType::WorkRoom, "WorkRoom"},
    {PanelType::Arena, "Arena"},
    {PanelType::DeckSetting, "DeckSetting"},
    {PanelType::GuildBase, "GuildBase"},
    {PanelType::GuildHall, "GuildHall"},
    {PanelType::GuildShop, "GuildShop"},
    {PanelType::GuildStorage, "GuildStorage"},
    {PanelType::WorldBoss, "WorldBoss"},
    {PanelType::GuildBattle, "GuildBattle"},
    {PanelType::GuildLaboratory, "GuildLaboratory"},
    {PanelType::GuildBattleDefenseSetting, "GuildBattleDefenseSetting"},
    {PanelType::GuildTarget, "GuildTarget"},
    {PanelType::GameFormSetting, "GameFormSetting"},
    {PanelType::Duel, "Duel"},
    {PanelType::DailyDungeonHome, "DailyDungeonHome"},
    {PanelType::DailyDungeonAreas, "DailyDungeonAreas"},
    {PanelType::Equipment, "Equipment"},
    {PanelType::DailyDungeonExploration, "DailyDungeonExploration"},
    {PanelType::RaceBattleRewards, "RaceBattleRewards"},
    {PanelType::EndIndex, "EndIndex"}};

// Lower case like the enumerators, whose spelling the platform server expects, so a capital here
// would change the text that EnumName gives for a login.
constexpr Named<RellLoginType> loginTypes[] = {{RellLoginType::guest, "guest"},
                                               {RellLoginType::google, "google"},
                                               {RellLoginType::apple, "apple"},
                                               {RellLoginType::tuvo, "tuvo"}};

constexpr Named<SEARCH_BUFF_TYPE> searchBuffTypes[] = {
    {SEARCH_BUFF_TYPE::SB_ELIXIR_TYPE, "SB_ELIXIR_TYPE"},
    {SEARCH_BUFF_TYPE::SB_SCROLL_TYPE, "SB_SCROLL_TYPE"},
    {SEARCH_BUFF_TYPE::ENDINDEX, "ENDINDEX"}};

// These strings also end up in clip names, because ClipName puts a prefix before them. Changing
// one asks for a different clip.
constexpr Named<SoundEffect> soundEffects[] = {
    {SoundEffect::None, "None"},
    {SoundEffect::ButtonA, "ButtonA"},
    {SoundEffect::ButtonB, "ButtonB"},
    {SoundEffect::ExploreButton, "ExploreButton"},
    {SoundEffect::ShowEPCard, "ShowEPCard"},
    {SoundEffect::NewTarget, "NewTarget"},
    {SoundEffect::FindTarget, "FindTarget"},
    {SoundEffect::TargetClear, "TargetClear"},
    {SoundEffect::TargetMark, "TargetMark"},
    {SoundEffect::QuestMark, "QuestMark"},
    {SoundEffect::OpenEPCardGold, "OpenEPCardGold"},
    {SoundEffect::OpenEPCardCash, "OpenEPCardCash"},
    {SoundEffect::OpenEPCardEther, "OpenEPCardEther"},
    {SoundEffect::OpenEPCardItem, "OpenEPCardItem"},
    {SoundEffect::CollectGold, "CollectGold"},
    {SoundEffect::CollectCash, "CollectCash"},
    {SoundEffect::CollectEther, "CollectEther"},
    {SoundEffect::CollectItem, "CollectItem"},
    {SoundEffect::ThrowReward, "ThrowReward"},
    {SoundEffect::ExplorationBaseBattle, "ExplorationBaseBattle"},
    {SoundEffect::ExplorationExtraEP, "ExplorationExtraEP"},
    {SoundEffect::ExplorationFever, "ExplorationFever"},
    {SoundEffect::DungeonMoveFloor, "DungeonMoveFloor"},
    {SoundEffect::UnlockContents, "UnlockContents"},
    {SoundEffect::ExplorationTreasureBox, "ExplorationTreasureBox"},
    {SoundEffect::ExplorationWorldBoss, "ExplorationWorldBoss"},
    {SoundEffect::RefillGold, "RefillGold"},
    {SoundEffect::BaseLevelup, "BaseLevelup"},
    {SoundEffect::ShowMerchant, "ShowMerchant"},
    {SoundEffect::ItemSummon, "ItemSummon"},
    {SoundEffect::ClearArea, "ClearArea"},
    {SoundEffect::HeroLevelup, "HeroLevelup"},
    {SoundEffect::HeroLevelupGauge, "HeroLevelupGauge"},
    {SoundEffect::HeroSkillup, "HeroSkillup"},
    {SoundEffect::HeroEquipItem, "HeroEquipItem"},
    {SoundEffect::HeroMakeItem, "HeroMakeItem"},
    {SoundEffect::HeroRankup, "HeroRankup"},
    {SoundEffect::HeroEvolution, "HeroEvolution"},
    {SoundEffect::HeroSummon, "HeroSummon"},
    {SoundEffect::QuestAdd, "QuestAdd"},
    {SoundEffect::QuestGiveUp, "QuestGiveUp"},
    {SoundEffect::QuestComplete, "QuestComplete"},
    {SoundEffect::HeroInForm, "HeroInForm"},
    {SoundEffect::HeroOutForm, "HeroOutForm"},
    {SoundEffect::ResultGood, "ResultGood"},
    {SoundEffect::ResultBad, "ResultBad"},
    {SoundEffect::BattleWin, "BattleWin"},
    {SoundEffect::BattleLose, "BattleLose"},
    {SoundEffect::BattleWarning, "BattleWarning"},
    {SoundEffect::BattleDanger, "BattleDanger"}};

// SPRITE makes a row of each list entry: SPRITE(Foo, 12) would become {SpriteType::Foo, "Foo"}.
// The number is dropped, as the enumerator already carries its value, and an entry that is no
// enumerator of SpriteType stops the compilation.
constexpr Named<SpriteType> spriteTypes[] = {
#define SPRITE(name, number) {SpriteType::name, #name},
#include "data/types/SpriteType.inl"
#undef SPRITE
};

// Works like the sprite table. The #undef straight after the include keeps this meaning of TEXT
// from reaching later code, as table rows use the same word for their string columns.
constexpr Named<UITextEnum> uiTexts[] = {
#define TEXT(name, id) {UITextEnum::name, #name},
#include "data/types/UITextEnum.inl"
#undef TEXT
};

}  // namespace

// These overloads tie each type to its table. A plain integer from a record matches none of them,
// since it does not convert to a scoped enumeration, so wrap it first, as in
// EnumName(To<ITEM_TYPE>(n)).
std::string EnumName(ITEM_TYPE type) { return Find(itemTypes, type); }
std::string EnumName(PanelType type) { return Find(panelTypes, type); }
std::string EnumName(RellLoginType type) { return Find(loginTypes, type); }
std::string EnumName(SEARCH_BUFF_TYPE type) { return Find(searchBuffTypes, type); }
std::string EnumName(SoundEffect effect) { return Find(soundEffects, effect); }
std::string EnumName(SpriteType type) { return Find(spriteTypes, type); }
std::string EnumName(UITextEnum text) { return Find(uiTexts, text); }

// Compares the whole name and its case: "Arena" gives PanelType::Arena, while "arena" gives
// nothing. The decimal text that EnumName returns for a value without a row is not read back
// either.
std::optional<PanelType> FindPanelType(std::string_view name) {
  for (const auto& n : panelTypes)
    if (n.name == name) return n.value;
  return std::nullopt;
}

// The clip names are written out because they differ from the enumerators: ExplorationNormal gives
// BGM_Explore_Normal. Without a default label, compilers can warn about an enumerator that has no
// case.
std::string ClipName(SoundBGM bgm) {
  switch (bgm) {
    case SoundBGM::Title:
      return "BGM_Title";
    case SoundBGM::ExplorationNormal:
      return "BGM_Explore_Normal";
    case SoundBGM::ExplorationFever:
      return "BGM_Explore_Fever";
    case SoundBGM::BattleNormal:
      return "BGM_Battle_Normal";
    case SoundBGM::BattleBoss:
      return "BGM_Battle_Boss";
    case SoundBGM::BaseNormal:
      return "BGM_Base_Normal";
    // Shares the clip of BaseNormal, so a clip name does not lead back to a single enumerator.
    case SoundBGM::GuildBaseNormal:
      return "BGM_Base_Normal";
    case SoundBGM::None:
      break;
  }
  // Reached by None and by numbers that no case covers; callers get an empty string.
  return {};
}

// None is tested first because the table has a row for it, which would otherwise give SE_UI_None.
// HeroSummon gives SE_UI_HeroSummon. A value without a row gives its number after the prefix, such
// as SE_UI_999, and not an empty string.
std::string ClipName(SoundEffect effect) {
  return effect == SoundEffect::None ? std::string() : "SE_UI_" + EnumName(effect);
}

}  // namespace Tarn
