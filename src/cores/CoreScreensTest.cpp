/*
 * Plays through the core screens on a small sample account and reads back what they show. The
 * fixture fills settings, tables, texts and seven cores; a test then opens a page or popup,
 * touches its parts by name and compares texts, messages and visibility. Some tests change the
 * store's records directly, others let ScriptedServer answer a request. The order of touches
 * matters, since a second touch on a chosen core gives it up.
 */
#include <gmock/gmock.h>

#include "cores/CoreBatchPopup.h"
#include "cores/CoreEnchantResultPopup.h"
#include "cores/CoreInventoryItem.h"
#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "cores/CoreStatChangePopup.h"
#include "cores/QuickItemInfoPopup.h"
#include "cores/SellItemPopup.h"
#include "cores/UICoreDetailPageHandler.h"
#include "cores/UICoreEquipSubPageHandler.h"
#include "framework/GlobalDataStore.h"
#include "heroes/HeroTest.h"
#include "practice/FrameLoop.h"
#include "practice/ScriptedServer.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "server/TarnHandler.h"
#include "ui/GlobalPopupManager.h"
#include "ui/QXEffectItemManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using Tab = CoreDetailPageSubTabType;

class CoreScreensTest : public HeroTest {
 protected:
  void SetUp() override {
    HeroTest::SetUp();
    Show<GlobalDataStore>();
    Show<QXEffectItemManager>();
    layer = Show<GlobalPopupManager>();
    dialogs = Show<SystemPopupManager>();
    // Small limits, so that a few cores reach them: two to a sale, five materials to an
    // enchantment. With the price factor 10, the cores sold here bring 10 for each star.
    for (const auto& [name, value] :
         std::map<std::string, int32_t>{{"CoreMaxSaleCount", 2},
                                        {"CoreSalePriceFactor", 10},
                                        {"CoreMaxEnchantLevel", 15},
                                        {"CoreMaxEnchantMaterial", 5},
                                        {"CoreNotAllowedGradeDiffOnEnchant", 3},
                                        {"CoreSaleWarningEvo", 3},
                                        {"CoreSaleWarningRank", 4},
                                        {"LimitNumPerItem", 99}})
      Setting(name, value);
    // 1 is common, 2 rare.
    Datatable::AddSampleTables(R"({
      "Core": {"1": {"ID": 1, "CharID": 10, "CoreType": 1, "Rarity": 1, "IsEnchantBase": 1,
                     "IsEnchantMaterial": 1},
               "2": {"ID": 2, "CharID": 20, "CoreType": 1, "Rarity": 2}},
      "ItemBase": {"50": {"ID": 50, "SaleGold": 3},
                   "51": {"ID": 51, "MaterialID": 50, "MaterialNum": 2}}})");
    for (const auto& [id, text] :
         std::map<UITextEnum, std::string>{{UITextEnum::CORE_NOT_SELECT_REASON_13, "worn"},
                                           {UITextEnum::CORE_NOT_SELECT_REASON_14, "locked"},
                                           {static_cast<UITextEnum>(200116), "too few stars"},
                                           {static_cast<UITextEnum>(200122), "not for sale"},
                                           {UITextEnum::CORE_SALE_COUNT_OVER_MSG, "too many"},
                                           {UITextEnum::CORE_ENCHANT_RARE_CORE_MSG, "valuable"},
                                           {UITextEnum::COMMON_RESOURCE_MAX, "full"}})
      Datatable::AddBuiltInText(ToInt(id), text);
    // Cores 1, 2 and 3 differ in stars alone. Core 4 is locked, 5 is worn by hero 1, 6 is of the
    // rare row 2 and 7 has the second rank; these four have one star like core 1.
    store->core->inventory.UpdateValues(ZU::Util::JsonDecode(R"({
        "1": {"idDtCore": 1, "evo": 1, "rank": 1}, "2": {"idDtCore": 1, "evo": 2, "rank": 1},
        "3": {"idDtCore": 1, "evo": 3, "rank": 1}, "4": {"idDtCore": 1, "evo": 1, "rank": 1, "lockup": 1},
        "5": {"idDtCore": 1, "evo": 1, "rank": 1, "useHero": 1}, "6": {"idDtCore": 2, "evo": 1, "rank": 1},
        "7": {"idDtCore": 1, "evo": 1, "rank": 2}})"),
                                        false);
  }

  void OpenPage(Tab tab) {
    page = Show<UICoreDetailPageHandler>();
    page->Open();
    page->Init({tab});
    list = page->object()->GetInChildren<CoreList>();
  }
  // What the game says to a touch on the core.
  std::string Pick(int32_t idCore) {
    // Clearing first keeps an older message from passing for the answer. An empty result means
    // that nothing was objected; idCore must have a cell in the list.
    messages.clear();
    list->GetCoreListItemById(idCore)->OnClickItem();
    return messages.empty() ? "" : messages[0];
  }
  std::vector<int32_t> Order() {
    std::vector<int32_t> ids;
    for (const auto& core : list->coreLists()) ids.push_back(core->idCore);
    return ids;
  }

  Ref<GlobalPopupManager> layer;
  Ref<SystemPopupManager> dialogs;
  Ref<UICoreDetailPageHandler> page;
  Ref<CoreList> list;
};

