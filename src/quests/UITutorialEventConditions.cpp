// When tutorial events may start.
#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/PlayerDataField.h"
#include "data/SettingData.h"
#include "data/TutorialEvents.h"
#include "data/character/CharacterTables.h"
#include "data/types/PopupAlias.h"
#include "data/types/RewardTypeName.h"
#include "quests/UITutorialEventManager.h"
#include "records/AccountRecords.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHallData.h"
#include "records/TarnHeroData.h"
#include "records/TarnPlantData.h"
#include "records/TarnUserData.h"
#include "shell/BaseOperatorUnit.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

// Gives the first row of the trigger's group that may start, so the order within the group decides
// when several could. Rows whose id is in m_AlreadyEventTriggers are passed over before their
// conditions are looked at. The result is empty if there is no such group or no row in it fits.
Row<Datatable::EventTrigger> UITutorialEventManager::GetSatisfyEventTrigger(
    EVENT_TRIGGER trigger) const {
  const auto group = Datatable::dtEventTriggerGroups->find(ToInt(trigger));
  if (group == Datatable::dtEventTriggerGroups->end()) return {};
  for (const auto& row : group->second)
    if (!m_AlreadyEventTriggers.contains(row->ID) && IsSatisfy(*row)) return row;
  return {};
}

bool UITutorialEventManager::IsSatisfy(const Datatable::EventTrigger& row) const {
  if (Store().IsCompletedEventTrigger(row.ID)) return false;
  // This condition works the other way round: once it holds, the event is no longer wanted. The
  // test for >= 1 is needed because IsSatisfy answers true for a type below 1, which would rule
  // out every row that names no such condition.
  if (row.ForcedClearType >= 1 &&
      IsSatisfy(row.ForcedClearType, row.ForcedClearVal1, row.ForcedClearVal2))
    return false;
  // Both have to hold, and an unused one with type 0 holds by itself. A row with MASTER_LV 5 to 10
  // and nothing second can start at level 7 but not at level 11.
  return IsSatisfy(row.Trigger0Type, row.Trigger0Val1, row.Trigger0Val2) &&
         IsSatisfy(row.Trigger1Type, row.Trigger1Val1, row.Trigger1Val2);
}

namespace {

// Without an application unit the answer is no, whatever scene is asked for.
bool IsScene(PlaySceneType type) {
  const auto app = BaseOperatorUnit::instance();
  return app && app->sceneType() == type;
}
// Looks at the scene before the present one, so it stays true until the scene changes again.
bool IsFromBattle() {
  const auto app = BaseOperatorUnit::instance();
  return app && app->prevSceneType() == PlaySceneType::PreGame;
}
bool IsShown(const char* alias) { return static_cast<bool>(PopupManager::GetPopupByAll(alias)); }

// A hero of the second star, whose next one asks for more cores than anybody has by accident.
bool IsEvolutionReady(int32_t idHero, int32_t idCharMaterial) {
  const auto hero = Store().GetHeroData(idHero);
  if (hero->evo != 2) return false;
  // Counts the cores that could be spent: not locked, of evo 1, of exactly this rank and belonging
  // to this character.
  const auto count = [&](int32_t rank, int32_t idChar) {
    return std::ranges::count_if(Store().core->inventory, [&](const auto& entry) {
      const auto& core = *entry.second;
      if (core.isLock() || core.evo != 1 || core.rank != rank) return false;
      const auto character = core.dtCharData();
      return character && character->ID == idChar;
    });
  };
  // Needs two cores of rank 1 of the hero's own character, and twice CoreMaxEnchantLevel cores of
  // rank 2 of the material character. If that level were 10, this would be 20. The product is made
  // in 64 bits, so it can't overflow. The second count walks the inventory only if the first one
  // is enough.
  return count(1, hero->idCharData()) >= 2 &&
         count(2, idCharMaterial) >= int64_t{Datatable::settingData->CoreMaxEnchantLevel} * 2;
}

}  // namespace

