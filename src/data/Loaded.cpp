#include "data/Loaded.h"

#include <algorithm>
#include <iterator>
#include <mutex>
#include <stdexcept>

#include "engine/MainThread.h"

namespace Tarn::Datatable {
namespace {

// Guards the change of versions: only the main thread makes it, and builds on workers look.
std::mutex& VersionsMutex() {
  static std::mutex mutex;
  return mutex;
}

std::vector<LoadedBase*>& All() {
  static std::vector<LoadedBase*> all;
  return all;
}

}  // namespace

LoadedBase::LoadedBase(std::shared_ptr<void> empty, bool isKept)
    : empty_(empty), inUse_(std::move(empty)), slot_(All().size()), isKept_(isKept) {
  static Engine::OnResetWorld reset(&LoadedBase::ResetAll);
  All().push_back(this);
}

void LoadedBase::Use(std::shared_ptr<void> version) {
  std::swap(inUse_, version);
  if (isKept_ && version != empty_) old_.push_back(std::move(version));
}

void LoadedBase::ResetAll() {
  // The scene ends later and may still hold rows, so these last until the next reset.
  static std::vector<std::shared_ptr<void>> gone;
  std::scoped_lock lock(VersionsMutex());
  gone.clear();
  for (LoadedBase* data : All()) {
    gone.push_back(std::exchange(data->inUse_, data->empty_));
    std::ranges::move(data->old_, std::back_inserter(gone));
    data->old_.clear();
  }
}

Build& Build::Current() {
  if (!current) throw std::logic_error("static data is edited outside of a build");
  return *current;
}

Build::Version& Build::Seen(const LoadedBase& data) {
  if (versions_.size() <= data.slot_) versions_.resize(All().size());
  Version& version = versions_[data.slot_];
  if (!version.data) {
    std::scoped_lock lock(VersionsMutex());
    version.data = data.inUse_;
  }
  return version;
}

void Build::Commit() {
  std::scoped_lock lock(VersionsMutex());
  for (size_t slot = 0; slot < versions_.size(); ++slot)
    if (versions_[slot].isEdited) All()[slot]->Use(std::move(versions_[slot].data));
  versions_.clear();
}

}  // namespace Tarn::Datatable
