/*
 * Checks the granting functions directly on a Call, without a server or requests. Each test starts
 * with a new account copied from the world's starting data, so expected ids and sums depend on
 * that data as well as on the code.
 */
#include "practice/Grant.h"

#include <gtest/gtest.h>

#include "data/types/ItemTypes.h"
#include "data/types/SpecialItemID.h"
#include "practice/GameServer.h"
#include "practice/Purse.h"
#include "practice/World.h"

namespace Practice {
namespace {

struct GrantTest : testing::Test {
  // The order matters: the account is copied from the world, and the Call keeps references to all
  // three members before it.
  const World world = World::Read("practice/world");
  Account account{1, 1, {}, world.account, world.base, {}};
  const Map param;
  Call c{world, account, param};
  const Value& hero(const char* id) { return c.User("hero", id); }
};

TEST_F(GrantTest, CurrenciesGoWhereTheAccountKeepsThem) {
  namespace Item = Tarn::SpecialItemID;
  // A new account has nothing in `own`, so the guild's purse is put there by hand.
  account.own["guild"] = Map{{"coin", 5}};
  for (const int64_t id :
       {Item::BaseExp, Item::Gold, Item::Cash, Item::CashRed, Item::Ether, Item::Ethereum,
        Item::GuildPoint, Item::GuildCoin, Item::ArenaCurrency, Item::Energy, Item::DungeonToken,
        Item::DarkEther, Item::Lumber, Item::Cubic}) {
    const int64_t before = Balance(c, id);
    c.RewardItem(id, 100);
    EXPECT_EQ(Balance(c, id), before + 100) << id;
    EXPECT_TRUE(c.User("item", std::to_string(id)).isNull()) << id;
    // The balance is now before + 100, so this asks for just one more than there is.
    EXPECT_THROW(Pay(c, id, before + 101), ServerFault) << id;
  }
  // With the 100 just given, these sums also fix the start: 400 lumber and 60 energy.
  EXPECT_EQ(Cell(account.base, "lumber"), 500);
  EXPECT_EQ(Number(c.User("energy", "count")), 160);
}

TEST_F(GrantTest, BoxesAndTicketsNeverStayInTheInventory) {
  using Tarn::ITEM_TYPE;
  for (const auto& [id, row] : world.Rows("ItemBase")) {
    switch (Tarn::To<ITEM_TYPE>(Cell(row, "Type"))) {
      case ITEM_TYPE::MATERIAL:
      case ITEM_TYPE::EQUIPMENT:
        continue;
      default:
        if (std::stoll(id) / 1000 != 8) continue;
    }
    const Account before = account;
    // A grant may show in any of the three parts, such as a letter in `own`, so all are compared
    // with the copy.
    Grant(c, std::stoll(id), 1);
    EXPECT_TRUE(c.User("item", id).isNull()) << id;
    EXPECT_TRUE(account.user != before.user || account.base != before.base ||
                account.own != before.own)
        << id;
  }
}

TEST_F(GrantTest, FoundHeroesComeByMail) {
  const Value before = c.User("hero");
  Grant(c, 8001, 2);
  EXPECT_EQ(c.User("hero"), before);
  const Map& letters = account.own["letters"].AsMap();
  // Both summons lie in one letter, which carries the count.
  EXPECT_EQ(Cell(std::prev(letters.end())->second, "value"), 2);
}

TEST_F(GrantTest, HeroesJoinReadyToFight) {
  Open(c, 8010, 1);  // Vesper's Call
  EXPECT_EQ(*hero("1005").Find("skill"),
            Value(Map{{"100501", 1}, {"100502", 1}, {"100503", 1}, {"100504", 1}}));
  EXPECT_EQ(Cell(hero("1005"), "evo"), 2);
  Open(c, 8010, 1);
  EXPECT_EQ(Cell(hero("1005"), "soul"), 1);

  // Missing heroes come first, then those with the fewest souls, so two openings for each hero are
  // enough: 20 serve up to ten rows of HeroData.
  Open(c, 8001, 20);  // a summon brings everybody, and then a soul for each
  for (const auto& [id, _] : world.Rows("HeroData"))
    EXPECT_GE(Cell(hero(id.c_str()), "soul"), 1) << id;
}

TEST_F(GrantTest, CoresHaveAStatForEveryGrade) {
  GrantCore(c, 7001, 2, 1);
  // The starting account has cores up to id 10, so LastCore makes this one 11.
  const Value& core = *c.User("core", "inventory").Find("11");
  EXPECT_EQ(core.Find("option")->AsMap().size(), 2u);
}

TEST_F(GrantTest, ExperienceRaisesTheLevel) {
  c.RewardItem(Tarn::SpecialItemID::BaseExp, 250);
  RaiseLevel(c);
  EXPECT_EQ(Number(c.User("level")), 3);
  EXPECT_EQ(Number(c.User("subQuestSlot")), 3);
  EXPECT_EQ(Number(c.User("treasureChest", "grade")), 2);
}

TEST_F(GrantTest, HeroesLearnAsFarAsTheirStarsAllow) {
  // Far more than any level here needs, so the limit in Train decides and not the experience.
  Train(c, 1001, 10'000'000);
  EXPECT_EQ(Cell(hero("1001"), "level"), 20);
  Train(c, 1004, 10'000'000);
  EXPECT_EQ(Cell(hero("1004"), "level"), 40);
}

}  // namespace
}  // namespace Practice
