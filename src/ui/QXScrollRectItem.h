#pragma once
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Layout.h"
#include "framework/Names.h"

namespace Tarn {

class QXScrollRect;

// The base of all list rows. In a list a row sits in a holder of its size, which the list's layout
// places; rows that scroll out of view are switched off while their holders stay.
class QXScrollRectItem : public Component {
  SCENE_CLASS(QXScrollRectItem, Component)
 public:
  using OnChange = Action<Ref<QXScrollRectItem>>;

  // Names the pool from which the row is used again; the name of its template. Without one it never
  // is.
  std::string reuseIdentifierName;
  // What the row shows: a key of its data, for the row makers of QXDynamicScrollRect.
  int32_t idItemInitData = 0;

  Ref<SceneObject> rectTransformRef() const { return object(); }
  const Ref<LayoutElement>& layoutElement() const { return m_layoutElement; }
  const Ref<SceneObject>& layoutElementRectTransformRef() const {
    return m_layoutElementRectTransformRef;
  }
  const Ref<QXScrollRect>& parentScrollRect() const { return m_parentScrollRect; }

  // As scaled. Setting them resizes the list's content at once.
  float width() const;
  float height() const;
  void SetWidth(float width);
  void SetHeight(float height);
  // After the row's rectangle or scale was changed otherwise.
  void UpdateWidth();
  void UpdateHeight();
  void UpdateSize();
  // Of the holder, from its anchors.
  Vector2 offsetMin() const { return m_layoutElementRectTransformRef->offsetMin(); }
  Vector2 offsetMax() const { return m_layoutElementRectTransformRef->offsetMax(); }

  // Shows or hides the row with its holder, so that it takes no space.
  void SetActive(bool active);

  // Routines of a row run on its list, so that they go on while the row is out of view:
  //   m_LeftTime = StartItemCoroutine(CheckLeftTime(completeTime));
  RoutineHandle StartItemCoroutine(Routine routine);
  void StopItemCoroutine(const RoutineHandle& routine);
  void StopAllItemCoroutine();

  // ----- for lists -----
  static Ref<QXScrollRectItem> Packing(const Ref<QXScrollRectItem>& item);
  void SetParentContent(const Ref<QXScrollRect>& parentScrollRect, const Ref<SceneObject>& parent,
                        OnChange onChangeRectTransform, bool isToFirst);
  // Switches the row itself by whether it is in view, with a margin of a tenth of its size. The
  // view is given in the content's coordinates.
  void OnCheckVisible(const Rect& view);

  void OnDestroyed() override;

 private:
  friend class QXScrollRect;
  static Ref<QXScrollRectItem> MakeItemObject(const Ref<QXScrollRectItem>& item);
  bool CheckParentScrollRect() const;

  Ref<QXScrollRect> m_parentScrollRect;
  Ref<LayoutElement> m_layoutElement;
  Ref<SceneObject> m_layoutElementRectTransformRef;
  OnChange m_onChangeRectTransformDelegate;
  std::vector<RoutineHandle> m_RunningCoroutineSet;
  bool m_IsInPool = false;
};

}  // namespace Tarn
