#pragma once
#include "heroes/UICharacterGrowthHandler.h"
#include "heroes/UICharacterPageHandler.h"
#include "town/PlantCharListItem.h"

namespace Tarn {

// The page beside the list of Tarns.
class UIBaseDetailTarnPageHandler : public UICharacterPageHandler<TarnListItem> {
  SCENE_CLASS(UIBaseDetailTarnPageHandler, UICharacterPageHandler<TarnListItem>)
 public:
  void ReInit() { UpdateSubPage(); }
  void OnClickListItem(Ref<TarnListItem> item);
  void OnCreated() override;

 private:
  void UpdateTarnData(int32_t key, Rec<TarnTarnData> record);
};

// What it shows: growth.
class UITarnSubPageHandler : public UICharacterGrowthHandler {
  SCENE_CLASS(UITarnSubPageHandler, UICharacterGrowthHandler)
};

}  // namespace Tarn
