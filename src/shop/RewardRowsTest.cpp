/*
 * Checks the small views that list rewards: the toast, the count line of a slot, the list that
 * merges equal cores and the group of item tiers. Each test sets up the tables or the store it
 * needs, shows one component, feeds it rewards and reads back its texts or cells.
 */
#include "account/AccountHooks.h"
#include "cores/CoreListItem.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "shop/RewardItemGroupItem.h"
#include "shop/RewardSlotItem.h"
#include "shop/ShopTest.h"
#include "shop/UIRewardListHandler.h"

namespace Tarn {
namespace {

class RewardRowsTest : public ShopTest {};

// A new message replaces the one on screen and gets its full time, while an empty one changes
// nothing.
TEST_F(RewardRowsTest, TheLastToastIsSeen) {
  Datatable::AddSampleTables(R"({"ItemBase": {"11": {"ID": 11, "Type": 3}, "50": {"ID": 50}}})");
  AddTexts({{"ItemBase.Name.11", "Gold"}, {"ItemBase.Name.50", "Herb"}});
  Show<GlobalSystemRewardMsgHandler>();
  AccountHooks::ShowMessage("First");
  Step(1.5);
  AccountHooks::ShowMessage("Second");
  AccountHooks::ShowMessage("");
  // Now 4.5 seconds after the first message but 3 after the second, which must still be there; one
  // second later it must be gone.
  Step(3);
  EXPECT_EQ(Text("GlobalSystemRewardMsgHandler"), "Second");
  Step(1);
  EXPECT_EQ(ScreenText(), "");

  AccountHooks::ShowRewardMessage(Reward("gold", 11, 500));
  EXPECT_EQ(Text("GlobalSystemRewardMsgHandler"), "Gold +500");
  AccountHooks::ShowRewardMessage(Reward("item", 50, 2));
  EXPECT_EQ(Text("GlobalSystemRewardMsgHandler"), "Herb x2");
}

// The mark depends on the reward: the item of type 3 and the fever star get a plus, a plain item
// and a core an x.
TEST_F(RewardRowsTest, CountLines) {
  Datatable::AddSampleTables(R"({"ItemBase": {"11": {"ID": 11, "Type": 3}, "50": {"ID": 50}}})");
  auto item = Show<RewardSlotItem>();
  const auto line = [&](const Rec<TarnRewardData>& reward) {
    item->SetData(reward);
    return Text("countText");
  };
  EXPECT_EQ(line(Reward("gold", 11, 500)), "+ 500");
  EXPECT_EQ(line(Reward("item", 50, 2)), "x 2");
  EXPECT_EQ(line(Reward("feverStar", 0, 3)), "+ 3");
  EXPECT_EQ(line(Reward("core", 9, 3)), "x 3");
}

TEST_F(RewardRowsTest, EqualCoresShareACell) {
  for (int32_t id : {1, 2, 3}) {
    auto core = Rec<TarnCoreData>::New();
    core->idCore = id;
    // Cores 1 and 3 are of the same kind, core 2 of another.
    core->idDtCore = id == 2 ? 200 : 100;
    store().core->inventory.Set(id, core);
  }
  auto list = Show<UIRewardListHandler>();
  const auto cells = [&] {
    std::vector<int32_t> ids;
    for (auto& cell : list->object()->GetAllInChildren<CoreListItem>())
      ids.push_back(cell->Core() ? cell->Core()->idCore : 0);
    return ids;
  };
  // The account has lost the one with the id 4.
  list->SetRewards({Reward("core", 1, 1), Reward("gold", 11, 0), Reward("core", 2, 1),
                    Reward("core", 3, 1), Reward("heroSoul", 5, 1), Reward("core", 4, 1)},
                   true);
  // Three cells: core 1 stands for 3 as well, hence the count of 2, then core 2 and a cell without
  // a core.
  EXPECT_EQ(cells(), (std::vector{1, 2, 0}));
  EXPECT_EQ(Text("m_CountText"), "2");
  // A second call replaces the cells and doesn't add to them.
  list->SetRewards({Reward("core", 2, 1)}, true);
  EXPECT_EQ(cells(), (std::vector{2}));
}

TEST_F(RewardRowsTest, GroupsListTheirTiers) {
  Datatable::AddSampleTables(R"({"ItemBase": {
    "1001": {"ID": 1001, "Tier": 1}, "1002": {"ID": 1002, "Tier": 2}, "1004": {"ID": 1004, "Tier": 4}}})");
  Datatable::AddBuiltInText(ToInt(UITextEnum::ITEM_TIER_1) + 1, "Second tier");
  auto group = Show<RewardItemGroupItem>();
  const auto count = [&] { return group->object()->GetInChildren<QXScrollRect>()->count(); };
  const std::vector rewards{Reward("gold", 11, 5), Reward("item", 1001, 1), Reward("item", 1002, 1),
                            Reward("item", 1004, 1)};
  // The tiers 2 to 4 take in 1002 and 1004, and the title comes from the lower bound.
  group->SetData(2, 4, false, rewards);
  EXPECT_EQ(Text("m_TierText"), "Second tier");
  EXPECT_EQ(count(), 2);
  // The flag of the first group lets the gold in beside 1001.
  group->SetData(1, 1, true, rewards);
  EXPECT_EQ(count(), 2);
}

}  // namespace
}  // namespace Tarn
