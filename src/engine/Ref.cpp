/*
 * Keeps track of which entities are alive. An entity gets a slot and the serial that the slot has
 * at that time, and references copy both. Expiring raises the slot's serial, so older references
 * no longer match, and hands the slot on to a later entity. The error for using a missing entity
 * is built here too.
 */
#include "engine/Ref.h"

#include <execinfo.h>

#include <cstring>
#include <string>
#include <vector>

// Only builds with sanitizers have it.
extern "C" [[gnu::weak]] void __sanitizer_symbolize_pc(void* pc, const char* format, char* out,
                                                       size_t size);

namespace Engine {
namespace {

struct Slots {
  std::vector<uint32_t> serials{0}, free;  // slot 0 stands for "never set"
};
Slots& slots() {
  static Slots* s = new Slots;  // outlives every static entity
  return *s;
}

// " at src/heroes/HeroList.cpp:124, ...": the nearest three that may have meant it.
std::string Callers() {
  std::string places;
  if (!__sanitizer_symbolize_pc) return places;
  void* frames[32];
  const int count = backtrace(frames, 32);
  for (int i = 0, found = 0; i < count; ++i) {
    char text[4096];  // a line for each function that was inlined there, then an empty one
    // A return address points behind the call; one less lies within it and gives the right line.
    __sanitizer_symbolize_pc(static_cast<char*>(frames[i]) - 1, "%s:%l", text, sizeof text);
    for (const char* line = text; *line; line += std::strlen(line) + 1) {
      std::string_view place = line;
      if (!place.starts_with("./")) continue;
      place.remove_prefix(2);
      if (place.starts_with("src/engine/Ref.") || place.starts_with("src/framework/Record.h") ||
          place.starts_with("src/data/Table.h"))
        continue;
      places.append(found ? ", " : " at ").append(place);
      if (++found == 3) return places;
    }
  }
  return places;
}

}  // namespace

NoneError::NoneError(std::string_view kind, std::string_view className)
    : std::runtime_error("the " + std::string(kind) + " " + std::string(className) + " is missing" +
                         Callers()) {}
void ThrowNone(std::string_view kind, std::string_view className) {
  throw NoneError(kind, className);
}

uint32_t* RefBase::serials_ = slots().serials.data();

Entity::Entity() {
  Slots& s = slots();
  if (s.free.empty()) {
    slot_ = static_cast<uint32_t>(s.serials.size());
    s.serials.push_back(1);
    // Growing may move the array, and references read it through this pointer.
    RefBase::serials_ = s.serials.data();
  } else {
    slot_ = s.free.back();
    // The slot keeps its raised serial: after a first entity with 1, the next one gets 2.
    s.free.pop_back();
  }
  serial_ = s.serials[slot_];
}

void Entity::Expire() {
  Slots& s = slots();
  // The destructor calls this again after an early Expire. Without the test the slot would be free
  // twice and go to two entities.
  if (s.serials[slot_] != serial_) return;
  ++s.serials[slot_];
  s.free.push_back(slot_);
}

Entity::~Entity() { Expire(); }

}  // namespace Engine
