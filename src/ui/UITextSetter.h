#pragma once
#include <initializer_list>
#include <string>
#include <vector>

#include "data/types/UITextEnum.h"
#include "engine/Component.h"
#include "engine/Routine.h"
#include "engine/Value.h"
#include "framework/Names.h"

namespace Engine {
struct SceneFields;
}

namespace Tarn {

// Plain words are English; the app brings their translations along.
std::string Translate(const std::string& word);

// Gives the text on its object once the language files are loaded.
class UITextSetter : public Component {
  SCENE_CLASS(UITextSetter, Component)
 public:
  UITextEnum id() const { return textEnum; }
  // Plain words are English here.
  std::string Get() const;

  void OnEnabled() override;

 private:
  Routine SetText();
  UITextEnum textEnum{};
  std::vector<std::string> textParams;
  bool isInit = false;
};

// What a number or text that code sets is about: "Members" in front of "3 / 20".
class UIHeading : public Component {
  SCENE_CLASS(UIHeading, Component)
 public:
  std::string Get() const;

 private:
  UITextEnum textEnum{};
  std::string text;  // in place of a text id
};

// What a player reads on a button or as a heading, by its text id or as it is:
//   SCENE_DATA(HeroPage, FIELDS(m_SellButton, m_Tabs), HANDLERS(OnClickUp),
//              LABEL(m_SellButton, COMMON_SALE), LABEL(OnClickUp, "+"),
//              TABS(m_Tabs, HERO_EQUIP, HERO_SKILL))
// TABS also says how many tabs a TabButtonGroup has. HEADING is for texts that code sets: it stands
// in front of them and comes and goes with them:
//   HEADING(m_MemberCountText, "Members")
#define LABEL(place, text) LABEL_AS(Label, place, text)
#define HEADING(place, text) LABEL_AS(Heading, place, text)
#define TABS(group, ...) LABEL_AS(LabelTabs, group, {__VA_ARGS__})
#define ROLE_TABS(group)                                                                   \
  TABS(group, HERO_LIST_ALL, ROLE_TANK, ROLE_MELEE_DEAL, ROLE_RANGE_DEAL, ROLE_MAGIC_DEAL, \
       ROLE_HEAL)

// What letters and Enter do with a button (docs/architecture.md). An object has one tag: the last
// of these holds, and "Lasting" and "Single" are some, too.
//   PAYS(OnClickBuy)            takes something at once, without a further question
//   PAYS_AGAIN(OnClickLevelUp)  the same, but it stays chosen: one wants that several times
//   EXPECTED(OnClickStart)      comes next
//   LOSES(OnClickSkip)          is never meant unasked, though its letter presses it
#define PAYS(place) SET(place.tag, "Pays")
#define PAYS_AGAIN(place) SET(place.tag, "PaysAgain")
#define LOSES(place) SET(place.tag, "Loses")
#define EXPECTED(place) SET(place.tag, "Expected")

#define LABEL_AS(f, place, ...)        \
  [&s] {                               \
    using enum ::Tarn::UITextEnum;     \
    ::Tarn::f(s, #place, __VA_ARGS__); \
  }()

void Label(Engine::SceneFields& s, const std::string& place, const Engine::Value& text);
void Heading(Engine::SceneFields& s, const std::string& place, const Engine::Value& text);
void LabelTabs(Engine::SceneFields& s, const std::string& group,
               std::initializer_list<Engine::Value> titles);

}  // namespace Tarn
