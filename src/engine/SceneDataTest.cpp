// What classes and files say becomes the trees that they mean, and copies are whole.
#include "engine/SceneData.h"

#include <gmock/gmock.h>

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneBuilder.h"
#include "engine/SceneTree.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Takes the place of the first four default widgets while these tests run. Do raises the bindings
// directly and doesn't ask for interactable, so a button that is switched off still calls its
// handler here.
class Press : public Component {
  SCENE_CLASS(Press, Component)
 public:
  void Do(const Value& v = {}, const char* event = "") { RaiseBindings(m_Calls, this, v, event); }
  Bindings m_Calls;
  std::vector<int> m_Markers;
  bool interactable = true;  // as the engine's own button has it
};
// Takes the fifth place among the default widgets, the one that TRIGGER is expected to use. Its
// entries are raised with an event name, so one list can serve several events.
SCENE_DATA(Press, FIELDS(m_Calls, m_Markers, interactable))
class Watch : public Component {
  SCENE_CLASS(Watch, Component)
 public:
  Bindings m_Entries;
};
SCENE_DATA(Watch, FIELDS(m_Entries))
class Label : public Component {
  SCENE_CLASS(Label, Component)
 public:
  std::string text;
};
SCENE_DATA(Label, FIELDS(text))

class Row : public Component {
  SCENE_CLASS(Row, Component)
 public:
  // BIND passes the index of the button, so pressing m_Buttons[1] gives pressed == 1.
  void OnPress(int n) { pressed = n; }
  Ref<Label> m_Title;
  std::vector<Ref<Press>> m_Buttons;
  std::string m_Pool;
  bool m_IsLeft = false;
  // -1 means that nothing was pressed; 0 would look like the first button.
  int pressed = -1;
};
// "{template}" stands for the name of the template that the row is built for. A row of Screen's
// m_LeftPrefab ends up with "Screen.m_LeftPrefab" in m_Pool.
SCENE_DATA(Row, FIELDS(m_Title, m_Buttons, m_Pool, m_IsLeft), SET(self.rect, "topleft 600x100"),
           SET(m_Pool, "{template}"), BIND(m_Buttons, OnPress))

struct Tab {
  using Self = Tab;
  // A struct is no component, but it lists and places its fields in the same way. The paths are
  // its own, so title goes below the page of the same element.
  void DescribeScene(SceneFields& s) { FIELDS(kind, page, title), UNDER(page, title); }
  int kind = 0;
  Ref<SceneObject> page;
  Ref<Label> title;
};

// A base with a type parameter. What it lists also belongs to classes derived from it, so Screen
// gets m_Root, m_List, m_RowPrefab and the handler OnClose from here.
template <class T>
class ListPage : public Component {
  SCENE_BASE(ListPage, Component)
 public:
  void OnClose() { ++closed; }
  Template<T> m_RowPrefab;
  Ref<SceneObject> m_Root, m_List;
  int closed = 0;
};
template <class T>
void ListPage<T>::DescribeScene(SceneFields& s) {
  FIELDS(m_RowPrefab, m_List, m_Root), UNDER(m_Root, *), HANDLERS(OnClose);
}

class Screen : public ListPage<Row> {
  SCENE_CLASS(Screen, ListPage<Row>)
 public:
  Screen() {
    // The tree follows the list that the constructor leaves: two tabs with the kinds 5 and 6,
    // hence two pages, unless a file gives another list.
    for (int i = 0; i < 2; ++i) m_Tabs.push_back({i + 5, {}, {}});
  }
  void OnStep(int by) { steps += by; }
  void OnHold() { ++holds; }
  // Reads through two references, so they and the text behind them must be in place before the
  // hook runs. createdWith keeps what the hook saw, for the tests to check.
  void OnCreated() override {
    createdWith = m_Row->m_Title->text;
    m_Badge->SetActive(false);
  }
  Ref<Row> m_Row;
  Ref<Component> m_Any;
  std::vector<Ref<Component>> m_Pages;
  std::vector<Tab> m_Tabs;
  // m_SlotTexts isn't under FIELDS; naming it in IN(m_Slots, m_SlotTexts) is enough to give every
  // slot a label inside.
  std::vector<Ref<Label>> m_Slots, m_SlotTexts;
  Ref<SceneObject> m_Badge, m_Front;
  Ref<Press> m_Touch;
  Template<Row> m_LeftPrefab, m_RightPrefab;
  Template<Screen> m_SharedPrefab;
  int steps = 0, holds = 0;
  std::string createdWith;
};
// Indexes in paths count from 0 and are not the bound values: OnStep[1] is the second button,
// named "OnStep:1" because it passes 1, while OnStep[0] is "OnStep:-1". In the same way Label[1]
// is the second Label on an object. m_Tabs[1].page can be switched off because the constructor
// made two tabs.
SCENE_DATA(Screen,
           FIELDS(m_Row, m_Any, m_Pages, m_Tabs, m_Slots, m_Front, m_Touch, m_LeftPrefab,
                  m_RightPrefab, m_SharedPrefab),
           IN(m_Slots, m_SlotTexts), IN(m_Front, m_Badge), SET(m_Any, nullptr),
           KIND(m_Pages, Row, Label), SET(m_Row.m_Title.text, "hello"), SET(m_Row.m_Buttons, 2),
           SET(m_LeftPrefab.m_IsLeft, true), WITH(m_Row, Label, Label),
           SET(m_Row.Label[1].text, "second"), CHILD(Master / Node 1, Label),
           SET(Master / Node 1.Label.text, "deep"), BUTTONS(OnStep, -1, 1),
           SET(OnStep[1].interactable, false), TRIGGER(m_Touch, LongDown, OnHold),
           WITH(m_Slots, Label, Label), SET(m_Slots.Label[1].text, "each"), OFF(m_Tabs[1].page))

