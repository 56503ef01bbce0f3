/*
 * Turns single components into what a terminal can show of them: spans of text, signs, bars and
 * marks. AddLooks is called once for each component with the roles from RolesOf, and hands it to a
 * helper for each role that is set. Helpers add boxes to the object's own box where there is
 * something to see, and change its Marks where the component only says something about the object.
 * Colours of texts and arrows go through ReadableTint.
 */
#include "app/screen/Looks.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "app/screen/Roles.h"
#include "data/Texts.h"
#include "engine/Caption.h"
#include "engine/InputField.h"
#include "engine/Text.h"
#include "engine/TextRuns.h"
#include "ui/PlayerDataCallbackLinker.h"
#include "ui/QXGauge.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/TimeTextLinker.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Engine;

// Colours that were chosen for a light ground can't be read on a dark one.
Tint ReadableTint(Color c) {
  // Nearly white becomes the theme's own text colour, so that plain text looks the same
  // everywhere.
  if (c.r > 0.97f && c.g > 0.97f && c.b > 0.97f) return Theme::kText;
  const float light = 0.3f * c.r + 0.6f * c.g + 0.1f * c.b;
  // The darker a colour, the more white it gets: black has a light of 0 and a share of 0.5, which
  // makes it 0x7f7f7f, while at 0.45 the share is only 0.23.
  return light > 0.45f ? TintOf(c) : Mix(TintOf(c), 0xffffff, 0.5f - light * 0.6f);
}

// Numbers that have a small picture beside them on a phone.
std::string UnitOf(std::string_view name, const std::string& text) {
  // Digits only, so a text that already has a unit or a sign gets no second one. An empty text
  // stays empty.
  const bool isNumber = !text.empty() && text.find_first_not_of("0123456789") == text.npos;
  if (isNumber && name == "m_LevelText")
    return Tarn::Datatable::GetUIText(Tarn::UITextEnum::COMMON_LEVEL_NOSIZE, text);
  if (isNumber && name == "m_RankValueText") return "▲" + text;
  return text;
}

void AddText(const Text& text, Box& own) {
  Box b;
  b.kind = Box::Kind::Text;
  b.text = SpansOf(text);
  // Leaves before the heading is added: a heading without its value would otherwise stand alone,
  // and front() below needs a span.
  if (b.text.empty()) return;
  const std::string& name = text.object()->name();
  b.isTitle = name.find("Title") != name.npos || name == "title";
  b.isName = name.find("Name") != name.npos && name.find("Text") != name.npos;
  if (const auto heading = text.object()->Get<Tarn::UIHeading>()) {
    // A text of several lines gets its heading on a line above, a single line beside it.
    const bool isList = b.text.front().text.find('\n') != std::string::npos;
    b.text.insert(b.text.begin(), {heading->Get() + (isList ? "\n" : " "), Theme::kWeak});
  }
  own.inside.push_back(std::move(b));
}

void AddPicture(const Graphic& g, Box& own, Marks& mine) {
  std::string picture = g.picture();
  if (const auto* image = dynamic_cast<const Image*>(&g)) {
    // A sprite set in place of the usual one is what is seen, so its name counts first.
    if (auto& sprite = image->overrideSprite() ? image->overrideSprite() : image->sprite())
      picture = sprite->name();
    // A cover that gives way: how long something still takes.
    if (const float share = image->fillAmount();
        image->type() == ImageType::Filled && share > 0 && share < 1)
      own.inside.push_back(Box::Bar(share, Theme::kFocus));
  }
  const std::string caption = CaptionOf(g);
  // The bar above is already added, so a background that fills up still shows its progress. Its
  // material, though, doesn't make the object gray.
  if ((picture.empty() && caption.empty()) || IsBackground(g.object()->name())) return;
  if (g.material()) mine.isGray = true;
  // One arrow, turned: a place in a ranking has changed.
  if (picture.starts_with("IconSign_Arrow"))
    return own.inside.push_back(
        Box::Of(g.object()->localAngles().z < 180 ? "▲" : "▼", ReadableTint(g.color())));
  const Symbol s = SymbolOf(picture, caption);
  using enum Symbol::Kind;
  // A symbol of kind Text is added even if it has no text; other kinds only with one. The kinds
  // below can leave a mark as well as a sign.
  if (s.kind == Symbol::Kind::Text || !s.text.empty()) {
    own.inside.push_back(Box::Of(s.text, s.kind == Quality ? Theme::kText : s.color));
    own.inside.back().isPicture = s.kind != Quality;  // "Bram's core" doesn't tell its rank "B"
    own.inside.back().name = s.name;
  }
  if (s.kind == Blank) mine.isBlank = true;
  if (s.kind == Quality) mine.quality = s.color;
  if (s.kind == Mark) mine.states.insert(s.state);
}

