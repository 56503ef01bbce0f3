/*
 * Fits the lists of a scene to the terminal and scrolls them, by changing the scene itself rather
 * than what was read of it. FitList turns spare or lacking terminal lines into whole rows of scene
 * height, and changes the viewport in one way for chats and in another for all other lists. A true
 * result means that boxes read before are out of date. The caller keeps one SeenList between
 * calls, which stops a list from growing and shrinking by turns. ScrollList moves by shares of the
 * viewport and goes on as long as new rows lengthen the content.
 */
#include "app/screen/Lists.h"

#include <algorithm>
#include <cmath>

#include "engine/ScrollView.h"
#include "ui/QXChatScrollRect.h"

namespace App {

using namespace Engine;

// In units of the scene, whole rows; less than 0 if some have to go.
static float MissingHeight(const Tarn::QXScrollRect& list, int lines, int more) {
  constexpr float kLeast = 2;  // rows
  const auto& rows = list.content()->children();
  const auto row = std::ranges::find_if(rows, &SceneObject::active);
  const float view = list.viewport()->size().y;
  // 0 means no change: without an active row, a viewport height or lines there is no scale to
  // reckon with.
  if (row == rows.end() || view <= 0 || lines == 0) return 0;
  const float step = (*row)->size().y;
  const float linesOfRow =
      std::max(std::ceil(static_cast<float>(lines) * step / view - 0.01f), 1.f);
  // With a view of 400, rows of 100 and 12 lines, a row takes 3 lines. 7 more lines give 2 rows,
  // so 200; -4 round down to -2 rows, so -200. The second term keeps two rows in view: -7 would be
  // -300, but stops at -200.
  return std::max(step * std::floor(static_cast<float>(more) / linesOfRow),
                  std::min(step * kLeast - view, 0.f));
}
// A chat hangs on its lower edge, and makes its older rows one by one.
static void AddHeightToChat(Tarn::QXScrollRect& list, float height) {
  list.viewport()->SetHeight(list.viewport()->size().y + height);
  const auto& content = list.content();
  const Vector2 at = content->anchoredPosition();
  content->SetAnchoredPosition({at.x, at.y - height});
  // Ends when a call leaves the count as it was. Only then is the content's size final, which the
  // limit below needs.
  for (int32_t made = -1; made != list.count(); list.CheckVisibleItem()) made = list.count();
  content->SetAnchoredPosition({at.x, std::max(at.y - height, -content->size().y)});
}
static void AddHeight(Tarn::QXScrollRect& list, float height) {
  // Taken before the viewport changes, as the same place has another share afterwards.
  const Vector2 passed = list.normalizedPosition();
  list.viewport()->SetHeight(list.viewport()->size().y + height);
  list.CalculateContentSize();
  if (passed.y < 0.01f) list.SetNormalizedPosition(passed);  // still at its end
  list.CheckVisibleItem();
}

bool FitList(const Control& control, int lines, int more, int room, SeenList& shortened) {
  const auto list = control.object->Get<Tarn::QXScrollRect>();
  if (!list || !list->vertical()) return false;
  const float height = MissingHeight(*list, lines, more);
  if (height == 0) return false;
  const bool isChat = control.object->Get<Tarn::QXChatScrollRect>().alive();
  const float view = list->viewport()->size().y;
  // Reckoned anew at each call. A chat's place moves down by what its view gains, so their sum
  // stays the same when it is resized: -300 + 400 and -400 + 500 are both 100.
  const auto seen = [&] {
    return SeenList{list->object(), room, list->content()->size().y,
                    list->content()->anchoredPosition().y + (isChat ? view : 0)};
  };
  // What follows may be higher than it was thought: then it stays as it is.
  if (height > 0 && shortened == seen()) return false;
  if (height < 0 && isChat) shortened = seen();
  isChat ? AddHeightToChat(*list, height) : AddHeight(*list, height);
  if (height < 0 && !isChat) shortened = seen();
  return true;
}

bool ScrollList(const Control& list, float by) {
  const auto view = list.object->Get<ScrollView>();
  const int axis = view->vertical() ? 1 : 0;
  const float size = view->viewport()->size()[axis];
  const auto hidden = [&] { return view->content()->size()[axis] - size; };
  view->StopMovement();
  by *= static_cast<float>(list.area.height) / static_cast<float>(std::max(list.height, 1));
  bool hasMoved = false;
  // Some make their next rows only on the way there.
  for (float more = hidden(), before = 0; by != 0 && more > before; more = hidden()) {
    before = more;
    Vector2 at = view->normalizedPosition();
    // A vertical position counts from the end, 1 being the top, so it is turned round here and
    // back again below.
    const float from = (axis == 1 ? 1 - at.y : at.x) * more;
    const float to = std::clamp(from + by * size, 0.f, more);
    at[axis] = axis == 1 ? 1 - to / more : to / more;
    view->SetNormalizedPosition(at);
    hasMoved |= std::abs(to - from) > 1;
    by -= (to - from) / size;
  }
  return hasMoved;
}

}  // namespace App
