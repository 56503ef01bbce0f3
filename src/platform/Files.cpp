/*
 * Reads and writes whole files and knows the two base folders, the one for storage and the one
 * delivered with the app. The folders are chosen by SetFolders or filled in at their first use,
 * and are shared under a lock. Write goes through an unfinished neighbour that is renamed at the
 * end, and DeleteUnfinished clears away neighbours that were left behind. Read and Write raise
 * errors, while the look-ups answer with false, none or an empty list when something is missing.
 */
#include "platform/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <system_error>

#include "engine/MainThread.h"

namespace Platform::Files {
namespace {

namespace fs = std::filesystem;

// An empty string means not chosen yet. The temporary folder is noted apart from the storage, so
// that Reset removes just what was made here and not a folder given by SetFolders.
struct Folders {
  std::mutex lock;
  std::string storage, delivered, temporary;

  void Reset() {
    std::lock_guard hold(lock);
    std::error_code ignored;
    if (!temporary.empty()) fs::remove_all(temporary, ignored);
    storage.clear();
    delivered.clear();
    temporary.clear();
  }
  ~Folders() { Reset(); }
};
Folders& folders() {
  static Folders f;
  return f;
}
const Engine::OnResetWorld reset{[] { folders().Reset(); }};

constexpr std::string_view kUnfinished = ".unfinished-";

std::string Absolute(const std::string& path) {
  // Normalising keeps a "/" at the end, which is cut here; the root "/" itself stays.
  std::string s = fs::absolute(path).lexically_normal().string();
  while (s.size() > 1 && s.back() == '/') s.pop_back();
  return s;
}

// The default reads errno at the moment of the call. Where another system call comes between, the
// caller has to save the value and pass it.
[[noreturn]] void Fail(const std::string& path, int error = errno) {
  throw std::system_error(error, std::generic_category(), path);
}

struct Descriptor {
  int fd;
  ~Descriptor() {
    if (fd >= 0) close(fd);
  }
};

}  // namespace

void SetFolders(const std::string& storage, const std::string& resources) {
  std::string s = Absolute(storage), r = Absolute(resources);
  // Made before anything is stored, so a failure leaves the former folders in place.
  MakeFolder(s);
  std::lock_guard hold(folders().lock);
  folders().storage = s;
  folders().delivered = r;
}

std::string StorageFolder() {
  auto& f = folders();
  std::lock_guard hold(f.lock);
  if (f.storage.empty()) {
    std::string name = (fs::temp_directory_path() / "client-XXXXXX").string();
    // Replaces the X signs in the name itself, so the name is right only after this call.
    if (!mkdtemp(name.data())) Fail(name);
    f.storage = f.temporary = name;
  }
  return f.storage;
}

std::string DeliveredFolder() {
  auto& f = folders();
  std::lock_guard hold(f.lock);
  if (f.delivered.empty()) f.delivered = Absolute("assets");
  return f.delivered;
}

std::string Read(const std::string& path) {
  Descriptor file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
  struct stat info{};
  if (file.fd < 0 || fstat(file.fd, &info) != 0) Fail(path);
  // The size is just a first guess, as a file may grow or report 0. With 3 bytes, the first read
  // fills them, the buffer grows to 4, the next read gives 0, and the result is cut back to 3.
  std::string bytes(static_cast<size_t>(std::max<off_t>(info.st_size, 0)), '\0');
  size_t size = 0;
  while (true) {
    if (size == bytes.size()) bytes.resize(size + 1);  // one more, to see the end
    ssize_t n = read(file.fd, bytes.data() + size, bytes.size() - size);
    if (n < 0 && errno == EINTR) continue;
    if (n < 0) Fail(path);
    if (n == 0) break;
    size += static_cast<size_t>(n);
  }
  bytes.resize(size);
  return bytes;
}

void Write(const std::string& path, std::string_view bytes, bool secret) {
  std::string neighbour = path;
  // In the same folder, because a rename replaces a file in one step only within one file system.
  neighbour.append(kUnfinished).append("XXXXXX");
  Descriptor file{mkostemp(neighbour.data(), O_CLOEXEC)};
  if (file.fd < 0) Fail(path);
  auto check = [&](bool ok) {
    if (ok) return;
    // Saved first, since unlink may change errno and hide the real reason.
    int error = errno;
    unlink(neighbour.c_str());
    Fail(path, error);
  };
  while (!bytes.empty()) {
    ssize_t n = write(file.fd, bytes.data(), bytes.size());
    if (n < 0 && errno == EINTR) continue;
    check(n >= 0);
    // A write may take only a part, so the rest goes round again.
    bytes.remove_prefix(static_cast<size_t>(n));
  }
  // The neighbour was made readable by its owner alone. A secret stays that way; other files are
  // opened for reading by all.
  check(secret || fchmod(file.fd, 0644) == 0);
  // The bytes have to be on the disk before the rename, or a crash could leave the new name with
  // incomplete content.
  check(fsync(file.fd) == 0);
  check(rename(neighbour.c_str(), path.c_str()) == 0);
}

void DeleteUnfinished(const std::string& folder) {
  // Goes by the name alone, so it would also take the neighbour of a Write that is still running
  // in this folder.
  for (const std::string& name : List(folder))
    if (name.find(kUnfinished) != name.npos) Delete(folder + "/" + name);
}

bool Exists(const std::string& path) {
  std::error_code ignored;
  return fs::is_regular_file(path, ignored);
}

bool IsFolder(const std::string& path) {
  std::error_code ignored;
  return fs::is_directory(path, ignored);
}

bool Delete(const std::string& path) {
  std::error_code error;
  // On an error remove_all returns the largest number, which is above 0 too, so the error has to
  // be checked as well.
  return fs::remove_all(path, error) > 0 && !error;
}

void MakeFolder(const std::string& path) { fs::create_directories(path); }

std::vector<std::string> List(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code ignored;
  // A missing or unreadable folder gives the end at once, and so an empty list.
  for (fs::directory_iterator i(folder, ignored), end; i != end; i.increment(ignored))
    if (i->is_regular_file(ignored)) names.push_back(i->path().filename().string());
  std::sort(names.begin(), names.end());
  return names;
}

std::optional<std::string> Resource(std::string_view name, std::string_view extension) {
  // Refuses two dots anywhere, even inside a longer name such as "a..b".
  if (name.find("..") != std::string_view::npos) return std::nullopt;
  std::string path = DeliveredFolder() + "/" + std::string(name) + std::string(extension);
  if (!Exists(path)) return std::nullopt;
  return Read(path);
}

bool IsPlainName(std::string_view name) {
  // The length is given because the signs include a zero byte, at which the literal would
  // otherwise end.
  return !name.empty() && name != "." && name != ".." &&
         name.find_first_of(std::string_view("/\\\0", 3)) == std::string_view::npos;
}

}  // namespace Platform::Files