// The limit of 2 is full with cores 1 and 2, worth 10 + 20 = 30. Core 3 is then one too many,
// while touching 2 again still works, as it frees a place and leaves 10.
TEST_F(CoreScreensTest, OnlyFreeCommonCoresAreSold) {
  OpenPage(Tab::Sale);
  EXPECT_EQ(Pick(4), "locked");
  EXPECT_EQ(Pick(5), "worn");
  EXPECT_EQ(Pick(6), "not for sale");
  EXPECT_EQ(Pick(1), "");
  EXPECT_EQ(Pick(2), "");
  EXPECT_EQ(Text("m_CountText"), "2 / 2");
  EXPECT_EQ(Text("UICoreSaleSubPage/m_CostLinker"), "30");
  EXPECT_EQ(Pick(3), "too many");
  EXPECT_EQ(Pick(2), "") << "gives it up";
  EXPECT_EQ(Text("UICoreSaleSubPage/m_CostLinker"), "10");
}

// Depends on the order in CoreListItem::ShowCore, where the stars are set before it returns for a
// unique core. Three stars light the indexes 0 to 2, so index 3 must stay dark.
TEST_F(CoreScreensTest, UniqueCoresHaveStarsToo) {
  Datatable::AddSampleTables(R"({"Core": {"3": {"ID": 3, "CoreType": 7}},
                                 "CoreUnique": {"3": {"ID": 3, "Icon": "heart"}}})");
  const auto core = Rec<TarnCoreData>::New();
  core->idDtCore = core->evo = 3;
  Show<CoreListItem>()->SetData(core, CoreListType::Normal);
  EXPECT_TRUE(IsShown("m_SmallStarImages[2]"));
  EXPECT_FALSE(IsShown("m_SmallStarImages[3]"));
}

// Of the free common cores 1, 2, 3 and 7, two find room. Stars count before rank: 7, with one star
// and the second rank, goes ahead of 2, with two stars. Cores chosen earlier use up the room, so
// after 1 there is a place for 7 alone.
TEST_F(CoreScreensTest, TheBatchTakesTheLeastValuable) {
  std::vector<int32_t> picked;
  const auto open = [&](std::vector<int32_t> chosen) {
    layer
        ->ShowPopup(TemplateOf<CoreBatchPopup>(),
                    {true, std::make_shared<std::vector<int32_t>>(std::move(chosen))})
        ->SetOnConfirmButton(Free([&](const std::vector<int32_t>& ids) { picked = ids; }));
  };
  const auto batch = [&](std::vector<int32_t> chosen) {
    open(std::move(chosen));
    Touch("OnClickConfirmButton");
    return picked;
  };
  EXPECT_THAT(batch({}), ElementsAre(1)) << "one star, the first rank";
  // Any number of stars and any rank: more than there is room for.
  open({});
  // These choices outlast the popup: the batches below open it again and still take any stars and
  // any rank.
  Touch("m_EvoFilterButtons[0]");
  Touch("m_RankFilterButtons[0]");
  Touch("OnClickConfirmButton");
  EXPECT_THAT(batch({}), ElementsAre(1, 7));
  EXPECT_THAT(batch({1}), ElementsAre(7));
  EXPECT_THAT(batch({1, 7}), ElementsAre());
}

