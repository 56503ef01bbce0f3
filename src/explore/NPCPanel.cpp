/*
 * Walks the player from an NPC's home page through a craft list to the choice of a hero, or into
 * its shop, and sends the finished choice to the server. m_NPCUIState holds the page, and the back
 * key reads it to find the page before. A new page often waits for the character's motion to end,
 * so the choices made so far are kept in m_CraftType, m_CraftId and m_SelectHeroId for the
 * callbacks. A successful assignment or the closing of the shop leads back through Reshow, which
 * reads the records afresh; a pure merchant is closed with its shop.
 */
#include "explore/NPCPanel.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/Texts.h"
#include "data/TutorialEvents.h"
#include "engine/SceneData.h"
#include "explore/ExtractInfo.h"
#include "explore/MerchantPopup.h"
#include "explore/NPCCharacterInfoLinker.h"
#include "explore/NPCCraftListLinker.h"
#include "explore/NPCSlotItem.h"
#include "framework/GameObjectPool.h"
#include "heroes/HeroList.h"
#include "records/TarnHeroData.h"
#include "records/TarnNPCData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "ui/HudManager.h"
#include "ui/InputBlocker.h"
#include "ui/PanelManager.h"
#include "ui/QXTween.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(NPCSpeechItem, FIELDS(m_SpeechObjects), IN(m_SpeechObjects, m_SpeechTexts))
SCENE_DATA(NPCPanel,
           FIELDS(m_NPCCharacterInfoLinker, m_NPCSpeechLinker, m_NPCSlotItem, m_ButtonObject,
                  m_NPCCraftListLinker, m_HeroListParent, m_InscriptionParent,
                  m_NPCCraftInfoAnimationLinker, m_NPCCraftInfoLinker, m_HeroListPrefab,
                  m_InscriptionInfoPrefab, m_MerchantPopupPrefab, m_MerchantBuyItemPopupPrefab),
           IN(m_ButtonObject, m_Craft0Button, m_Craft1Button, m_ShopButton),
           BIND(m_ShopButton, OnClickShop), HUD(BackButton, Gold, Crystal),
           LABEL(m_ShopButton, NPC_SHOP))

static void Toast(UITextEnum text) { AccountHooks::ShowMessage(Datatable::GetUIText(text)); }
// The player waits for the motion.
static void Then(const Tween& motion, Action<> next) {
  QXTween::SetIsBlockInputEvent(motion, true).OnComplete(std::move(next));
}

// ----- NPCSpeechItem -----

void NPCSpeechItem::ShowSpeech(const std::string& content, NPCSpeechType type) {
  // The enum value is the index into both lists, so their order in the scene must match it. at()
  // throws if a bubble is absent. Other bubbles stay as they are: call Hide before speaking from
  // another place.
  const auto index = static_cast<size_t>(type);
  m_SpeechObjects.at(index)->SetActive(true);
  m_SpeechTexts.at(index)->SetText(content);
  PopAnimation(m_SpeechObjects[index]);
}
void NPCSpeechItem::ShowSpeech(int32_t idEventAction, NPCSpeechType type) {
  ShowSpeech(GetEventActionString(idEventAction), type);
}
std::string NPCSpeechItem::GetEventActionString(int32_t idEventAction) {
  const auto& events = *Datatable::dtEventActionGroups;
  // An unknown id or an empty group gives an empty text, and the bubble still pops up.
  const auto found = events.find(idEventAction);
  return found == events.end() || found->second.empty() ? "" : found->second[0]->DialogText();
}
Tween NPCSpeechItem::PopAnimation(const Ref<SceneObject>& bubble) {
  // Without this, a second speech in quick succession would leave two sequences scaling the same
  // bubble.
  KillTweens(bubble);
  return MakeSequence()
      .Append(ScaleTo(bubble, Vector2(1.1f), 0.2))
      .Append(ScaleTo(bubble, Vector2(1), 0.1));
}
void NPCSpeechItem::Hide() {
  for (auto& bubble : m_SpeechObjects) bubble->SetActive(false);
}

