#pragma once
#include <vector>

#include "engine/Template.h"
#include "explore/NPCCraftInfoLinker.h"
#include "framework/Record.h"
#include "heroes/UICharacterSubPageHandler.h"

namespace Tarn {

class InscriptionInfoPopup;
struct TarnHeroData;

// A hero's inscription slots. On the hero's page a touch shows what is in one; at the NPC who
// writes inscriptions it chooses one.
class UICharacterInscriptionHandler : public UICharacterSubPageHandler, public NPCInscriptionPage {
  SCENE_CLASS(UICharacterInscriptionHandler, UICharacterSubPageHandler)
 public:
  using OnSlot = Action<Ref<UICharacterInscriptionHandler>>;

  int32_t idHero = 0;
  // Of the selected slot; the level is the next one.
  int32_t idInscriptionData = 0, idInscriptionSlot = 0, targetLevel = 0, enchant = 0;
  int32_t slotIndex() const { return m_SlotIndex; }

  using Super::SetData;
  void SetData(const Ref<HeroListItem>& item) override;
  Ref<UICharacterInscriptionHandler> ShowNpcInscription(int32_t idHero);
  Ref<UICharacterInscriptionHandler> SetOnClickSlot(OnSlot onClickSlot);
  void OpenForNPC(int32_t idHero, Action<const InscriptionSelection&> onSelect) override;
  void CloseForNPC() override { m_OnClickSlot = {}; }

 private:
  void InitUI(const Rec<TarnHeroData>& heroData, bool isNPCCraft);
  void SelectFirstSlot();
  void OnClickInscriptionItem(Ref<NPCCraftInscriptionItem> item);
  void OnChangeEnchant();

  std::vector<Ref<NPCCraftInscriptionItem>> m_InscriptionItems;
  Template<InscriptionInfoPopup> m_InscriptionInfoPopupPrefab;
  Ref<NPCCraftInscriptionEmptyTooltipItem> m_EmptyTooltipItem;
  int32_t m_SlotIndex = 0;
  bool m_IsNPCCraft = false;
  Ref<NPCCraftInscriptionItem> m_SelectInscriptionItem;
  OnSlot m_OnClickSlot;
};

}  // namespace Tarn