TEST_F(CoreScreensTest, EnchantingSparesLockedCoresAndWarnsOfValuableOnes) {
  OpenPage(Tab::Enchant);
  EXPECT_EQ(Pick(3), "");
  EXPECT_EQ(Pick(4), "locked");
  EXPECT_EQ(Pick(5), "worn");
  // One level of enchantment makes core 2 worth a warning. It comes at the cost button rather than
  // at the pick, whose answer is still empty.
  store->core->inventory.at(2)->enchant = 1;
  EXPECT_EQ(Pick(2), "");
  Touch("m_CostButton");
  EXPECT_THAT(Text("m_BodyTexts"), testing::EndsWith("valuable"));
}

// Two cores are sold, but just core 2, with rank 5 and level 14, is named. The count in the
// question covers both.
TEST_F(CoreScreensTest, TheQuestionBeforeASaleNamesWhatIsWorthKeeping) {
  Datatable::AddSampleTables(R"({
      "Core": {"1": {"ID": 1, "CharID": 10, "CharType": 3, "CharTypeID": 1, "Rarity": 1}}})");
  Datatable::AddBuiltInText(ToInt(UITextEnum::CORE_NAME_FORMAT), "{0}'s core");
  Datatable::AddBuiltInText(ToInt(UITextEnum::CORE_RANK_START) + 5, "SS");
  Datatable::AddBuiltInText(ToInt(UITextEnum::CORE_SALE_RARE_CORE_MSG), "Sell {0}?");
  const auto core = store->core->inventory.at(2);
  core->rank = 5;
  core->enchant = 14;
  OpenPage(Tab::Sale);
  Pick(1);
  Pick(2);
  Touch("m_SellGrayScaleGroup");
  EXPECT_EQ(Text("m_BodyTexts"), "Worth keeping: Ann's core SS +14\nSell 2?");
}

// The batch starts out looking for one star. Next to a base of four stars such a core is 3 short,
// the value set for CoreNotAllowedGradeDiffOnEnchant; next to three stars, as in the following
// test, it is accepted.
TEST_F(CoreScreensTest, ABatchThatChoosesNothingSaysWhy) {
  store->core->inventory.at(3)->evo = 4;
  OpenPage(Tab::Enchant);
  EXPECT_EQ(Pick(3), "");
  Touch("m_BatchButtonGrayScaleGroup");
  Touch("OnClickConfirmButton");
  EXPECT_THAT(messages, ElementsAre("too few stars"));
}

TEST_F(CoreScreensTest, MaterialsAreChosenWhileTheirListIsOpen) {
  OpenPage(Tab::Enchant);
  // Core 3 is the base and 2 the first material, so the batch brings core 1 in as the second: 2 /
  // 5.
  Pick(3);
  Pick(2);
  const auto open = [this] { Touch("m_MaterialSlotItemParentTransform/CoreListItem"); };
  open();
  Touch("m_BatchButtonGrayScaleGroup");
  Touch("OnClickConfirmButton");
  EXPECT_EQ(Text("m_CoreEnchantMaterialInfoItem/m_MaterialCoreCountText"), "2 / 5");
  Touch("m_CoreEnchantMaterialInfoItem/OnClickCloseButton");
  EXPECT_TRUE(list->GetCoreListItemById(1));
  open();
  Touch("m_MaterialSlotItemParentTransform/m_CancelButton");
  EXPECT_EQ(Text("m_MaterialCoreCountText"), "0 / 5");
  EXPECT_FALSE(IsShown("m_CoreEnchantMaterialInfoItem"));
}