// ----- coming and going -----

void NPCPanel::Show(const Args& values) {
  if (!values.empty()) ShowPanel(values[0].As<Rec<TarnEPData>>(), true);
  CompleteShowAnimation();
}

int32_t NPCPanel::like() const { return Store().GetNPCLike(m_NPCData->ID); }
bool NPCPanel::GetEnableAssignHero() {
  for (const auto& [id, hero] : Store().heroes)
    if (!hero->isGatherDispatch()) return true;
  return false;
}
void NPCPanel::Say(int32_t idEventAction, NPCSpeechType type) {
  m_NPCSpeechLinker->ShowSpeech(idEventAction, type);
}

void NPCPanel::ShowPanel(Rec<TarnEPData> epdata, bool isFirstShow) {
  // Set before the NPC is looked up, so that the back key can leave the panel even if there is no
  // such NPC.
  m_NPCUIState = NPCUIState::Home;
  m_IsEnableAssignHero = GetEnableAssignHero();
  m_EPData = epdata;
  m_NPCData = Datatable::dtNPCData[epdata->value];
  // The list stays with the panel, so its callbacks are set once and a Reshow leaves them alone.
  if (isFirstShow) {
    m_NPCCraftListLinker->SetOnClickCraftItem({this, &NPCPanel::OnClickListItem})
        ->SetOnClickExtractInfo({this, &NPCPanel::OnClickExtractInfoButton});
  }
  ClearUI();
  if (!m_NPCData) return LogWarning("no NPC " + std::to_string(epdata->value));
  m_IsMerchantOnlyNPC = m_NPCData->CraftType_0 == 0 && m_NPCData->CraftType_1 == 0;
  if (auto hud = HudManager::inst()) hud->SetTitle(m_NPCData->Title());
  m_NPCCharacterInfoLinker->SetData(m_NPCData);
  if (m_IsMerchantOnlyNPC) return OnClickShop();
  // OpenHeroList uses m_HeroList without a check. That holds because OnClickCraftButton turns the
  // player away under the same flag that skips this call.
  if (m_IsEnableAssignHero) MakeHeroList();
  ShowHome(isFirstShow);
}

void NPCPanel::ShowHome(bool isFirstShow) {
  m_ButtonObject->SetActive(true);
  m_ShopButton->object()->SetActive(true);
  m_NPCSlotItem->Show(m_NPCData->ID, {this, &NPCPanel::Reshow});
  const auto npc = Store().npc.Get(m_NPCData->ID);
  if (!npc) return LogWarning("m_NPCData.ID is not contain key : " + std::to_string(m_NPCData->ID));
  // Full until one slot proves otherwise, so an NPC without any slots counts as full, too.
  m_IsFullAssignSlot = true;
  for (const auto& [index, slot] : npc->slot)
    if (slot->isEnableAssign()) m_IsFullAssignSlot = false;
  m_Craft0Button->SetData(m_NPCData->CraftType_0, 0);
  m_Craft1Button->SetData(m_NPCData->CraftType_1, 1);
  // Both buttons share one callback and are told apart by the index given to SetData. Gray is a
  // look: the button still takes the touch, and OnClickCraftButton answers with the reason.
  for (auto& button : {m_Craft0Button, m_Craft1Button})
    button->SetOnClick({this, &NPCPanel::OnClickCraftButton})
        ->SetGrayScaleGroup(m_IsFullAssignSlot);
  Then(m_NPCCharacterInfoLinker->ShowMoveUp(isFirstShow), Bound(this, [this] {
         Say(m_IsFullAssignSlot ? m_NPCData->DialogCraftBusy : m_NPCData->DialogIntro,
             NPCSpeechType::Center);
       }));
}

