/*
 * Draws a running battle in text cells and turns cells back into points of the ground. PaintBattle
 * fits view to the living units and sets field, the inner part of the area. Both are kept between
 * calls, so CellOf, TouchPointAt and DragFrom answer for the picture painted last. It then finds a
 * place for each unit, from the top down, paints the units, and last puts the floating texts where
 * they leave room. The lists of units and places run in parallel and must keep the same order.
 */
#include "app/screen/BattleField.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <map>

#include "app/screen/Box.h"
#include "app/screen/Hangul.h"
#include "app/screen/Looks.h"
#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "battle/Projectile.h"
#include "battle/UIDamageText.h"
#include "data/character/SkillTables.h"
#include "engine/Camera.h"
#include "engine/Text.h"
#include "engine/TextRuns.h"
#include "engine/Time.h"
#include "engine/Utf8.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Engine;
using namespace Tarn;

constexpr Tint kOwn = 0x7dc4ff, kEnemy = 0xff8f7a, kOwnHP = 0x6fcf7a, kEnemyHP = 0xe05a4f;
constexpr int kNameWidth = 16, kBarWidth = 7;

// The part of the field that is shown. It grows at once with who runs, and shrinks slowly, so that
// nothing trembles.
class Viewport {
 public:
  void Follow(const std::vector<CharacterBase*>& units) {
    if (units.empty()) return;
    Vector2 low(1e9f), high(-1e9f);
    for (auto* u : units) {
      const Vector2 at = Flat(u->position());
      low = glm::min(low, at), high = glm::max(high, at);
    }
    low -= Vector2(1), high += Vector2(1);
    const double now = Time::RealNow();
    // After 0.1 seconds slow is 0.08, so a low edge at 0 whose units now begin at 5 moves to 0.4.
    // Going outwards, min and max take the new edge at once.
    const auto slow = static_cast<float>(std::clamp((now - seen_) * 0.8, 0.0, 1.0));
    // After a gap of more than two seconds, or when the clock ran back, the view jumps to the
    // units instead of gliding from old edges.
    const bool isNew = now < seen_ || now - seen_ > 2;
    low_ = isNew ? low : glm::min(low, glm::mix(low_, low, slow));
    high_ = isNew ? high : glm::max(high, glm::mix(high_, high, slow));
    seen_ = now;
  }
  // The teams face each other along z, which runs from left to right here.
  static Vector2 Flat(Vector3 p) { return {p.z, -p.x}; }
  // The first cell stands for share 0 and the last for share 1, hence width - 1. With 82 columns
  // from 9 on, a share of 0.25 gives 9 + round(20.25) = 29. Places outside the view give cells
  // outside the area.
  std::pair<int, int> Cell(Vector3 world, const Area& area) const {
    const Vector2 share = (Flat(world) - low_) / size();
    return {area.x + static_cast<int>(std::lround(share.x * static_cast<float>(area.width - 1))),
            area.y + static_cast<int>(std::lround(share.y * static_cast<float>(area.height - 1)))};
  }

  // The inverse of Cell and Flat, on the ground at height 0. The area must be at least 2 wide and
  // 2 high, as both are divided by less one.
  Vector3 GroundAt(int x, int y, const Area& area) const {
    const Vector2 share =
                      Vector2(x - area.x, y - area.y) / Vector2(area.width - 1, area.height - 1),
                  place = low_ + share * size();
    return {-place.y, 0, place.x};
  }

 private:
  // At least 8 by 4, so units close together aren't spread over the whole field and Cell doesn't
  // divide by zero. The added room lies beyond high_, because shares are counted from low_.
  Vector2 size() const { return glm::max(high_ - low_, Vector2(8, 4)); }
  Vector2 low_{0}, high_{0};
  double seen_ = -10;
};

Viewport view;
Area field;  // where units may stand

