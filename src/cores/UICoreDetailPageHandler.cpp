/*
 * Runs the core panel, in which several tab pages share one list of cores. Open takes the list
 * from a pool and connects its clicks, SelectTab swaps the page and refills the list with the kind
 * of cores that the tab needs, and Close hands the list back. The list therefore exists only
 * between Open and Close, while the pages stay once they are made. A core to be selected at the
 * start travels in m_IdTargetCore from Init to the next SelectTab, which uses it up.
 */
#include "cores/UICoreDetailPageHandler.h"

#include "account/AccountDataStore.h"
#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "cores/UICoreEnchantSubPage.h"
#include "cores/UICoreEvolutionSubPage.h"
#include "cores/UICoreInfoSubPageHandler.h"
#include "cores/UICoreSaleSubPage.h"
#include "cores/UICoreSynthesisSubPage.h"
#include "data/items/CoreTables.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UICoreDetailPageHandler, FIELDS(m_CoreListPrefab, m_CoreListPrentTransform),
           SET(m_SubPageHandlers, 0), SET(m_SubTabNotiObjs, 0),
           KIND(m_SubPagePrefabs, UICoreInfoSubPageHandler, UICoreEvolutionSubPage,
                UICoreSaleSubPage, UICoreEnchantSubPage, UICoreSynthesisSubPage),
           TABS(m_TabButtonGroup, CORE_LIST_PAGE_TITLE, CORE_NORMAL_EVOLUTION_PAGE_TITLE, CORE_SALE,
                CORE_ENCHANT_PAGE_TITLE, CORE_SYNTHESIS),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[1],
                        "The core gets another star, and uses up another core."),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[3],
                        "The core gets stronger, and uses up other cores."),
           EXPLAINED_AS(m_TabButtonGroup.m_TabItems[4],
                        "Two cores of as many stars become a new one, sometimes a unique one."))

using Tab = CoreDetailPageSubTabType;

// Returns a reference, so that adding and removing the delegate reach the inventory itself and not
// a copy.
static TarnDictionary<int32_t, Rec<TarnCoreData>>& Inventory() {
  return AccountDataStore::instance()->core->inventory;
}

void UICoreDetailPageHandler::OnCreated() {
  m_SubPageHandlers.resize(m_SubPagePrefabs.size());  // made when they are first needed
  Inventory().updateDelegate.Add(this, &UICoreDetailPageHandler::UpdateCoreData);
}
void UICoreDetailPageHandler::OnDestroyed() {
  // The account data may already be gone when the panel is destroyed, and there is then nothing to
  // remove the delegate from.
  if (AccountDataStore::instance())
    Inventory().updateDelegate.Remove(this, &UICoreDetailPageHandler::UpdateCoreData);
}
void UICoreDetailPageHandler::UpdateCoreData(int32_t key, Rec<TarnCoreData> data) {
  // Changes are reported from OnCreated until OnDestroyed, so one can arrive while the panel is
  // closed and has no list. A core that the list doesn't show has no cell and is skipped as well.
  if (!m_CoreList || !data) return;
  if (const auto cell = m_CoreList->GetCoreListItemById(key)) cell->UpdateUI();
}

// ----- coming and going -----

void UICoreDetailPageHandler::Open() {
  Super::Open();
  // Opening twice without a Close keeps the list that is already there.
  if (!m_CoreList) {
    m_CoreList = GameObjectPool::Pop(m_CoreListPrefab, m_CoreListPrentTransform);
    m_CoreList->ClearPosition();
    m_CoreList->object()->SetAsLastSibling();
  }
  // Set at each Open, because Close clears both and the pool may hand out a different list.
  m_CoreList->onClickItem.Set({this, &UICoreDetailPageHandler::ReceiveClick});
  m_CoreList->onLongClickItem.Set({this, &UICoreDetailPageHandler::ReceiveLongClick});
}
void UICoreDetailPageHandler::Close() {
  // The clicks are cut off first, so a list that waits in the pool, or serves someone else, can't
  // call this panel.
  if (m_CoreList) {
    m_CoreList->onClickItem.Clear();
    m_CoreList->onLongClickItem.Clear();
  }
  // They may still have something open that belongs to the list.
  Super::Close();
  if (m_CoreList) GameObjectPool::Push(m_CoreList->object());
  // An empty list tells Open to take a new one and UpdateCoreData to do nothing.
  m_CoreList = {};
}

