#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string_view>
#include <type_traits>

namespace Engine {

// Something that references may outlive: scene objects, components, and any object that registers
// listeners or callbacks of its own. Made, used and destroyed on the main thread.
class Entity {
 public:
  Entity();
  virtual ~Entity();
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;

 protected:
  // From here on references to this read as none, while its memory lives on.
  void Expire();

 private:
  friend class RefBase;
  uint32_t slot_, serial_;
};

// A class's name without its namespace.
template <class T>
constexpr std::string_view ClassName() {
  constexpr std::string_view kHead = "[T = ";
  std::string_view name = __PRETTY_FUNCTION__;
  name = name.substr(name.find(kHead) + kHead.size());
  name.remove_suffix(1);
  const size_t space = name.substr(0, name.find('<')).rfind(':');
  return space == name.npos ? name : name.substr(space + 1);
}

// Raised when something is used that isn't there.
struct NoneError : std::runtime_error {
  NoneError(std::string_view kind, std::string_view className);
};
[[noreturn]] void ThrowNone(std::string_view kind, std::string_view className);

class RefBase {
 public:
  RefBase() = default;
  RefBase(const Entity* e) {
    if (e) entity_ = const_cast<Entity*>(e), slot_ = e->slot_, serial_ = e->serial_;
  }
  bool alive() const { return entity_ && serials_[slot_] == serial_; }
  explicit operator bool() const { return alive(); }
  Entity* entity() const { return alive() ? entity_ : nullptr; }

  // The same object, also after it was destroyed. Nothing that comes later is equal to it.
  friend bool operator==(const RefBase& a, const RefBase& b) {
    return a.slot_ == b.slot_ && a.serial_ == b.serial_;
  }
  friend bool operator==(const RefBase& a, std::nullptr_t) { return !a.alive(); }
  friend bool operator<(const RefBase& a, const RefBase& b) { return a.key() < b.key(); }
  uint64_t key() const { return uint64_t{slot_} << 32 | serial_; }

 private:
  friend class Entity;
  static uint32_t* serials_;  // by slot; changes when the entity there expires
  Entity* entity_ = nullptr;
  uint32_t slot_ = 0, serial_ = 0;
};

// A reference to a scene object, component or other entity, or to an interface that one of these
// has. It tests false when it was never set and once the entity is destroyed; using it then raises
// an error.
template <class T>
class Ref : public RefBase {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* t) : RefBase(EntityOf(t)), target_(t) {}
  template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
  Ref(U* u) : Ref(static_cast<T*>(u)) {}
  template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
  Ref(const Ref<U>& o) : RefBase(o), target_(o.target_) {}

  T* get() const { return alive() ? target_ : nullptr; }
  T* operator->() const {
    if (!alive()) ThrowNone("object", ClassName<T>());
    return target_;
  }
  T& operator*() const { return *operator->(); }

  // The same entity seen as another class; none when it isn't one.
  template <class U>
  Ref<U> As() const {
    return dynamic_cast<U*>(get());
  }

 private:
  template <class U>
  friend class Ref;
  static const Entity* EntityOf(const T* t) {
    if constexpr (std::is_base_of_v<Entity, T>)
      return t;
    else
      return dynamic_cast<const Entity*>(t);
  }
  T* target_ = nullptr;
};

}  // namespace Engine

template <>
struct std::hash<Engine::RefBase> {
  size_t operator()(const Engine::RefBase& r) const { return std::hash<uint64_t>{}(r.key()); }
};
template <class T>
struct std::hash<Engine::Ref<T>> : std::hash<Engine::RefBase> {};
