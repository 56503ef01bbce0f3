/*
 * Adds to a character list a select mode and marks for characters that a plant has already. Open
 * stores the mode, initialises the list once and lets InitList fill it; ChangeOpen marks the
 * existing cells anew for another selection. In Default mode no cell is marked as used and
 * FindAutoTouch runs at the end of Open.
 */
#pragma once
#include "data/types/TownTypes.h"
#include "heroes/UICharacterListHandler.h"

namespace Tarn {

// A list from which the player takes a defender for a plant of the town. Cells of class T tell
// which plant has the character already.
template <class T>
class UIPlantCharacterListHandler : public UICharacterListHandler<T> {
  SCENE_BASE(UIPlantCharacterListHandler, UICharacterListHandler<T>)
 public:
  using UsedPlants = OrderedMap<int32_t, int32_t>;  // plants by character

  Event<Ref<T>> onClickListItem;  // every touched cell

  virtual void Open(TarnTowerSelectMode mode, int32_t idSelected, const UsedPlants& usedPlants);
  // For derived lists to fill in. It runs after Init and with the mode already set, so it may call
  // SetSelectAndUsedPlant on its cells.
  virtual void InitList(int32_t /*idSelected*/, const UsedPlants& /*usedPlants*/) {}
  void ChangeOpen(int32_t idSelected, const UsedPlants& usedPlants);
  void SetSelectAndUsedPlant(const Ref<T>& item, int32_t idSelected, const UsedPlants& usedPlants);
  void SelectItem(int32_t id);

  using Super::OnSelectItem;
  void OnSelectItem(const Ref<T>& item) override;

 protected:
  TarnTowerSelectMode m_SelectMode = TarnTowerSelectMode::Default;
};

template <class T>
void UIPlantCharacterListHandler<T>::DescribeScene(SceneFields&) {}

template <class T>
void UIPlantCharacterListHandler<T>::Open(TarnTowerSelectMode mode, int32_t idSelected,
                                          const UsedPlants& usedPlants) {
  m_SelectMode = mode;
  if (!this->m_IsInited) this->Init();
  InitList(idSelected, usedPlants);
  if (mode == TarnTowerSelectMode::Default) this->FindAutoTouch();
}

template <class T>
void UIPlantCharacterListHandler<T>::ChangeOpen(int32_t idSelected, const UsedPlants& usedPlants) {
  // The old cell is let go before the loop, which may touch a new one.
  if (this->m_SelectedItem) this->m_SelectedItem->Release();
  this->m_SelectedItem = {};
  for (const auto& item : this->m_ItemsList) SetSelectAndUsedPlant(item, idSelected, usedPlants);
}

template <class T>
void UIPlantCharacterListHandler<T>::SetSelectAndUsedPlant(const Ref<T>& item, int32_t idSelected,
                                                           const UsedPlants& usedPlants) {
  const int32_t id = item->GetID();
  const auto plant = usedPlants.find(id);
  // The selected character is tested first, so its own plant doesn't mark it as used. In Edit mode
  // with 5 selected and plants {5: 2, 8: 3}, cell 5 is unmarked and touched, and cell 8 shows
  // plant 3. The mark goes before the touch because OnSelectItem refuses used cells.
  if (m_SelectMode == TarnTowerSelectMode::Edit && id == idSelected) {
    item->SetUsedPlant(false, 0);
    item->OnClickBtn_Touch();
  } else if (m_SelectMode == TarnTowerSelectMode::Edit && plant != usedPlants.end()) {
    item->SetUsedPlant(true, plant->second);
  } else {
    item->SetUsedPlant(false, 0);
  }
}

template <class T>
void UIPlantCharacterListHandler<T>::SelectItem(int32_t id) {
  // Calls the base directly, so a used cell can be selected too and onClickListItem stays silent.
  const auto item = this->FindListItem(id);
  if (!item) return;
  Super::OnSelectItem(item);
  if (m_SelectMode == TarnTowerSelectMode::Edit) item->SetUsedPlant(false, 0);
}

template <class T>
void UIPlantCharacterListHandler<T>::OnSelectItem(const Ref<T>& item) {
  // Outside Default mode a used cell isn't selected, but listeners still hear of the touch.
  if (m_SelectMode == TarnTowerSelectMode::Default || !item->IsUsed()) Super::OnSelectItem(item);
  onClickListItem(item);
}

}  // namespace Tarn