// The two popups come from different places: a cell of the list and the cell of a core chosen for
// sale. The next button leaves one of them open, a change of tab none.
TEST_F(CoreScreensTest, CoresBesideTheListCloseInTime) {
  OpenPage(Tab::Sale);
  Pick(1);
  const auto open = [this] {
    list->GetCoreListItemById(2)->OnLongClickDownItem();
    Player::Find("CoreSaleListItem/CoreListItem")->Get<CoreListItem>()->OnLongClickDownItem();
    EXPECT_EQ(layer->GetShowPopups().size(), 2);
  };
  open();
  Touch("OnClickNextButton");
  EXPECT_EQ(layer->GetShowPopups().size(), 1);
  layer->HideAllPopup();
  open();
  page->Init({Tab::Enchant, 3});  // as a button of the core does
  EXPECT_TRUE(layer->GetShowPopups().empty());
}

TEST_F(CoreScreensTest, ACoreThatBecameSomethingElseIsntSold) {
  Datatable::AddSampleTables(R"({"ItemBase": {"52": {"ID": 52, "Val0": 2, "Val1": 1}}})");
  Practice::ScriptedServer server;
  TarnHandler::Init(server.url());
  // The null takes core 1 out of the inventory. The answer is set before the touches that send the
  // request.
  server.Answer("changeOldCore", {{"modifyUser", ZU::Util::JsonDecode(R"({"core": {"inventory": {
                                                     "1": null}}})")}});
  OpenPage(Tab::Sale);
  Pick(1);
  Pick(2);
  list->GetCoreListItemById(1)->OnLongClickDownItem();
  Touch("m_ChangeEvoElementButton");
  Touch("m_ButtonTexts[0]");
  // The reply comes while frames run, hence the wait. Core 2 is left, with two stars at 10 each.
  ASSERT_TRUE(Practice::RunUntil([&] { return layer->GetShowPopups().empty(); }));
  EXPECT_EQ(Text("m_CountText"), "1 / 2");
  EXPECT_EQ(Text("UICoreSaleSubPage/m_CostLinker"), "20");
  EXPECT_FALSE(list->GetCoreListItemById(1));
}

// The popup was open before it was chosen.
TEST_F(CoreScreensTest, ALockedCoreLeavesTheChoice) {
  Practice::ScriptedServer server;
  TarnHandler::Init(server.url());
  const auto lockChosen = [&] {
    list->GetCoreListItemById(1)->OnLongClickDownItem();
    Pick(1);
    Pick(2);
    server.Answer("lockCore", {{"modifyUser", ZU::Util::JsonDecode(R"({"core": {"inventory": {
                                                  "1": {"lockup": 1}}}})")}});
    Touch("m_LikeButton");
  };
  const auto becomes = [&](const char* count, const std::string& left) {
    return Practice::RunUntil([&] { return Text(count) == left; });
  };
  OpenPage(Tab::Sale);
  lockChosen();
  EXPECT_TRUE(becomes("m_CountText", "1 / 2"));
  // Unlocked by hand, or the next round's Pick(1) would be refused as locked.
  store->core->inventory.at(1)->lockup = 0;
  page->Init({Tab::Enchant, 3});
  lockChosen();
  EXPECT_TRUE(becomes("m_MaterialCoreCountText", "1 / 5"));
  store->core->inventory.at(1)->lockup = 0;
  Datatable::AddSampleTables(R"({
      "Core": {"1": {"ID": 1, "CharID": 10, "Rarity": 1, "IsEvoBase": 1, "IsEvoMaterial": 1}},
      "CoreEvo": {"1": {"ID": 1, "CostItemID": 11},
                  "4": {"ID": 4, "CostItemID": 11, "RequiredType": 2, "RequiredEvo": 1}}})");
  Setting("CoreMaxEvo", 6);
  page->Init({Tab::NormalEvolution});
  Pick(3);
  lockChosen();
  // Checked before the reply is in, while core 1 still fills the place; the hint comes back once
  // the lock has removed it.
  EXPECT_FALSE(IsShown("m_NormalHintObject"));
  EXPECT_TRUE(Practice::RunUntil([&] { return IsShown("m_NormalHintObject"); })) << "asks for one";
}

