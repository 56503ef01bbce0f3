/*
 * Turns quest objectives into sentences for the player and sets up the icon that goes with them.
 * Both text functions choose by the kind of objective. Where the objective names a row of a table,
 * the name is looked up by its id and put into the text of that kind, and a kind without a case of
 * its own gives an empty string. The icon functions work on a QuestIconData that the caller has
 * filled, one for the colour and one for the widgets. Nothing is kept between calls, so each
 * result depends on the arguments, the tables and the texts alone.
 */
#include "quests/QuestObjectiveTexts.h"

#include "data/GameRules.h"
#include "data/Texts.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/items/ItemTables.h"
#include "data/world/AreaLookup.h"
#include "data/world/QuestLookup.h"
#include "data/world/StageLookup.h"
#include "engine/Caption.h"
#include "framework/SceneObjects.h"
#include "shell/AssetBundleManager.h"

namespace Tarn {

using Datatable::GetUIText;

// The row is looked up before the text, so an id that the table lacks gives an empty string and
// not a sentence with a gap in it.
template <class T>
static std::string WithName(UITextEnum text, const Datatable::Table<T>& table, int32_t id) {
  const auto row = table[id];
  return row ? GetUIText(text, row->Name()) : "";
}

// What target means depends on type: the id of a monster, an item or a hero, an area, or a stage.
// Kinds such as HERO_NUMBER and GET_TREASURE ignore it. The three lambdas fix the table, so a new
// kind has to pick the one that its target belongs to.
std::string GetSubObjectiveString(QUEST_OBJECTIVE type, int32_t target) {
  using enum QUEST_OBJECTIVE;
  using enum UITextEnum;
  const auto monster = [&](UITextEnum text) {
    return WithName(text, Datatable::dtMonsterData, target);
  };
  const auto item = [&](UITextEnum text) { return WithName(text, Datatable::dtItemBase, target); };
  const auto hero = [&](UITextEnum text) { return WithName(text, Datatable::dtHeroData, target); };
  switch (type) {
    case KILL_MONSTER:
      return monster(QUEST_OBJECTIVE_KILL);
    case OWN_ITEM:
      return item(QUEST_OBJECTIVE_OWN_ITEM);
    case HERO_NUMBER:
      return GetUIText(QUEST_OBJECTIVE_HERO_NUMBER);
    case SUMMON_HERO:
      return hero(QUEST_OBJECTIVE_SUMMON_HERO);
    case HERO_LV:
      return hero(QUEST_OBJECTIVE_HERO_LV);
    case HERO_RANK:
      return hero(QUEST_OBJECTIVE_HERO_RANK);
    case PROMOTE_ITEM:
      return item(QUEST_OBJECTIVE_PROMOTE_ITEM);
    case SEARCH_COUNT:
      return GetUIText(QUEST_OBJECTIVE_SEARCH_COUNT, Datatable::GetAreaNormalNameByArea(target));
    case GET_TREASURE:
      return GetUIText(QUEST_OBJECTIVE_GET_TREASURE);
    case CLEAR_STAGE: {
      Row<Datatable::StageEnemiesInfo> leader;
      int32_t grade = 0, level = 0;
      bool isBoss = false;
      // A stage is described by the leader of its enemies, not by its own name. The call also
      // fills grade, level and isBoss, which the text has no use for. Without a leader there is
      // nothing to name, so the result is empty.
      if (!Datatable::GetStageEnemyLeaderInfo(target, 0, leader, grade, level, isBoss)) return "";
      return GetUIText(QUEST_OBJECTIVE_CLEAR_STAGE, DatatableExtensions::Name(leader));
    }
    case PVP_BASE_BATTLE:
      return GetUIText(QUEST_OBJECTIVE_PVP_BASE_BATTLE);
    case PVP_HERO_BATTLE:
      return GetUIText(QUEST_OBJECTIVE_PVP_HERO_BATTLE);
    case EXTRACT_ITEM:
      return item(QUEST_OBJECTIVE_EXTRACT_ITEM);
    case GATHER_ITEM:
      return item(QUEST_OBJECTIVE_GATHER_ITEM);
    case MIX_ITEM:
      return item(QUEST_OBJECTIVE_MIX_ITEM);
    case INSCRIPTION:
      return hero(QUEST_OBJECTIVE_INSCRIPTION);
    case CLEAR_EXTRABOSS:
      return GetUIText(QUEST_OBJECTIVE_CLEAR_EXTRABOSS);
    case QUEST_OBJECTIVE::ENDINDEX:
      break;
  }
  return "";
}

// ObjType picks the sentence and decides how ObjTarget is read: as a category, as a place in a run
// of texts, or as a plain number. SearchType gives the area, which is looked up for every kind,
// though just some of the sentences contain it.
std::string GetDailyObjectiveString(const Datatable::DailyQuest& quest) {
  using enum DAILY_QUEST_OBJECTIVE;
  using enum UITextEnum;
  const std::string area =
      Datatable::GetDailyQuestSearchTypeName(static_cast<SEARCH_TYPE>(quest.SearchType));
  // Called from the cases that need it, because for the other kinds ObjTarget is not a category.
  const auto category = [&] {
    return Datatable::GetDailyQuestCategoryTypeName(static_cast<EP_CATEGORY>(quest.ObjTarget));
  };
  // The texts of a kind stand one after the other.
  const auto nth = [&](UITextEnum first) { return GetUIText(ToInt(first) - 1 + quest.ObjTarget); };
  switch (static_cast<DAILY_QUEST_OBJECTIVE>(quest.ObjType)) {
    case COUNT_SEARCH:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_SEARCH, area);
    case COUNT_MONSTER_KILL:
      // ObjTarget counts from 1 here: 1 gives STAGE_GRADE_NORNAL itself and 2 the text right after
      // it. The order of those entries in UITextEnum therefore matters.
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_MONSTER_KILL, area, nth(STAGE_GRADE_NORNAL));
    case COUNT_BOSS_KILL:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_BOSS_KILL, area);
    case COUNT_FEVER_STAR:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_FEVER_STAR, area);
    case COUNT_TREASURE_BOX:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_TREASURE_BOX, area);
    case COUNT_GATHER:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_GATHER, category());
    case COUNT_GOLD_NPC_SHOP:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_GOLD_NPC_SHOP, quest.ObjNumber_0);
    case COUNT_LIKE_UP_NPC:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_LIKE_UP_NPC, quest.ObjNumber_0);
    case COUNT_FEVER_SEARCH:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_FEVER_SEARCH);
    case COUNT_BUFF_SEARCH:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_BUFF_SEARCH,
                       nth(SEARCH_BUFF_TYPE_SB_ELIXIR_TYPE));
    case COUNT_CORE_ENCHANT:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_CORE_ENCHANT, quest.ObjTarget);
    case COUNT_CORE_EVO:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_CORE_EVO, quest.ObjTarget);
    case COUNT_USER_BATTLE:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_USER_BATTLE, category(), quest.ObjNumber_0);
    case COUNT_RACE_BATTLE:
      return GetUIText(DAILY_QUEST_OBJECTIVE_NAME_RACE_BATTLE, quest.ObjNumber_0);
    case DAILY_QUEST_OBJECTIVE::ENDINDEX:
      break;
  }
  return "";
}