class SceneDataTest : public testing::Test {
 protected:
  // The world is reset first, so no template built with other widgets is used again. The former
  // widgets are kept for TearDown, since DefaultWidgets() is shared with the tests outside this
  // fixture.
  void SetUp() override {
    ResetWorld();
    old_ = std::exchange(DefaultWidgets(),
                         {&Press::StaticClass(), &Press::StaticClass(), &Press::StaticClass(),
                          &Press::StaticClass(), &Watch::StaticClass()});
  }
  // Discards the trees that hold Press and Watch before the former widgets come back.
  void TearDown() override {
    ResetWorld();
    DefaultWidgets() = old_;
  }
  // ReadTemplates keeps pointers into the value, so it is handed over as a shared pointer that
  // outlives this call.
  static void Read(const char* json) { ReadTemplates(std::make_shared<Value>(ReadJson(json))); }
  // Templates are built when tree() is first called, so faulty settings show up here and not while
  // reading. An empty text means that the tree could be built.
  static std::string ErrorOf(const char* name) {
    try {
      FindTemplate(name).tree();
    } catch (const SceneDataError& e) {
      return e.what();
    }
    return "";
  }
  WidgetClasses old_;
};

std::vector<std::string> Names(const std::vector<SceneObject*>& objects) {
  std::vector<std::string> r;
  for (auto* o : objects) r.push_back(o->name());
  return r;
}

TEST_F(SceneDataTest, AClassBecomesATree) {
  auto s = MakeCopy(TemplateOf<Screen>());
  ASSERT_TRUE(s);
  EXPECT_EQ(s->object()->name(), "Screen");
  EXPECT_EQ(s->createdWith, "hello");
  EXPECT_FALSE(s->m_Badge->active());
  EXPECT_FALSE(s->m_Any);
  // "*" of the base holds all that nothing else does; siblings keep the order of the lists.
  EXPECT_THAT(Names(s->object()->children()), ElementsAre("m_Root", "Master"));
  // Fields of the base come first, then those of Screen, then the objects that other statements
  // add. m_Badge doesn't appear because it lies in m_Front.
  EXPECT_THAT(Names(s->m_Root->children()),
              ElementsAre("m_List", "OnClose", "m_Row", "m_Pages[0]", "m_Pages[1]",
                          "m_Tabs[0].page", "m_Tabs[1].page", "m_Slots[0]", "m_Slots[1]",
                          "m_Slots[2]", "m_Front", "m_Touch", "OnStep:-1", "OnStep:1"));
  EXPECT_EQ(s->m_Badge->parent(), s->m_Front);
  EXPECT_EQ(s->m_SlotTexts[2]->object()->parent(), Ref(s->m_Slots[2]->object()));
  EXPECT_TRUE(s->m_Pages[1].As<Label>());
  // Structs place their own fields; their values come from the constructor.
  EXPECT_EQ(s->m_Tabs[1].kind, 6);
  EXPECT_EQ(s->m_Tabs[1].title->object()->parent(), s->m_Tabs[1].page);
  EXPECT_TRUE(s->m_Tabs[0].page->active());
  EXPECT_FALSE(s->m_Tabs[1].page->active());
  EXPECT_EQ(s->m_Row->object()->GetAll<Label>()[1]->text, "second");
  EXPECT_EQ(s->m_Slots[2]->object()->GetAll<Label>()[1]->text, "each");
  EXPECT_EQ(s->object()->Child("Master/Node 1")->Get<Label>()->text, "deep");
  EXPECT_EQ(s->m_Row->object()->size(), (Vector2{600, 100}));
}