TEST_F(CoreScreensTest, ResultsAreShownForTheMaterialsThatWereSent) {
  const auto core = store->core->inventory.at(1);
  CoreEnchantResultPopupData data{
      .beforeBaseData = core, .afterBaseData = core, .materialCoreDatas = {core, core}};
  data.results.resize(3);
  const auto open = [&] { layer->ShowPopup(TemplateOf<CoreEnchantResultPopup>(), {data}); };
  // One after the other, even if the popup was closed before the last one.
  for (int32_t i = 0; i < 2; ++i) {
    // The second round closes the popup after 1.5 seconds and opens it anew. The information must
    // still be hidden 1.5 seconds later, so nothing may run on from the first round.
    layer->HideAllPopup();
    open();
    Step(1.5);
    EXPECT_FALSE(IsShown("m_ResultInfoObject"));
  }
  Step(1);
  EXPECT_TRUE(IsShown("m_ResultInfoObject"));
  // Without results there is nothing to wait for, so the information is there at once.
  data.results.clear();
  open();
  EXPECT_TRUE(IsShown("m_ResultInfoObject"));
}

// Turning the direction turns the stars round and moves core 6 ahead of the other one-star cores,
// but 7, 5, 4, 1 keep their order: the higher rank comes first both ways, then the higher id.
TEST_F(CoreScreensTest, CoresAreSortedEitherWay) {
  OpenPage(Tab::Info);
  EXPECT_THAT(Order(), ElementsAre(7, 5, 4, 1, 6, 2, 3));
  Touch("OnClickChangeSortOrderButton");
  EXPECT_THAT(Order(), ElementsAre(3, 2, 6, 7, 5, 4, 1));
  Touch("m_CoreSortTypeSelectItem");
  Step(0.2);
  Touch("m_SelectItems[2]");
  EXPECT_THAT(Order(), ElementsAre(1, 2, 3, 4, 5, 6, 7)) << "ids run against the direction";
}

TEST_F(CoreScreensTest, RoomForCoresIsSoldUpToTheHighestLevel) {
  Setting("CoreMaxInvenLevel", 2);
  Datatable::AddSampleTables(R"({"CoreInven": {
      "0": {"SlotCount": 7}, "1": {"ID": 1, "SlotCount": 17, "CostItemVal": 100},
      "2": {"ID": 2, "SlotCount": 27, "CostItemVal": 150}}})");
  Datatable::AddBuiltInText(ToInt(UITextEnum::CORE_INVENTORY_LEVEL_MAX_MSG), "no more");
  Show<CoreInventoryItem>();
  EXPECT_EQ(Text("m_CountText"), "7 / 7");
  Touch("m_UpButton");
  // Goes from level 0 to 2 in one purchase: 27 - 7 = 20 more places for 100 + 150 = 250.
  for (int32_t i = 0; i < 2; ++i) Touch("OnClickPlusButton");
  EXPECT_EQ(Text("m_ExtendInventoryText"), "20");
  EXPECT_EQ(Text("m_CostButtonLinker/m_Text_Cost"), "250");
  // Sets the level in place of a purchase. Closing the popup draws the count again, and level 2 is
  // the highest, so the next touch is refused.
  store->core->level = 2;
  Touch("OnClickCloseButton");
  EXPECT_EQ(Text("m_CountText"), "7 / 27");
  Touch("m_UpButton");
  EXPECT_THAT(messages, ElementsAre("no more"));
}

TEST_F(CoreScreensTest, OnlyFullyEnchantedCoresEvolveAtRandom) {
  Datatable::AddSampleTables(R"({
      "Core": {"1": {"ID": 1, "CharID": 10, "Rarity": 1, "IsEvoBase": 1, "IsRandEvoMaterial": 1}},
      "CoreEvo": {"1": {"ID": 1, "CostItemID": 11}, "2": {"ID": 2, "RequiredType": 2}}})");
  Datatable::AddBuiltInText(ToInt(UITextEnum::CORE_NOT_SELECT_REASON_9), "not enchanted");
  // 15 is the highest enchantment set in SetUp, so core 7 qualifies and core 1, at 0, doesn't.
  store->core->inventory.at(7)->enchant = 15;
  OpenPage(Tab::NormalEvolution);
  Touch("OnClickRandomEvolutionChange");
  EXPECT_EQ(Pick(1), "not enchanted");
  EXPECT_EQ(Pick(7), "");
  Touch("m_TargetCoreSlotView/m_CancelButton");
  EXPECT_EQ(Pick(1), "not enchanted") << "as before the choice";
}

