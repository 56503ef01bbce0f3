// Whatever can be pressed says what it is, in all languages.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <boost/core/demangle.hpp>
#include <cctype>
#include <filesystem>
#include <memory>
#include <regex>
#include <set>

#include "engine/EventTrigger.h"
#include "engine/InputField.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneBuilder.h"
#include "engine/SceneClass.h"
#include "engine/SceneTree.h"
#include "engine/Selectable.h"
#include "engine/Template.h"
#include "engine/Text.h"
#include "framework/Json.h"
#include "platform/Files.h"
#include "shell/BuiltInTextAdder.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXGauge.h"
#include "ui/QXScrollRectItem.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

using namespace Engine;

bool IsShown(const SceneObject& o) {
  return std::ranges::any_of(o.components(), [](Component* c) {
    return dynamic_cast<Text*>(c) || dynamic_cast<Tarn::QXGauge*>(c) || dynamic_cast<Slider*>(c) ||
           dynamic_cast<Toggle*>(c) || dynamic_cast<InputField*>(c);
  });
}
bool HoldsSomething(const SceneObject& o) {
  const bool isPicture = o.name().find("Image") != std::string::npos;  // that code sets
  return IsShown(o) || isPicture || std::ranges::any_of(o.children(), [](const SceneObject* k) {
           return k->Get<Image>() || k->Get<RawImage>() || HoldsSomething(*k);
         });
}
// Widgets belong to the class that has them.
bool IsWidget(Component* c) {
  return dynamic_cast<Graphic*>(c) || dynamic_cast<Selectable*>(c) ||
         dynamic_cast<LayoutGroup*>(c) || dynamic_cast<EventTrigger*>(c);
}

// Buttons by their owners and names: those that hold something on one screen at least, and others.
struct Buttons {
  std::set<std::string> named, nameless, untranslated;
  void CheckWord(const std::string& word) {
    if (std::ranges::any_of(word, [](unsigned char c) { return std::isalpha(c); }))
      untranslated.insert(word);
  }
  void CheckWords(const SceneObject& o) {
    if (const auto label = o.Get<Text>(); label && o.Get<Tarn::UITextSetter>())
      CheckWord(Tarn::Translate(label->text()));
    if (const auto heading = o.Get<Tarn::UIHeading>()) CheckWord(heading->Get());
    if (const auto words = o.Get<Tarn::UIExplanation>()) CheckWord(words->Explanation());
  }
  void Find(const SceneObject& o, std::string owner) {
    CheckWords(o);
    if (o.Get<Button>()) (HoldsSomething(o) ? named : nameless).insert(owner + "." + o.name());
    for (auto* c : o.components())
      if (!IsWidget(c)) owner = c->sceneClass().name;
    for (auto* k : o.children()) Find(*k, owner);
  }
  // What code looks up by itself: Translate("Sell"), Translate(isNew ? "New" : "Old").
  void FindInCode(const std::string& code) {
    static const std::regex token(R"re("((?:[^"\\]|\\.)*)"|\S)re");
    constexpr std::string_view kCall = "Translate(";
    for (size_t at = 0; (at = code.find(kCall, at)) != code.npos;) {
      at += kCall.size();
      std::string word;  // literals that follow each other are one
      int depth = 1;
      for (std::sregex_iterator t(code.begin() + at, code.end(), token), end; t != end; ++t) {
        if ((*t)[1].matched) {
          word += (*t)[1];
          continue;
        }
        word = ZU::Util::JsonDecode('"' + word + '"').AsText();
        if (Tarn::Translate(word) == word) CheckWord(word);
        word.clear();
        depth += (t->str() == "(") - (t->str() == ")");
        if (depth == 0) break;
      }
    }
  }
};

TEST(LabelsTest, WhatCanBePressedHasAName) {
  ResetWorld();
  Tarn::BuiltInTextAdder::AddToDataTable("ko");
  const LogSink old = SetLogSink([](LogLevel, std::string_view) {});
  Buttons buttons;
  for (auto* c : SceneClass::All()) {
    const std::unique_ptr<Component> trial(c->make());  // none of an abstract class
    // Classes of tests are in no namespace that can be named.
    if (!trial || IsWidget(trial.get())) continue;
    const Component& made = *trial;
    const std::string whole = boost::core::demangle(typeid(made).name());
    if (whole.find("(anonymous") != whole.npos) continue;
    // Buttons that lie over a row or cell press it as a whole.
    if (dynamic_cast<Tarn::QXScrollRectItem*>(trial.get())) continue;
    // What is a button as a whole gets its name where it stands.
    const SceneObject& tree = *FindTemplate(c->name).tree();
    buttons.CheckWords(tree);
    for (auto* k : tree.children()) buttons.Find(*k, c->name);
  }
  SetLogSink(old);
  for (auto& [name, file] : DeliveredFiles())
    for (SceneObject* o : ReadObjects(*file)) {
      buttons.Find(*o, name);
      SceneTree::Discard(o);
    }
  for (auto& file : std::filesystem::recursive_directory_iterator("src"))
    if (const std::string name = file.path(); file.is_regular_file() && !name.ends_with("Test.cpp"))
      buttons.FindInCode(Platform::Files::Read(name));
  // Those behind popups and tooltips only catch touches; the top bar has what the scene puts there.
  for (const char* other :
       {"ackground", "rootObj", "OnClickRoot", "hudObject", "OnClickItem", "BackCancel"})
    std::erase_if(buttons.nameless, [&](auto& name) { return name.find(other) != name.npos; });
  std::string all;
  for (auto& name : buttons.nameless)
    if (!buttons.named.contains(name)) all += name + "\n";
  EXPECT_EQ(all, "");
  EXPECT_THAT(buttons.untranslated, testing::ElementsAre("Google"))
      << "Their Korean is missing in \"words\" of assets/BuiltInText.json.";
  Tarn::BuiltInTextAdder::AddToDataTable("en");
  EXPECT_EQ(Tarn::Translate("Stats"), "Stats") << "Korean stays when English comes back.";
  ResetWorld();
}

}  // namespace
}  // namespace App
