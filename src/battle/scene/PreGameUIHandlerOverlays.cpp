// What floats over the battlefield: numbers, texts, hit points, buffs and marks. It is drawn on the
// display's canvas, where the battle's camera sees the units.
#include <algorithm>

#include "battle/CharacterBase.h"
#include "battle/UIDamageText.h"
#include "battle/UIGameBuffIconGroup.h"
#include "battle/UIGameCharHP.h"
#include "battle/scene/PreGameUIHandler.h"
#include "framework/GameObjectPool.h"
#include "framework/StringFormat.h"
#include "ui/QXExtensions.h"

namespace Tarn {

// Heights over the units, and the places of buff icons.
static constexpr float pos3DDefaultOffset = 0.05f, pos3DGameHPOffset = 0.2f, pos3DDamageRate = 0.5f,
                       pos3DBuffTextRate = 0;
// Along x the first buff is at -20 and the first debuff at 0; further icons follow in steps of 15,
// away from each other.
static constexpr float buffIconGapX = 15, buffIconOffsetX = -20, buffIconOffsetY = -20;

Ref<Camera> PreGameUIHandler::GetUICamera() const {
  return object()->GetInParents<Canvas>()->worldCamera();
}

void PreGameUIHandler::Update3DPos(const Ref<SceneObject>& place, const Unit& unit,
                                   bool isCheckHeight, float offset) const {
  const auto camera = worldSpaceCanvas->worldCamera(), uiCamera = GetUICamera();
  if (!unit || !camera || !uiCamera) return;
  const Vector3 world =
      unit->position() + Vector3(0, offset + (isCheckHeight ? unit->capsuleHeight : 0), 0);
  QXExtensions::SetPositionXY(*place,
                              Vector2(QXExtensions::WorldToWorldPoint(*camera, *uiCamera, world)));
}

void PreGameUIHandler::UpdateOverlays() {
  if (arrow3DImage->object()->active()) {
    // RemoveCharacter empties an entry without shortening the list, so the index from ShowAggro
    // stays in range, and a null unit hides the arrow.
    const auto& unit = myCharacterObjs.at(static_cast<size_t>(arrow3DImageCharacterIndex));
    if (unit)
      Update3DPos(arrow3DImage->object(), unit, true, pos3DDefaultOffset);
    else
      HideAggro();
  }
  for (const auto& [unit, gauge] : dicGameCharHPGauges)
    Update3DPos(gauge->object(), unit, true, pos3DGameHPOffset);
  for (const auto& [unit, group] : dicGameCharBuffIconGroups)
    Update3DPos(group->object(), unit, false, 0);
  // Buff texts are joined only between two updates. Clearing the map here also means that it holds
  // no text which the next step returns to the pool.
  newDamageTexts.clear();
  // UpdatePos tells by false that a text has ended; it is then pooled and dropped from the list
  // together.
  std::erase_if(damageTexts, [](const auto& text) {
    const bool isOver = !text->UpdatePos();
    if (isOver) GameObjectPool::Push(text->object());
    return isOver;
  });
  if (touchSkillEffectItem->object()->active())
    Update3DPos(touchSkillEffectItem->object(), touchSkillCharacter, true, 0);
}

void PreGameUIHandler::ClearOverlays() {
  // The map is emptied before its gauges go back to the pool, so it no longer refers to them.
  for (const auto& [unit, gauge] : std::exchange(dicGameCharHPGauges, {}))
    GameObjectPool::Push(gauge->object());
  for (const auto& [unit, group] : std::exchange(dicGameCharBuffIconGroups, {})) {
    // A pooled group must not come back with old icons. UpdateBuffIconGroup needs no such step, as
    // it returns a group only when both counts are zero.
    group->Clear();
    GameObjectPool::Push(group->object());
  }
  for (const auto& text : std::exchange(damageTexts, {})) GameObjectPool::Push(text->object());
  newDamageTexts.clear();
  HideAggro();
  touchSkillEffectItem->Stop();
}

// ----- own units -----

void PreGameUIHandler::AddCharacter(CharacterBase& unit) {
  const auto index = static_cast<size_t>(unit.GetCharacterListIndex());
  // Units may arrive in any order: index 3 in an empty list makes four entries, the first three
  // null until their units come.
  if (index >= myCharacterObjs.size()) myCharacterObjs.resize(index + 1);
  myCharacterObjs[index] = &unit;
}
void PreGameUIHandler::RemoveCharacter(CharacterBase& unit) {
  // The entry becomes null and is not erased, because erasing would shift the indexes of the units
  // after it.
  std::ranges::replace(myCharacterObjs, Unit(&unit), Unit());
}
void PreGameUIHandler::AddDontShowHPCharacter(CharacterBase& unit) {
  dontShowHPCharacters.push_back(unit.characterIndexSelf);
}

void PreGameUIHandler::ShowAggro(int32_t characterIndex) {
  // An index outside the list, such as -1, hides the arrow.
  const bool isShow = characterIndex >= 0 && characterIndex < std::ssize(myCharacterObjs);
  arrow3DImage->object()->SetActive(isShow);
  if (!isShow) return;
  arrow3DImageCharacterIndex = characterIndex;
  Update3DPos(arrow3DImage->object(), myCharacterObjs[static_cast<size_t>(characterIndex)], true,
              pos3DDefaultOffset);
}
void PreGameUIHandler::HideAggro() { arrow3DImage->object()->SetActive(false); }
Ref<CharacterBase> PreGameUIHandler::GetAggroCharacter() const {
  // A negative index becomes a huge unsigned number here and so fails the size test below.
  const auto index = static_cast<size_t>(arrow3DImageCharacterIndex);
  const bool isShown = arrow3DImage->object()->active() && index < myCharacterObjs.size();
  return isShown ? myCharacterObjs[index] : Unit();
}

void PreGameUIHandler::StartFocusSkill(CharacterBase& unit) {
  // UpdateOverlays keeps the effect on this unit for as long as the effect's object is active.
  touchSkillCharacter = &unit;
  touchSkillEffectItem->Play()->SetOnCompleteAction(
      Bound(this, [](Ref<QXEffectItem> effect) { effect->Stop(); }));
}

// ----- numbers and texts -----

Ref<UIDamageText> PreGameUIHandler::MakeDamageText(const Template<UIDamageText>& prefab,
                                                   CharacterBase& unit, float heightRate) {
  // Being in damageTexts is what lets UpdateOverlays move the text and later return it to the
  // pool.
  auto text = damageTexts.emplace_back(GameObjectPool::Pop(prefab, damageTextParent));
  text->unit = &unit;
  // The place is set at once, since a pooled text still has its old one. A rate of 0.5 means the
  // middle of the capsule, 0 the unit's position.
  text->SetWorldPos(worldSpaceCanvas->worldCamera(), GetUICamera(),
                    unit.position() + Vector3(0, unit.capsuleHeight * heightRate, 0));
  return text;
}

void PreGameUIHandler::ShowDamageNumber(CharacterBase& unit, DamageFontType font,
                                        DamageFontColorType color, int64_t number) {
  // A zero shows neither a number nor the gauge.
  if (number == 0 || !inGamePanel->active()) return;
  ShowHPGauge(unit);
  MakeDamageText(damageNumberTextPrefab, unit, pos3DDamageRate)->SetNumber(font, color, number);
}

void PreGameUIHandler::ShowDamageMsgText(CharacterBase& unit, UITextEnum text) {
  if (inGamePanel->active())
    MakeDamageText(damageMsgTextPrefab, unit, pos3DDamageRate)->SetText(text);
}

void PreGameUIHandler::ShowBuffText(CharacterBase& unit, BuffTextColorType color,
                                    const std::string& text) {
  if (!inGamePanel->active()) return;
  // A unit has one new buff text per update: the first call makes it and later calls append to it.
  // The reference stays valid because MakeDamageText doesn't touch this map.
  auto& shown = newDamageTexts[&unit];
  if (shown) return shown->AppendText(color, text);
  shown = MakeDamageText(buffTextPrefab, unit, pos3DBuffTextRate);
  shown->SetText(color, text);
}

// ----- hit points -----

void PreGameUIHandler::ShowHPGauge(CharacterBase& unit) {
  constexpr float kSupportAlpha = 0.2f;
  const int32_t index = unit.characterIndexSelf;
  if (std::ranges::count(dontShowHPCharacters, index) > 0) return;
  auto& gauge = dicGameCharHPGauges[&unit];
  if (!gauge) {
    // Prefab and alpha are chosen once, when the gauge is made. With myEliteCount 5, index -1 gets
    // the enemy prefab at full alpha, 4 the own prefab at full alpha, and 5 the own prefab at 0.2.
    gauge = GameObjectPool::Pop(index < 0 ? enemyCharHPPrefab : myCharHPPrefab, gameCharHPParent);
    gauge->SetMaxAlpha(index < myEliteCount ? 1 : kSupportAlpha);
  }
  Update3DPos(gauge->object(), &unit, true, pos3DGameHPOffset);
  gauge->ShowHP(unit);
}
void PreGameUIHandler::HideHPGauge(CharacterBase& unit) {
  // Extracting removes the entry and hands over its gauge in one step; a unit without a gauge is
  // left alone.
  if (auto gauge = dicGameCharHPGauges.extract(&unit))
    GameObjectPool::Push(gauge.mapped()->object());
}

// ----- buffs: to the left of the middle; debuffs to the right -----

void PreGameUIHandler::ShowBuffIcon(CharacterBase& unit, bool isBuff) {
  auto& group = dicGameCharBuffIconGroups[&unit];
  if (!group) {
    group = GameObjectPool::Pop(buffIconGroupPrefab, damageTextParent);
    Update3DPos(group->object(), &unit, false, 0);
  }
  // The count is read before the icon is added, so it is the new icon's number from zero. With two
  // buffs there, the third goes to -20 - 15 * 2 = -50; a third debuff goes to 30.
  const auto count = static_cast<float>(group->GetCount(isBuff));
  auto icon = GameObjectPool::Pop(isBuff ? buffIconPrefab : debuffIconPrefab, group->GetRoot());
  // Buffs grow to the left, so a new one also comes first among its siblings.
  if (isBuff) icon->object()->SetAsFirstSibling();
  icon->object()->SetLocalPosition(
      {isBuff ? buffIconOffsetX - buffIconGapX * count : buffIconGapX * count, 0, 0});
  icon->object()->SetLocalScale({0.2f, 0.35f, 1});
  group->ShowIcon(isBuff, icon->object());
  UpdateBuffIconGroup(unit, *group);
}

void PreGameUIHandler::HideBuffIcon(CharacterBase& unit, bool isBuff) {
  const auto found = dicGameCharBuffIconGroups.find(&unit);
  if (found == dicGameCharBuffIconGroups.end()) return;
  found->second->HideIcon(isBuff);
  UpdateBuffIconGroup(unit, *found->second);
}

void PreGameUIHandler::UpdateBuffIconGroup(CharacterBase& unit, const UIGameBuffIconGroup& group) {
  const int32_t buffs = group.GetCount(true), debuffs = group.GetCount(false);
  // An empty group is given up, and ShowBuffIcon makes another when needed. The map entry is gone
  // after this, so callers must not use their iterator again.
  if (buffs + debuffs == 0) {
    GameObjectPool::Push(group.object());
    dicGameCharBuffIconGroups.erase(&unit);
    return;
  }
  // The root is shifted against the middle of the row to centre it. Two buffs and three debuffs
  // span -35 to 30, so x is 2.5. For one buff alone both ends are -20, and the shift of 20 puts it
  // at 0.
  const float left = buffs > 0 ? buffIconOffsetX - buffIconGapX * static_cast<float>(buffs - 1) : 0;
  const float right =
      debuffs > 0 ? buffIconGapX * static_cast<float>(debuffs - 1) : buffIconOffsetX;
  group.GetRoot()->SetLocalPosition({(left + right) / -2, buffIconOffsetY, 0});
}

// ----- damage that counts -----

static constexpr float kCountTime = 0.4f;

// While hits come quickly the count doesn't end, so what depends on the total doesn't wait for it.
void PreGameUIHandler::UpdateWorldBossTotalDamage(int64_t totalDamage) {
  // Reaching the minimum exactly counts as won, but a new record must exceed the best damage.
  const bool isWon = totalDamage >= worldBossMinDamage;
  worldBossTotalText->ChangeNumberAnimation(static_cast<double>(totalDamage),
                                            isWon ? "{0:N0} ✓" : "{0:N0}", kCountTime);
  worldBossTotalText->SetColorType(isWon ? ColorType::Warning : ColorType::Disable);
  worldBossNewRecordObj->SetActive(totalDamage > worldBossBestDamage);
}

void PreGameUIHandler::UpdateGuildBattleTotalDamage(int64_t totalDamage, int32_t multiplier,
                                                    float percent) {
  bossHPGauge->SetFillAmount(percent);
  // The first call only sets the text to 0 with its format; later calls count on from there.
  if (std::exchange(isInitGuildBattleTotalText, true))
    guildBattleTotalText->ChangeNumberAnimation(static_cast<double>(totalDamage), kCountTime);
  else
    guildBattleTotalText->ChangeNumberInit(0, "{0:N0}");
  SetGBMaxHPMultiplier(multiplier);
}
void PreGameUIHandler::SetGBMaxHPMultiplier(int32_t multiplier) {
  // A multiplier of 1 or less clears the text; 3 shows "x3".
  maxHPMultiplierText->SetText(multiplier >= 2 ? ZU::Util::StringFormat("x{0}", multiplier) : "");
}

}  // namespace Tarn