// Core 3 has three stars, so row 4 applies, the step to four; its RequiredEvo of 2 lights the
// indexes 0 and 1 of the example.
TEST_F(CoreScreensTest, TheExampleHasTheStarsThatAreAskedFor) {
  Datatable::AddSampleTables(R"({
      "Core": {"1": {"ID": 1, "CharID": 10, "Rarity": 1, "IsEvoBase": 1}},
      "CoreEvo": {"1": {"ID": 1, "CostItemID": 11},
                  "4": {"ID": 4, "RequiredType": 1, "RequiredEvo": 2}}})");
  Setting("CoreMaxEvo", 6);
  OpenPage(Tab::NormalEvolution);
  EXPECT_EQ(Pick(3), "");
  EXPECT_TRUE(IsShown("m_NormalHintObject/m_SmallStarImages[1]"));
  EXPECT_FALSE(IsShown("m_NormalHintObject/m_SmallStarImages[2]"));
}

// Evolution accepts locked and worn cores, unlike sale and enchantment, and asks when they are
// about to be used up.
TEST_F(CoreScreensTest, WhoUsesUpALockedOrWornCoreIsAsked) {
  Datatable::AddSampleTables(R"({
      "Core": {"1": {"ID": 1, "CharID": 10, "Rarity": 1, "IsEvoBase": 1, "IsEvoMaterial": 1}},
      "CoreEvo": {"1": {"ID": 1, "CostItemID": 11},
                  "4": {"ID": 4, "CostItemID": 11, "RequiredType": 1, "RequiredEvo": 1}}})");
  Datatable::AddBuiltInText(ToInt(UITextEnum::COMMON_LOCK), "Locked");
  Datatable::AddBuiltInText(ToInt(UITextEnum::CORE_EQUIPED_HERO_FORMAT), "Worn by {0}");
  Setting("CoreMaxEvo", 6);
  OpenPage(Tab::NormalEvolution);
  EXPECT_EQ(Pick(3), "");
  // The second pick takes the place of the first, so the question then names core 5's reason
  // alone. The half second lets the dialog go before the next touch.
  for (const auto& [idCore, why] : {std::pair{4, "Locked"}, {5, "Worn by Ann"}}) {
    EXPECT_EQ(Pick(idCore), "");
    Touch("m_EvolveButton");
    EXPECT_EQ(Text("m_BodyTexts"), why + std::string("\nUse up this core?"));
    dialogs->HideAllPopup();
    Step(0.5);
  }
}

TEST_F(CoreScreensTest, AStatIsChangedForItemsAndThenForCrystals) {
  Datatable::AddSampleTables(R"({"CoreStatChange": {
      "1": {"ID": 1, "CostItemID": 50, "CostItemVal": 1},
      "2": {"ID": 2, "CostItemID": 12, "CostItemVal": 9}}})");
  Datatable::AddBuiltInText(ToInt(UITextEnum::ITEM_POSSESS), "Owned: {0}");
  store->items.Set(50, 3);
  const auto core = store->core->inventory.at(1);
  const auto popup = layer->ShowPopup(TemplateOf<CoreStatChangePopup>(), {core});
  EXPECT_EQ(Text("m_HaveCostItemText"), "Owned: 3");
  // The number of changes picks the row: 0 takes row 1 with item 50, 1 takes row 2 with item 12,
  // for which the popup leaves its own count empty.
  core->change.cnt = 1;
  popup->ShowPopup(core);
  EXPECT_EQ(Text("m_HaveCostItemText"), "") << "the top bar says how many";
}

