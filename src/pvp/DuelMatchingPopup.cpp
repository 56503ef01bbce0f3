/*
 * Shows both teams before a duel and starts the battle when the animation ends. The player's side
 * comes from the formation on the device, the opponent's side from the duel record in the store,
 * which must be there before Show because it is read at once.
 */
#include "pvp/DuelMatchingPopup.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/Log.h"
#include "engine/SceneData.h"
#include "pvp/Formation.h"
#include "records/TarnArenaData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/SoundManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(DuelMatchingPopup,
           FIELDS(m_AnimationItem, m_MyName, m_MyLevel, m_MyPointText, m_MyElites, m_EnemyName,
                  m_EnemyLevel, m_EnemyPointText, m_EnemyElites),
           SET(m_MyElites, 5), SET(m_EnemyElites, 5),
           SET(m_AnimationItem.m_Animator.clips, {{"Popup_DuelMatching", 4}}),
           HEADING(m_MyLevel, COMMON_LV), HEADING(m_EnemyLevel, COMMON_LV))

void DuelMatchingPopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup();
  CompleteShowAnimation();
}
void DuelMatchingPopup::ShowPopup() {
  SetMyDeck();
  SetEnemyDeck();
  // The level loads from this callback, so both teams stay in view for the whole clip.
  m_AnimationItem->Play()->SetOnCompleteAction(Bound(this, [this](Ref<QXEffectItem>) {
    HideNoArgument();
    SoundManager::StopBGM();
    BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::PreGame, true);
  }));
}

static std::string Points(int32_t point) {
  return Datatable::GetUIText(UITextEnum::COMMON_POINT_FORMAT, point);
}
void DuelMatchingPopup::SetMyDeck() {
  const auto& user = *Store().user;
  m_MyName->SetText(user.GetNickname());
  m_MyLevel->SetText(std::to_string(user.level));
  m_MyPointText->SetText(Points(user.duelPoint));
  // Only elites have places in this popup; supporters are left out.
  const auto elite = Formation::LoadHeroes(GameFormBattleType::Duel).elite;
  // Places past the end of the team get an empty record: with three elites, places 3 and 4 show
  // none.
  for (size_t i = 0; i < m_MyElites.size(); ++i)
    m_MyElites[i]->SetData(i < elite.size() ? elite[i] : Rec<TarnHeroData>());
}
void DuelMatchingPopup::SetEnemyDeck() {
  const auto& enemy = *Store().duel->epData->pvp;
  m_EnemyName->SetText(enemy.GetNickname());
  m_EnemyLevel->SetText(std::to_string(enemy.level));
  m_EnemyPointText->SetText(Points(enemy.duelPoint));
  // The opponent's heroes come by id, not by place, so all places are cleared first. Otherwise a
  // place that nobody takes would keep its former hero.
  for (const auto& view : m_EnemyElites) view->SetData({});
  for (const auto& [id, hero] : enemy.hero) {
    // As a size_t a negative index becomes huge, so the one comparison below turns away both -1
    // and 5.
    const size_t index = static_cast<size_t>(hero->index);
    if (index < m_EnemyElites.size())
      m_EnemyElites[index]->SetData(hero);
    else
      LogWarning("an opponent's hero has no place: " + std::to_string(hero->index));
  }
}

}  // namespace Tarn
