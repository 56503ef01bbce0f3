/*
 * Keeps the slots of a battle and what hangs on them: cards, touch skill charges, slow motion and
 * arena substitutions. Initialize numbers the player's units first and the enemies after them, and
 * that slot indexes m_GameCharInfos from then on. The elite, support and enemy index lists hold
 * slots; a placement rearranges these lists and leaves the slots as they are. uiSlotIndex starts
 * equal to the slot but then follows the unit's card, so display calls take it instead of the
 * slot.
 */
#include "battle/GameHandler.h"

#include <algorithm>
#include <numeric>

#include "account/AccountDataStore.h"
#include "battle/CharacterBase.h"
#include "battle/StageHelperHandler.h"
#include "data/SettingData.h"
#include "data/character/SkillTables.h"
#include "data/types/Constant.h"
#include "engine/Random.h"
#include "engine/SceneData.h"
#include "engine/Time.h"
#include "framework/Global.h"
#include "records/TarnHeroData.h"

namespace Tarn {

SCENE_DATA(GameHandler, FIELDS(m_CharacterParent, m_StageHelperHandler))

using Constant::FormEliteMax;

namespace {

BattleScene& Scene() { return BattleScene::Inst(); }

std::vector<int32_t> Numbers(int32_t first, int32_t end) {
  // An end before first gives an empty list instead of a negative size.
  std::vector<int32_t> all(static_cast<size_t>(std::max(end - first, 0)));
  std::iota(all.begin(), all.end(), first);
  return all;
}

template <class T>
T At(const std::vector<T>& list, int32_t index) {
  // Out of range gives an empty value, which for a list of slots is 0, itself a valid slot.
  // Callers that read slots therefore have to check the range themselves.
  return index >= 0 && index < std::ssize(list) ? list[static_cast<size_t>(index)] : T();
}

}  // namespace

void GameHandler::OnCreated() {
  Serve();
  // The battle goes with its stage.
  if (auto scene = Scene().Serving().As<Component>(); scene && object()->parent())
    scene->object()->SetParent(object()->parent(), true);
}
// The time scale is global, so a pause or slow motion would otherwise outlast the battle.
void GameHandler::OnDestroyed() { Time::SetScale(1); }

// ----- set-up -----

void GameHandler::Initialize(const Battle& battle) {
  m_IsInited = m_IsFatalSkillBlocked = m_IsFatalTimeScale = m_IsPlayingFatalSkill = false;
  m_IsPlacementBlock = false;
  m_EnemyFirstSlotIndexForFatalSkill = -1;
  m_FocusTouchSkillCharacters.clear();
  m_FocusTouchSkillTimeCount = 0;
  m_EnemyEliteCount = battle.enemyEliteCount;
  m_HeroDatas.clear();
  m_GameCharInfos.clear();

  std::vector<int32_t> ids = battle.gameFormationIds;
  ids.resize(std::min<size_t>(ids.size(), Constant::FormMemberMax));
  const auto elites = std::min<std::ptrdiff_t>(std::ssize(ids), battle.elitePlaces);
  const auto isTaken = [](int32_t id) { return id > 0; };
  // Elites are counted while the empty places are still in the list, since elitePlaces refers to
  // places. With ids {11, 0, 12, 13} and 3 elite places, m_MyEliteCount is 2 and m_MyFormCount
  // becomes 3.
  m_MyEliteCount = static_cast<int32_t>(std::count_if(ids.begin(), ids.begin() + elites, isTaken));
  // Formations also have a flag for the places that nobody takes.
  m_IsAutoSkillEnables.clear();
  const auto& flags = battle.isAutoSkillEnables;
  // Flags are matched by original place, so this must run before the empty ids are erased. Ids
  // {11, 0, 12} with flags {true, false, false} leave {true, false}, one for each slot. A place
  // beyond the flags counts as enabled.
  for (size_t place = 0; place < ids.size(); ++place)
    if (isTaken(ids[place])) m_IsAutoSkillEnables.push_back(place >= flags.size() || flags[place]);
  std::erase_if(ids, [&](int32_t id) { return !isTaken(id); });
  m_MyFormCount = static_cast<int32_t>(ids.size());
  Display().SetMyGameFormCount(m_MyEliteCount, m_MyFormCount - m_MyEliteCount);

  for (int32_t id : ids) {
    const auto slot = static_cast<int32_t>(m_GameCharInfos.size());
    // Read by slot, so myCharacters has to be listed without the gaps of the formation.
    const auto unit = At(battle.myCharacters, slot);
    m_HeroDatas.push_back(AccountDataStore::instance()->GetHeroData(id));
    m_GameCharInfos.push_back(MakeGameCharInfo(unit, slot));
    // A missing unit still keeps its entries, so later slots stay in step with m_HeroDatas and
    // m_GameCharInfos.
    if (!unit) continue;
    unit->updateHPGaugeAction =
        Free([](int32_t card, float percent) { Display().UpdateHPGauge(card, percent); });
    unit->InitializeSlot(slot);
  }
  Ref<CharacterBase> boss;
  for (int32_t i = 0; i < std::ssize(battle.enemyCharacters); ++i) {
    // Enemy slots continue after the player's: with 3 units in the formation, the first enemy gets
    // slot 3.
    const int32_t slot = m_MyFormCount + i;
    const auto unit = At(battle.enemyCharacters, i);
    if (battle.enemyHeroes)
      m_HeroDatas.push_back(unit ? battle.enemyHeroes->Get(unit->idData) : nullptr);
    const auto& info = m_GameCharInfos.emplace_back(MakeGameCharInfo(unit, slot));
    if (!unit) continue;
    // Among the enemies only the boss reports its health to the display, in the form its kind of
    // battle shows: total damage, damage with a bar number, or a plain gauge.
    if (i == battle.bossIndex) {
      boss = unit;
      if (Scene().isWorldBossBattle())
        unit->updateHPTotalDamageAction =
            Free([](int64_t total) { Display().UpdateWorldBossTotalDamage(total); });
      else if (Scene().isGuildBattle())
        unit->updateHPMultiplierAction = Free([](int64_t total, int32_t bar, float percent) {
          Display().UpdateGuildBattleTotalDamage(total, bar, percent);
        });
      else
        unit->updateHPGaugeAction =
            Free([](int32_t card, float percent) { Display().UpdateHPGauge(card, percent); });
    }
    // Stays -1 when the leader is missing or has no fatal skill.
    if (i == battle.leaderIndex && info->fatalSkillData) m_EnemyFirstSlotIndexForFatalSkill = slot;
    unit->InitializeSlot(slot);
  }
  // With 2 elites, 3 units in all and 2 enemies, the lists are {0, 1}, {2} and {3, 4}.
  m_MyEliteIndices = Numbers(0, m_MyEliteCount);
  m_MySupportIndices = Numbers(m_MyEliteCount, m_MyFormCount);
  m_EnemyIndices = Numbers(m_MyFormCount, static_cast<int32_t>(m_GameCharInfos.size()));
  InitForm(battle, boss);
}

void GameHandler::InitForm(const Battle& battle, const Ref<CharacterBase>& boss) {
  Display().SetUserAndBossInfo(Scene().isWorldBossBattle(), battle.isRaidBattle,
                               battle.userNickname, boss);
  Display().SetMyGameForm(m_HeroDatas, m_GameCharInfos);
  if (Scene().isArenaBattle())
    Display().SetArenaEnemySlots(-1, m_EnemyEliteCount, m_EnemyIndices, m_HeroDatas);
  m_SkillAutoInfos = {};
  m_IsInited = true;
  // Stopping first keeps a repeated Initialize from leaving two cool time routines running.
  StopRoutine("CheckTouchSkillCoolTimes");
  StartRoutine(CheckTouchSkillCoolTimes());
}

Rec<GameCharInfo> GameHandler::MakeGameCharInfo(const Ref<CharacterBase>& unit, int32_t slot) {
  auto info = Rec<GameCharInfo>::New();
  info->uiSlotIndex = slot;
  info->character = unit;
  // Without a unit the entry holds only its slot, and the missing skill rows make later code pass
  // it over.
  if (!unit) return info;
  info->touchSkillData = unit->GetSkillData(SKILL_TYPE::TOUCH_SKILL);
  info->fatalSkillData = unit->GetSkillData(SKILL_TYPE::FATAL_SKILL, SKILL_USE::FATAL);
  if (info->fatalSkillData) info->fatalSkillLv = unit->GetSkillLv(SKILL_TYPE::FATAL_SKILL);
  return info;
}

void GameHandler::StopGame() { StopRoutine("CheckTouchSkillCoolTimes"); }

// ----- slots -----

Rec<GameCharInfo> GameHandler::GetGameCharInfo(int32_t slot) const {
  return At(m_GameCharInfos, slot);
}
bool GameHandler::IsCard(int32_t slot) const {
  return std::ranges::count(m_MyEliteIndices, slot) > 0;
}
bool GameHandler::IsLeftToPlayer(int32_t slot) const {
  return IsCard(slot) && Scene().autoBattleType() == AutoBattleType::Off;
}
bool GameHandler::IsLeftToOpponent(int32_t slot) const {
  return !IsMine(slot) && Scene().isArenaRealBattle();
}
bool GameHandler::IsFocused(const GameCharInfo& info) const {
  return std::ranges::count(m_FocusTouchSkillCharacters, info.character) > 0;
}
bool GameHandler::IsAutoSkillEnable(int32_t slot) const {
  // The flags cover just the player's formation, so slots after it, the enemies' among them, count
  // as enabled.
  return slot >= std::ssize(m_IsAutoSkillEnables) ||
         m_IsAutoSkillEnables[static_cast<size_t>(slot)];
}
GameHandler::SkillAutoInfo& GameHandler::AutoInfoOf(const CharacterBase& unit) {
  return m_SkillAutoInfos[unit.gameCharType == GameCharacterType::EnemyCharacter ? 1 : 0];
}

bool GameHandler::IsAllDeadEliteSlots() const {
  // An entry without a unit counts as not dead, while an empty elite list gives true.
  return std::ranges::all_of(m_MyEliteIndices, [this](int32_t slot) {
    auto info = GetGameCharInfo(slot);
    return info && info->character && info->character->isDead;
  });
}

// ----- life of units -----

void GameHandler::PlayGame(int32_t slot) {
  auto info = GetGameCharInfo(slot);
  if (!info) return;
  info->touchSkillTimeType = TouchSkillTimeType::None;
  if (!info->touchSkillData) return;
  const int32_t card = info->uiSlotIndex;
  // A unit that may be touched right away starts with one more charge.
  if (Scene().IsEnableTouch(slot)) ++info->chargedTouchSkillCount;
  Display().SetTouchSkillCount(card, info->chargedTouchSkillCount, false);
  // Having a charge starts the reuse wait; having none starts charging, provided the settings
  // allow any charge. A unit is in one of these phases at a time.
  if (info->chargedTouchSkillCount > 0) {
    info->touchSkillTimeType = TouchSkillTimeType::Reuse;
    Display().SetTouchSkillReuseTimeRate(card, 0);
    Display().ShowTouchSkillReuseTime(card, true);
  } else if (info->chargedTouchSkillCount < Datatable::settingData->TouchMaxCharge) {
    info->touchSkillTimeType = TouchSkillTimeType::Charge;
    Display().SetTouchSkillChargeTimeRate(card, 0);
    Display().ShowTouchSkillChargeTime(card, true, true);
  }
  CheckEnableTouch(*info);
}

void GameHandler::DieCharacter(int32_t slot) {
  auto info = GetGameCharInfo(slot);
  if (!info) return;
  const int32_t card = info->uiSlotIndex;
  // Only the card is cleared here. The charges and times in info stay until ResurrectCharacter
  // resets them.
  Display().SetTouchSkillCount(card, 0, false);
  Display().ShowTouchSkillChargeTime(card, false, false);
  Display().ShowTouchSkillReuseTime(card, false);
  Display().SetGameFormGrayScale(card, true);
  Display().UpdateEnableFatal(card, false);
}

void GameHandler::ResurrectCharacter(int32_t slot) {
  auto info = GetGameCharInfo(slot);
  if (!info) return;
  // The reset must precede PlayGame, which adds to the charge count: a unit that died with 2
  // charges comes back with 0 or 1, not 3.
  info->isEnableTouch = false;
  info->chargeTime = info->reuseTime = 0;
  info->chargedTouchSkillCount = 0;
  PlayGame(slot);
  Display().SetGameFormGrayScale(info->uiSlotIndex, false);
}

// ----- slow motion -----

void GameHandler::EnterFocusTouchSkill(CharacterBase& unit, bool isFatal) {
  // The slow motion and the action of a skill end separately, hence a counter for the first and a
  // list for the second. Each Enter needs one call of both Exit methods, with the same isFatal.
  m_FocusTouchSkillCharacters.push_back(&unit);
  if (isFatal) m_IsFatalTimeScale = m_IsPlayingFatalSkill = true;
  ++m_FocusTouchSkillTimeCount;
  UpdateTimeScale();
}

void GameHandler::ExitFocusTouchSkillTime(CharacterBase&, bool isFatal) {
  if (isFatal) m_IsFatalTimeScale = false;
  --m_FocusTouchSkillTimeCount;
  UpdateTimeScale();
}

void GameHandler::ExitFocusTouchSkillAction(CharacterBase& unit, bool isFatal) {
  auto found = std::ranges::find(m_FocusTouchSkillCharacters, Ref<CharacterBase>(&unit));
  // Removes one entry only, so a unit that entered twice stays focused until its second exit.
  if (found != m_FocusTouchSkillCharacters.end()) m_FocusTouchSkillCharacters.erase(found);
  if (isFatal) m_IsPlayingFatalSkill = false;
}

void GameHandler::UpdateTimeScale() {
  // The order sets the priority: a pause beats everything, then the result screen runs at normal
  // speed, and only then does the battle speed count.
  if (Scene().isPause()) return Time::SetScale(0);
  if (Scene().gameState() == GameState::Result) return Time::SetScale(1);
  float scale = Scene().battleSpeed();
  // Arena battles have no slow motion. Elsewhere the fatal scale replaces the touch scale rather
  // than multiplying with it, and several touch skills at once slow time no further than one.
  if (!Scene().isArenaBattle()) {
    if (m_IsFatalTimeScale)
      scale *= Constant::FatalSkillTimeScale;
    else if (m_FocusTouchSkillTimeCount > 0)
      scale *= Constant::TouchSkillTimeScale;
  }
  Time::SetScale(scale);
}

// ----- arena teams -----

bool GameHandler::IsFreePlace(bool isMine, int32_t place) const {
  const int32_t count = isMine ? m_MyEliteCount : m_EnemyEliteCount;
  // Past the elites only the very next place is free, and only below FormEliteMax. With 2 elites
  // and room for more, place 2 is free and place 3 isn't.
  if (place >= count) return place == count && count < FormEliteMax;
  const auto info = GetGameCharInfo(At(isMine ? m_MyEliteIndices : m_EnemyIndices, place));
  return place >= 0 && info && info->character && info->character->isDead;
}
int32_t GameHandler::FindFreePlace(bool isMine) const {
  // Going down from the count prefers extending the team to replacing a dead elite, and among the
  // dead takes the last place. It returns -1 when nothing is free.
  for (int32_t place = isMine ? m_MyEliteCount : m_EnemyEliteCount; place >= 0; --place)
    if (IsFreePlace(isMine, place)) return place;
  return -1;
}
int32_t GameHandler::GetEmptyOrDeadEliteSlotIndex() const { return FindFreePlace(true); }
int32_t GameHandler::GetEnemyEmptyOrDeadEliteSlotIndex() const { return FindFreePlace(false); }

int32_t GameHandler::GetCharacterIndexByArenaSupport(int32_t index) const {
  // The range is checked here because At would answer 0, a real slot, for a bad index.
  return index >= 0 && index < std::ssize(m_MySupportIndices) ? At(m_MySupportIndices, index) : -1;
}
int32_t GameHandler::GetByArenaRandomSupportSlotIndex() const {
  // The bound is the length of the support list, so the result is a position in it;
  // GetCharacterIndexByArenaSupport turns that into a slot.
  return m_MySupportIndices.empty()
             ? -1
             : Random::Below(static_cast<int32_t>(m_MySupportIndices.size()));
}
Ref<CharacterBase> GameHandler::GetEnemyCharacterByArenaSupport(int32_t index) const {
  // Enemy supports follow the elites in m_EnemyIndices: with 2 elites, support 0 is at position 2.
  if (index < 0 || index + m_EnemyEliteCount >= std::ssize(m_EnemyIndices)) return {};
  auto info = GetGameCharInfo(At(m_EnemyIndices, index + m_EnemyEliteCount));
  return info ? info->character : nullptr;
}

// True only for the first call after Initialize; later ones find the block already set.
bool GameHandler::SetPlacementBlock() { return !std::exchange(m_IsPlacementBlock, true); }

void GameHandler::ExceptCharacter(int32_t slot) {
  auto info = GetGameCharInfo(slot);
  if (!info) return;
  // -1 means that the unit no longer has a card.
  info->uiSlotIndex = -1;
  if (!info->character) return;
  info->character->ChangeUISlot(-1);
  info->character->ExceptGame();
}

// uiSlotIndex is the elite place to fill and slot the unit that comes in. A place past the list
// appends, so it should equal the current elite count, as GetEmptyOrDeadEliteSlotIndex returns it
// for an extension.
void GameHandler::StartMyArenaPlacement(int32_t uiSlotIndex, int32_t slot) {
  auto info = GetGameCharInfo(slot);
  if (!info || !info->character || uiSlotIndex < 0) return;
  if (uiSlotIndex < std::ssize(m_MyEliteIndices)) {
    int32_t& place = m_MyEliteIndices[static_cast<size_t>(uiSlotIndex)];
    // The old unit has to be taken out while place still holds its slot.
    ExceptCharacter(place);
    Display().ChangeMyEliteSlot(uiSlotIndex, At(m_HeroDatas, slot), info);
    place = slot;
  } else {
    Display().ExtendMyEliteSlot(At(m_HeroDatas, slot), info);
    m_MyEliteIndices.push_back(slot);
    ++m_MyEliteCount;
  }
  info->uiSlotIndex = uiSlotIndex;
  info->character->SetMyElite();
  info->character->ChangeUISlot(uiSlotIndex);
  info->character->SetInstantlyUseFatal(true);
  // Leaving the supports keeps the unit from being picked a second time; the display needs the
  // shortened list.
  std::erase(m_MySupportIndices, slot);
  Display().ChangeArenaSupportSlots(m_MySupportIndices, m_HeroDatas);
}

void GameHandler::StartEnemyArenaPlacement(int32_t uiSlotIndex, int32_t slot,
                                           bool isInstantlyUseFatal) {
  auto info = GetGameCharInfo(slot);
  if (!info || !info->character || uiSlotIndex < 0 || uiSlotIndex >= std::ssize(m_EnemyIndices))
    return;
  if (uiSlotIndex < m_EnemyEliteCount) {
    // Replaces an elite: with {3, 4, 5, 6}, 2 elites, place 1 and slot 6, erasing gives {3, 4, 5}
    // and the assignment {3, 6, 5}. The slot should come from the supports behind the elites, or
    // erasing it would shift the elite places.
    ExceptCharacter(At(m_EnemyIndices, uiSlotIndex));
    std::erase(m_EnemyIndices, slot);
    m_EnemyIndices.at(static_cast<size_t>(uiSlotIndex)) = slot;
  } else {
    // Extends the elites: with the same list, place 2 and slot 6 give {3, 4, 6, 5} and 3 elites.
    // Erasing before inserting avoids listing the slot twice.
    std::erase(m_EnemyIndices, slot);
    m_EnemyIndices.insert(m_EnemyIndices.begin() + uiSlotIndex, slot);
    ++m_EnemyEliteCount;
  }
  // Enemy cards are numbered after the player's formation, so place 1 with 3 units in it is card
  // 4.
  info->uiSlotIndex = uiSlotIndex + m_MyFormCount;
  info->character->ChangeUISlot(info->uiSlotIndex);
  if (isInstantlyUseFatal) info->character->SetInstantlyUseFatal(true);
  Display().SetArenaEnemySlots(uiSlotIndex, m_EnemyEliteCount, m_EnemyIndices, m_HeroDatas);
}

}  // namespace Tarn
