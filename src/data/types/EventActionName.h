/*
 * Maps the names used in code to the command words written in the tutorial scripts. The right-hand
 * texts are the contract with the scripts: changing one breaks the scripts that use it, while
 * renaming a constant touches only code. The constants are plain character pointers, so == between
 * two of them compares addresses; compare them as text, for instance through std::string_view. All
 * the words are lower case.
 */
#pragma once

// Command names of the tutorial scripts.
namespace Tarn::EventActionName {

inline constexpr const char* PauseGame = "pausegame";
inline constexpr const char* PlayGame = "playgame";
inline constexpr const char* ShowPanel = "showpanel";
inline constexpr const char* SetDelay = "setdelay";
inline constexpr const char* SetFocus = "setfocus";
inline constexpr const char* SetSmartFocus = "setsmartfocus";
inline constexpr const char* SetHeroFocus = "setherofocus";
inline constexpr const char* SetCoreFocus = "setcorefocus";
inline constexpr const char* SetTarnFocus = "settarnfocus";
inline constexpr const char* SetTowerFocus = "settowerfocus";
inline constexpr const char* SetItemFocus = "setitemfocus";
inline constexpr const char* SetMonsterCardFocus = "setmonstercardfocus";
inline constexpr const char* ShowMiniDialog = "showminidialog";
inline constexpr const char* HideMiniDialog = "hideminidialog";
// The script word is shorter than the constant's name. Several others differ from their names too,
// so a word can't be derived by lowering the case of the constant.
inline constexpr const char* ShowInformation = "showinform";
inline constexpr const char* ShowAnswerPopup = "showselect";
inline constexpr const char* ShowAnswerPopupPosition = "showselectpos";
inline constexpr const char* ShowNarration = "shownarration";
inline constexpr const char* HideNarration = "hidenarration";
inline constexpr const char* ShowCharacterDialog = "showcharacterdialog";
inline constexpr const char* HideCharacterDialog = "hidecharacterdialog";
// The scripts say "deletecu" here, not "hidecharacter".
inline constexpr const char* HideCharacter = "deletecu";
inline constexpr const char* SetSpeech = "setspeech";
inline constexpr const char* SetSpeechPosition = "setspeechpos";
inline constexpr const char* SetSpeechType = "setspeechtype";
inline constexpr const char* ClearEvent = "clearevent";
inline constexpr const char* CheckHero = "checkhero";
inline constexpr const char* MoveBase = "movebase";
inline constexpr const char* CloseAllPopup = "closeallpopup";
inline constexpr const char* ClosePanel = "closepanel";
inline constexpr const char* Set3DCharacter = "set3dcharacter";
inline constexpr const char* Show3DCharacterDialog = "show3dcharacterdialog";
inline constexpr const char* Hide3DCharacterDialog = "hide3dcharacterdialog";
inline constexpr const char* ShowPopupImage = "showpopupimage";
inline constexpr const char* HidePopupImage = "hidepopupimage";
// The scripts call the narration background a black screen; this word and the next form the show
// and hide pair.
inline constexpr const char* ShowNarrationBGImage = "showblackscreen";
inline constexpr const char* HideNarrationBGImage = "hideblackscreen";
inline constexpr const char* ShowPlant = "showplant";
inline constexpr const char* ShowCoreConditionFocus = "showcoreconditionfocus";
// The one word that starts with an underscore.
inline constexpr const char* EndEventAction = "_endeventaction";

}  // namespace Tarn::EventActionName
