#pragma once
#include <vector>

#include "framework/Record.h"
#include "heroes/HeroInfoSkillItem.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "records/TarnDictionary.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

// The skills of a hero or Tarn, the learned ones first.
class UICharacterSkillHandler : public UICharacterSubPageHandler {
  SCENE_CLASS(UICharacterSkillHandler, UICharacterSubPageHandler)
 public:
  using Super::SetData;
  void SetData(const Ref<HeroListItem>& item) override;
  void SetData(const Ref<TarnListItem>& item) override;

 private:
  // Skills that aren't listed have the default level; without a list all count as learned.
  void UpdateControls(int32_t idCharData, int32_t defaultSkillLv,
                      const TarnDictionary<int32_t, int32_t>* skills);

  Ref<QXScrollRect> m_ScrollRect;
  Template<HeroInfoSkillItem> m_ItemPrefab;
  Rec<TarnHeroData> m_HeroData;  // none for a Tarn
};

}  // namespace Tarn
