#pragma once
#include <cstdint>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Engine {

class Component;
struct SceneFields;
struct SceneDescription;  // fields, handlers and statements of scene data; see SceneData.h

// What the engine knows of a component class. Made by SCENE_DATA.
struct SceneClass {
  const char* name;
  Component* (*make)();  // none for an abstract class
  void (*describe)(Component*, SceneFields&);
  int order;  // lower ones get their hooks first
  bool hasFirstFrame, hasFrame, hasLateFrame;
  mutable SceneDescription* description = nullptr;

  static const SceneClass* Find(std::string_view name);
  static const std::vector<const SceneClass*>& All();
  struct Registration {
    explicit Registration(const SceneClass& c);
  };
};

// In the class of every component that stands in scenes or templates: SCENE_CLASS(Name, Base).
// A generic base has SCENE_BASE(Name, Base) instead and describes itself in its header.
#define SCENE_BASE(Name, ...)                                                 \
 public:                                                                      \
  using Self = Name;                                                          \
  using Super = __VA_ARGS__;                                                  \
  void DescribeScene(::Engine::SceneFields& s);                               \
  static void DescribeAll(::Engine::Component* c, ::Engine::SceneFields& s) { \
    Super::DescribeAll(c, s);                                                 \
    static_cast<Self*>(c)->Self::DescribeScene(s);                            \
  }                                                                           \
                                                                              \
 private:

#define SCENE_CLASS(Name, ...)                                                      \
  SCENE_BASE(Name, __VA_ARGS__)                                                     \
 public:                                                                            \
  static const ::Engine::SceneClass& StaticClass();                                 \
  const ::Engine::SceneClass& sceneClass() const override { return StaticClass(); } \
                                                                                    \
 private:

}  // namespace Engine