// Frames 1 to 6 become the ColorType values 0 to 5, so frame 1 gives value 0 and frame 6 value 5.
// A frame outside that range, such as 0 or 7, gets EmptyAdd. The first six values of ColorType
// have to stay in the order of the frames.
ColorType GetRankColor(const Util::QuestIconData& icon) {
  return icon.frameIndex < 1 || icon.frameIndex > 6 ? ColorType::EmptyAdd
                                                    : static_cast<ColorType>(icon.frameIndex - 1);
}

void ShowQuestIcon(const Util::QuestIconData& icon, const Ref<QXImage>& background,
                   const Ref<QXImage>& face, const Ref<QXRawImage>& picture,
                   const Shared<SpriteSet>& sprites) {
  // All three are switched on each call, so a widget that showed a face before can be used again
  // for a picture, and the other way round.
  background->object()->SetActive(icon.isFace);
  face->object()->SetActive(icon.isFace);
  picture->object()->SetActive(!icon.isFace);
  if (icon.isFace) {
    const auto character = Datatable::GetCharData(icon.objCharType, icon.objTarget);
    // A character without a row clears the sprite, or the face shown before would stay.
    face->SetSprite(character ? AssetBundleManager::GetFaceSprite(character->FaceImage) : nullptr);
    const bool isHero = icon.objCharType == CHARACTER_TYPE::HERO;
    // Each type other than HERO is named from the monsters.
    SetCaption(*face, isHero ? Datatable::GetHeroName(icon.objTarget)
                             : Datatable::GetMonsterName(icon.objTarget));
  } else if (icon.isItem) {
    const auto item = Datatable::dtItemBase[icon.objTarget];
    // The whole texture is shown again, in case an earlier picture used just a part of it. The
    // icon itself loads in the background and can appear after this function has returned.
    picture->SetPart({0, 0, 1, 1});
    picture->AsyncLoadTexture(item ? item->Icon : "");
    SetCaption(*picture, item ? item->Name() : "");
  } else {
    // The remaining icons come from the caller's sprite set, and no caption is set for them.
    Util::SetSprite(*picture, sprites->GetSprite(icon.iconSpriteType));
  }
}

}  // namespace Tarn
