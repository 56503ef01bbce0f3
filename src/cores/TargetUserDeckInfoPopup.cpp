/*
 * Shows another player's deck as hero slots, a tab page for the chosen hero and a sliding list of
 * research levels. ShowPopup stores the deck and resets the chosen place before anything is drawn,
 * because slots, pages and research all read from that record. A touch on a slot or a tab ends in
 * ShowSubPage, which combines the current place with the current tab. The tab number also picks
 * the page prefab, so the prefabs and the tab labels in the scene data must stay in the same
 * order.
 */
#include "cores/TargetUserDeckInfoPopup.h"

#include "cores/TargetUserSubPages.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/base_guild_pvp/ResearchTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/DeckInfo.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(TargetUserResearchStatItem, FIELDS(m_NameText, m_LevelText),
           SET(self.rect, "topleft 500x50"))
SCENE_DATA(TargetUserDeckInfoPopup,
           FIELDS(m_NickNameText, m_LevelText, m_PvpAttackMark, m_EliteParent, m_PvpDefenseMark,
                  m_SupportParent, m_StatPopupInfo, m_TabButtonGroup, m_SubPageParent,
                  m_GameFormEditCharListItemPrefab, m_SubPagePrefabs, m_ResearchStatPrefab),
           IN(m_StatPopupInfo, m_StatListSubpage, OnClickBtn_Stat),
           KIND(m_SubPagePrefabs, TargetUserSubPageEquip, TargetUserSubPageCoreEquip,
                TargetUserSubPageInscription, TargetUserSubPageSkill),
           LABEL(m_PvpAttackMark, PVP_FORMATION_ATTACK),
           LABEL(m_PvpDefenseMark, PVP_FORMATION_DEFENSE),
           TABS(m_TabButtonGroup, LOBBY_MAIN_HERO, LOBBY_MAIN_CORE, HERO_INSCRIPTION, HERO_SKILL),
           WITH(m_EliteParent, RowLayout), WITH(m_SupportParent, RowLayout),
           WITH(m_StatListSubpage, ColumnLayout), IN(OnClickBtn_Stat, m_ResearchText),
           WITH(OnClickBtn_Stat, UITextSetter),
           SET(OnClickBtn_Stat.UITextSetter.textParams, {"Stats"}), OFF(m_StatListSubpage),
           HANDLERS(OnClickCloseButton), LABEL(OnClickCloseButton, COMMON_CLOSE))

void TargetUserResearchStatItem::SetData(int32_t idResearch, int32_t level) {
  // An id without a row in the table empties both texts, so a reused item can't keep the words of
  // an earlier one.
  const auto row = Datatable::dtResearchSkill[idResearch];
  m_NameText->SetText(row ? row->Name() : "");
  m_LevelText->SetText(row ? Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, level) : "");
}

void TargetUserDeckInfoPopup::OnCreated() {
  Super::OnCreated();
  // One empty place for each tab, so that ShowSubPage can index by tab before that page has been
  // made.
  m_SubPageHandlers.resize(m_SubPagePrefabs.size());
  const int32_t count = Datatable::settingData->MaxEliteHeroNum;
  const Action<int32_t> select(this, &TargetUserDeckInfoPopup::OnSelectHeroSlot);
  // Both rows get the same number of slots, and the second continues the numbering of the first.
  // With a MaxEliteHeroNum of 5 the elite slots are 0 to 4 and the support slots 5 to 9, the same
  // indices by which the deck is asked for its heroes.
  const auto add = [&](const Ref<SceneObject>& parent, bool isElite, int32_t first) {
    GameFormEditCharListItem::Add(m_HeroSlotItems, m_GameFormEditCharListItemPrefab, parent, count,
                                  isElite, first, select);
  };
  add(m_EliteParent, true, 0);
  add(m_SupportParent, false, count);
  m_ResearchText->SetText(Datatable::GetBuildingName(ToInt(BUILDING::RESEARCH)));
}
void TargetUserDeckInfoPopup::Show(const Args& values) {
  Super::Show(values);
  // Without values the popup keeps what it showed before. With values all three are needed, as
  // at() throws for a missing one.
  if (!values.empty())
    ShowPopup(values[0].As<std::string>(), values.at(1).As<std::string>(),
              values.at(2).As<Rec<DeckInfo>>());
  CompleteShowAnimation();
}
void TargetUserDeckInfoPopup::ShowPopup(const std::string& nickname, const std::string& level,
                                        const Rec<DeckInfo>& deckInfo) {
  m_TargetDeckInfo = deckInfo;
  m_SelectedIndex = 0;
  m_NickNameText->SetText(nickname);
  m_LevelText->SetText(level);
  FillSlots();
  // Touching the first tab from code brings up its page through OnClickTabButton, so the deck and
  // m_SelectedIndex must already be set.
  m_TabButtonGroup->Init({this, &TargetUserDeckInfoPopup::OnClickTabButton})->OnTouchTabButton(0);
  // Marked directly, because OnSelectHeroSlot returns at once for the place that is already
  // selected.
  m_HeroSlotItems.at(0)->SetSelect(true);
  m_StatListSubpage->SetActive(false);
}