TEST_F(SceneDataTest, WidgetsCallTheirHandlers) {
  auto s = MakeCopy(TemplateOf<Screen>());
  auto press = [&](const char* name) { s->object()->Find(name)->Get<Press>()->Do(); };
  // The steps add up to 1 + 1 - 1 = 1.
  press("OnStep:1"), press("OnStep:1"), press("OnStep:-1"), press("OnClose");
  EXPECT_EQ(s->steps, 1);
  EXPECT_EQ(s->closed, 1);
  EXPECT_FALSE(s->object()->Find("OnStep:1")->Get<Press>()->interactable);
  EXPECT_TRUE(s->object()->Find("OnStep:-1")->Get<Press>()->interactable);
  s->m_Row->m_Buttons.at(1)->Do();
  EXPECT_EQ(s->m_Row->pressed, 1);
  // The trigger stands before the button and knows its event.
  auto* touch = s->m_Touch->object();
  ASSERT_EQ(&touch->components()[0]->sceneClass(), &Watch::StaticClass());
  auto& entries = touch->Get<Watch>()->m_Entries;
  // The entry is for LongDown, so the Click before it must leave holds alone: two events, one
  // call.
  RaiseBindings(entries, touch->components()[0], {}, "Click");
  RaiseBindings(entries, touch->components()[0], {}, "LongDown");
  EXPECT_EQ(s->holds, 1);
  // OnStep is a bound handler and adds 10 to the 1 from before. OnCreated is a hook that no
  // statement lists as a handler, so it can't be called by name.
  EXPECT_TRUE(CallByName(s->object(), "OnStep", Value(10)));
  EXPECT_FALSE(CallByName(s->object(), "OnCreated", {}));
  EXPECT_EQ(s->steps, 11);
}

TEST_F(SceneDataTest, FieldsShareTemplatesUnlessTheyDiffer) {
  auto s = MakeCopy(TemplateOf<Screen>());
  // Without settings of its own the field refers to the very template of the class; m_LeftPrefab
  // sets m_IsLeft and therefore needs another one.
  EXPECT_EQ(s->m_SharedPrefab, TemplateOf<Screen>());
  EXPECT_EQ(NameOf(s->m_RowPrefab), "Screen.m_RowPrefab");
  EXPECT_EQ(NameOf(s->m_LeftPrefab), "Screen.m_LeftPrefab");
  EXPECT_TRUE(s->m_LeftPrefab->m_IsLeft);
  EXPECT_FALSE(s->m_RightPrefab->m_IsLeft);
  auto row = MakeCopy(s->m_LeftPrefab, s->m_List);
  EXPECT_EQ(row->m_Pool, "Screen.m_LeftPrefab");
  EXPECT_EQ(row->object()->parent(), s->m_List);
}

TEST_F(SceneDataTest, CopiesOfLivingObjectsKeepTheirValues) {
  auto s = MakeCopy(TemplateOf<Screen>());
  s->m_Row->m_Title->text = "changed";
  s->m_Any = s->m_Row;
  auto outside = MakeCopy(TemplateOf<Label>());
  s->m_SlotTexts[0] = outside;
  auto t = MakeCopy(s);
  // The hook runs again for the copy and after the values are copied, otherwise this would still
  // be "hello".
  EXPECT_EQ(t->createdWith, "changed");
  // References into the copied tree lead to the copy's own objects, while the one to the label
  // outside still leads to that label.
  EXPECT_EQ(t->m_Any, t->m_Row);
  EXPECT_FALSE(t->m_Row == s->m_Row);
  EXPECT_EQ(t->m_SlotTexts[0], outside);
  // Bindings follow the copy too: its button closes t and leaves s as it was.
  t->object()->Find("OnClose")->Get<Press>()->Do();
  EXPECT_EQ(t->closed, 1);
  EXPECT_EQ(s->closed, 0);

  outside->object()->SetPosition({10, 20, 0});
  auto parent = SceneObject::Make("parent");
  parent->SetPosition({100, 0, 0});
  // By default the local position is kept and the parent's is added: 100 + 10 = 110. With true the
  // place in the world stays at 10.
  EXPECT_EQ(MakeCopy(outside, parent)->object()->position(), (Vector3{110, 20, 0}));
  EXPECT_EQ(MakeCopy(outside, parent, true)->object()->position(), (Vector3{10, 20, 0}));
  // An asset is an Entity but no part of a scene, so there is nothing to copy.
  EXPECT_FALSE(MakeCopy(Ref<Entity>(Asset::Named<Asset>("sound"))));
}