// Whole words, without the byname: "Gorehorn, the Gatebreaker", "Oru the Gatekeeper".
std::string ShortName(const CharacterBase& unit) {
  std::string name = PlainText(unit.GetName());
  // name.size() stands in for searches that find nothing. " of the " is listed too so that no "of"
  // is left over: "Lord of the Hills" becomes "Lord".
  name.erase(std::min({name.find(','), name.find(" the "), name.find(" of the "), name.size()}));
  // In Korean the name itself stands last.
  size_t first = 0;
  const bool isKorean = !name.empty() && !KeysOfHangul(Engine::NextCodePoint(name, first)).empty();
  // Drops words while the name is too wide. "Grand Marshal Aldric", 20 wide, becomes "Grand
  // Marshal". A single long word is cut to the width afterwards.
  while (WidthOf(name) > kNameWidth && name.find(' ') != name.npos)
    isKorean ? name.erase(0, name.find(' ') + 1)
             : name.erase(std::min(name.find(" of "), name.rfind(' ')));
  return name.substr(0, FittingIn(kNameWidth, name));
}

// What it does just now, unless that is its plain blow.
std::string SkillOf(const CharacterBase& unit) {
  const auto skill = unit.IsPlayingSkillAnimationClip() ? unit.GetCurActiveSkill(true)
                                                        : Row<Datatable::ActiveSkill>();
  // Slot 0 is the plain blow. An empty result makes PaintUnit write the name instead.
  if (!skill || skill == unit.GetSkillData(0)) return "";
  return (unit.isDangerSkill() ? Translate("Danger:") + " " : "") + PlainText(skill->Name()) + "!";
}

// With signs: whom the boss is after, and who is stronger or weaker now. Heroes with cards have the
// latter there.
std::string Signed(const CharacterBase& unit, const std::string& name) {
  const bool isAimedAt = BattleDisplay::Inst().GetAggroCharacter().get() == &unit;
  const auto has = [&](bool isBuff) {
    return !unit.isMyElite && unit.GetBuffCount(isBuff, true, false) > 0;
  };
  return (isAimedAt ? "↓" : "") + name + (has(true) ? "▲" : "") + (has(false) ? "▼" : "");
}

// Only the columns get the margin; areas in different rows are apart whatever it is. Side by side,
// columns 0 to 4 and 5 to 9 are apart by 0 but not by 1.
bool AreApart(const Area& a, const Area& b, int by) {
  return Area{a.x - by, a.y, a.width + 2 * by, a.height}.Cut(b).empty();
}

// Skills can have longer names than their users: those leave room for the names beside them.
int StartOfName(int width, const Area& at, const Area& area, const std::vector<Area>& places) {
  // Centred on the place first: a name of 21 on a place 7 wide at column 10 starts at 3. A
  // neighbour in the way then moves it aside, with one cell between. The loop knows the unit's own
  // place by its address, so at must be an element of places.
  int x = at.x + (at.width - width) / 2;
  for (const Area& other : places)
    if (&other != &at && !AreApart(other, {x, at.y, width, 1}, 1))
      x = other.x < at.x ? other.right() + 1 : other.x - 1 - width;
  // The inner max keeps the upper bound from falling below the lower one when the name is wider
  // than the area, which std::clamp doesn't allow.
  return std::clamp(x, area.x, std::max(area.right() - width, area.x));
}

// Tells how wide it has become.
Area PaintUnit(Picture& picture, const CharacterBase& unit, const Area& at, const Area& area,
               const std::vector<Area>& places) {
  const bool isOwn = unit.gameCharType == GameCharacterType::MyCharacter;
  const std::string skill = SkillOf(unit);
  const std::string name = Signed(unit, skill.empty() ? ShortName(unit) : skill);
  const int width = WidthOf(name), x = StartOfName(width, at, area, places);
  picture.Write(x, at.y, name,
                skill.empty()          ? isOwn ? kOwn : kEnemy
                : unit.isDangerSkill() ? Theme::kNews
                                       : Theme::kFocus,
                unit.IsPlayingSkillAnimationClip());
  Box bar = Box::Bar(unit.hpPercent(), isOwn ? kOwnHP : kEnemyHP);
  bar.at = {0, 0, kBarWidth, 1};
  Paint(bar, at.x + (at.width - kBarWidth) / 2, at.y + 1, picture, {});
  // Name and place together, so that later units and the texts reckon with a long skill name.
  const int left = std::min(x, at.x);
  return {left, at.y, std::max(x + width, at.right()) - left, at.height};
}

