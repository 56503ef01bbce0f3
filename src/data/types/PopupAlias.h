/*
 * Holds the texts that link the code making a popup with the code looking it up; both sides should
 * use the same constant, since a mistyped literal still compiles. Each value is its constant's
 * name in lower case.
 */
#pragma once

// Aliases under which popups are made and found.
namespace Tarn::PopupAlias {

inline constexpr const char* RemainExplorationCard = "remainexplorationcard";
inline constexpr const char* IncompleteForm = "incompleteform";
inline constexpr const char* NotEnoughGold = "notenoughgold";
inline constexpr const char* NotEnoughDungeonToken = "notenoughdungeontoken";
inline constexpr const char* NotEnoughEnergy = "notenoughenergy";
inline constexpr const char* BaseLevelUp = "baselevelup";
// The three sub-plant popups have an alias each, so they can be told apart.
inline constexpr const char* RefinerySubPlantPopup = "refinerysubplantpopup";
inline constexpr const char* LumbermillSubPlantPopup = "lumbermillsubplantpopup";
inline constexpr const char* MineSubPlantPopup = "minesubplantpopup";
inline constexpr const char* BaseWorkRoomMakePopup = "baseworkroommakepopup";
inline constexpr const char* SuperOverlayPopup = "superoverlaypopup";
inline constexpr const char* SuperOverlayNetworkPopup = "superoverlaynetworkpopup";
inline constexpr const char* ArenaBattleStart = "arenabattlestart";
inline constexpr const char* ArenaBattleEnd = "arenabattleend";
inline constexpr const char* GamePause = "gamepause";
inline constexpr const char* AutoExploration = "autoexploration";

}  // namespace Tarn::PopupAlias
