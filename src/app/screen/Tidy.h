#pragma once
#include <string>
#include <vector>

#include "app/screen/Box.h"

namespace App {

// What boxes that have been read say, and how they are brought into order.

bool HasControl(const Box& box);
Span* FirstSpan(Box& box);
// Its first words, or a sign when there are none.
std::string NameOf(const Box& box);
std::string TextOf(const Box& box, bool withControls);
void Recolor(Box& box, Tint color);
void MakeGray(Box& box);

Box CheckBox(bool isOn);
bool IsCheckBox(const Box& box);

// Boxes that hold nothing but another one go.
void Simplify(Box& box);
// A picture and its name say the same: the second one goes, wherever it stands in what is beside
// the first. Signs and the cells of a list stay.
void DropRepeated(Box& box);
// The heading of a popup. Its own text is one if it has any.
std::vector<Span> TakeTitle(Box& popup, bool hasOwnText);

}  // namespace App
