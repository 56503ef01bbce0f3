// The cards of the heroes, with their skills and hit points.
#include <algorithm>

#include "account/AccountHooks.h"
#include "battle/GameHandler.h"
#include "battle/scene/PreGameHandler.h"
#include "battle/scene/PreGameUIHandler.h"
#include "data/Texts.h"
#include "data/types/Constant.h"
#include "heroes/GameCharListItem.h"

namespace Tarn {

// In seconds. A changed card takes it twice, once to shrink and once to grow.
static constexpr double kMoveTime = 0.2;  // of cards that change

// ----- which card it is -----

Ref<GameFormEliteList> PreGameUIHandler::GetEliteSlot(int32_t slot) const {
  // There can be more elites than cards in the scene. With 6 elites and 5 cards, slot 5 has none.
  const auto count = std::min<int32_t>(myEliteCount, static_cast<int32_t>(formEliteSlots.size()));
  return slot >= 0 && slot < count ? formEliteSlots[static_cast<size_t>(slot)] : nullptr;
}
Ref<GameFormSupportList> PreGameUIHandler::GetFormSlot(int32_t slot) const {
  // Negative numbers take this way too and come back as no card, so the index below can't be
  // negative. An elite's card is returned as the support type, which has what both share, such as
  // hit points and gray scale.
  if (slot < myEliteCount) return GetEliteSlot(slot);
  const int32_t index = slot - myEliteCount;
  return index < std::min<int32_t>(mySupportCount, static_cast<int32_t>(formSupportSlots.size()))
             ? formSupportSlots[static_cast<size_t>(index)]
             : nullptr;
}
std::vector<Ref<GameFormEliteList>> PreGameUIHandler::GetEliteSlots() const {
  const auto count = std::min<size_t>(static_cast<size_t>(myEliteCount), formEliteSlots.size());
  return {formEliteSlots.begin(), formEliteSlots.begin() + static_cast<std::ptrdiff_t>(count)};
}

// ----- the formation -----

// Spread over the row, with equal gaps between them and at both ends.
float PreGameUIHandler::GetEliteSlotX(int32_t slot) const {
  const auto card = formEliteSlots.at(0)->object();
  const auto count = static_cast<float>(GetEliteSlots().size());
  // The parent's sizeDelta is added to the canvas width, so it works as a difference: 1920 and
  // -120 make a row of 1800.
  const float row =
      object()->GetInParents<Canvas>()->referenceResolution().x + card->parent()->sizeDelta().x;
  // There is one gap more than there are cards, which also keeps the divisor above zero when there
  // are none.
  const float width = card->sizeDelta().x, gap = (row - count * width) / (count + 1);
  // Measured from the middle of the row to the middle of a card. A row of 1000 with three cards of
  // 200 has gaps of 100, and the cards stand at -300, 0 and 300.
  return gap - (row - width) / 2 + (width + gap) * static_cast<float>(slot);
}

void PreGameUIHandler::SetMyGameFormCount(int32_t eliteCount, int32_t supportCount) {
  myEliteCount = eliteCount;
  mySupportCount = supportCount;
  myFormCount = eliteCount + supportCount;
  // Only x differs between the cards; height and depth are taken from the first.
  const Vector3 first = formEliteSlots.at(0)->object()->localPosition();
  for (int32_t i = 0; const auto& card : GetEliteSlots())
    card->object()->SetLocalPosition({GetEliteSlotX(i++), first.y, first.z});
}

void PreGameUIHandler::SetMyGameForm(const HeroDatas& heroes, const GameCharInfos& infos) {
  for (int32_t i = 0; const auto& card : formEliteSlots) {
    // The loop runs over all cards, not just the used ones, so that those beyond the elites get
    // hidden.
    const bool isUsed = static_cast<bool>(GetEliteSlot(i));
    card->object()->SetActive(isUsed);
    if (isUsed) {
      const auto& info = *infos.at(static_cast<size_t>(i));
      card->SetData(heroes.at(static_cast<size_t>(i)), info.fatalSkillData, info.touchSkillData);
    }
    ++i;
  }
  const bool isArena = handler->isArenaBattle();
  arenaSupportRectTransform->SetActive(isArena && mySupportCount > 0);
  formSupportPanelAnimator->object()->SetActive(!isArena && mySupportCount > 0);
  // The arena shows its supports in cells of their own, so the cards of the panel are not filled.
  if (isArena) return MakeArenaSupportSlots(heroes);
  for (int32_t slot = myEliteCount; const auto& card : formSupportSlots) {
    const bool isUsed = slot < myFormCount;
    card->object()->SetActive(isUsed);
    if (isUsed) card->SetData(heroes.at(static_cast<size_t>(slot)));
    ++slot;
  }
}

void PreGameUIHandler::SetGameFormGrayScale(int32_t slot, bool isGrayScale) {
  if (slot < myFormCount) {
    if (auto card = GetFormSlot(slot)) card->SetGrayScale(isGrayScale);
    return;
  }
  // What is left counts through the enemy's elites and then the supports. With 5 own heroes and 2
  // enemy elites, slot 7 becomes 2, passes the elites and ends as support 0. A number beyond both
  // lists changes nothing.
  auto index = static_cast<size_t>(slot - myFormCount);
  for (const auto* cells : {&arenaEnemyEliteSlots, &arenaEnemySupportSlots}) {
    if (index < cells->size()) return (*cells)[index]->SetGrayScale(isGrayScale);
    index -= cells->size();
  }
}

// ----- skills -----

void PreGameUIHandler::SetTouchSkillCount(int32_t slot, int32_t count, bool isAnim) {
  if (auto card = GetEliteSlot(slot)) card->SetTouchSkillCount(count, isAnim);
}
void PreGameUIHandler::ShowTouchSkillChargeTime(int32_t slot, bool isShowTime, bool isShowLine) {
  if (auto card = GetEliteSlot(slot)) card->ShowTouchSkillChargeTime(isShowTime, isShowLine);
}
void PreGameUIHandler::SetTouchSkillChargeTimeRate(int32_t slot, float rate) {
  if (auto card = GetEliteSlot(slot)) card->SetTouchSkillChargeTimeRate(rate);
}
void PreGameUIHandler::ShowTouchSkillReuseTime(int32_t slot, bool isShow) {
  if (auto card = GetEliteSlot(slot)) card->ShowTouchSkillReuseTime(isShow);
}
void PreGameUIHandler::SetTouchSkillReuseTimeRate(int32_t slot, float rate) {
  if (auto card = GetEliteSlot(slot)) card->SetTouchSkillReuseTimeRate(rate);
}
void PreGameUIHandler::UpdateEnableTouch(int32_t slot, bool isEnable, bool isByReuseTime) {
  if (auto card = GetFormSlot(slot)) card->SetEnableTouch(isEnable, isByReuseTime);
}
void PreGameUIHandler::UpdateEnableFatal(int32_t slot, bool isEnable) {
  if (auto card = GetEliteSlot(slot)) card->SetEnableFatal(isEnable);
}

void PreGameUIHandler::SetFatalSkillPoint(float point) {
  fatalSkillGauge->SetFillAmount(point / Constant::FatalSkillPointMax);
}
void PreGameUIHandler::SetFatalSkillFull(bool isFull) {
  for (const auto& card : GetEliteSlots())
    card->CheckAndChangeMode(isFull ? Mode::Fatal : Mode::Touch);
}
// For a card that has missed the change.
void PreGameUIHandler::CheckFatalMode(GameFormEliteList& card) const {
  // SetFatalSkillFull reaches only the cards in play when the gauge fills, so a newcomer has to
  // ask for the state itself.
  if (handler->IsFatalSkillFull()) card.CheckAndChangeMode(Mode::Fatal);
}

void PreGameUIHandler::OnClickTouchSkill(int32_t slot) {
  // Checked before the duel, so that a touch outside play stays without any answer, while one in a
  // duel gets the message.
  if (!IsPlaying()) return;
  if (handler->isDuelBattle()) return Say(UITextEnum::DUEL_CANNOT_USE_SKILL);
  FindInScene<GameHandler>()->UseTouchSkillByUI(slot);
}
void PreGameUIHandler::OnClickFatalSkill(int32_t slot) {
  if (!IsPlaying()) return;
  if (handler->isDuelBattle()) return Say(UITextEnum::DUEL_CANNOT_USE_SKILL);
  FindInScene<GameHandler>()->UseFatalSkill(slot);
}

// Each click sends the same trigger; what follows depends on the state the animator is in.
void PreGameUIHandler::OnClickSupportPanel() { formSupportPanelAnimator->SetTrigger("IsTrigger"); }

// ----- buffs and hit points -----

void PreGameUIHandler::ShowBuffIcon(int32_t slot, bool isBuff, bool isLast, const std::string& icon,
                                    int32_t number) {
  if (auto card = GetEliteSlot(slot)) card->ShowBuffIcon(isBuff, isLast, icon, number);
}
void PreGameUIHandler::HideBuffIcon(int32_t slot, bool isBuff, int32_t buffIndex, bool isShowLast) {
  if (auto card = GetEliteSlot(slot)) card->HideBuffIcon(isBuff, buffIndex, isShowLast);
}
void PreGameUIHandler::ChangeBuffIconNumber(int32_t slot, bool isBuff, int32_t buffIndex,
                                            int32_t number) {
  if (auto card = GetEliteSlot(slot)) card->ChangeBuffIconNumber(isBuff, buffIndex, number);
}

// Beyond the own heroes it is the boss.
void PreGameUIHandler::UpdateHPGauge(int32_t slot, float percent) {
  if (slot < myFormCount) {
    if (auto card = GetFormSlot(slot)) card->SetHPGauge(percent);
    return;
  }
  bossHPGauge->SetFillAmount(percent);
  // Compared anew each time, so the mark follows the gauge both ways. With a limit of 0.3, the
  // value 0.3 counts as reached and 0.31 doesn't.
  if (isShowWinHP) SetWinHP(percent <= winHPPercent);
}

// ----- the arena: supports take the places of elites -----

float PreGameUIHandler::GetArenaSupportStep() const {
  // Read from the prefab, so it is known before the first cell exists.
  return arenaSupportSlotPrefab->object()->sizeDelta().x + arenaSupportSlotGap;
}

void PreGameUIHandler::MakeArenaSupportSlots(const HeroDatas& heroes) {
  const float step = GetArenaSupportStep();
  for (int32_t i = 0; i < mySupportCount; ++i) {
    auto cell =
        arenaSupportSlots.emplace_back(MakeCopy(arenaSupportSlotPrefab, arenaSupportRectTransform));
    cell->onSelectAction.Add(this, &PreGameUIHandler::OnClickSelectArenaSupport);
    cell->SetHeroData(heroes.at(static_cast<size_t>(myEliteCount + i)));
    const Vector3 at = cell->object()->localPosition();
    // Counted back from the right, so that the last cell is one step left of the parent's origin
    // for any number of supports. With a step of 110, three stand at -330, -220 and -110.
    cell->object()->SetLocalPosition({step * static_cast<float>(i - mySupportCount), at.y, at.z});
  }
}

void PreGameUIHandler::ExtendMyEliteSlot(Rec<TarnHeroData> hero, Rec<GameCharInfo> info) {
  // Has to come first: both the list of cards and their places are worked out from this count.
  ++myEliteCount;
  const auto cards = GetEliteSlots();
  // The list ends at the cards the scene has, so a spare one is needed for the last to be the new
  // one.
  const auto added = cards.back();
  for (int32_t i = 0; const auto& card : cards) {
    const float x = GetEliteSlotX(i++);
    // Cards already in view slide to their new places. The new one is put at its place directly
    // and grows there.
    if (card != added) {
      LocalMoveTo(card->object(), Goal::X(x), kMoveTime);
      continue;
    }
    const Vector3 first = cards[0]->object()->localPosition();
    auto object = card->object();
    object->SetActive(true);
    card->SetData(hero, info->fatalSkillData, info->touchSkillData);
    CheckFatalMode(*card);
    object->SetLocalPosition({x, first.y, first.z});
    object->SetLocalScale(Vector3(0));
    ScaleTo(object, 1, kMoveTime);
  }
}

void PreGameUIHandler::ChangeMyEliteSlot(int32_t slot, Rec<TarnHeroData> hero,
                                         Rec<GameCharInfo> info) {
  auto card = GetEliteSlot(slot);
  if (!card) return;
  // The change of hero waits until the card has shrunk to nothing, so it isn't seen. The card,
  // hero and info are captured by value because the call has long returned by then.
  ScaleTo(card->object(), 0, kMoveTime).OnComplete(Bound(this, [=, this] {
    card->ResetControls();
    card->SetData(hero, info->fatalSkillData, info->touchSkillData);
    // Asked when the new data is in, not when the change began, since the gauge may have filled or
    // emptied during the shrinking.
    CheckFatalMode(*card);
    card->object()->SetLocalScale(Vector3(0));
    ScaleTo(card->object(), 1, kMoveTime);
  }));
}

void PreGameUIHandler::ChangeArenaSupportSlots(const std::vector<int32_t>& indices,
                                               const HeroDatas& heroes) {
  // Set before the loop because the places are counted from it. The total in myFormCount is left
  // alone, so the numbers of the other side don't shift.
  mySupportCount = static_cast<int32_t>(indices.size());
  const float step = GetArenaSupportStep();
  for (size_t i = 0; i < arenaSupportSlots.size(); ++i) {
    const auto& cell = arenaSupportSlots[i];
    cell->object()->SetActive(i < indices.size());
    if (i >= indices.size()) continue;
    // The index is made signed first; an unsigned one minus the count would wrap instead of going
    // below zero. When three supports become two at a step of 110, the first cell moves from -330
    // to -220.
    LocalMoveTo(cell->object(),
                Goal::X(step * static_cast<float>(static_cast<int32_t>(i) - mySupportCount)),
                kMoveTime);
    cell->SetHeroData(heroes.at(static_cast<size_t>(indices[i])));
  }
}

void PreGameUIHandler::SetArenaEnemySlots(int32_t slot, int32_t enemyEliteCount,
                                          const std::vector<int32_t>& indices,
                                          const HeroDatas& heroes) {
  const auto elites = static_cast<size_t>(enemyEliteCount);
  for (size_t i = 0; i < indices.size(); ++i) {
    const bool isElite = i < elites;
    auto& cells = isElite ? arenaEnemyEliteSlots : arenaEnemySupportSlots;
    // With 2 elites, entry 3 of the indices is support cell 1.
    const size_t index = isElite ? i : i - elites;
    // The indices are taken in order, so a list is never more than one cell short and a single new
    // one is enough.
    const bool isNew = index >= cells.size();
    if (isNew) {
      cells.push_back(MakeCopy(arenaSupportSlotPrefab,
                               isElite ? arenaEnemyEliteTransform : arenaEnemySupportTransform));
      cells.back()->object()->GetInChildren<QXButton>()->SetInteractable(false);
    }
    // Elites already shown keep their cell and its gray scale, except the one in the slot.
    // Supports are all filled again, since those behind a hero who left move up.
    if (isElite && !isNew && static_cast<int32_t>(i) != slot) continue;
    cells[index]->SetHeroData(heroes.at(static_cast<size_t>(indices[i])));
    // The cell may still be gray from the hero who had it before.
    if (isElite) cells[index]->SetGrayScale(false);
  }
  // Starts at the first cell without a support: 5 indices with 2 elites use three cells, so hiding
  // begins at cell 3. The minimum keeps the unsigned subtraction from wrapping when there are
  // fewer indices than elites.
  for (size_t i = indices.size() - std::min(elites, indices.size());
       i < arenaEnemySupportSlots.size(); ++i)
    arenaEnemySupportSlots[i]->object()->SetActive(false);
}

void PreGameUIHandler::ShowArenaSupportNoti(bool isShow) {
  // Hidden cells are passed over, and their mark stays as it was.
  for (const auto& cell : arenaSupportSlots)
    if (cell->object()->active()) cell->ShowSelectNotiObject(isShow);
}

}  // namespace Tarn
