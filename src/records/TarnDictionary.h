#pragma once
#include <concepts>
#include <exception>
#include <string>
#include <utility>
#include <vector>

#include "engine/Delegate.h"
#include "engine/OrderedMap.h"
#include "records/NetCollectionsUtil.h"

namespace Tarn {

template <class T>
inline constexpr bool kIsRec = false;
template <class T>
inline constexpr bool kIsRec<Rec<T>> = true;

// An account collection with integers or texts as keys, and numbers, booleans or records
// (Rec<TarnHeroData>) as values. Rec<TarnNetElement> stands for sets of keys: the server's value is
// dropped.
//
// Server replies are merged entry by entry: a record that a screen holds stays the one in here. The
// entries keep the order in which they were first added.
//
// Reading needs only a declaration of the record's class, merging the class itself.
template <class K, class V>
class TarnDictionary {
 public:
  using Entries = OrderedMap<K, V>;
  using key_type = K;
  using mapped_type = V;
  using value_type = typename Entries::value_type;
  using const_iterator = typename Entries::const_iterator;

  // The first merge that brings a key. Before updateDelegate.
  Event<K, V> newDelegate;
  // Every entry that a merge names, whether or not it differs; removed ones (also such as weren't
  // there) with an empty value.
  Event<K, V> updateDelegate;

  TarnDictionary() = default;
  // Listeners belong to one collection: copies and assignments take only the entries.
  TarnDictionary(const TarnDictionary& o) : entries_(o.entries_) {}
  TarnDictionary& operator=(const TarnDictionary& o) {
    entries_ = o.entries_;
    return *this;
  }

  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }
  auto find(const auto& key) const { return entries_.find(key); }
  size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  bool contains(const auto& key) const { return entries_.contains(key); }
  const V& at(const auto& key) const { return entries_.at(key); }
  // The value, or an empty one when the key isn't there.
  V Get(const auto& key) const {
    auto it = entries_.find(key);
    return it == entries_.end() ? V{} : it->second;
  }

  // Changes without telling anybody.
  void Set(const K& key, V value) { entries_[key] = std::move(value); }
  bool Remove(const K& key) { return entries_.erase(key) > 0; }
  auto emplace(K key, V value) { return entries_.emplace(std::move(key), std::move(value)); }

  // An entry that doesn't fit is left out; the first such error is raised once all others are in.
  bool UpdateValues(const Value& value, bool isClear) {
    const Map& members = ZU::Util::MapIn(value);
    std::vector<K> gone;
    if (isClear) {
      OrderedMap<K, bool> kept;
      for (const auto& [text, entry] : members)
        if (K key{}; TryKey(text, key)) kept[key] = true;
      for (const auto& [key, old] : entries_)
        if (!kept.contains(key)) gone.push_back(key);
    }
    std::exception_ptr error;
    for (const auto& [text, entry] : members) {
      try {
        UpdateValue(ZU::Util::CastValue<K>(text), entry, isClear);
      } catch (const std::exception&) {
        if (!error) error = std::current_exception();
      }
    }
    for (const K& key : gone) UpdateValue(key, nullptr);
    if (error) std::rethrow_exception(error);
    return !members.empty() || !gone.empty();
  }

  // Merges one entry; null removes it.
  void UpdateValue(const K& key, const Value& value, bool isClear = false) {
    if (value.isNull()) {
      entries_.erase(key);
      InvokeUpdateDelegate(key, V{});
      return;
    }
    const bool isNew = !entries_.contains(key);
    V entry = Merge(key, value, isClear);
    if (isNew) InvokeNewDelegate(key, entry);
    InvokeUpdateDelegate(key, entry);
  }

  // Removes every entry and tells so.
  void Clear() {
    std::vector<K> keys;
    for (const auto& [key, value] : entries_) keys.push_back(key);
    for (const K& key : keys) UpdateValue(key, nullptr);
    entries_.clear();
  }

  void InvokeNewDelegate(const K& key, const V& value) {
    if constexpr (kIsRec<V>) value->OnNew();
    newDelegate(key, value);
  }
  void InvokeUpdateDelegate(const K& key, const V& value) {
    if constexpr (kIsRec<V>)
      if (value) value->OnUpdate();
    updateDelegate(key, value);
  }

  std::string ToString() const { return ZU::Util::JsonEncode2(*this); }

 private:
  static bool TryKey(const std::string& text, K& key) {
    try {
      key = ZU::Util::CastValue<K>(text);
      return true;
    } catch (const std::exception&) {
      return false;
    }
  }

  V Merge(const K& key, const Value& value, bool isClear) {
    if constexpr (kIsRec<V>) {
      constexpr bool isKeySet = std::same_as<V, Rec<TarnNetElement>>;
      if constexpr (!isKeySet) ZU::Util::MapIn(value);  // before a record is made for it
      V record = Get(key);
      if (!record) {
        record = V::New();
        entries_[key] = record;
        record->OnSetKey(ZU::Util::TextOf(key));
      }
      if constexpr (!isKeySet) NetCollectionsUtil::SetFields(*record, value, isClear);
      return record;
    } else {
      return entries_[key] = ZU::Util::CastValue<V>(value);
    }
  }

  Entries entries_;
};

}  // namespace Tarn

// As a field of a record: merged in place, null empties it.
template <class K, class V>
struct ZU::FieldType<Tarn::TarnDictionary<K, V>>
    : ZU::DictionaryFieldType<Tarn::TarnDictionary<K, V>> {
  static void Merge(Tarn::TarnDictionary<K, V>& field, const Value& v, bool isClear) {
    if (v.isNull())
      field.Clear();
    else
      field.UpdateValues(v, isClear);
  }
};