TEST_F(CoreScreensTest, HeroesWearCoresInTheSlotsThatAreOpen) {
  Datatable::AddSampleTables(R"({"HeroEvo": {"3": {"ID": 3, "HeroCoreSlot": 2},
                                             "5": {"ID": 5, "HeroCoreSlot": 5}}})");
  Datatable::AddBuiltInText(ToInt(UITextEnum::CORE_SLOT_OPEN_EVO_MSG), "from {0}");
  Datatable::AddBuiltInText(ToInt(UITextEnum::CORE_NO_EQUIPABLE_CORE), "none");
  // Core 5 is stored under key 1, which is the slot with index 1, so index 0 stays empty.
  Heroes(R"({"1": {"core": {"1": 5}}})");
  const auto tab = Show<UICoreEquipSubPageHandler>();
  const auto cell = Show<HeroListItem>();
  cell->SetHeroData(Hero(1));
  tab->SetData(cell);
  EXPECT_TRUE(IsShown("CoreSlotItem[1]/CoreListItem"));
  EXPECT_FALSE(IsShown("CoreSlotItem[0]/CoreListItem"));
  // Index 4 is the fifth slot, which needs the five stars of row 5. No row has more than five
  // slots, so index 5 isn't shown.
  Touch("CoreSlotItem[4]/m_LockObject");
  EXPECT_FALSE(IsShown("CoreSlotItem[5]")) << "never opens";
  Touch("m_EquipRecommededButton");  // the tables have no core that can be worn
  EXPECT_THAT(messages, ElementsAre("from 5", "none"));
  cell->SetHeroData(store->Dic_LockedHeroDataList[4]);
  tab->SetData(cell);
  EXPECT_FALSE(IsShown("m_SlotButton"));
  EXPECT_FALSE(IsShown("m_EquipRecommededButton"));
}

TEST_F(CoreScreensTest, TheSliderDoesntChangeWhatWasChosen) {
  store->items.Set(50, 23);
  const auto popup = Open<SellItemPopup>({50});
  EXPECT_EQ(Text("m_TextSellCount"), "23");
  // Nine single steps from 23 must land exactly on 14, with none lost to the slider. At 3 gold
  // each that is 42.
  for (int32_t i = 0; i < 9; ++i) Touch("OnClickBtnSubtrackCount");
  EXPECT_EQ(Text("m_TextSellCount"), "14");
  EXPECT_EQ(Text("m_CostLinkerSellPrice/m_Text_Cost"), "42");
  Touch("OnClickBtnSubtrackXCount");
  Touch("OnClickBtnSubtrackXCount");
  EXPECT_EQ(Text("m_TextSellCount"), "1");
  Drag("m_Slider", 0.5f);
  EXPECT_EQ(Text("m_TextSellCount"), "12");
  // A billion items at 3 each make 3,000,000,000, more than int32_t holds, so the price stops at
  // its largest value, 2,147,483,647.
  store->items.Set(50, 1'000'000'000);
  Touch("OnClickBtnMax");
  EXPECT_EQ(Text("m_CostLinkerSellPrice/m_Text_Cost"), "2,147,483,647");
  Touch("OnClickBtnHide");
  EXPECT_FALSE(popup->isShow());
}

// The recipe for item 51 uses two of item 50. With 98 owned, one more just fits the limit of 99.
TEST_F(CoreScreensTest, NothingIsMadeThatDoesntFit) {
  store->items.Set(50, 9);
  store->items.Set(51, 98);
  const auto open = [this] { layer->ShowPopup(TemplateOf<QuickItemInfoPopup>())->SetData(51); };
  open();
  EXPECT_TRUE(IsShown("ItemInfoRecipeListItem[1]/m_CraftCostLinker"));
  // Reaches the limit while the popup still shows its button, so the touch itself must be refused.
  // Opened again, the popup hides the button.
  store->items.Set(51, 99);
  Touch("ItemInfoRecipeListItem[1]/m_CraftCostLinker");
  EXPECT_THAT(messages, ElementsAre("full"));
  open();
  EXPECT_FALSE(IsShown("ItemInfoRecipeListItem[1]/m_CraftCostLinker"));
}

}  // namespace
}  // namespace Tarn
