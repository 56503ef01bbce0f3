/*
 * Raises the error behind Arg::As, naming the wanted type and the held one, demangled to be
 * readable.
 */
#include "engine/Args.h"

#include <boost/core/demangle.hpp>
#include <stdexcept>

namespace Engine {

void Arg::ThrowWrongType(std::string_view wanted) const {
  throw std::runtime_error("the argument is " +
                           (isNull() ? "none" : boost::core::demangle(value_.type().name())) +
                           ", not " + std::string(wanted));
}

}  // namespace Engine
