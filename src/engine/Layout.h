#pragma once
#include <glm/ext/vector_int2.hpp>

#include "engine/Component.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"

namespace Engine {

// What changed is laid out at the end of the frame. These do it at once, nested groups included:
// positions and sizes are final when they return.
void RebuildLayout(const Ref<SceneObject>& rectangle);  // all in this rectangle, changed or not
void UpdateCanvases();                                  // all that changed

// The least size of a child of a layout group: that is what it gets. Less than 0 means not given;
// then, as without an element, the child keeps its own size.
class LayoutElement : public Component {
  SCENE_CLASS(LayoutElement, Component)
 public:
  float minWidth() const { return minWidth_; }
  float minHeight() const { return minHeight_; }
  void SetMinWidth(float w) { minWidth_ = w; }
  void SetMinHeight(float h) { minHeight_ = h; }

 private:
  float minWidth_ = -1, minHeight_ = -1;
};

struct Padding {
  float left = 0, right = 0, top = 0, bottom = 0;
  bool operator==(const Padding&) const = default;
};
void ReadValue(Padding& p, const class Value& v);  // left, right, top, bottom

// Something that gives sizes or places to rectangles whenever what they depend on has changed.
class LayoutController : public Component {
  SCENE_CLASS(LayoutController, Component)
 public:
  void OnEnabled() override;
  void OnDisabled() override;
  virtual void Arrange() = 0;
  // Changes when something changes that Arrange depends on.
  virtual uint64_t Signature() const = 0;

 private:
  friend struct LayoutPass;
  uint64_t arranged_ = 0;
};

// Places the active children; inactive ones take no space. Code that moves a child afterwards has
// its way until a size, a flag or the list of children changes.
class LayoutGroup : public LayoutController {
  SCENE_CLASS(LayoutGroup, LayoutController)
 public:
  // The four passes of this group alone, in the order in which they are to be run by hand.
  virtual void MeasureWidth() = 0;
  virtual void MeasureHeight() = 0;
  virtual void PlaceHorizontally() = 0;
  virtual void PlaceVertically() = 0;
  void Arrange() override;
  uint64_t Signature() const override;
  // Room that the children need with padding and spacing, as last measured.
  Vector2 needed() const { return needed_; }

  Padding padding;
  TextAlignment childAlignment = TextAlignment::UpperLeft;

 protected:
  std::vector<SceneObject*> Children() const;
  static float SizeOf(const SceneObject* child, int axis);
  static void Place(SceneObject* child, int axis, float from, float size);
  // Where a block of that size begins, from the left or the top.
  float Start(int axis, float size) const;
  // All that the places depend on besides the children.
  virtual void Settings(std::vector<float>& all) const;
  // One axis of a row or column: along it, or across.
  void MeasureLine(int axis, bool along, float spacing);
  void PlaceLine(int axis, bool along, float spacing);
  Vector2 needed_{0}, inner_{0};  // with and without padding
};

// Side by side from left to right.
class RowLayout : public LayoutGroup {
  SCENE_CLASS(RowLayout, LayoutGroup)
 public:
  void MeasureWidth() override;
  void MeasureHeight() override;
  void PlaceHorizontally() override;
  void PlaceVertically() override;
  float spacing = 0;

 protected:
  void Settings(std::vector<float>& all) const override;
};
// One below the other from the top.
class ColumnLayout : public LayoutGroup {
  SCENE_CLASS(ColumnLayout, LayoutGroup)
 public:
  void MeasureWidth() override;
  void MeasureHeight() override;
  void PlaceHorizontally() override;
  void PlaceVertically() override;
  float spacing = 0;

 protected:
  void Settings(std::vector<float>& all) const override;
};

enum class GridCorner : int32_t { UpperLeft, UpperRight, LowerLeft, LowerRight };
enum class GridLimit : int32_t { None, Columns, Rows };

// Cells of one size, whatever the children say.
class GridLayout : public LayoutGroup {
  SCENE_CLASS(GridLayout, LayoutGroup)
 public:
  void MeasureWidth() override;
  void MeasureHeight() override;
  void PlaceHorizontally() override;
  void PlaceVertically() override;

  Vector2 cellSize{100, 100}, spacing{0, 0};
  GridCorner start = GridCorner::UpperLeft;
  bool columnsFirst = false;          // fills a column before the next one
  GridLimit limit = GridLimit::None;  // none: as many as fit
  int32_t limitCount = 2;

 protected:
  void Settings(std::vector<float>& all) const override;

 private:
  glm::ivec2 Shape() const;  // columns and rows
  void MeasureAxis(int axis);
  void PlaceAxis(int axis);
};

// Gives its object the size of its text or of what its layout group holds.
class SizeToContent : public LayoutController {
  SCENE_CLASS(SizeToContent, LayoutController)
 public:
  void Arrange() override;
  uint64_t Signature() const override;
  bool width = false, height = true;
};

}  // namespace Engine
