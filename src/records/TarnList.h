#pragma once
#include <algorithm>
#include <exception>
#include <string>
#include <utility>
#include <vector>

#include "engine/Delegate.h"
#include "records/NetCollectionsUtil.h"

namespace Tarn {

// An observable list. The account's own lists are sets of ids, which the server sends as an object
// {"2001": 1, "2002": null}; null takes the id out. As a field of a record it is a plain JSON array
// that each merge replaces, and no listener is told.
template <class T>
class TarnList {
 public:
  using value_type = T;

  Event<T> newDelegate;
  Event<T, bool> updateDelegate;  // with true when the element was removed

  TarnList() = default;
  TarnList(std::vector<T> items) : items_(std::move(items)) {}
  // Listeners belong to one list: copies and assignments take only the elements.
  TarnList(const TarnList& o) : items_(o.items_) {}
  TarnList& operator=(const TarnList& o) {
    items_ = o.items_;
    return *this;
  }

  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }
  size_t size() const { return items_.size(); }
  bool empty() const { return items_.empty(); }
  const T& at(size_t i) const { return items_.at(i); }
  bool contains(const T& value) const { return std::ranges::find(items_, value) != end(); }
  // To change without telling anybody.
  std::vector<T>& items() { return items_; }
  const std::vector<T>& items() const { return items_; }

  // A key that doesn't fit is left out; the first such error is raised once all others are in.
  bool UpdateValues(const Value& value, bool isClear) {
    const Map& members = ZU::Util::MapIn(value);
    std::vector<T> named, gone;
    std::exception_ptr error;
    for (const auto& [text, keep] : members) {
      try {
        named.push_back(ZU::Util::CastValue<T>(text));
        const T element = named.back();
        if (!UpdateValue(element, keep.isNull())) AddValue(element);
      } catch (const std::exception&) {
        if (!error) error = std::current_exception();
      }
    }
    if (isClear)
      for (const T& old : items_)
        if (std::ranges::find(named, old) == named.end()) gone.push_back(old);
    for (const T& old : gone) UpdateValue(old, true);
    if (error) std::rethrow_exception(error);
    return !members.empty() || !gone.empty();
  }

  // Tells about an element that is there and takes it out if so wanted. The result is false only
  // when it still has to be added.
  bool UpdateValue(const T& value, bool isRemoveValue) {
    auto found = std::ranges::find(items_, value);
    if (found == items_.end()) return isRemoveValue;
    const T element = *found;
    if (isRemoveValue) items_.erase(found);
    InvokeUpdateDelegate(element, isRemoveValue);
    return true;
  }

  void AddValue(const T& value) {
    const T element = value;
    items_.push_back(element);
    InvokeNewDelegate(element);
    InvokeUpdateDelegate(element, false);
  }

  void InvokeNewDelegate(const T& value) {
    if constexpr (requires { value->OnNew(); }) value->OnNew();
    newDelegate(value);
  }
  void InvokeUpdateDelegate(const T& value, bool isRemoveValue) {
    updateDelegate(value, isRemoveValue);
  }

  std::string ToString() const { return ZU::Util::JsonEncode2(*this); }

 private:
  std::vector<T> items_;
};

}  // namespace Tarn

template <class T>
struct ZU::FieldType<Tarn::TarnList<T>> : ZU::ListFieldType<Tarn::TarnList<T>> {
  static void Cast(Tarn::TarnList<T>& field, const Value& v) {
    field.items() = Util::CastValue<std::vector<T>>(v);
  }
};
