/*
 * Keeps a list of blocks, each with a reason and an owner, and shows an invisible object that
 * catches touches as long as the list isn't empty. The public setters and resetters pass through
 * Set and Reset, which look a block up by reason and owner. OnFrame drops the blocks whose owner
 * can no longer give them back. Whoever changes the list must call UpdateInputBlockObject
 * afterwards, because isBlock asks the object and not the list.
 */
#include "ui/InputBlocker.h"

#include "engine/Graphic.h"
#include "engine/Input.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"

namespace Tarn {

// The graphic is fully transparent but still takes touches. The object starts switched off, in
// step with the empty list.
SCENE_DATA(InputBlocker, FIELDS(m_InputBlockObject), WITH(m_InputBlockObject, Graphic),
           SET(m_InputBlockObject.Graphic.touch, true),
           SET(m_InputBlockObject.Graphic.color, "00000000"), OFF(m_InputBlockObject))

static Ref<InputBlocker>& m_Inst() {
  // Made on first use, so it doesn't depend on the order in which static objects of different
  // files are set up.
  static Ref<InputBlocker> inst;
  return inst;
}
Ref<InputBlocker> InputBlocker::inst() { return m_Inst(); }
void InputBlocker::OnCreated() { m_Inst() = this; }

bool InputBlocker::isBlock() {
  auto b = inst();
  return b && b->m_InputBlockObject->active();
}
bool InputBlocker::isCairnBlock() {
  auto b = inst();
  // The empty key is the owner that Set stores when none is given, so this finds the block of
  // SetBlockByCairn.
  return b && b->Find(Reason::Cairn, {});
}

bool InputBlocker::IsBlocked(const Ref<SceneObject>& object) {
  // isBlock comes first because it also makes sure that there is an instance to dereference.
  return isBlock() && Input::IsDrawnLater(*inst()->m_InputBlockObject, *object);
}

void InputBlocker::SetBlock(const AnyKey& owner) { Set(Reason::Custom, owner); }
void InputBlocker::ResetBlock(const AnyKey& owner) { Reset(Reason::Custom, owner); }
void InputBlocker::SetBlockByRequest(const AnyKey& r) { Set(Reason::Request, r); }
void InputBlocker::ResetBlockByRequest(const AnyKey& r) { Reset(Reason::Request, r); }
void InputBlocker::SetBlockByEffectItem(const AnyKey& i) { Set(Reason::EffectItem, i); }
void InputBlocker::ResetBlockByEffectItem(const AnyKey& i) { Reset(Reason::EffectItem, i); }
void InputBlocker::SetBlockByTween(const Tween& t) {
  // A tween that is already over takes no block. The key is the tween's state, by which the reset
  // finds the block again. The copy in the function is asked in each frame, so the block also ends
  // without a reset.
  if (t) Set(Reason::Tween, t.state().get(), [t] { return !t; });
}
void InputBlocker::ResetBlockByTween(const Tween& t) { Reset(Reason::Tween, t.state().get()); }
void InputBlocker::SetBlockByUITweenEffect(const AnyKey& e) { Set(Reason::UITweenEffect, e); }
void InputBlocker::ResetBlockByUITweenEffect(const AnyKey& e) { Reset(Reason::UITweenEffect, e); }
void InputBlocker::SetBlockByPopup(const AnyKey& p) { Set(Reason::Popup, p); }
void InputBlocker::ResetBlockByPopup(const AnyKey& p) { Reset(Reason::Popup, p); }
// Without an owner there is at most one block for the reason. Setting it again only raises its
// count, and one reset still removes it.
void InputBlocker::SetBlockByCairn() { Set(Reason::Cairn); }
void InputBlocker::ResetBlockByCairn() { Reset(Reason::Cairn); }
void InputBlocker::SetBlockByScene() { Set(Reason::Scene); }
void InputBlocker::ResetBlockByScene() { Reset(Reason::Scene); }
void InputBlocker::SetBlockByPanel() { Set(Reason::Panel); }
void InputBlocker::ResetBlockByPanel() { Reset(Reason::Panel); }

static Ref<SceneObject> ObjectOf(const AnyKey& owner) {
  Entity* e = owner.entity();
  // A key without an entity gives null here, and dynamic_cast passes null on, so such owners have
  // no object.
  auto* component = dynamic_cast<Component*>(e);
  return component ? component->object() : dynamic_cast<SceneObject*>(e);
}

void InputBlocker::Set(Reason reason, const AnyKey& owner, std::function<bool()> isOver) {
  auto b = inst();
  if (!b) return;
  if (Block* block = b->Find(reason, owner)) {
    // A repeated call only counts. Its isOver is dropped, and endsHidden stays as it was decided
    // the first time.
    ++block->count;
  } else {
    // Who was hidden before may wait for something; who is hidden meanwhile never hears of it.
    auto object = ObjectOf(owner);
    // A popup may take its block while it is still hidden, but it has to be active in the scene by
    // the next OnFrame or the block is dropped there.
    const bool endsHidden = object && (object->ActiveInScene() || reason == Reason::Popup);
    b->m_Blocks.push_back({reason, owner, std::move(isOver), endsHidden});
  }
  b->UpdateInputBlockObject();
}

void InputBlocker::Reset(Reason reason, const AnyKey& owner) {
  auto b = inst();
  Block* block = b ? b->Find(reason, owner) : nullptr;
  // Custom blocks set twice go from 2 to 1 and stay, and the second reset removes them. For other
  // reasons the first reset removes the block whatever its count. A reset without a matching block
  // does nothing.
  if (!block || (--block->count > 0 && reason == Reason::Custom)) return;
  // The pointer leads into the vector, so its distance from the start is the index. It must not be
  // used after the erase.
  b->m_Blocks.erase(b->m_Blocks.begin() + (block - b->m_Blocks.data()));
  b->UpdateInputBlockObject();
}

InputBlocker::Block* InputBlocker::Find(Reason reason, const AnyKey& owner) {
  // Set searches before it adds, so no pair of reason and owner occurs twice. The returned pointer
  // holds only until the list changes.
  for (auto& b : m_Blocks)
    if (b.reason == reason && b.owner == owner) return &b;
  return nullptr;
}

void InputBlocker::UpdateInputBlockObject() { m_InputBlockObject->SetActive(!m_Blocks.empty()); }

void InputBlocker::OnFrame() {
  auto isOver = [](const Block& b) {
    // A block goes as a whole here, whatever its count. A late reset by its owner then finds
    // nothing and does no harm.
    if (b.owner.gone() || (b.isOver && b.isOver())) return true;
    auto object = ObjectOf(b.owner);
    return b.endsHidden && object && !object->ActiveInScene();
  };
  if (std::erase_if(m_Blocks, isOver) > 0) UpdateInputBlockObject();
}

}  // namespace Tarn