// Hides the parts but keeps the chosen craft, recipe and hero, since the back key rebuilds the
// craft list from m_CraftType afterwards.
void NPCPanel::ClearUI() {
  m_NPCSpeechLinker->Hide();
  m_ButtonObject->SetActive(false);
  if (m_HeroList) m_HeroList->Close();
  m_InscriptionParent->SetActive(false);
  m_NPCCraftInfoAnimationLinker->Hide();
  m_NPCCraftInfoLinker->Hide();
  m_NPCCraftListLinker->Hide();
  m_NPCSlotItem->Hide();
}

void NPCPanel::HidePanel() {
  if (m_HeroList) {
    // The list goes back to a pool and may be used elsewhere, so both listeners come off first;
    // which of them is set depends on the last craft.
    m_HeroList->onClickHeroID.Remove(this, &NPCPanel::OnClickHeroListItem);
    m_HeroList->onClickHeroListItem.Remove(this, &NPCPanel::OnClickHeroItemInscription);
    m_HeroList->Close();
    GameObjectPool::Push(std::exchange(m_HeroList, {})->object());
  }
  if (m_InscriptionInfo) m_InscriptionInfo->CloseForNPC();
  if (m_InscriptionObject) GameObjectPool::Push(m_InscriptionObject);
  m_InscriptionInfo = {};
  m_InscriptionObject = {};
  m_CraftType = CRAFT_TYPE::ENDINDEX;
  m_SelectHeroId = m_CraftId = 0;
  m_NPCCharacterInfoLinker->Hide();
  // The member is emptied before the popup is told to hide, so whatever that sets off finds no
  // shop here.
  if (auto shop = std::exchange(m_UIAreaSearchMerchantHandler, {}); shop && shop->isShow())
    shop->HideNoArgument();
  ClearUI();
  CompleteHideAnimation();
}

bool NPCPanel::OnCallByBackButtonManager() {
  const NPCUIState state = m_NPCUIState;
  // False leaves the key to the caller, which closes the panel. A chosen recipe or hero leads back
  // to the list of the same craft, and that list leads home.
  if (state == NPCUIState::Home) return false;
  ClearUI();
  if (state == NPCUIState::ShowCraftList)
    Reshow();
  else
    SetCraftTypeUI();
  InputBlocker::ResetBlockByPanel();
  return true;
}

// ----- crafts -----

void NPCPanel::OnClickCraftButton(int32_t index) {
  if (m_IsFullAssignSlot) return Toast(UITextEnum::COMMON_FULL_SLOT);
  if (!m_IsEnableAssignHero) return Toast(UITextEnum::NPC_NOT_ENABLE_GATHER_HERO_MESSAGE);
  m_CraftType = To<CRAFT_TYPE>(index == 1 ? m_NPCData->CraftType_1 : m_NPCData->CraftType_0);
  SetCraftTypeUI();
}

void NPCPanel::MakeHeroList() {
  // A Reshow keeps the list it has instead of taking another from the pool.
  if (!m_HeroList) m_HeroList = GameObjectPool::Pop(m_HeroListPrefab, m_HeroListParent);
  if (m_HeroList) m_HeroList->Close();
}
void NPCPanel::OpenHeroList() {
  m_SelectHeroId = 0;
  // The list outlives a change of craft. Taking both listeners off before adding one keeps a touch
  // from being handled twice or by the wrong craft.
  m_HeroList->onClickHeroID.Remove(this, &NPCPanel::OnClickHeroListItem);
  m_HeroList->onClickHeroListItem.Remove(this, &NPCPanel::OnClickHeroItemInscription);
  if (m_CraftType == CRAFT_TYPE::INSCRIPTION)
    m_HeroList->onClickHeroListItem.Add(this, &NPCPanel::OnClickHeroItemInscription);
  else
    m_HeroList->onClickHeroID.Add(this, &NPCPanel::OnClickHeroListItem);
  m_HeroList->OpenHeroList(HeroSelectMode::Gather, 0, 1, {}, false, false);
}

