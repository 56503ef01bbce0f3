/*
 * Checks the world lookups against the practice tables and a test account. The fixture loads the
 * tables and empties the log before each test, and a test adds rows of its own where it needs a
 * special case. Several tests first require an empty log and only then ask for a missing id, so
 * the order of those checks matters.
 */
#include <gmock/gmock.h>

#include "account/AccountTest.h"
#include "data/Lookup.h"
#include "data/character/EquipmentTables.h"
#include "data/world/AchievementLookup.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "data/world/GatherLookup.h"
#include "data/world/QuestLookup.h"
#include "data/world/StageLookup.h"
#include "practice/World.h"
#include "records/TarnAreaData.h"
#include "records/TarnHeroData.h"
#include "records/TarnRewardData.h"
#include "records/TarnUserData.h"

namespace Tarn::Datatable {
namespace {

using namespace DatatableExtensions;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct WorldLookupTest : AccountTest {
  // The log is cleared after loading, so that a test sees only what its own lookups write.
  WorldLookupTest() { Practice::LoadTables(), log_.clear(); }
  // Reads one column, given as a pointer to member, out of each row. Every row is dereferenced, so
  // none may be null.
  static std::vector<int32_t> Ids(const auto& rows, auto column) {
    std::vector<int32_t> ids;
    for (const auto& row : rows) ids.push_back((*row).*column);
    return ids;
  }
};

TEST_F(WorldLookupTest, Areas) {
  struct {
    int32_t id;
    const char *number, *withDifficulty, *difficulty;
  } cases[] = {{101, "Area 1", "Area 1 (Normal)", "Normal"},
               {201, "Area 1", "Area 1 (Hard)", "Hard"},
               {9, "Area 7", "Area 7 ()", ""},
               {0, "", "", "Normal"},
               {-1, "", "", "Normal"}};
  // Row 9 has a difficulty without a name, so its text is empty and the brackets stay empty, as in
  // "Area 7 ()". The ids 0 and -1 yield no area name, yet their difficulty still reads "Normal".
  AddSampleTables(R"({"Search_Area":{"9":{"ID":9,"Area":7,"Difficulty":2}}})");
  for (const auto& c : cases) {
    EXPECT_EQ(GetAreaNumberName(c.id), c.number) << c.id;
    EXPECT_EQ(GetAreaNumberName(c.id, true), c.withDifficulty) << c.id;
    EXPECT_EQ(GetAreaDifficultyText(c.id), c.difficulty) << c.id;
  }
  EXPECT_EQ(GetAreaNormalNameByArea(2), "Ashen Pass");
  EXPECT_EQ(GetIDSearchArea(1, 1), 201);
  EXPECT_EQ(GetMaxNormalExplorationCard(301), 5);
  // Here the fallback is a huge cost instead of 0, and the lookup is logged.
  EXPECT_EQ(GetAreaCost(1), 99999999);
  EXPECT_THAT(log_, HasSubstr(R"("GetAreaCost","1")"));

  // The numbers come out by rising id, 9, 101, 102, and not in the order given or by area number,
  // which yields 7, 1, 2. The text of row 9 has no difficulty, so the result starts with a space.
  std::map<int32_t, std::vector<int32_t>> byDifficulty{{0, {102, 9, 101}}};
  EXPECT_EQ(GetAreaDifficultyNumbers(0, byDifficulty), " Area 7, 1, 2");
  EXPECT_EQ(GetAreaDifficultyNumbers(1, byDifficulty), "");
  byDifficulty[1] = {201, 203};  // the second isn't there
  EXPECT_EQ(GetAreaDifficultyNumbers(1, byDifficulty), "Hard Area 1");
}

TEST_F(WorldLookupTest, AnotherBattleGetsDearer) {
  // The limit decides the fifth case: with 5 battles already fought and a limit of 5, another one
  // is refused.
  SetSetting("OneMoreLimit", 5);
  const auto area = dtSearch_Area[101];
  struct {
    int32_t grade, battles;
    bool isPossible;
    int32_t cash;
  } cases[] = {{1, 0, true, 10}, {3, 2, true, 50}, {3, 4, true, 60},
               {0, 0, true, 60}, {1, 5, false, 0}, {1, -1, false, 0}};
  for (const auto& c : cases) {
    // Starts at a value that no case expects, so a refusal has to write 0 and can't just leave the
    // variable alone.
    int32_t cash = -1;
    EXPECT_EQ(GetOneMoreCash(area, c.grade, c.battles, cash), c.isPossible);
    EXPECT_EQ(cash, c.cash) << c.grade << " " << c.battles;
  }
  int32_t item, value;
  EXPECT_TRUE(GetRetryCost(area, 5, item, value));
  EXPECT_THAT((std::array{item, value}), ElementsAre(12, 10));
  EXPECT_FALSE(GetRetryCost(area, -1, item, value));
}

TEST_F(WorldLookupTest, StagesOfAnArea) {
  const auto stages = [](int32_t idSearch) {
    return Ids(GetDict(*dtStageDataGroups, idSearch), &StageData::StageID);
  };
  EXPECT_THAT(stages(101), ElementsAre(10101, 10102, 10103, 10104, 10105));  // no extra boss
  // Stages belong to an area number, which the normal search 101 and the hard search 201 share, so
  // both offer the same ones.
  EXPECT_EQ(stages(201), stages(101));
  EXPECT_EQ(GetStageEnemyLevel(10104, 1), 10);
  EXPECT_EQ(GetStageEnemyName(10105), "Gorehorn, the Gatebreaker");
  EXPECT_EQ(CharType(dtStageData[10105]), CHARACTER_TYPE::BOSS);
  for (auto [id, heroes] : {std::pair{10104, 0}, {10105, 0}, {10205, 3}})
    EXPECT_EQ(GetMaximumSupportHeroCountByStage(id), heroes) << id;
  // Two of the seven rewards of this stage are meant for the card; the last argument narrows the
  // list to them.
  EXPECT_EQ(GetStageRewards(10103, 0, true).size(), 2u);
  EXPECT_EQ(GetStageRewards(10103, 0, false).size(), 7u);
  EXPECT_THAT(GetStageRewards(30101, 1, false), IsEmpty());
  // A stage without rewards counts as normal and leaves no log entry. This has to stand before the
  // lookup of stage 1, which does write one.
  EXPECT_EQ(log_, "");
  EXPECT_EQ(GetStageEnemyLevel(1, 0), 0);
  EXPECT_THAT(log_, HasSubstr(R"("GetStageEnemyLevel","1","0")"));
}

TEST_F(WorldLookupTest, RandomLeadersTakeTurnsWithTheSearches) {
  const auto stage = dtStageData[10103];
  // The count of searches in area 101 picks the random group. With two groups, counts 0 and 2 lead
  // to the first and 1 to the second; -1 also falls back to the first.
  store()->idSearchCurrent = 101;
  for (auto [searches, name] :
       {std::pair{0, "Grey Wolf"}, {1, "Thorn Imp"}, {2, "Grey Wolf"}, {-1, "Grey Wolf"}}) {
    store()->areas.UpdateValues(Json(R"({"101":{"count":)" + std::to_string(searches) + "}}"),
                                true);
    EXPECT_EQ(EnemyName(stage), name) << searches;
  }
  // A leader who always comes stands for the stage.
  AddSampleTables(R"({"StageEnemiesInfo":{"901":{"StageID":10103,"EnemyID":2004,"Leader":1}}})");
  EXPECT_EQ(EnemyName(stage), "Bandit Chief");
}

TEST_F(WorldLookupTest, Enemies) {
  AddSampleTables(R"({"StageData":{"7":{"StageID":7,"Grade":4}},
    "StageEnemiesInfo":{"901":{"StageID":7,"EnemyID":3001,"LevelNormal":59,"RankHard":2,
                               "AdventHard":1,"RandomGroup":3},
                        "902":{"StageID":7,"EnemyID":1,"LevelNormal":59}}})");
  // Both enemies have level 59 on normal, but the EnemyID of the second leads to no monster. It
  // therefore gets the fallbacks ENDINDEX, skill level 1 and bonus group 0, while the first has
  // skill level 6.
  const auto boss = dtStageEnemiesInfo[901], nobody = dtStageEnemiesInfo[902];
  EXPECT_EQ(SkillLv(boss, 0), 6);
  EXPECT_EQ(BonusStatGroupID(boss, 12, 1), -12114);
  // RankHard is 2, and the previous equipment is that of one rank lower.
  EXPECT_EQ(PrevEquipTree(boss, 1)->Rank, 1);
  for (auto [difficulty, group, takesPart] :
       {std::tuple{1, 3, true}, {1, 2, false}, {0, 3, false}, {2, 3, false}})
    EXPECT_EQ(IsValid(boss, difficulty, group), takesPart) << difficulty << " " << group;
  // These lookups must cope with a row whose monster is missing, not only with a missing row.
  EXPECT_EQ(CharType(nobody), CHARACTER_TYPE::ENDINDEX);
  EXPECT_EQ(SkillLv(nobody, 0), 1);
  EXPECT_EQ(BonusStatGroupID(nobody, 12, 1), 0);
}

TEST_F(WorldLookupTest, Dungeons) {
  EXPECT_EQ(GetDungeonFinalSearchID(1), 302);
  EXPECT_EQ(GetDungeonEndFloor(302), 4);
  // The index counts from 0, so the second search of the dungeon gives 1; a search outside any
  // dungeon gives -1.
  EXPECT_EQ(GetDungeonFloorSearchIndex(302), 1);
  EXPECT_EQ(GetDungeonFloorSearchIndex(101), -1);
  EXPECT_EQ(GetAreaLastFloorString(dtDungeonMain[1], 302), "Sunken Vault Floor 4");
  // Passed in falling order to show that the text is sorted. Each of these searches spans two
  // floors, hence 1-2 and 3-4.
  std::vector<int32_t> floors{302, 301};
  EXPECT_EQ(GetDungeonFloorNumbers(floors), "Dungeon floors 1-2, floors 3-4");
  EXPECT_THAT(GetDailyDungeonStartSearchIDs(), ElementsAre(411, 421, 431));
  // Days 7 and -1 lie outside the week and count as closed.
  for (auto [day, isOpen] : {std::pair{0, true}, {1, true}, {2, false}, {7, false}, {-1, false}})
    EXPECT_EQ(IsOpened(dtDailyDungeonInfo[1], day), isOpen) << day;

  // A gap ends the way down, though not the list.
  AddSampleTables(R"({"DungeonMain":{"2":{"FloorSearchID_0":5,"FloorSearchID_2":6}}})");
  EXPECT_EQ(GetDungeonFinalSearchID(2), 5);
  EXPECT_THAT(GetDungeonFloorSearchIDs(2), ElementsAre(5, 6));
  EXPECT_EQ(log_, "");
  EXPECT_EQ(GetDungeonFinalSearchID(3), 0);
  EXPECT_THAT(log_, HasSubstr(R"("GetDungeonFinalSearchID","3")"));
}

TEST_F(WorldLookupTest, Gathering) {
  EXPECT_EQ(GetGatherHerbName(1), "Sunleaf");
  EXPECT_EQ(GetGatherVeinRewards(1).at(0)->ToString(), "type:item,id:5001,value:2");
  EXPECT_EQ(GetGatherTreeRewards(1).at(0)->ToString(), "type:item,id:22,value:100");
  EXPECT_THAT(GetDict(*dtHerbGetSearchIDs, 5003), ElementsAre(101, 102));
  EXPECT_EQ(log_, "");
  EXPECT_THAT(GetGatherHerbRewards(9), IsEmpty());
  EXPECT_EQ(GetGatherVeinCostTime(9), 0);
  EXPECT_THAT(log_, HasSubstr(R"("GetGatherVeinbCostTime","9")"));
}

TEST_F(WorldLookupTest, Quests) {
  EXPECT_EQ(GetMainQuestLeaderMonsterName(1014), "Gorehorn, the Gatebreaker");
  EXPECT_FALSE(GetMainQuestLeaderMonsterName(1));
  EXPECT_EQ(GetMainQuestIndex(101, 1013), 2);
  // Quest 1013 is the third of area 101, with index 2, but isn't in area 102 at all.
  EXPECT_EQ(GetMainQuestIndex(102, 1013), -1);
  // Area and stage count together: area 2 drops the item at stage 10203 but not at 10201, and area
  // 3 doesn't drop it even at 10203.
  for (auto [area, stage, drops] :
       {std::tuple{1, 5, true}, {2, 10203, true}, {2, 10201, false}, {3, 10203, false}})
    EXPECT_EQ(IsFitQuestItemDrop(100301, 5201, area, stage), drops) << area << " " << stage;
  EXPECT_EQ(GetQuestSlotByLevel(7), 3);
  EXPECT_EQ(GetQuestSlotByLevel(8), 4);
}

TEST_F(WorldLookupTest, WhatAHeroLacksForAQuest) {
  AddSampleTables(R"({"SubQuest":{"1":{"ID":1,"HeroID":1001,"HeroLv":30,"HeroEvo":3,"Area":2}}})");
  EXPECT_EQ(GetSubQuestNotFitReason(1), "Hero level 30, evolution 3");
  // No hero has been added yet, so the message is about the missing hero and not about level or
  // evolution.
  EXPECT_EQ(GetSubQuestNotFitMessage(1), "You don't have this hero");
  // A level that is too low brings the whole requirement, even when the evolution suffices, as
  // with level 20 and evolution 5. With level 35 only the evolution is named. An area that isn't
  // open adds a line of its own.
  struct {
    const char *hero, *areas, *text;
  } cases[] = {
      {R"("level":20,"evo":5)", R"({"102":{}})", "Hero level 30, evolution 3"},
      {R"("level":35,"evo":2)", R"({"102":{}})", "evolution 3"},
      {R"("level":35,"evo":2)", "{}", "evolution 3\nArea 2"},
      {R"("level":35,"evo":3)", R"({"102":{}})", ""},
  };
  for (const auto& c : cases) {
    store()->heroes.UpdateValues(Json(R"({"1001":{"idHero":1001,)" + std::string(c.hero) + "}}"),
                                 true);
    // The update has to drop what isn't in the new data: the third case expects area 2 to be
    // lacking, although the case before it had put 102 there.
    store()->areas.UpdateValues(Json(c.areas), true);
    EXPECT_EQ(GetSubQuestNotFitMessage(1), c.text) << c.hero;
  }
}

TEST_F(WorldLookupTest, Achievements) {
  EXPECT_EQ(dtAchievementList->size(), 7u);
  EXPECT_EQ(dtDungeonMissionList->size(), 1u);
  EXPECT_TRUE(IsAchievementLocked(6));
  EXPECT_FALSE(IsAchievementLocked(5));
  // An id outside the list counts as unlocked.
  EXPECT_FALSE(IsAchievementLocked(99));
  // Level 3 exceeds the goal of 2, and the progress text caps it at "2 / 2".
  store()->user->level = 3;
  EXPECT_EQ(GetAchievementProgressDesc(dtAchievement[1]), "Reach level 2 (2 / 2) ");
  EXPECT_EQ(GetAchievementProgressDesc(dtAchievement[2]), "Open area 1 (0 / 1) ");
}

}  // namespace
}  // namespace Tarn::Datatable
