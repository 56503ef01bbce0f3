/*
 * Follows the effects that play, from RegisterEffectItem to UnregisterEffectItem. OnLateFrame asks
 * the registered effects for their state and queues those that ended or began a new cycle; OnFrame
 * of the next frame empties the queues and tells them. Beside that it keeps the set of effects and
 * tweens the tutorial waits for, and passes input blocks on to InputBlocker.
 */
#include "ui/QXEffectItemManager.h"

#include <algorithm>

#include "engine/SceneData.h"
#include "ui/InputBlocker.h"
#include "ui/UITweenEffect.h"

namespace Tarn {
namespace {
Ref<QXEffectItemManager> instance;

template <class T, class U>
void Insert(std::vector<Ref<T>>& set, const Ref<U>& item) {
  if (std::find(set.begin(), set.end(), Ref<T>(item)) == set.end()) set.push_back(item);
}
}  // namespace

SCENE_DATA(QXEffectItemManager)

Ref<QXEffectItemManager> QXEffectItemManager::inst() { return instance; }
void QXEffectItemManager::OnCreated() { instance = this; }
void QXEffectItemManager::OnDestroyed() {
  // Another manager may have taken the place since; then that one stays.
  if (instance == Ref<QXEffectItemManager>(this)) instance = {};
}

bool QXEffectItemManager::isPauseEventAction() const {
  // An effect that is gone leaves an empty Ref here, which must not hold anything up.
  return std::any_of(m_PauseEventActionEffects.begin(), m_PauseEventActionEffects.end(),
                     [](auto& e) { return static_cast<bool>(e); });
}

void QXEffectItemManager::Play(const std::string& alias) {
  // Effects without an alias share the empty one, and must not be played as a group.
  if (alias.empty()) return;
  // A copy, since Play unregisters and registers items and so changes m_EffectItems.
  const auto items = m_EffectItems;
  for (auto& item : items)
    if (item && item->isPause() && item->alias() == alias) item->Play(0);
}
void QXEffectItemManager::Pause(const std::string& alias) {
  if (alias.empty()) return;
  const auto items = m_EffectItems;
  for (auto& item : items)
    if (item && !item->isPause() && item->alias() == alias) item->Pause();
}

void QXEffectItemManager::RegisterEffectItem(const Ref<QXEffectItem>& item) {
  Insert(m_EffectItems, item);
  // The item's own fields only switch these on here; a setting made by code before isn't taken
  // back.
  if (item->isPauseEventAction()) SetIsPauseEventAction(item, true);
  if (item->isBlockInputEvent()) SetIsBlockInputEvent(item, true);
}
void QXEffectItemManager::UnregisterEffectItem(const Ref<QXEffectItem>& item) {
  std::erase(m_EffectItems, item);
  // What is played again before its end was told has not ended.
  std::erase(m_WillCompleteEffectItemList, item);
  std::erase(m_WillLoopCompleteEffectItemList, item);
  // Whoever set them, the wait of the tutorial and the input block end here, so an effect that is
  // switched off no longer holds them.
  SetIsPauseEventAction(item, false);
  SetIsBlockInputEvent(item, false);
}
void QXEffectItemManager::SetIsPauseEventAction(const Ref<QXEffectItem>& item, bool isPause) {
  if (isPause)
    Insert(m_PauseEventActionEffects, item);
  else
    std::erase(m_PauseEventActionEffects, Ref<Component>(item));
}
void QXEffectItemManager::SetIsBlockInputEvent(const Ref<QXEffectItem>& item, bool isBlock) {
  if (isBlock)
    InputBlocker::SetBlockByEffectItem(item);
  else
    InputBlocker::ResetBlockByEffectItem(item);
}

void QXEffectItemManager::RegisterUITweenEffect(const Ref<UITweenEffect>& effect) {
  if (effect->isPauseEventAction()) Insert(m_PauseEventActionEffects, effect);
  if (effect->isBlockInputEvent()) InputBlocker::SetBlockByUITweenEffect(effect);
}
void QXEffectItemManager::UnRegisterUITweenEffect(const Ref<UITweenEffect>& effect) {
  std::erase(m_PauseEventActionEffects, Ref<Component>(effect));
  InputBlocker::ResetBlockByUITweenEffect(effect);
}

void QXEffectItemManager::OnLateFrame() {
  const auto items = m_EffectItems;
  for (auto& item : items) {
    if (!item) continue;
    auto state = item->CheckCompleteItem();
    if (state == QXEffectItem::State::Complete) m_WillCompleteEffectItemList.push_back(item);
    if (state == QXEffectItem::State::LoopComplete)
      m_WillLoopCompleteEffectItemList.push_back(item);
  }
}

void QXEffectItemManager::OnFrame() {
  // An item that is told may switch off or play those behind it.
  auto report = [](std::vector<Ref<QXEffectItem>>& list, QXEffectItem::State state) {
    while (!list.empty()) {
      // The list is read anew in each turn, because a listener may have UnregisterEffectItem erase
      // entries, and the item is taken out first so that it isn't told twice.
      auto item = list.front();
      list.erase(list.begin());
      if (item) Guard("effect", [&] { item->OnCompleteByManager(state); });
    }
  };
  report(m_WillCompleteEffectItemList, QXEffectItem::State::Complete);
  report(m_WillLoopCompleteEffectItemList, QXEffectItem::State::LoopComplete);
}

}  // namespace Tarn