void NPCPanel::SetCraftTypeUI() {
  m_NPCUIState = NPCUIState::ShowCraftList;
  m_NPCSpeechLinker->Hide();
  m_ButtonObject->SetActive(false);
  m_NPCSlotItem->Hide();
  const bool isInscription = m_CraftType == CRAFT_TYPE::INSCRIPTION;
  // An inscription has no recipes, so the hero list takes the place of the craft list. Recipes are
  // filled in now but shown when the character has moved aside.
  if (isInscription)
    OpenHeroList();
  else
    m_NPCCraftListLinker->Init(m_CraftType, like(), m_EPData);
  Then(m_NPCCharacterInfoLinker->ShowSide(NPCCharacterSideType::Right),
       Bound(this, [this, isInscription] {
         if (!isInscription) m_NPCCraftListLinker->Show();
         Say(m_NPCData->DialogCraft00, NPCSpeechType::Right);
       }));
}

void NPCPanel::OnClickListItem(int32_t id, Vector3 from) {
  // Kept before the flight starts, because the callback at its end takes no arguments. Until then
  // the page is still ShowCraftList.
  m_CraftId = id;
  m_NPCCraftInfoAnimationLinker->SetOnClickExtractInfo({this, &NPCPanel::OnClickExtractInfoButton});
  Then(m_NPCCraftInfoAnimationLinker->ShowInfoAnimation(m_CraftType, id, like(), from),
       {this, &NPCPanel::OnClickCraftItemMoveAnimationEnd});
}
void NPCPanel::OnClickCraftItemMoveAnimationEnd() {
  m_NPCUIState = NPCUIState::SelectList;
  m_NPCCraftListLinker->Hide();
  Say(m_NPCData->DialogCraft01, NPCSpeechType::Right);
  OpenHeroList();
  // Hero 0 means that nobody is chosen yet, in step with OpenHeroList, which has just cleared
  // m_SelectHeroId.
  m_NPCCraftInfoLinker->SetData(m_CraftType, m_CraftId, 0)
      ->SetOnClickAssginButton({this, &NPCPanel::OnClickAssignButton});
}
void NPCPanel::OnClickHeroListItem(int32_t idHero) {
  // A second touch on the same hero would rebuild the recipe info for nothing.
  if (m_CraftId == 0 || m_SelectHeroId == idHero) return;
  m_SelectHeroId = idHero;
  m_NPCCraftInfoLinker->SetData(m_CraftType, m_CraftId, idHero)
      ->SetOnClickAssginButton({this, &NPCPanel::OnClickAssignButton});
}

void NPCPanel::OnClickHeroItemInscription(Ref<HeroListItem> item) {
  m_NPCUIState = NPCUIState::SelectList;
  m_SelectHeroId = item->GetID();
  m_HeroList->Close();
  m_NPCCraftInfoLinker->ShowInscriptionSelectHero(m_SelectHeroId,
                                                  {this, &NPCPanel::OpenInscriptionPage});
}
void NPCPanel::OpenInscriptionPage() {
  m_InscriptionParent->SetActive(true);
  // The page is found by name, taken from the pool once and kept until HidePanel. If the template
  // isn't there, the member stays empty and the next call looks again.
  if (!m_InscriptionInfo) {
    const Ref<SceneObject> page = FindTemplate(m_InscriptionInfoPrefab).tree();
    if (!page) return LogWarning("there is no " + m_InscriptionInfoPrefab);
    m_InscriptionObject = GameObjectPool::Pop(page, m_InscriptionParent);
    m_InscriptionInfo = m_InscriptionObject->Get<NPCInscriptionPage>();
  }
  m_InscriptionInfo->OpenForNPC(m_SelectHeroId, {this, &NPCPanel::OnClickInscriptionSlot});
}
void NPCPanel::OnClickInscriptionSlot(const InscriptionSelection& slot) {
  // A slot at its highest level can't be written any further, so the hero is shown without a
  // callback to go on with.
  if (Util::CheckInscriptionMaxLv(slot.targetLevel))
    m_NPCCraftInfoLinker->ShowInscriptionSelectHero(slot.idHero);
  else
    m_NPCCraftInfoLinker->SetData(slot)->SetOnClickAssginButton(
        {this, &NPCPanel::OnClickAssignButton});
}