// ----- heroes -----

bool TargetUserDeckInfoPopup::IsSlotShown(int32_t index) const {
  // Slots are made for the largest deck, and smaller modes hide the tail. With 5 elite and 2 arena
  // support heroes, Arena shows indices 0 to 6 and Duel 0 to 4, while the other modes show all.
  const auto& setting = *Datatable::settingData;
  switch (m_TargetDeckInfo->deckType) {
    case TargetUserDeckType::Arena:
      return index < setting.MaxEliteHeroNum + setting.MaxArenaSupportHeroNum;
    case TargetUserDeckType::Duel:
      return index < setting.MaxEliteHeroNum;
    case TargetUserDeckType::Pvp:
    case TargetUserDeckType::WorldBoss:
      break;
  }
  return true;
}
void TargetUserDeckInfoPopup::FillSlots() {
  for (const auto& slot : m_HeroSlotItems) {
    slot->object()->SetActive(IsSlotShown(slot->slotIndex));
    slot->ResetData();
    const auto hero = m_TargetDeckInfo->GetHeroDataByIndex(slot->slotIndex);
    hero ? slot->SetTargetHeroData(hero) : slot->SetEmpty();
    // An empty place can't be touched, and hidden slots are filled in the same way as shown ones.
    slot->object()->GetInChildren<Button>(true)->SetInteractable(static_cast<bool>(hero));
  }
  const bool isPvp = m_TargetDeckInfo->deckType == TargetUserDeckType::Pvp;
  m_PvpAttackMark->SetActive(isPvp);
  m_PvpDefenseMark->SetActive(isPvp);
}

void TargetUserDeckInfoPopup::OnSelectHeroSlot(int32_t index) {
  // Keeps the selection on a place with a hero once one is chosen, since the pages need a hero to
  // draw.
  if (index == m_SelectedIndex || !m_TargetDeckInfo->GetHeroDataByIndex(index)) return;
  m_HeroSlotItems.at(static_cast<size_t>(m_SelectedIndex))->SetSelect(false);
  m_HeroSlotItems.at(static_cast<size_t>(index))->SetSelect(true);
  m_SelectedIndex = index;
  // The open tab stays open and is drawn again for the new hero.
  ShowSubPage(m_TabButtonGroup->SelectedIndex());
}

void TargetUserDeckInfoPopup::ShowSubPage(int32_t tabIndex) {
  // The first place may be empty.
  const bool hasHero = static_cast<bool>(m_TargetDeckInfo->GetHeroDataByIndex(m_SelectedIndex));
  const auto tab = static_cast<size_t>(tabIndex);
  Util::MakeItem(m_SubPagePrefabs.at(tab), m_SubPageParent, m_SubPageHandlers.at(tab));
  // Tabs that were not visited yet have no page, hence the test for an empty entry. If the
  // selected place has no hero, every existing page is hidden and SetData isn't called.
  for (size_t i = 0; i < m_SubPageHandlers.size(); ++i)
    if (const auto& page = m_SubPageHandlers[i]) page->object()->SetActive(hasHero && i == tab);
  if (hasHero) m_SubPageHandlers[tab]->SetData(m_TargetDeckInfo, m_SelectedIndex);
}

// ----- research -----

void TargetUserDeckInfoPopup::OnClickBtn_Stat() {
  // The list disappears before the panel moves. ShowResearch brings it back when Toggle calls it,
  // but only if the panel is then open, so one button serves both directions.
  m_StatListSubpage->SetActive(false);
  m_StatPopupInfo->Toggle({this, &TargetUserDeckInfoPopup::OnClickBtn_Stat},
                          {this, &TargetUserDeckInfoPopup::ShowResearch});
}
void TargetUserDeckInfoPopup::ShowResearch() {
  if (!m_StatPopupInfo->isOpen()) return;
  m_StatListSubpage->SetActive(true);
  // Items from an earlier opening are filled again, and a new one is made only when the table has
  // more rows than the list has items. With two rows the first opening makes two items and the
  // next one none.
  size_t i = 0;
  for (const auto& [id, row] : Datatable::dtResearchSkill) {
    if (i == m_ResearchStatList.size())
      Util::MakeListItem(m_ResearchStatPrefab, m_StatListSubpage, m_ResearchStatList);
    m_ResearchStatList[i++]->SetData(id, m_TargetDeckInfo->researchSkill.Get(id));
  }
}

}  // namespace Tarn
