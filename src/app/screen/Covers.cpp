/*
 * Lists what takes touches in drawing order and works out from that whether a control can be
 * reached. Add and AddAll fill the list, and Find tries the covers from a given index on.
 * TakeLayer marks which of them belong to a message; Find reads these marks, so it has to come
 * later.
 */
#include "app/screen/Covers.h"

#include <algorithm>

#include "app/screen/Roles.h"
#include "engine/Canvas.h"
#include "engine/Graphic.h"
#include "ui/PopupUI.h"

namespace App {

using namespace Engine;

static bool IsFull(const SceneObject& o) {
  const auto canvas = o.GetInParents<Canvas>();
  return canvas && o.size().x >= canvas->object()->size().x * 0.95f &&
         o.size().y >= canvas->object()->size().y * 0.95f;
}
void Covers::Add(SceneObject& o) { all_.push_back({&o, IsFull(o)}); }
void Covers::AddAll(const SceneObject& o) {
  if (!o.active()) return;
  for (auto* c : o.components())
    if (c->ActiveAndEnabled() && RolesOf(c) & (kText | kPicture) &&
        static_cast<const Graphic*>(c)->touch())
      Add(*c->object());
  for (const auto* k : o.children()) AddAll(*k);
}

// What keeps touches from all that lies behind a popup stands right before it; that of a message
// anywhere beside it.
static bool IsGroundOf(const SceneObject& cover, const SceneObject& layer) {
  if (cover.parent() != layer.parent() || &cover == &layer) return false;
  if (!layer.Get<Tarn::PopupUI>()) return true;
  const auto& all = cover.parent()->children();
  // Walks back from the popup and stops at the cover or at another active popup, since what stands
  // before that one is its own ground.
  for (auto it = std::ranges::find(all, &layer); it != all.begin();)
    if (SceneObject* o = *--it; o == &cover || (o->active() && o->Get<Tarn::PopupUI>()))
      return o == &cover;
  return false;
}
bool Covers::TakeLayer(const SceneObject& layer, bool isMessage) {
  bool isModal = false;
  // No early exit: each cover of the layer needs its mark.
  for (Cover& c : all_)
    if (c.object->IsChildOf(&layer) || IsGroundOf(*c.object, layer))
      isModal |= c.isFull, c.isMessage |= isMessage;
  return isModal;
}

void Covers::Find(Control& control, size_t since) const {
  const SceneObject& o = *control.object;
  const Vector3 middle = o.ToWorld(Vector3(o.rect().center(), 0));
  for (size_t i = since; i < all_.size(); ++i) {
    const Cover& c = all_[i];
    if (!c.isFull && !c.object->rect().Contains(Vector2(c.object->ToLocal(middle)))) continue;
    if (!c.isMessage) return void(control.isReachable = false);
    // The search goes on, so the uppermost message is kept, and a later cover that is none still
    // makes the control unreachable.
    control.message = c.object;
  }
}

}  // namespace App
