#pragma once
#include <concepts>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/Log.h"
#include "engine/Ref.h"

namespace Engine {

// Says which object and operation a delegate stands for. Two delegates are equal when both agree;
// a delegate made from a lambda equals only its own copies.
struct DelegateKey {
  const void* object = nullptr;
  uintptr_t operation[2] = {};
  bool operator==(const DelegateKey&) const = default;
  static DelegateKey Unique();
  template <class M>
  static DelegateKey Of(const void* object, M method) {
    static_assert(sizeof(method) <= sizeof(operation));
    DelegateKey k{object, {}};
    std::memcpy(k.operation, &method, sizeof(method));
    return k;
  }
};

template <class Sig>
class Delegate;

// A callback that an event, request, popup or tween keeps. It is bound to its owner and does
// nothing once the owner is destroyed; an empty one does nothing either.
//   request->SetSuccessAction({this, &HeroPage::OnEvolved});
//   request->SetSuccessAction(Bound(this, [this] { Refresh(); }));
// A lambda without captures needs no owner. Free(...) takes one that owns all that it captures.
template <class R, class... A>
class Delegate<R(A...)> {
 public:
  Delegate() = default;
  Delegate(std::nullptr_t) {}

  template <class T, class U>
    requires std::derived_from<T, U>
  Delegate(T* object, R (U::*method)(A...))
      : call_([object, method](A... a) -> R {
          return (static_cast<U*>(object)->*method)(std::forward<A>(a)...);
        }),
        key_(DelegateKey::Of(static_cast<U*>(object), method)) {
    Own(object);
  }
  // The owner is an entity, or a plain object that lives for the whole run.
  template <class T, class F>
    requires(std::is_class_v<F> && std::is_invocable_r_v<R, F&, A...>)
  Delegate(T* owner, F f) : call_(std::move(f)), key_(DelegateKey::Unique()) {
    Own(owner);
  }
  template <class T, class F>
    requires(std::is_class_v<F> && std::is_invocable_r_v<R, F&, A...>)
  Delegate(const Ref<T>& owner, F f) : Delegate(owner.get(), std::move(f)) {
    if (!owner) bound_ = true;
  }
  template <class F>
    requires(std::is_empty_v<F> && std::is_invocable_r_v<R, F&, A...> &&
             !std::is_same_v<F, std::nullptr_t>)
  Delegate(F f) : call_(std::move(f)), key_(DelegateKey::Unique()) {}
  Delegate(R (*f)(A...)) : call_(f), key_(DelegateKey::Of(nullptr, f)) {}

  static Delegate Unbound(std::function<R(A...)> f) {
    Delegate d;
    d.call_ = std::move(f);
    d.key_ = DelegateKey::Unique();
    return d;
  }

  // Set, and the owner still there.
  explicit operator bool() const { return call_ && (!bound_ || owner_); }
  R operator()(A... a) const {
    if (!*this) return R();
    if constexpr (sizeof...(A) == 0 && std::is_void_v<R>) {
      auto call = call_;  // the call may replace this very delegate
      call();
    } else {
      auto call = call_;
      return call(std::forward<A>(a)...);
    }
  }
  friend bool operator==(const Delegate& a, const Delegate& b) { return a.key_ == b.key_; }
  friend bool operator==(const Delegate& a, std::nullptr_t) { return !a; }

 private:
  template <class...>
  friend class Event;
  template <class T>
  void Own(T* owner) {
    if constexpr (std::is_base_of_v<Entity, T>) owner_ = owner, bound_ = true;
  }

  std::function<R(A...)> call_;
  RefBase owner_;
  bool bound_ = false;
  DelegateKey key_;
};

template <class... A>
using Action = Delegate<void(A...)>;
template <class R, class... A>
using Func = Delegate<R(A...)>;

// Binds a lambda to the owner whose parts it uses.
template <class T, class F>
struct BoundCall {
  T owner;
  F f;
  template <class R, class... A>
    requires std::is_invocable_r_v<R, F&, A...>
  operator Delegate<R(A...)>() && {
    return {owner, std::move(f)};
  }
};
template <class T, class F>
BoundCall<T, F> Bound(T owner, F f) {
  return {std::move(owner), std::move(f)};
}

// Makes an unbound callback from a lambda whose captures stay valid however late it is called.
template <class F>
struct FreeCall {
  F f;
  template <class R, class... A>
    requires std::is_invocable_r_v<R, F&, A...>
  operator Delegate<R(A...)>() && {
    return Delegate<R(A...)>::Unbound(std::move(f));
  }
};
template <class F>
FreeCall<F> Free(F f) {
  return {std::move(f)};
}

// Listeners in the order in which they were added. Listeners may add and remove themselves and
// others while the event is raised: the present round still runs as it began. An error in one is
// logged and the others still run. Main thread only.
template <class... A>
class Event {
 public:
  using Listener = Action<A...>;

  void Add(Listener l) {
    auto list = Living();
    list->push_back(std::move(l));
    list_ = std::move(list);
  }
  template <class T, class M>
  void Add(T* object, M method) {
    Add(Listener(object, method));
  }
  // Takes off the last equal listener; does nothing when there is none.
  void Remove(const Listener& l) {
    auto list = Living();
    for (size_t i = list->size(); i-- > 0;) {
      if ((*list)[i] == l) {
        list->erase(list->begin() + static_cast<std::ptrdiff_t>(i));
        break;
      }
    }
    list_ = std::move(list);
  }
  template <class T, class M>
  void Remove(T* object, M method) {
    Remove(Listener(object, method));
  }
  Event& operator+=(Listener l) { return Add(std::move(l)), *this; }
  Event& operator-=(const Listener& l) { return Remove(l), *this; }
  void Set(Listener l) {
    list_ = nullptr;
    Add(std::move(l));
  }
  void Clear() { list_ = nullptr; }
  bool HasListeners() const {
    if (list_)
      for (auto& l : *list_)
        if (l) return true;
    return false;
  }

  void Raise(A... a) const {
    auto list = list_;
    if (!list) return;
    for (auto& l : *list)
      if (l) Guard("listener", [&] { l(a...); }, &l.owner_);
  }
  void operator()(A... a) const { Raise(a...); }
  // For one-shot events: the listeners are taken off before they run.
  void RaiseOnce(A... a) {
    Event once;
    std::swap(once.list_, list_);
    once.Raise(a...);
  }

 private:
  using Listeners = std::vector<Listener>;
  std::shared_ptr<Listeners> Living() const {
    auto r = std::make_shared<Listeners>();
    if (list_)
      for (auto& l : *list_)
        if (l) r->push_back(l);
    return r;
  }
  std::shared_ptr<Listeners> list_;
};

// An event that asks something: the last listener's answer counts, the given one without listeners.
template <class R, class... A>
class Question {
 public:
  void Add(Func<R, A...> l) { list_.push_back(std::move(l)); }
  void Remove(const Func<R, A...>& l) {
    for (size_t i = list_.size(); i-- > 0;)
      if (list_[i] == l) return void(list_.erase(list_.begin() + static_cast<std::ptrdiff_t>(i)));
  }
  void Clear() { list_.clear(); }
  R Ask(R otherwise, A... a) const {
    auto list = list_;
    for (auto& l : list)
      if (l) otherwise = l(a...);
    return otherwise;
  }

 private:
  std::vector<Func<R, A...>> list_;
};

}  // namespace Engine
