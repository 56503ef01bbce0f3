#pragma once
#include <string_view>
#include <vector>

#include "app/screen/Marks.h"
#include "engine/Component.h"

namespace Engine {
class InputField;
class Text;
}  // namespace Engine

namespace App {

// How a single object looks, whatever lies in it.

// Adds what one of its components shows to its box, or to its marks.
void AddLooks(Engine::Component& c, uint32_t roles, Box& own, Marks& mine);
// With what is being typed.
std::vector<Box> FieldOf(const Engine::InputField& field);
std::vector<Span> SpansOf(const Engine::Text& text);
Tint TintOf(Engine::Color c);

// Whether something that is called so is scenery, which says nothing.
bool IsBackground(std::string_view name);

}  // namespace App
