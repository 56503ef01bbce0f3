#pragma once
#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/Ref.h"
#include "framework/Names.h"

// What the headers of records need. A record declares its field list in its class and defines it in
// its source file, which includes framework/Fields.h:
//
//   struct TarnFeverData : TarnNetElement {
//     ZU_RECORD(TarnFeverData)
//     int32_t star = 0, count = 0;
//   };
//
//   ZU_FIELDS(TarnFeverData, star, count)
//
// A record needs no base class; one without virtual functions stays an aggregate.

namespace Engine {
class Value;
}

namespace ZU {

class FieldTable;

// The field list of the nearest base class that has one, and where that base lies in the record.
struct BaseFields {
  const FieldTable* table = nullptr;
  std::ptrdiff_t offset = 0;
};
inline BaseFields ZuBaseFields(const void*, const void*) { return {}; }

// The base of records that have a JSON text form.
struct MemberToString {
  virtual ~MemberToString() = default;
  virtual const FieldTable& RuntimeFields() const;  // of the record's own class; see ZU_RECORD
  virtual std::string ToString() const;
  Value ToDict() const;  // the text form decoded: field names and values
};

// A shared record. It tests false when there is none; using it then raises an error.
template <class T>
class Rec {
 public:
  Rec() = default;
  Rec(std::nullptr_t) {}
  explicit Rec(std::shared_ptr<T> record) : record_(std::move(record)) {}
  template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
  Rec(const Rec<U>& o) : record_(o.record_) {}
  template <class... A>
  static Rec New(A&&... args) {
    return Rec(std::make_shared<T>(std::forward<A>(args)...));
  }

  explicit operator bool() const { return record_ != nullptr; }
  T* get() const { return record_.get(); }
  T* operator->() const {
    if (!record_) Engine::ThrowNone("record", Engine::ClassName<T>());
    return record_.get();
  }
  T& operator*() const { return *operator->(); }

  // The same record seen as another class; none when it isn't one.
  template <class U>
  Rec<U> As() const {
    return Rec<U>(std::dynamic_pointer_cast<U>(record_));
  }

  // The very same record, whatever the fields hold.
  template <class U>
  bool operator==(const Rec<U>& o) const {
    return record_.get() == o.get();
  }
  bool operator==(std::nullptr_t) const { return !record_; }

 private:
  template <class U>
  friend class Rec;
  std::shared_ptr<T> record_;
};

}  // namespace ZU

namespace Tarn {
using ZU::Rec;
}

template <class T>
struct std::hash<ZU::Rec<T>> {
  size_t operator()(const ZU::Rec<T>& r) const { return std::hash<T*>{}(r.get()); }
};

// RuntimeFields overrides MemberToString's where the record has that base, and is an ordinary
// function elsewhere: hence no "override" and no warning about it.
#define ZU_RECORD(Name)                                                                    \
  static const ::ZU::FieldTable& Fields();                                                 \
  _Pragma("clang diagnostic push")                                                         \
      _Pragma("clang diagnostic ignored \"-Winconsistent-missing-override\"")              \
          const ::ZU::FieldTable&                                                          \
          RuntimeFields() const {                                                          \
    return Fields();                                                                       \
  }                                                                                        \
  _Pragma("clang diagnostic pop") template <class Derived>                                 \
    requires(!std::is_same_v<Derived, Name>)                                               \
  friend ::ZU::BaseFields ZuBaseFields(const Name* base, const Derived* derived) {         \
    return {&Name::Fields(),                                                               \
            reinterpret_cast<const char*>(base) - reinterpret_cast<const char*>(derived)}; \
  }