void NPCPanel::OnClickAssignButton(Ref<NPCCraftInfoLinker> craft) {
  // Checked here so that a player who is short of gold causes no request. Hero and recipe come
  // from this panel, count, cost and slot from the linker.
  if (!Store().CheckEnoughCostType(PlayerDataFieldType::Gold, craft->craftCost, true)) return;
  const int32_t idSearch = m_EPData->idSearch, epNum = m_EPData->epNum, type = ToInt(m_CraftType);
  Rec<QXRequest> request;
  switch (m_CraftType) {
    case CRAFT_TYPE::BREWING:
    case CRAFT_TYPE::SPELL_SCRIBING:
    case CRAFT_TYPE::ALCHEMY_MIX:
    case CRAFT_TYPE::ALCHEMY_EXTRACT:
      request = TarnHandler::doCraftAssign(idSearch, epNum, type, m_SelectHeroId,
                                           craft->currentCraftCount, m_CraftId);
      break;
    case CRAFT_TYPE::INSCRIPTION:
      request = TarnHandler::doInscriptionAssign(idSearch, epNum, type, m_SelectHeroId,
                                                 craft->inscriptionSlotIndex);
      break;
    // ENDINDEX, which HidePanel leaves behind, ends up here and sends nothing.
    default:
      return;
  }
  // Runs on success alone: after a refusal the page and the choices stay, and the player can try
  // again.
  request->SetSuccessAction({this, &NPCPanel::Reshow});
}
void NPCPanel::OnClickExtractInfoButton(int32_t idExtract, int32_t count) {
  ShowExtractInfo({idExtract, count});
}

// ----- the shop -----

void NPCPanel::OnClickShop() {
  if (!m_EPData) return;
  m_NPCSpeechLinker->Hide();
  m_NPCSlotItem->Hide();
  m_ButtonObject->SetActive(false);
  // A pure merchant skips ShowHome and with it the upward motion, so the character is put in place
  // at once before it moves to the side.
  if (m_IsMerchantOnlyNPC) m_NPCCharacterInfoLinker->InstantlyMoveUp();
  Then(m_NPCCharacterInfoLinker->ShowSide(NPCCharacterSideType::Left), {this, &NPCPanel::OpenShop});
}
void NPCPanel::OpenShop() {
  Say(m_NPCData->DialogShopDefault, NPCSpeechType::Left);
  m_UIAreaSearchMerchantHandler = panelManager()->ShowPopup(m_MerchantPopupPrefab, {m_EPData});
  m_UIAreaSearchMerchantHandler->SetOnClickItemSlot({this, &NPCPanel::OnClickItemSlot})
      ->SetHidePopupAction({this, &NPCPanel::OnMerchantHide});
}
void NPCPanel::OnClickItemSlot(Ref<MerchantSlotItem> slot) {
  if (slot->IsSoldOut()) return;
  panelManager()
      ->ShowPopup(m_MerchantBuyItemPopupPrefab, {m_EPData, slot, m_EPData->value})
      ->SetBuyDelegate({this, &NPCPanel::OnBuyEnd});
}
void NPCPanel::OnBuyEnd(Ref<MerchantSlotItem> slot) {
  slot->UpdateUI();
  Say(m_UIAreaSearchMerchantHandler->IsSoldOut() ? m_NPCData->DialogShopSoldout
                                                 : m_NPCData->DialogShopBuy,
      NPCSpeechType::Left);
}
void NPCPanel::OnMerchantHide() {
  // The popup also closes when the panel itself is going away. Going on then would pop a second
  // panel or rebuild a page that is being left.
  if (panelManager()->isHidingPanel() || !object()->ActiveInScene()) return;
  m_UIAreaSearchMerchantHandler = {};
  if (m_IsMerchantOnlyNPC)
    panelManager()->PopPanel();
  else
    Reshow();
}

}  // namespace Tarn