TEST_F(SceneDataTest, FilesSetWhatClassesLeaveOpen) {
  Read(R"({"templates": {
    "Knight": {"of": "Row", "set": {"m_Title.text": "knight", "m_Buttons": 4}, "tag": "Hero"},
    "KnightTwo": {"of": "Knight", "with": ["Label"], "set": {"Label.text": "two"},
                  "children": [{"name": "Bone", "position": [1, 2, 3]}]},
    "Screen": {"set": {"m_Tabs": [{"kind": 9, "title.text": "nine"}], "m_RightPrefab": "Knight",
                       "m_Any": "Label"}}}})");
  // KnightTwo is of Knight, which is of Row: text, tag and the four buttons come from Knight, the
  // second component and the child from KnightTwo itself.
  auto knight = MakeCopy(FindTemplate("KnightTwo").tree());
  EXPECT_EQ(knight->name(), "KnightTwo");
  EXPECT_EQ(knight->tag(), "Hero");
  EXPECT_EQ(knight->Get<Row>()->m_Title->text, "knight");
  EXPECT_EQ(knight->Get<Row>()->m_Buttons.size(), 4u);
  EXPECT_EQ(knight->Get<Label>()->text, "two");
  EXPECT_EQ(knight->Child("Bone")->localPosition(), (Vector3{1, 2, 3}));
  auto s = MakeCopy(TemplateOf<Screen>());
  // A list in a file replaces the one from the constructor, so one tab is left of two.
  ASSERT_EQ(s->m_Tabs.size(), 1u);
  EXPECT_EQ(s->m_Tabs[0].kind, 9);
  EXPECT_EQ(s->m_Tabs[0].title->text, "nine");
  EXPECT_EQ(NameOf(s->m_RightPrefab), "Knight");
  EXPECT_TRUE(s->m_Any.As<Label>());
}

TEST_F(SceneDataTest, ErrorsNameTheClassAndThePath) {
  struct Case {
    // The entries of "set" as a file would have them, and a part of the message that must result.
    const char *set, *error;
  };
  for (Case c : {
           Case{R"("m_Row.m_Titel": 1)", "m_Row.m_Titel: Row lists no m_Titel"},
           Case{R"("m_Row.m_Title.text": 5)", "Case.m_Row.m_Title.text: a text is expected"},
           Case{R"("m_Row.m_Buttons[7].m_Markers": [1])", "there are 2, not [7]"},
           Case{R"("m_Tabs": [{"sort": 1}])", "Case.m_Tabs[0]: sort"},
           Case{R"("m_Any": "Screen")", "Case.m_Any: a Screen can't hold itself"},
           Case{R"("m_Row": "Label")", "Case.m_Row: a Label doesn't fit"},
           Case{R"("m_LeftPrefab": "Nobody")", "Case.m_LeftPrefab: there is no template Nobody"},
       }) {
    // Each round describes the template Case anew. Without the reset, ReadTemplates would refuse
    // the second round, since two files would differ about it.
    ResetWorld();
    Read((R"({"templates": {"Case": {"of": "Screen", "set": {)" + std::string(c.set) + "}}}}")
             .c_str());
    EXPECT_THAT(ErrorOf("Case"), HasSubstr(c.error));
  }
  EXPECT_FALSE(FindTemplate("Nobody"));

  // Hen holds Egg, and Egg holds Hen again one level further down. Two Eggs side by side are
  // allowed; only the way back to Hen is an error.
  Read(R"({"templates": {"Hen": {"children": [{"of": "Egg"}, {"of": "Egg"}]},
                         "Egg": {"children": [{"children": [{"of": "Hen"}]}]}}})");
  EXPECT_THAT(ErrorOf("Hen"), HasSubstr("it holds itself"));
}

}  // namespace

// All that the app has: its classes, its widgets and its files.
TEST(SceneClassesTest, EverythingCanBeBuilt) {
  ResetWorld();
  // Errors are gathered from the log, so one run can report many faults and not just the first.
  std::string errors;
  LogSink old = SetLogSink([&](LogLevel level, std::string_view text) {
    if (level == LogLevel::Error) errors += std::string(text) + "\n";
  });
  for (auto* c : SceneClass::All()) {
    // Find gives one class for a name, so a second class of that name gets another one back.
    if (SceneClass::Find(c->name) != c)
      errors += "two classes are called " + std::string(c->name) + "\n";
    // Made only to learn whether the class can be made at all; the tree below gets its own
    // component.
    Component* trial = c->make();
    if (!trial) continue;  // abstract
    delete trial;
    Guard("class", [&] { TemplateSource::Of(*c)->Tree(); });
  }
  for (auto& [name, file] : DeliveredFiles()) {
    if (auto* templates = file->Find("templates"))
      for (auto& entry : templates->AsMap()) Guard(name, [&] { FindTemplate(entry.first).tree(); });
    Guard(name, [&] {
      // The objects belong to the caller, so they are discarded once they could be built.
      for (auto* o : ReadObjects(*file)) SceneTree::Discard(o);
    });
  }
  // The sink refers to the local errors, so it must be gone before this function ends.
  SetLogSink(old);
  EXPECT_EQ(errors, "");
  ResetWorld();
}

}  // namespace Engine
