/*
 * Plays the gain of one soul for a hero in the account. ShowPopup puts up the count as it was
 * before the gain, and the clip's Change_Soul event later replaces it with the new count kept in
 * m_Soul.
 */
#include "cores/RewardCharacterSoulPopup.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "engine/SceneData.h"
#include "heroes/HeroListItem.h"
#include "records/TarnHeroData.h"
#include "records/TarnRewardData.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXEffectItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(RewardCharacterSoulPopup, FIELDS(m_AnimationItem, m_HeroListPrefabGenerator, m_SoulText),
           SET(m_AnimationItem.m_Animator.clips, {{"Soul", 0.8, "Change_Soul@0.5"}}),
           KIND(m_HeroListPrefabGenerator.m_Prefab, HeroListItem),
           HEADING(m_SoulText, POPUP_REWRADRESULT_SOUL),
           LABEL(self, "You have this hero and get a soul, for limit breaks"),
           SET(m_IsUseDefaultBackground, false), SET(m_IsPauseEventAction, true))

void RewardCharacterSoulPopup::OnCreated() {
  Super::OnCreated();
  // Hooked up once at creation, so each Play() reports its events to the same method.
  m_AnimationItem->SetOnAnimationEventAction({this, &RewardCharacterSoulPopup::OnAnimationEvent});
}

void RewardCharacterSoulPopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup(values.at(0).As<Rec<TarnRewardData>>());
}
void RewardCharacterSoulPopup::ShowPopup(const Rec<TarnRewardData>& reward) {
  m_AnimationItem->Play()->SetOnlyCompleteAction(Bound(this, [this] { CompleteShowAnimation(); }));
  const auto hero = AccountDataStore::instance()->heroes.Get(reward->id);
  m_Soul = hero->soul;
  m_HeroListPrefabGenerator->Get<HeroListItem>()->SetHeroData(hero);
  // The account already includes the new soul: with 5 in the store, the text starts at 4 and
  // OnAnimationEvent brings it to 5.
  SetSoul(m_Soul - 1);
  AccountHooks::CheckTrigger(EVENT_TRIGGER::GET_SOUL);
}
void RewardCharacterSoulPopup::OnAnimationEvent(const std::string& eventName) {
  if (eventName == "Change_Soul") SetSoul(m_Soul);
}

}  // namespace Tarn