// Of one's own life, that of a boss, and all others.
Tint ColorOfGauge(std::string_view name) {
  // Case matters here: a name that begins with "hp" is one's own, "HP" anywhere else is a boss.
  if (name.starts_with("hp")) return 0x6fcf7a;
  return name.find("HP") != name.npos ? 0xe06c6c : 0x6fb3ff;
}
void AddGauge(const Tarn::QXGauge& gauge, Box& own) {
  const float share = gauge.fillAmount();
  // A full gauge beside a time is one that has run out, and a negative share has nothing to show.
  if (share < 0 || (share >= 1 && gauge.object()->parent()->Get<Tarn::TimeTextLinker>()))
    return;  // none runs
  own.inside.push_back(Box::Bar(share, ColorOfGauge(gauge.object()->name())));
}

// What the player owns of something has its sign in front.
void AddCounter(const Component& c, Box& own) {
  // The role is also given to some classes by their name alone, so the type has to be asked for
  // again.
  const auto* counter = dynamic_cast<const Tarn::PlayerDataCallbackLinker*>(&c);
  if (!counter) return;
  using enum Tarn::PlayerDataFieldType;
  static const std::map<Tarn::PlayerDataFieldType, std::string_view> kIcons{
      {Ether, "Icon_Ether"},
      {DarkEther, "Icon_DarkEther"},
      {Ethereum, "Icon_Ethereum"},
      {Gold, "Icon_Gold"},
      {Cash, "Icon_Cash"},
      {CashRed, "Icon_CashRed"},
      {Energy, "Icon_Energy"},
      {Lumber, "Icon_Lumber"},
      {Cubic, "Icon_Cubic"},
      {GuildDarkEther, "Icon_DarkEther"},
      {GuildLumber, "Icon_Lumber"},
      {GuildCubic, "Icon_Cubic"},
      {GuildPoint, "Icon_GuildPoint"},
      {GuildCoin, "Icon_GuildCoin"},
      {ArenaCurrency, "Icon_ArenaCurrency"},
      {DungeonToken, "Icon_DungeonToken"},
      {EquipmentDungeonToken, "Icon_DungeonToken"},
      {EtherDungeonToken, "Icon_DungeonToken"},
      {GoldDungeonToken, "Icon_DungeonToken"},
      {DailyDungeonToken, "Icon_DailyDungeonToken"}};
  // A field without an entry gets no sign; its number is still shown by its text.
  if (auto icon = kIcons.find(counter->dataFieldType()); icon != kIcons.end()) {
    const Symbol s = SymbolOf(icon->second);
    own.gap = 1;
    own.inside.push_back(Box::Of(s.text, s.color));
    own.inside.back().name = s.name;
  }
}

void AddStars(const SceneObject& o, Box& own) {
  int stars = 0;
  // A large star counts as 5: one large and two small ones make 7, shown as "★7". Up to 5 are
  // drawn one by one.
  for (auto& image : o.GetAllInChildren<Image>())
    if (image->ActiveAndEnabled()) stars += image->object()->name().starts_with("m_Large") ? 5 : 1;
  std::string text;
  for (int i = 0; i < std::min(stars, 5); ++i) text += "★";
  if (stars > 5) text = "★" + std::to_string(stars);
  if (stars) own.inside.push_back(Box::Of(text, 0xf2c14e));
}