void UICoreDetailPageHandler::Init(const Args& args) {
  m_IsInitSelectItem = false;
  // The tab may come as the enum or as a plain number, and without arguments the current tab
  // stays. It has to be known before FindTarget, whose rule depends on it.
  if (!args.empty())
    m_CurrentTabIndex = args[0].Is<Tab>() ? ToInt(args[0].As<Tab>()) : args[0].As<int32_t>();
  if (args.size() > 1) m_IdTargetCore = FindTarget(args[1].As<int32_t>());
  Super::Init();
  // Cleared again even if no tab has used it, so that a later change of tab doesn't select this
  // core.
  m_IdTargetCore = 0;
  // Whoever comes back to the panel begins anew.
  if (const auto panels = PanelManager::inst()) panels->SavePanelData({});
}
int32_t UICoreDetailPageHandler::FindTarget(int32_t idCore) const {
  const auto core = Inventory().Get(idCore);
  // For evolution the table must have a row for the next evo: a core with evo 3 needs row 4. The
  // other tabs ask whether it can be chosen for enchanting. A core that is not owned or doesn't
  // qualify gives 0, which means no target.
  const bool isTarget = core && (To<Tab>(m_CurrentTabIndex) == Tab::NormalEvolution
                                     ? Datatable::dtCoreEvo.contains(core->evo + 1)
                                     : core->GetIsEnableSelect(CoreListType::CoreEnchantBase));
  return isTarget ? idCore : 0;
}

// ----- tabs -----

void UICoreDetailPageHandler::SelectTab(int32_t tabIndex, bool isForced) {
  // Compares with m_OrignIndex, the tab last selected here, because Init may already have changed
  // m_CurrentTabIndex.
  if (tabIndex == m_OrignIndex && !isForced) return;
  // Has to come before the next line, while m_OrignIndex still names the page that is being left.
  if (const auto left = SubPage(m_OrignIndex)) left->Close();
  m_OrignIndex = m_CurrentTabIndex = tabIndex;
  // The page must be made before the switch, as InitSelectCore calls it without a test.
  CheckAndActiveSubPage(SubPageIndex(), true);
  m_CoreList->ClearSelect();
  switch (To<Tab>(tabIndex)) {
    case Tab::Info:
      m_CoreList->Init(CoreListType::Normal);
      m_CoreList->ClickFirstItem();
      break;
    case Tab::NormalEvolution:
    case Tab::Enchant:
      // With a target the page itself gets the list and the core. Otherwise the list is filled
      // with the cores that can serve as a base.
      if (m_IdTargetCore != 0)
        InitSelectCore();
      else
        m_CoreList->Init(To<Tab>(tabIndex) == Tab::Enchant ? CoreListType::CoreEnchantBase
                                                           : CoreListType::CoreEvolutionBase);
      break;
    case Tab::Sale:
      m_CoreList->Init(CoreListType::Sale);
      break;
    case Tab::Synthesis:
      m_CoreList->Init(CoreListType::CoreSynthesisBase);
      break;
  }
  // The target counts for one selection only; the next tab starts without it.
  m_IdTargetCore = 0;
  ShowSubPage();
}
void UICoreDetailPageHandler::InitSelectCore() {
  SubPage(m_CurrentTabIndex)->SetTargetIDCore(m_CoreList, m_IdTargetCore);
}

void UICoreDetailPageHandler::CheckAndActiveSubPage(int32_t index, bool isActive) {
  auto page = SubPage(index);
  const auto i = static_cast<size_t>(index);
  // A page is made only when it is wanted and has a prefab. With isActive false, just a page that
  // already exists is updated.
  if (!page && isActive && i < m_SubPagePrefabs.size())
    page = m_SubPageHandlers[i] = MakeCopy(m_SubPagePrefabs[i], m_SubPageParentTransform);
  if (!page) return;
  page->SetSubPageType(m_OrignIndex);
  // Given anew each time, because a page outlives the list: after a Close and an Open the list may
  // be another object.
  page->SetCoreList(m_CoreList);
}

Ref<CoreListItem> UICoreDetailPageHandler::GetCoreListItem(int32_t idChar, int32_t evo,
                                                           int32_t rank, int32_t enchant) {
  // Gives null while the panel is closed.
  return m_CoreList ? m_CoreList->GetCoreListItem(idChar, evo, rank, enchant) : nullptr;
}

}  // namespace Tarn