// Who stands behind somebody is shown beside him.
Area PlaceFor(const CharacterBase& unit, const Area& area, const std::vector<Area>& taken) {
  const auto [x, y] = view.Cell(unit.position(), field);
  const int width = std::max(WidthOf(Signed(unit, ShortName(unit))), kBarWidth);
  Area at{x - width / 2, y, width, 2};
  // A move away from one unit may run into another, so the search is repeated, at most eight
  // times; an overlap left after that is accepted. Below is tried first, then the right side, then
  // the left.
  for (int tries = 0; tries < 8; ++tries) {
    auto hit = std::ranges::find_if(taken, [&](auto& t) { return !t.Cut(at).empty(); });
    if (hit == taken.end()) break;
    if (hit->bottom() + 2 <= area.bottom())
      at.y = hit->bottom();
    else
      at.x = hit->right() + 1 + width <= area.right() ? hit->right() + 1 : hit->x - width - 1;
  }
  at.x = std::clamp(at.x, area.x, area.right() - width);
  at.y = std::clamp(at.y, area.y, area.bottom() - 2);
  return at;
}

// When each text was first seen, so that it can rise.
double AgeOf(const SceneObject& text) {
  // The same object can be shown again, so a changed count of activations starts its age anew.
  // Above 200 entries the map is emptied to keep it small, and the ages known so far are lost.
  static std::map<const SceneObject*, std::pair<uint32_t, double>> seen;
  if (seen.size() > 200) seen.clear();
  auto& [activation, since] = seen[&text];
  if (activation != text.activations()) activation = text.activations(), since = Time::RealNow();
  return Time::RealNow() - since;
}

Box BoxOf(const Text& said) {
  Box text;
  text.kind = Box::Kind::Text;
  // What only the font or a colour would tell: "+830", and critical "777!".
  const std::string font = said.font() ? said.font()->name() : "";
  for (auto& run : RunsOf((font.ends_with("Heal") ? "+" : "") + said.text() +
                          (font.starts_with("Critical") ? "!" : "")))
    text.text.push_back({run.text, TintOf(run.color.value_or(said.color())), true});
  return text;
}

// Each with the unit that it is about: over it while there is room, else beside it, but not so near
// to another one, nor right over its name, that it seems to be about that.
void PaintTexts(Picture& picture, const Area& area, const std::vector<SceneObject*>& texts,
                const std::vector<CharacterBase*>& units, const std::vector<Area>& places) {
  std::vector<Area> written;
  for (auto* o : texts) {
    const auto said = o->Get<Text>();
    if (!said) continue;
    const auto floating = o->Get<UIDamageText>();
    // A unit that is no longer painted, as after its death, isn't found. The text then goes by its
    // own world position, with an area of no size.
    const auto about = std::ranges::find(units, floating->unit.get());
    const Area* own =
        about == units.end() ? nullptr : &places[static_cast<size_t>(about - units.begin())];
    // The blow that felled somebody is read where he stood.
    const auto [fellX, fellY] = CellOf(floating->worldPosition());
    const Area unit = own ? *own : Area{fellX, fellY, 0, 0};
    const auto isFree = [&](const Area& at) {
      // Only a text that lies wholly inside the area is unchanged by the cut. It may touch its own
      // unit, but keeps two columns from others and stays off the row above their names.
      return at.Cut(area) == at &&
             std::ranges::all_of(written, [&](auto& other) { return AreApart(other, at, 1); }) &&
             std::ranges::all_of(places, [&](auto& other) {
               if (&other == own) return AreApart(other, at, 0);
               return AreApart(other, at, 2) &&
                      AreApart({other.x, other.y - 1, other.width, 1}, at, 0);
             });
    };
    Box text = BoxOf(*said);
    Arrange(text, area.width);
    // It rises three rows a second, up to two: at 0.4 seconds it is one row up.
    const int width = text.at.width, height = text.at.height,
              risen = std::min(static_cast<int>(AgeOf(*o) * 3), 2);
    const int x = unit.x + (unit.width - width) / 2, above = unit.y - height;
    // In order of preference, the first free one is taken.
    const Area wishes[] = {{x, above - risen, width, height},
                           {unit.right() + 1, unit.y + 1, width, height},
                           {unit.x - 1 - width, unit.y + 1, width, height},
                           {unit.right() + 1, unit.y, width, height},
                           {x, above, width, height},
                           {x, above - 1, width, height},
                           {x, unit.bottom(), width, height}};
    const auto found = std::ranges::find_if(wishes, isFree);
    // Without a free place the text is left out of this picture rather than painted over
    // something.
    if (found == std::end(wishes)) continue;
    written.push_back(*found);
    Paint(text, found->x, found->y, picture, {});
  }
}

}  // namespace