// One that was cast once has no number.
void AddBuff(const SceneObject& o, Marks& mine) {
  // Each icon adds to the sum, so two debuffs cast 3 times and once count 4.
  const auto casts = o.GetInChildren<Text>();
  (o.name().starts_with("debuff") ? mine.debuffs : mine.buffs).count +=
      casts && !casts->text().empty() ? std::stoi(casts->text()) : 1;
}

}  // namespace

// The static casts rest on RolesOf, which gives these roles only after a dynamic_cast to the same
// class. A role of them given by name would break that. Texts don't have kPicture, so they aren't
// added twice.
void AddLooks(Component& c, uint32_t roles, Box& own, Marks& mine) {
  if (roles & kText) AddText(static_cast<const Text&>(c), own);
  if (roles & kPicture) AddPicture(static_cast<const Graphic&>(c), own, mine);
  if (roles & kGauge) AddGauge(static_cast<const Tarn::QXGauge&>(c), own);
  if (roles & kCounter) AddCounter(c, own);
  if (roles & kStars) AddStars(*c.object(), own);
  if (roles & kBuff) AddBuff(*c.object(), mine);
  if (roles & kGray) mine.isGray |= static_cast<const Tarn::QXGrayScaleGroup&>(c).active();
}

std::vector<Box> FieldOf(const InputField& field) {
  const bool isEdited = field.focused();
  std::string text = isEdited ? field.keyboard()->text + "▏" : field.text();
  constexpr int kFieldWidth = 16;
  // Padded by cells, not by bytes, so that fields with wide signs end in the same column. A longer
  // text is kept whole.
  text.resize(text.size() + static_cast<size_t>(std::max(kFieldWidth - WidthOf(text), 0)), ' ');
  std::vector<Box> shown{Box::Of(text, isEdited ? Theme::kFocus : Theme::kText)};
  // Soon it takes no more.
  const int limit = field.characterLimit();
  // From three quarters on: with a limit of 20 the count appears at 15. It leaves out the cursor.
  // A field that isn't edited counts as 0 and never shows it, nor does one with a limit of 0.
  if (const int used = isEdited ? Utf16Length(field.keyboard()->text) : 0;
      limit > 0 && used * 4 >= limit * 3)
    shown.push_back(Box::Of(std::to_string(used) + " / " + std::to_string(limit), Theme::kWeak));
  return shown;
}

std::vector<Span> SpansOf(const Text& text) {
  std::vector<Span> spans;
  const Tint own = ReadableTint(text.color());
  // The unit is added before the text is split into runs, so it takes part in their colours. A run
  // without a colour of its own has that of the whole text.
  for (auto& run : RunsOf(UnitOf(text.object()->name(), text.text())))
    spans.push_back({run.text, run.color ? ReadableTint(*run.color) : own});
  // Blank texts are none.
  const bool isBlank = std::ranges::all_of(
      spans, [](auto& s) { return s.text.find_first_not_of(" \n") == s.text.npos; });
  // Callers test for an empty result, so a text of spaces makes no box. No runs at all count as
  // blank too.
  return isBlank ? std::vector<Span>() : spans;
}

Tint TintOf(Color c) {
  // Clamped first, as a part above 1 would run over into its neighbour. 0.5 becomes 128.
  auto part = [](float f) { return static_cast<Tint>(std::lround(std::clamp(f, 0.f, 1.f) * 255)); };
  return part(c.r) << 16 | part(c.g) << 8 | part(c.b);
}

bool IsBackground(std::string_view name) {
  // Only the first "BG" is looked at: "IconBG" is scenery, "BGMSlider" is not.
  const size_t ground = name.find("BG");
  return name.find("ackground") != name.npos ||
         (ground != name.npos && !name.substr(ground).starts_with("BGM"));
}

}  // namespace App
