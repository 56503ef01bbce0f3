#pragma once
#include <string>
#include <vector>

#include "data/Table.h"
#include "data/character/CharacterTables.h"
#include "data/types/CraftTypes.h"
#include "explore/ExploreTypes.h"
#include "explore/NPCCraftInfoLinker.h"
#include "framework/Record.h"
#include "ui/Panel.h"

namespace Tarn {

class HeroList;
class HeroListItem;
class MerchantBuyItemPopup;
class MerchantPopup;
class MerchantSlotItem;
class NPCCharacterInfoLinker;
class NPCCraftButton;
class NPCCraftInfoAnimationLinker;
class NPCCraftListLinker;
class NPCSlotItem;
struct TarnEPData;

// What an NPC says, in one of three places.
class NPCSpeechItem : public Component {
  SCENE_CLASS(NPCSpeechItem, Component)
 public:
  void ShowSpeech(const std::string& content, NPCSpeechType type);
  // The first words of an event.
  void ShowSpeech(int32_t idEventAction, NPCSpeechType type);
  void Hide();

 private:
  static std::string GetEventActionString(int32_t idEventAction);
  static Tween PopAnimation(const Ref<SceneObject>& bubble);
  std::vector<Ref<SceneObject>> m_SpeechObjects;  // by NPCSpeechType, like their texts
  std::vector<Ref<QXText>> m_SpeechTexts;
};

// An NPC on the exploration board: its shop, and the crafts that heroes do in its places. The
// player chooses a craft, a recipe and a hero; for inscriptions a hero and one of its slots. An NPC
// without crafts is nothing but a merchant.
class NPCPanel : public Panel {
  SCENE_CLASS(NPCPanel, Panel)
 public:
  void Show(const Args& values) override;  // the card
  void Hide(const Args& values) override { HidePanel(); }
  bool OnCallByBackButtonManager() override;
  void OnClickShop();

 private:
  void ShowPanel(Rec<TarnEPData> epdata, bool isFirstShow);
  void ShowHome(bool isFirstShow);
  void Reshow() { ShowPanel(m_EPData, false); }
  void HidePanel();
  void ClearUI();
  int32_t like() const;
  static bool GetEnableAssignHero();
  void Say(int32_t idEventAction, NPCSpeechType type);

  // ----- crafts -----
  void OnClickCraftButton(int32_t index);
  void SetCraftTypeUI();
  void MakeHeroList();
  void OpenHeroList();
  void OnClickListItem(int32_t id, Vector3 from);
  void OnClickCraftItemMoveAnimationEnd();
  void OnClickHeroListItem(int32_t idHero);
  void OnClickHeroItemInscription(Ref<HeroListItem> item);
  void OpenInscriptionPage();
  void OnClickInscriptionSlot(const InscriptionSelection& slot);
  void OnClickAssignButton(Ref<NPCCraftInfoLinker> craft);
  void OnClickExtractInfoButton(int32_t idExtract, int32_t count);

  // ----- the shop -----
  void OpenShop();
  void OnClickItemSlot(Ref<MerchantSlotItem> slot);
  void OnBuyEnd(Ref<MerchantSlotItem> slot);
  void OnMerchantHide();

  Ref<NPCCharacterInfoLinker> m_NPCCharacterInfoLinker;
  Ref<NPCSpeechItem> m_NPCSpeechLinker;
  Ref<NPCSlotItem> m_NPCSlotItem;
  Ref<SceneObject> m_ButtonObject;
  Ref<NPCCraftButton> m_Craft0Button, m_Craft1Button;
  Ref<QXButton> m_ShopButton;
  Ref<NPCCraftListLinker> m_NPCCraftListLinker;
  Ref<SceneObject> m_HeroListParent, m_InscriptionParent;
  Ref<NPCCraftInfoAnimationLinker> m_NPCCraftInfoAnimationLinker;
  Ref<NPCCraftInfoLinker> m_NPCCraftInfoLinker;
  Template<HeroList> m_HeroListPrefab;
  std::string m_InscriptionInfoPrefab{"UICharacterInscriptionHandler"};  // an NPCInscriptionPage
  Template<MerchantPopup> m_MerchantPopupPrefab;
  Template<MerchantBuyItemPopup> m_MerchantBuyItemPopupPrefab;

  int32_t m_SelectHeroId = 0, m_CraftId = 0;
  bool m_IsMerchantOnlyNPC = false, m_IsEnableAssignHero = false, m_IsFullAssignSlot = false;
  NPCUIState m_NPCUIState = NPCUIState::Home;
  CRAFT_TYPE m_CraftType = CRAFT_TYPE::ENDINDEX;
  Row<Datatable::NPCData> m_NPCData;
  Rec<TarnEPData> m_EPData;
  Ref<MerchantPopup> m_UIAreaSearchMerchantHandler;
  Ref<SceneObject> m_InscriptionObject;
  Ref<NPCInscriptionPage> m_InscriptionInfo;
  Ref<HeroList> m_HeroList;
};

}  // namespace Tarn
