#include "engine/Ref.h"

#include <string>
#include <vector>

namespace Engine {
namespace {

struct Slots {
  std::vector<uint32_t> serials{0}, free;  // slot 0 stands for "never set"
};
Slots& slots() {
  static Slots* s = new Slots;  // outlives every static entity
  return *s;
}

}  // namespace

NoneError::NoneError(std::string_view kind, std::string_view className)
    : std::runtime_error("the " + std::string(kind) + " " + std::string(className) +
                         " is missing") {}
void ThrowNone(std::string_view kind, std::string_view className) {
  throw NoneError(kind, className);
}

uint32_t* RefBase::serials_ = slots().serials.data();

Entity::Entity() {
  Slots& s = slots();
  if (s.free.empty()) {
    slot_ = static_cast<uint32_t>(s.serials.size());
    s.serials.push_back(1);
    RefBase::serials_ = s.serials.data();
  } else {
    slot_ = s.free.back();
    s.free.pop_back();
  }
  serial_ = s.serials[slot_];
}

void Entity::Expire() {
  Slots& s = slots();
  if (s.serials[slot_] != serial_) return;
  ++s.serials[slot_];
  s.free.push_back(slot_);
}

Entity::~Entity() { Expire(); }

}  // namespace Engine
