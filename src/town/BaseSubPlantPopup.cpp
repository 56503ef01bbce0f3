/*
 * Draws the popup of one plant: its production and storage gauges, the slots on both sides, and a
 * save button whose look follows what can be saved. Show and InitData choose the plant, and both
 * lead to UpdateControls, which redraws from the plant's data and restarts the CheckResource
 * routine. While production still grows, that routine refreshes the produced amount and the save
 * button once a second. A press on save only runs the action that the owner has set; no request is
 * sent from here.
 */
#include "town/BaseSubPlantPopup.h"

#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingTables.h"
#include "data/base_guild_pvp/PlantLookup.h"
#include "data/types/PopupAlias.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "framework/SceneObjects.h"
#include "records/TarnPlantData.h"
#include "town/BasePanel.h"
#include "town/PlantSlotItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(BaseSubPlantPopup,
           FIELDS(m_Text_PlantName, m_Img_Production, m_Img_Storage, m_Tr_ProductSlotParent,
                  m_ProductionSlotPrefab, m_Tr_StorageSlotParent, m_StorageSlotPrefab, m_Btn_Save,
                  m_GrayScaleGroup_Save, m_GlobalButtonSpriteSet),
           IN(m_Img_Production, m_ProductionGauge, m_Text_ProductionAmount, m_Text_ProductionPower),
           IN(m_Img_Storage, m_StorageGauge, m_Text_StorageAmount),
           IN(m_Btn_Save, m_Img_SaveIcon, m_Obj_SaveBtnEffect),
           ON(m_GrayScaleGroup_Save, m_Btn_Save), OFF(m_Obj_SaveBtnEffect),
           BIND(m_Btn_Save, OnClickBtn_PlantSave), HANDLERS(OnClickBtn_Close),
           LABEL(m_Tr_ProductSlotParent, BASE_PLANT_PRODUCTION),
           LABEL(m_Tr_StorageSlotParent, BASE_PLANT_STORAGE), LABEL(m_Btn_Save, BASE_PLANT_SAVE),
           LABEL(OnClickBtn_Close, COMMON_CLOSE), HEADING(m_Text_ProductionAmount, BASE_PLANT_SAVE),
           HEADING(m_Text_StorageAmount, BASE_PLANT_STORAGE))

static const char* AliasOf(BUILDING id) {
  switch (id) {
    case BUILDING::REFINERY:
      return PopupAlias::RefinerySubPlantPopup;
    case BUILDING::LUMBERMILL:
      return PopupAlias::LumbermillSubPlantPopup;
    case BUILDING::MINE:
      return PopupAlias::MineSubPlantPopup;
    default:
      return "";
  }
}

void BaseSubPlantPopup::Show(const Args& values) {
  Super::Show(values);
  // The argument at 0 is the panel, which is not read here: the sprites are fetched through
  // BasePanel::instance() instead.
  m_SlotItem = values.at(1).As<Ref<BasePlantItem>>();
  SetAlias(AliasOf(m_SlotItem->idBuilding()));
  // The cells must exist before UpdateControls, because ShowSlots reads all six of each list with
  // at(), which throws on a list that is too short.
  MakeSlots();
  UpdateControls();
  CompleteShowAnimation();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::OPEN_PLANT_UI);
}
Ref<BaseSubPlantPopup> BaseSubPlantPopup::SetOnClickBtn_PlantSave(Action<> action) {
  m_ClickBtnPlantSaveAction = std::move(action);
  return this;
}
void BaseSubPlantPopup::RefreshData() {
  if (isShow()) UpdateControls();
}
void BaseSubPlantPopup::InitData(const Ref<BasePlantItem>& item) {
  if (!isShow()) return;
  m_SlotItem = item;
  UpdateControls();
}

// ----- slots -----

void BaseSubPlantPopup::MakeSlots() {
  // The cells are made on the first show and reused afterwards. Testing one list is enough, as
  // both are filled in the same pass.
  if (!m_ProductList.empty()) return;
  for (int32_t i = 0; i < TOTAL_SLOT_COUNT; ++i) {
    const auto column = static_cast<float>(i % SLOT_COUNT_IN_ROW),
               row = static_cast<float>(i / SLOT_COUNT_IN_ROW);
    // Index 4 gives column 1 and row 1, so the cell stands at x = -230 + 160 = -70 and y = -110 -
    // 160 = -270, measured from its parent.
    const Vector3 at{SLOT_START_X + column * SLOT_INTERVAL, SLOT_START_Y - row * SLOT_INTERVAL, 0};
    const auto make = [&](const auto& prefab, const auto& parent, Cells& cells,
                          PlantSlotType type) {
      auto cell = Util::MakeListItem(prefab, parent, cells);
      cell->object()->SetLocalPosition(at);
      cell->SetSlot(i, type);
    };
    make(m_ProductionSlotPrefab, m_Tr_ProductSlotParent, m_ProductList, PlantSlotType::Production);
    make(m_StorageSlotPrefab, m_Tr_StorageSlotParent, m_StorageList, PlantSlotType::Storage);
  }
}

