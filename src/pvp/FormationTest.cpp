/*
 * Builds the world in which formation tests run and gives them short ways to act in it. SetUp
 * loads sample tables and settings before any panel is shown, then pushes the lobby as the bottom
 * panel. A test then hands out heroes, makes a card, opens the editor with it, touches heroes in
 * the list and closes again. What the panel wrote is read back through DeviceSaveManager, the same
 * store that SaveForm fills beforehand.
 */
#include "pvp/FormationTest.h"

#include "engine/SceneData.h"
#include "heroes/HeroList.h"

namespace Tarn {
namespace {

class BeforeFormation : public Panel {
  SCENE_CLASS(BeforeFormation, Panel)
 public:
  // Both animations end within the call, so a push or pop needs no waiting for this panel.
  void Show(const Args&) override { CompleteShowAnimation(); }
  void Hide(const Args&) override { CompleteHideAnimation(); }
};
SCENE_DATA(BeforeFormation)

}  // namespace

SCENE_DATA(FormationPanels, SET(m_PanelDataList, {{0, "BeforeFormation"},
                                                  {1, "ExplorationMainPanel"},
                                                  {3, "GameFormEditPanel"},
                                                  {18, "DeckSettingPanel"},
                                                  {28, "GameFormSettingPanel"},
                                                  {34, "RaceBattleRewardPanel"}}))

void FormationTest::SetUp() {
  ExploreTest::SetUp();
  Map heroes, looks;
  for (int32_t id = 1; id <= 12; ++id) {
    const std::string key = std::to_string(id);
    heroes[key] = Map{{"HeroID", id}, {"CharID", id}, {"Rarity", 1}};
    // Protect falls as the id rises: hero 1 has 99 and hero 12 has 88. Tests can tell the order of
    // the heroes from their ids alone.
    looks[key] = Map{{"ID", id}, {"Role", 1}, {"Race", id <= 3 ? 2 : 3}, {"Protect", 100 - id}};
  }
  Datatable::AddSampleTables(ZU::Util::JsonEncode(Map{{"HeroData", heroes}, {"CharData", looks}}));
  Datatable::AddSampleTables(R"({
    "StageData": {"102": {"StageID": 102, "Type": 3, "Grade": 3}},
    "DeckSlot": {"1": {"ID": 1}, "2": {"ID": 2, "Battle5": 4, "Battle10": 4, "Pvp": 9}}})");
  // The panel offers several formations only if the area in DeckSlotEnableArea exists, so it is
  // set to the area of the tests.
  for (const auto& [key, value] : {std::pair{"MaxEliteHeroNum", 5},
                                   {"MaxSupportHeroNum", 5},
                                   {"MaxArenaSupportHeroNum", 2},
                                   {"BossGradeForSupportHero", 3},
                                   {"RaidJoinTime", 60},
                                   {"GBMinHeroRank", 3},
                                   {"DeckSlotEnableArea", kArea},
                                   {"AutoSettingEnableArea", kArea}})
    Setting(key, value);
  Text(UITextEnum::COMMON_OK, "OK");
  Text(UITextEnum::COMMON_CANCEL, "Cancel");
  Text(UITextEnum::COMMON_SELECT_HERO, "Choose a hero");
  Text(UITextEnum::COMMON_DISABLE_HERO_GATHER, "Somebody is away");
  Text(UITextEnum::COMMON_INCLUDE_DISABLE_HERO, "Somebody can't fight");
  SetCards(kArea, "");
  store->maxOverNotiOffIDItems = {11, 12, 13};  // full ones hold no battle back
  Show<BaseOperatorUnit>();
  panels = Show<FormationPanels>();
  panels->object()->SetAsFirstSibling();
  panels->PushPanel(PanelType::LobbyMain);
}

void FormationTest::OwnHeroes(int32_t count, const std::string& more) {
  std::string heroes;
  // A count of 2 gives an object with the keys "1" and "2"; the comma goes before each entry but
  // the first. A count of 0 gives an empty object.
  for (int32_t id = 1; id <= count; ++id) {
    const std::string key = std::to_string(id);
    heroes += (id > 1 ? ", \"" : "\"") + key + R"(": {"idHero": )" + key +
              R"(, "level": 1, "rank": 3, "evo": 1})";
  }
  store->heroes.UpdateValues(Json("{" + heroes + "}"), false);
  // Comes second, so that it can change heroes who were just added.
  if (!more.empty()) store->heroes.UpdateValues(Json(more), false);
}

Rec<TarnEPData> FormationTest::Card(const std::string& json) {
  SetCards(kArea, json);
  return store->GetAreaEP(kArea, 0);
}
void FormationTest::Open(const Rec<TarnEPData>& card) {
  // An editor that is still open is left first, which saves its formation before the next card is
  // shown.
  Close();
  panels->PushPanel(PanelType::GameFormEdit, false, {card, Vector3(0)});
  Step(0.1);
}

void FormationTest::Close() {
  // The lobby stays at the bottom, so closing twice does no harm.
  if (panels->currentPanelData()->type != PanelType::LobbyMain) panels->PopPanel();
}

void FormationTest::SaveForm(GameFormType type, Ids idHeroes, int32_t index) {
  auto form = Rec<GameFormData>::New();
  form->idHeroes = std::move(idHeroes);
  form->isAutoSkillEnables.assign(5, true);
  DeviceSaveManager::Inst()->SaveGameFormData(type, form, index);
}
FormationTest::Ids FormationTest::Saved(GameFormType type, int32_t index) const {
  const auto form = DeviceSaveManager::Inst()->LoadGameFormData(type, index).data;
  return form ? form->idHeroes : Ids();
}

void FormationTest::Choose(int32_t idHero) {
  FindInScene<HeroList>()->Find(idHero)->OnClickBtn_Touch();
  Step(0);
}

}  // namespace Tarn
