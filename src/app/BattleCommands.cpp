/*
 * Adds the command "units" to the script commands, for looking at a running battle; without a
 * battle it raises an error.
 */
#include <stdexcept>

#include "app/Script.h"
#include "battle/CharacterBase.h"
#include "battle/scene/PreGameHandler.h"

namespace App {
namespace {

using Tarn::GameCharacterType;

const AddCommand units("units                 the hit points of both sides in a battle",
                       [](std::string_view) {
                         const auto battle = Tarn::PreGameHandler::Inst();
                         if (!battle) throw std::runtime_error("there is no battle");
                         for (const auto& [name, side] :
                              {std::pair("own", GameCharacterType::MyCharacter),
                               {"enemies", GameCharacterType::EnemyCharacter}}) {
                           // One line for each side, with a dash for an empty place: units with
                           // 120 and 80 hit points and a gap between them give "own 120 - 80".
                           std::string line = name;
                           for (const auto& unit : battle->GetCharacterList(side))
                             line += unit ? " " + std::to_string(unit->CurHP) : " -";
                           Say(line);
                         }
                         return true;
                       });

}  // namespace
}  // namespace App