// What val1 and val2 mean depends on the type: an id, a level, a count or the bounds of a range.
// Many types read only val1 or neither, so a value in the table may have no effect.
bool UITutorialEventManager::IsSatisfy(int32_t type, int32_t val1, int32_t val2) const {
  using enum EVENT_TRIGGER;
  const auto isPanel = [](PanelType panel) { return PanelManager::IsShowCurrentPanel(panel); };
  if (type < 1) return true;  // asks for nothing
  switch (static_cast<EVENT_TRIGGER>(type)) {
    // No state is looked at for these, so they hold whatever their values are.
    case INITIAL:
    case CLEAR_ALL_EP:
    case CHECK_NOTHING_EVO_POPUP:
    case GATHER_FINISH:
      return true;
    case CLEAR_MAINQUEST:
      return Store().IsCompletedQuest(true, val1);
    case MASTER_LV:
      // Both ends belong to the range: 5 and 10 hold from level 5 through level 10. A val2 below
      // val1 holds at no level.
      return val1 <= Store().user->level && Store().user->level <= val2;
    case UNLOCK_SEARCH_ID:
      return Store().IsExistArea(val1);
    case HERO_EVO:
      return Store().IsReachedHeroEvo(val1, val2);
    case CLEAR_EVENT:
      return Store().IsCompletedEventTrigger(val1);
    case CURRENT_SEARCH_ID:
      return Store().GetCurrentIDSearch() == val1;
    case OWN_ITEM:
      // val1 is the item and val2 the least number of it.
      return Store().GetItemCount(val1) >= val2;
    case HERO_NUMBER:
      return Store().GetHeroCount() >= val1;
    case ANY_HERO_REACHED_RANK:
      // The cases for any hero pass -1 in place of an id. The rank or level they need is therefore
      // in val1, while the cases for one hero have the id there and the need in val2.
      return Store().IsReachedHeroRank(-1, val1);
    case ANY_HERO_REACHED_LV:
      return Store().IsReachedHeroLevel(-1, val1);
    case HERO_SUMMONED:
      return Store().IsExistHero(val1);
    case HERO_LV:
      return Store().IsReachedHeroLevel(val1, val2);
    case HERO_RANK:
      return Store().IsReachedHeroRank(val1, val2);
    case SEARCH_COUNT:
      return Store().GetAreaSearchCount(val1) >= val2;
    case EP_FIRST_FIND:
      return Store().IsCheckFirstFindEP(static_cast<EP_CATEGORY>(val1));
    case ANY_HERO_EQUIPED_6ITEMS:
      return Store().IsPossibleHeroRankUp(-1);
    // Only the scene is checked. Which skill or boss it is about can't be told from this
    // condition.
    case ACTIVATE_SKILL:
    case ACTIVATE_FATAL:
    case ACTIVATE_BOSS_SKILL_WARNING:
    case START_BOSS_BATTLE:
      return IsScene(PlaySceneType::PreGame);
    case STAGE_FIND:
      return Store().IsFindStageEP(val1);
    case TREASURE_BOX_FIND:
      return Store().IsFindTreasureNormalEP(val1);
    case ITEM_EQUIP:
      return Store().IsHeroEquiped(val1, val2);
    case ITEM_UNEQUIP:
      // The plain opposite of ITEM_EQUIP for the same pair: it tells how things are now, not that
      // something was taken off.
      return !Store().IsHeroEquiped(val1, val2);
    case JOIN_FORM_EDIT:
    case JOIN_ASSIGN_HERO_SELECT:
      return isPanel(PanelType::GameFormEdit);
    case START_SUBQUEST:
      return Store().IsProgressSubQuest(val1);
    case IS_SEARCH_MAP:
      return IsScene(PlaySceneType::Lobby);
    case IS_BASE_MAP:
      return IsScene(PlaySceneType::Base);
    case GET_SOUL:
      return static_cast<bool>(Store().GetRewardByType(RewardTypeName::HeroSoul));
    case FIND_QUEST_MARK:
      return Store().IsFindSubQuestEP();
    case ANY_SUBQUEST_CLEAR:
      // One entry in the log is enough, whichever subquest it belongs to.
      return !Store().subQuestLogs.empty();
    case QUEST_SLOT_BUY_READY:
      return isPanel(PanelType::ExplorationMain) && Store().IsAbleBuyQuestSlot();
    case CORE_MAX_ENCHANT:
      return Store().HasMaxCore();
    case ANY_HERO_EVO_UP:
      return Store().IsReachedHeroEvo(-1, 2);
    case GET_CORE_IN_BATTLE:
      // Both parts are needed, since a core among the rewards doesn't show by itself that it came
      // from a battle.
      return IsFromBattle() && Store().GetRewardByType(RewardTypeName::Core);
    case ANY_CORE_EQUIP:
      return Store().IsFindEquipCoreHero();
    case DEFEAT_BATTLE:
      return IsFromBattle() && Store().IsFindDefeatStageEP();
    case LOW_GOLD: {
      // Asks whether the popup about missing gold is open and doesn't look at the amount of gold.
      const auto popups = SystemPopupManager::Inst();
      return popups && popups->IsShowPopupByAliasName(PopupAlias::NotEnoughGold);
    }
    case ANY_EXEP_FIND:
      return Store().IsFindExtraEP();
    case FEVER_GAUGE_MAX:
      return Store().IsMaxFeverStar();
    case CHECK_FEVER:
      return isPanel(PanelType::ExplorationMain) && ToInt(Store().GetFeverState(-1)) == val1;
    case ANY_SEARCH_BUFF_ACTIVATE:
      return Store().IsExistExplorationBuff();
    case SEARCH_BUFF_FINISH:
      // True whenever no buff is running, so it doesn't prove that one has just ended.
      return !Store().IsExistExplorationBuff();
    case NPC_FIND:
      return Store().IsFindNPCEP(val1);
    case NPC_CONTACT:
      // Only the first key counts. The check for empty has to come first, because front() on an
      // empty container is undefined.
      return !m_TempKeys.empty() && m_TempKeys.front() == val1;
    case GATHERING:
      return Store().IsFindAssignHero();
    case OPEN_PLANT_UI:
      // val1 picks the building, and each of the three has a popup of its own. For another
      // building the condition doesn't hold.
      switch (static_cast<BUILDING>(val1)) {
        case BUILDING::MINE:
          return IsShown(PopupAlias::MineSubPlantPopup);
        case BUILDING::LUMBERMILL:
          return IsShown(PopupAlias::LumbermillSubPlantPopup);
        case BUILDING::REFINERY:
          return IsShown(PopupAlias::RefinerySubPlantPopup);
        default:
          return false;
      }
    case OPEN_LAB_UI:
      return isPanel(PanelType::Laboratory);
    case OPEN_WORKSHOP_UI:
      return IsShown(PopupAlias::BaseWorkRoomMakePopup);
    case PLANT_PRODUCTION_LV:
      return Store().GetPlantFirstProductSlotLevel(val1) >= val2;
    case PLANT_STORAGE_LV:
      return Store().GetPlantFirstStorageSlotSlotLevel(val1) >= val2;
    case ANY_PLANT_START_BUILD:
      return Store().IsUpgradeToPlantSlotLevel(val1);
    case ANY_PLANT_LV:
      return Store().IsExistPlantSlotLevel(val1);
    case BUILD_PLANT_FULLSET:
      return Store().IsFullSetPlant();
    case ANY_RESEARCH_FINISH:
      return Store().IsExistResearchSkillLevel(1);
    case BASE_BE_ATTACKED:
      return !Store().lootingLogs.empty();
    case BUY_COUNT_GOTCHA: {
      // Without a log for these goods the condition fails, even if val2 is 0.
      const auto log = Store().goodsLogs.Get(val1);
      return log && log->count >= val2;
    }
    case UPGRADE_HALL:
      return Store().hall->level >= val1;
    case GET_TOWER:
      // The cast keeps the comparison signed; a negative val1 would otherwise turn into a huge
      // number.
      return static_cast<int32_t>(Store().towers.size()) >= val1;
    case SET_TARN: {
      const auto plant = Store().plants.Get(val1);
      return plant && plant->tarnSocket != 0;
    }
    case CHECK_EVO_TUTORIAL2:
      return IsEvolutionReady(val1, val2);
    case ANY_CORE_REACHED_EVO:
      // A hero one step higher will do in place of the core: with val1 = 2, either a core of evo 2
      // or a hero of evo 3.
      return Store().IsReachedCoreEvo(val1) || Store().IsReachedHeroEvo(-1, val1 + 1);
    default:
      return false;  // nothing reports these
  }
}

}  // namespace Tarn
