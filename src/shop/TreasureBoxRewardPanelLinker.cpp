/*
 * Stacks the banners of opened boxes and gives them back to the pool when they end. Show first
 * moves the present banners up and then inserts the new one at the front, so a banner's index
 * decides its height. A banner leaves either by its own end or by being pushed out of the stack,
 * and both ways meet in RemoveLinker.
 */
#include "shop/TreasureBoxRewardPanelLinker.h"

#include <algorithm>

#include "engine/Graphic.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "ui/PanelManager.h"

namespace Tarn {

SCENE_DATA(TreasureBoxRewardPanelLinker, FIELDS(m_RootRectTransform, m_LinkerPrefab),
           SET(m_RootRectTransform.rect, "left 10x10"), WITH(m_RootRectTransform, CanvasGroup))

constexpr float startPosition = -250, deltaHeight = 140;

static Ref<TreasureBoxRewardPanelLinker>& m_Inst() {
  static Ref<TreasureBoxRewardPanelLinker> i;
  return i;
}
Ref<TreasureBoxRewardPanelLinker> TreasureBoxRewardPanelLinker::inst() { return m_Inst(); }
void TreasureBoxRewardPanelLinker::OnCreated() { m_Inst() = this; }
void TreasureBoxRewardPanelLinker::OnFirstFrame() {
  if (const auto panels = PanelManager::inst())
    panels->willHidePanelAction.Add(this, &TreasureBoxRewardPanelLinker::OnWillHidePanel);
}

// A lone banner starts at -250 + 140 = -110. If others are there, the new one takes -250, below
// them. Moving comes before inserting, or the new banner would be moved too.
void TreasureBoxRewardPanelLinker::Show(const TreasureBoxRewardData& data) {
  MoveLinker();
  auto linker = GameObjectPool::Pop(m_LinkerPrefab, m_RootRectTransform);
  linker->object()->SetLocalPosition(
      {0, linkerList.empty() ? startPosition + deltaHeight : startPosition, 0});
  linkerList.insert(linkerList.begin(), linker);
  linker->Show(data, {this, &TreasureBoxRewardPanelLinker::EndAnimationCB});
}

// Two have room.
void TreasureBoxRewardPanelLinker::MoveLinker() {
  // Index 0 goes to -110 and stays; index 1 goes to 30, fades on the way and is then removed.
  for (size_t i = 0; i < linkerList.size(); ++i) {
    const auto linker = linkerList[i];
    linker->MoveLocalY(i > 0, static_cast<float>(i + 1) * deltaHeight + startPosition,
                       Bound(this, [this, linker] { RemoveLinker(linker); }));
  }
}

void TreasureBoxRewardPanelLinker::EndAnimationCB(Ref<TreasureBoxRewardLinker> linker) {
  RemoveLinker(linker);
  MoveLinker();
}

void TreasureBoxRewardPanelLinker::RemoveLinker(const Ref<TreasureBoxRewardLinker>& linker) {
  // A banner may be reported twice, by its fade and by its own end. Only the call that finds it in
  // the list pushes it.
  if (std::erase(linkerList, linker) > 0) GameObjectPool::Push(linker->object());
}

void TreasureBoxRewardPanelLinker::AllHide() {
  // Goes over a copy, since a closing banner removes itself from linkerList.
  for (const auto linkers = linkerList; auto& linker : linkers) linker->TouchCloseButton();
}

}  // namespace Tarn