std::pair<int, int> CellOf(Vector3 place) {
  const auto [x, y] = view.Cell(place, field);
  return {std::clamp(x, field.x, field.right() - 1), std::clamp(y, field.y, field.bottom() - 1)};
}

static Vector2 TouchPointOf(Vector3 place) {
  const auto camera = Camera::Main();
  return camera ? Vector2(camera->WorldToScreen(place)) : Vector2(0);
}
Vector2 TouchPointAt(int x, int y) { return TouchPointOf(view.GroundAt(x, y, field)); }
Vector2 DragFrom(Vector3 place, int right, int down) {
  // The drag is measured from the exact place, not from its cell, so it ends on the target cell
  // whatever was rounded off. At the edge of the field it gets shorter than asked.
  const auto [x, y] = CellOf(place);
  const int toX = std::clamp(x + right, field.x, field.right() - 1),
            toY = std::clamp(y + down, field.y, field.bottom() - 1);
  return TouchPointAt(toX, toY) - TouchPointOf(place);
}

void PaintBattle(Picture& picture, const Area& area, const std::vector<SceneObject*>& texts) {
  PaintGround(picture, area);

  // The view covers all the living, so it needn't jump when one comes in; units holds the active
  // ones, which are painted.
  std::vector<CharacterBase*> units, all;  // some are still to come
  for (auto side : {GameCharacterType::MyCharacter, GameCharacterType::EnemyCharacter})
    for (auto& unit : BattleScene::Inst().GetCharacterList(side))
      if (unit && !unit->isDead) {
        all.push_back(unit.get());
        if (unit->object()->ActiveInScene()) units.push_back(unit.get());
      }
  view.Follow(all);

  // Room for a name and the numbers over it.
  field = {area.x + kNameWidth / 2 + 1, area.y + 1, area.width - kNameWidth - 2, area.height - 2};
  // An area of 100 by 9 gives a field of 82 by 7 that starts at 9, 1. Beyond this test the area is
  // at least 20 by 4.
  if (field.width < 2 || field.height < 2) return;
  // Projectiles are looked for among the siblings of a unit, and painted first so that units cover
  // them.
  if (!units.empty())
    for (auto* o : units.front()->object()->parent()->children())
      if (o->active() && o->Get<Projectile>()) {
        const auto [x, y] = view.Cell(o->position(), field);
        picture.Put(x, y, U'•', {Theme::kFocus, 0x131b18});
      }
  // Top row first: PlaceFor leaves those behind where they are and moves the later ones out of
  // their way.
  std::ranges::sort(units, {}, [](auto* u) { return Viewport::Flat(u->position()).y; });
  std::vector<Area> places;
  for (auto* u : units) places.push_back(PlaceFor(*u, area, places));
  // This waits until all places are known, because a long skill name has to give way to neighbours
  // on both sides.
  for (size_t i = 0; i < units.size(); ++i)
    places[i] = PaintUnit(picture, *units[i], places[i], area, places);
  PaintTexts(picture, area, texts, units, places);
}

}  // namespace App