// Only the first slot that is locked says so; those after it are just empty.
template <class Slots>
void BaseSubPlantPopup::ShowSlots(const Cells& cells, const Slots& slots, bool isProduction) {
  bool isLocked = false;
  for (int32_t i = 0; i < TOTAL_SLOT_COUNT; ++i) {
    const auto& cell = cells.at(static_cast<size_t>(i));
    const auto slot = slots.Get(i);
    // A slot in its first build still has level 0, so the upgrade test is needed to draw it from
    // its data and not as an empty one.
    if (slot && (slot->level >= 1 || slot->isUpgrade())) {
      cell->SetData(m_SlotItem, *slot);
      continue;
    }
    // With hall level 3 and unlock levels 2, 5 and 7 for three unbuilt slots, the first is drawn
    // as open, the second as locked until 5, and the third gets level 0 and so SetEmptyData with
    // false.
    const int32_t level = isLocked ? 0
                                   : Datatable::GetPlantSlotUnlockLevel(
                                         ToInt(m_SlotItem->idBuilding()), isProduction, i);
    if (level >= 1 && PlayerDataStore::PlayerData.HallLv < level) {
      isLocked = true;
      cell->SetLockData(level);
    } else {
      cell->SetEmptyData(level >= 1, m_SlotItem);
    }
  }
}

// ----- the rest -----

void BaseSubPlantPopup::UpdateControls() {
  if (!m_SlotItem) return;
  const auto plant = m_SlotItem->GetPlantData();
  const auto sprite = [this](PlantSpriteType type) {
    return BasePanel::instance()->GetSprite(type, m_SlotItem->idBuilding());
  };
  m_Text_PlantName->SetText(m_SlotItem->GetDtBaseBuilding()->Name());
  m_Img_Production->SetSprite(sprite(PlantSpriteType::Production));
  m_Text_ProductionPower->SetText(
      Datatable::GetUIText(UITextEnum::BASE_PLANT_PRODUCT_POWER, plant->activeProductPower));
  ShowSlots(m_ProductList, plant->productSlot, true);
  m_Img_Storage->SetSprite(sprite(PlantSpriteType::Storage));
  ShowAmount(m_Text_StorageAmount, m_StorageGauge, plant->curResource(), plant->capacity);
  ShowSlots(m_StorageList, plant->storageSlot, false);
  m_Img_SaveIcon->SetSprite(sprite(PlantSpriteType::Resource01));
  // The old routine is stopped first, so repeated refreshes never leave two of them drawing at
  // once. The restart also matters for the values that CheckResource reads only at its start.
  StopRoutine("CheckResource");
  StartRoutine(CheckResource());
}
void BaseSubPlantPopup::ShowAmount(const Ref<QXText>& text, const Ref<QXGauge>& gauge,
                                   int32_t amount, int32_t capacity) {
  text->SetText(ZU::Util::StringFormat("{0:N0} <color=#ff6000><size=24>/ {1:N0}</size></color>",
                                       amount, capacity));
  gauge->SetFillAmount(ZU::Util::Ratio(amount, capacity));
}

// Capacity and the storage's full flag are read once, and only the production is read again on
// each tick. Code that changes the stored amount must therefore call UpdateControls for the save
// button to follow.
Routine BaseSubPlantPopup::CheckResource() {
  const auto plant = m_SlotItem->GetPlantData();
  const int32_t capacity = plant->productCapacity;
  const bool isFull = plant->isStorageFull();
  const auto show = [&](int32_t production) {
    ShowAmount(m_Text_ProductionAmount, m_ProductionGauge, production, capacity);
    // A full storage wins over everything else. Otherwise a production of 0 gives Empty and one of
    // 120 gives Enable.
    SetSaveBtnState(isFull           ? SaveBtnState::Full
                    : production < 1 ? SaveBtnState::Empty
                                     : SaveBtnState::Enable);
  };
  // Without production power the amount cannot grow, so 0 is shown once and no ticking is started.
  if (plant->activeProductPower < 1) {
    show(0);
    co_return;
  }
  for (;;) {
    const int32_t production = plant->curProduction();
    show(production);
    // Tested after the drawing, so the final, full amount still reaches the screen before the
    // routine ends.
    if (production >= capacity) co_return;
    co_await WaitRealSeconds(1);
  }
}

void BaseSubPlantPopup::SetSaveBtnState(SaveBtnState state) {
  // CheckResource calls this on each tick, so an unchanged state returns before any sprite or
  // effect is touched. The field starts as None, which lets the first real state through.
  if (std::exchange(m_SaveBtnState, state) == state) return;
  m_Obj_SaveBtnEffect->SetActive(state == SaveBtnState::Enable);
  // Empty and Full look different: Empty switches on the gray group, while Full keeps it off and
  // takes another button sprite. The effect runs for Enable alone.
  m_GrayScaleGroup_Save->SetActive(state == SaveBtnState::Empty);
  m_Btn_Save->image()->SetSprite(m_GlobalButtonSpriteSet->GetSprite(
      state == SaveBtnState::Full ? SpriteType::GlobalButton_4 : SpriteType::GlobalButton_1));
}

}  // namespace Tarn
