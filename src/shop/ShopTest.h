#pragma once
// The fixture for tests of the shop and of rewards: an account, the popup layers, and rows and
// texts that a test needs.
#include <map>
#include <string>

#include "account/AccountDataStore.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "engine/Log.h"
#include "engine/SceneTest.h"
#include "framework/GlobalDataStore.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "records/TarnRewardData.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InputBlocker.h"
#include "ui/QXEffectItemManager.h"

namespace Tarn {

class ShopTest : public SceneTest {
 protected:
  void SetUp() override {
    SceneTest::SetUp();
    SceneObject::Make("account")->Add<AccountDataStore>();
    Show<GlobalDataStore>();
    Show<QXEffectItemManager>();
    popups = Show<GlobalPopupManager>();
    Show<GlobalOverlayPopupManager>();
    Show<InputBlocker>();
  }
  static AccountDataStore& store() { return *AccountDataStore::instance(); }
  // By their keys, as in "ItemBase.Name.5001".
  static void AddTexts(std::initializer_list<std::pair<const char*, const char*>> texts) {
    Datatable::Build::Change([&] {
      for (auto& [key, text] : texts) Datatable::dtML.Edit()[key] = text;
    });
  }
  static Rec<TarnRewardData> Reward(const char* type, int32_t id, int32_t value) {
    return Rec<TarnRewardData>::New(type, id, value);
  }
  static Rec<TarnHeroData> AddHero(int32_t id) {
    auto hero = Rec<TarnHeroData>::New();
    hero->idHero = id;
    store().heroes.Set(id, hero);
    return hero;
  }
  Ref<GlobalPopupManager> popups;
};

}  // namespace Tarn
