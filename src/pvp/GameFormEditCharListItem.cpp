/*
 * Shows one place of a formation, either with a hero's card or with a label for the kind of hero
 * that belongs there. Add takes slots from the pool and Init gives each its index, label and touch
 * action; the methods that show a hero start from ResetData, so nothing of the previous one
 * remains. m_IDMyHero ties the rest together: it is set only for own heroes, and the tooltip, the
 * button and the automatic skill switch depend on it. Release undoes the marks before the slots go
 * back.
 */
#include "pvp/GameFormEditCharListItem.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "records/TarnHeroData.h"
#include "records/UserHero.h"
#include "ui/QXButton.h"
#include "ui/TooltipManager.h"

namespace Tarn {

// The slot takes the touches, not the card in it.
SCENE_DATA(GameFormEditCharListItem, HANDLERS(OnClickButton), FIELDS(m_AutoSkillSettingItem),
           IN(OnClickButton, m_EmptyObj, m_CharListPrefabGenerator, m_SelectObject),
           IN(m_EmptyObj, m_EmptyImage, m_EmptyText),
           KIND(m_CharListPrefabGenerator.m_Prefab, GameCharListItem),
           SET(m_CharListPrefabGenerator.m_Prefab.m_TouchBtn, nullptr),
           SET(m_CharListPrefabGenerator.m_IsMakeOnAwake, false),
           TRIGGER(OnClickButton, LongDown, OnLongDownItem),
           TRIGGER(OnClickButton, LongUp, OnLongUpItem),
           OFF(m_SelectObject, m_AutoSkillSettingItem), SET(self.rect, "topleft 140x170"))

void GameFormEditCharListItem::Add(Slots& slots, const Template<GameFormEditCharListItem>& prefab,
                                   const Ref<SceneObject>& parent, int32_t count, bool isElite,
                                   int32_t firstIndex, const Action<int32_t>& clickAction) {
  // Indices run on from firstIndex: two slots from 5 on become 5 and 6. ShowTeam uses them as
  // positions in the list of heroes.
  for (int32_t i = 0; i < count; ++i)
    slots.push_back(
        GameObjectPool::Pop(prefab, parent)->Init(isElite, firstIndex + i, clickAction));
}
void GameFormEditCharListItem::Release(Slots& slots) {
  for (const auto& slot : std::exchange(slots, {})) {
    // The next screen to take the slot may know nothing of these two marks.
    slot->SetGrayScale(false);
    slot->ShowAutoSkillEnableSettingItem(false);
    GameObjectPool::Push(slot->object());
  }
}

// With the ids {7, 0, 9}, slots 0 and 2 show heroes and slot 1 stays empty, as does a slot beyond
// the end of the list. isUsable is called after SetData, so marks that it adds aren't wiped by the
// reset. Each id other than 0 must be a hero the account can find.
Rec<TarnHeroData> GameFormEditCharListItem::ShowTeam(
    const Slots& slots, const std::vector<int32_t>& idHeroes,
    const std::function<bool(GameFormEditCharListItem&, const Rec<TarnHeroData>&)>& isUsable) {
  Rec<TarnHeroData> unusable;
  for (const auto& slot : slots) {
    slot->ResetData();
    const auto i = static_cast<size_t>(slot->slotIndex);
    if (i >= idHeroes.size() || idHeroes[i] == 0) continue;
    const auto hero = AccountDataStore::instance()->GetHeroData(idHeroes[i]);
    slot->SetData(hero, true);
    const bool isFit = isUsable(*slot, hero);
    slot->SetGrayScale(!isFit);
    if (!isFit && !unusable) unusable = hero;
  }
  return unusable;
}

Ref<GameFormEditCharListItem> GameFormEditCharListItem::Init(bool isElite, int32_t index,
                                                             Action<int32_t> action) {
  slotIndex = index;
  // Must come before ResetData, which enables the button depending on whether anybody listens.
  clickAction.Set(std::move(action));
  m_EmptyText->SetText(Datatable::GetUIText(isElite ? UITextEnum::GAMEFORMEDIT_ELITE
                                                    : UITextEnum::GAMEFORMEDIT_SUPPORT));
  m_EmptyText->SetColorType(isElite ? ColorType::Elite : ColorType::Supporter);
  m_EmptyImage->SetColorType(ColorType::Empty);
  ResetData();
  return this;
}

Ref<GameFormEditCharListItem> GameFormEditCharListItem::SetData(const Rec<TarnHeroData>& hero,
                                                                bool isMyData) {
  ResetData();
  // Follows ResetData, which sets the id to 0. Another player's hero keeps the 0 and gets no
  // tooltip.
  SetMyHero(isMyData ? hero->idHero : 0);
  m_GameCharListItem->object()->SetActive(true);
  m_GameCharListItem->SetHeroData(hero);
  m_EmptyObj->SetActive(false);
  return this;
}

void GameFormEditCharListItem::ShowUnusable(bool isUnusable, bool isRemovable) {
  SetGrayScale(isUnusable);
  // The tag sits on the object that takes the touches, and ResetData clears it through
  // ShowUnusable(false).
  m_EmptyObj->parent()->SetTag(isUnusable && isRemovable ? "Expected" : "");
}

// Where nobody waits for touches, only own heroes have something to tell.
void GameFormEditCharListItem::SetMyHero(int32_t idHero) {
  m_IDMyHero = idHero;
  m_EmptyObj->parent()->Get<QXButton>()->SetEnabled(idHero != 0 || clickAction.HasListeners());
}

void GameFormEditCharListItem::ResetData() {
  SetSelect(false);
  SetMyHero(0);
  // The card is made once and kept for the life of the slot. It has to exist before ShowUnusable,
  // which turns it grey or back.
  if (!m_GameCharListItem) m_GameCharListItem = m_CharListPrefabGenerator->Get<GameCharListItem>();
  ShowUnusable(false);
  m_GameCharListItem->object()->SetActive(false);
  m_EmptyObj->SetActive(true);
  if (m_AutoSkillSettingItem) m_AutoSkillSettingItem->SetIDHero(0);
}
// ResetData doesn't bring the usual colour and label back; Init does.
void GameFormEditCharListItem::SetEmpty() {
  ResetData();
  m_EmptyImage->SetColorType(ColorType::Disable);
  m_EmptyText->SetText("");
}

// Face, quality and role come from the account's record of this hero, while level and evo are the
// caller's. The slot doesn't count as showing an own hero.
void GameFormEditCharListItem::ShowCharacter(int32_t idHero, int32_t level, int32_t evo) {
  ResetData();
  const auto hero = AccountDataStore::instance()->GetHeroData(idHero);
  m_GameCharListItem->object()->SetActive(true);
  m_GameCharListItem->SetCharData(hero->faceImage(), level, hero->quality(), 0, evo, hero->role(),
                                  0, idHero);
  m_EmptyObj->SetActive(false);
}
void GameFormEditCharListItem::SetPvpHero(int32_t idHero, const UserHero& userHero) {
  ShowCharacter(idHero, userHero.lv, userHero.evo);
  SetGrayScale(userHero.die == 1);
}
void GameFormEditCharListItem::SetTargetHeroData(const Rec<TarnHeroData>& hero) {
  ShowCharacter(hero->idHero, hero->level, hero->evo);
}

void GameFormEditCharListItem::SetSelect(bool value) {
  if (m_SelectObject) m_SelectObject->SetActive(value);
}

// ----- automatic skills -----

void GameFormEditCharListItem::SetAutoSkillEnableSetting(bool isOn, bool isElite) {
  // Passes the own hero's id along, so it belongs after SetData.
  if (m_AutoSkillSettingItem) m_AutoSkillSettingItem->SetData(isOn, isElite, m_IDMyHero);
}
void GameFormEditCharListItem::ShowAutoSkillEnableSettingItem(bool isShow) {
  if (m_AutoSkillSettingItem) m_AutoSkillSettingItem->ShowItem(isShow);
}
bool GameFormEditCharListItem::isAutoSkillEnable() const {
  // An empty slot, somebody else's hero and a slot without the switch all count as on.
  return !m_AutoSkillSettingItem || m_IDMyHero == 0 || m_AutoSkillSettingItem->isOn;
}

// ----- tooltip -----

void GameFormEditCharListItem::OnLongDownItem() {
  if (m_IDMyHero != 0)
    TooltipManager::Inst()->ShowTooltip(TooltipType::Hero, m_EmptyImage->object(), m_IDMyHero);
}
void GameFormEditCharListItem::OnLongUpItem() {
  if (m_IDMyHero != 0) TooltipManager::Inst()->HideTooltip(TooltipType::Hero);
}

}  // namespace Tarn
