#pragma once
#include <cstddef>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace Tarn::Datatable {

class Build;

// The part of Loaded that is the same for all types.
class LoadedBase {
 public:
  LoadedBase(const LoadedBase&) = delete;
  LoadedBase& operator=(const LoadedBase&) = delete;

 protected:
  LoadedBase(std::shared_ptr<void> empty, bool isKept);
  const void* InUse() const { return inUse_.get(); }

 private:
  friend class Build;
  void Use(std::shared_ptr<void> version);
  static void ResetAll();

  std::shared_ptr<void> empty_, inUse_;
  std::vector<std::shared_ptr<void>> old_;
  size_t slot_;
  bool isKept_;
};

// New versions of static data, made on any thread and taken into use at once by the main thread.
// While a Scope lives, its thread sees the build's versions and may edit them; nobody else does.
//
//   Build build;
//   { Build::Scope scope(build); LoadDatatable(file); MakeClientDT(); }   // on a worker
//   build.Commit();                                                       // on the main thread
//
// A build that isn't committed changes nothing.
class Build {
 public:
  class Scope {
   public:
    explicit Scope(Build& build) : outer_(std::exchange(current, &build)) {}
    ~Scope() { current = outer_; }
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;

   private:
    Build* outer_;
  };

  void Commit();

  // For small changes: part of the present build, or on the main thread a build of its own.
  template <class F>
  static void Change(F edit) {
    if (current) return edit();
    Build build;
    {
      Scope scope(build);
      edit();
    }
    build.Commit();
  }

  static inline constinit thread_local Build* current = nullptr;

 private:
  template <class T>
  friend class Loaded;
  struct Version {
    std::shared_ptr<void> data;
    bool isEdited = false;
  };
  Version& Seen(const LoadedBase& data);
  static Build& Current();

  std::vector<Version> versions_;
};

enum class OldVersions { Kept, Dropped };

// Static data that a load replaces as a whole. Rows, and references into tables and indexes, stay
// valid for the whole run, since their old versions are kept.
template <class T>
class Loaded : public LoadedBase {
 public:
  explicit Loaded(OldVersions old = OldVersions::Kept)
      : LoadedBase(std::make_shared<T>(), old == OldVersions::Kept) {}

  const T& operator*() const {
    if (Build::current) return *static_cast<const T*>(Build::current->Seen(*this).data.get());
    return *static_cast<const T*>(InUse());
  }
  const T* operator->() const { return &**this; }

  // The build's own version, at first a copy of the one in use. Needs a Build::Scope.
  T& Edit() {
    Build::Version& version = Build::Current().Seen(*this);
    if (!version.isEdited) {
      version.data = std::make_shared<T>(*static_cast<const T*>(version.data.get()));
      version.isEdited = true;
    }
    return *static_cast<T*>(version.data.get());
  }
  // The same, emptied for a refill. Groups (lists and maps in a map) are emptied one by one: one
  // that has lost all its rows stays present.
  T& Rebuild() {
    T& data = Edit();
    if constexpr (hasGroups) {
      for (auto it = data.begin(); it != data.end(); ++it) it.value().clear();
    } else {
      data.clear();
    }
    return data;
  }

 private:
  static constexpr bool hasGroups = requires(T t) {
    t.begin().value().clear();
    requires !std::is_same_v<typename T::mapped_type, std::string>;
  };
};

}  // namespace Tarn::Datatable
