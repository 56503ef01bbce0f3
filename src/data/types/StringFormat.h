/*
 * Holds the templates that turn values into display text, and a few that build scene names,
 * animation names and addresses. The number in a placeholder selects the argument, whatever its
 * place in the text, so renumbering a template changes what its callers must pass. Where a colour
 * is an argument, the template supplies the "#" and the caller passes only the digits. Color and
 * size tags are rich-text markup and have to stay closed in nesting order.
 */
#pragma once

// Composite formats: {0}, {1} ... take the arguments in order.
namespace Tarn::StringFormat {

// N0 groups the digits and drops decimals: 1234567 gives 1,234,567 where the comma is the
// separator.
inline constexpr const char* COMMON_HUD = "{0:N0}";
// The percent sign stands outside the braces, so nothing is multiplied by 100: 12.5 gives 12.50%.
inline constexpr const char* COMMON_HUD_XP = "{0:F2}%";
// The K is plain text; the caller has to divide by 1000 first.
inline constexpr const char* COMMON_HUD_GUILD = "{0:N0} K";
inline constexpr const char* COMMON_PERCENT = "{0}%";
inline constexpr const char* COMMON_PERCENT_F1 = "{0:F1}%";
inline constexpr const char* COMMON_PERCENT_PLUS = "+{0}%";
inline constexpr const char* COMMON_PERCENT_COLOR = "<color=#{0}>{1}%</color>";
inline constexpr const char* COMMON_PERCENT_COLOR_PLUS = "<color=#{0}>+{1}%</color>";
inline constexpr const char* COMMON_CURRENT_MAX = "{0} / {1}";
// Takes the same arguments as COMMON_CURRENT_MAX, so a caller can switch between the two when the
// amount falls short.
inline constexpr const char* COMMON_CURRENT_MAX_LACK = "<color=#ff0054>{0}</color> / {1}";
inline constexpr const char* COMMON_CURRENT_MAX_COLOR =
    "{0} <color=#ff6000><size=24>/ {1}</size></color>";
// The colour sits between the two numbers: pass current, colour, maximum.
inline constexpr const char* COMMON_CURRENT_MAX_COLOR2 = "{0} / <color=#{1}> {2} </color>";
inline constexpr const char* COMMON_CURRENT_MAX_PERCENT = "{0}/{1}({2}%)";
inline constexpr const char* COMMON_NAME_COLOR = "<color=#{0}>{1}</color>";
inline constexpr const char* COMMON_NAME_NUMBER_PLUS = "{0} +{1}";
inline constexpr const char* COMMON_NAME_NUMBER_MULTIPLY = "{0} x{1}";
inline constexpr const char* COMMON_NAME_VALUE_COLOR = "{0} <color=#{1}>{2}</color>";
// Pads to two digits: 5 and 7 give "05 : 07". It carries nothing over, so 75 stays 75.
inline constexpr const char* COMMON_REMAIN_TIME = "{0:00} : {1:00}";
inline constexpr const char* COMMON_COLON = "{0} : {1}";
inline constexpr const char* COMMON_STRING_02 = "{0}{1}";
inline constexpr const char* COMMON_QUOTE = "\"{0}\"";
inline constexpr const char* COMMON_PARENTHESES = "{0}({1})";
inline constexpr const char* COMMON_PARENTHESES_SPACE = "{0} ({1})";
inline constexpr const char* COMMON_SPACE = "{0} {1}";
inline constexpr const char* COMMON_MULTILINE = "{0}\n{1}";
inline constexpr const char* COMMON_MULTILINE_PLUS = "{0}\n+{1}";
// The colour is the last argument although it appears before the second text;
// COMMON_NAME_VALUE_COLOR takes it in the middle.
inline constexpr const char* COMMON_MULTILINE_COLOR = "{0}\n<color=#{2}>{1}</color>";
inline constexpr const char* COMMON_MULTILINE_PARENTHESES = "{0}\n({1})";
inline constexpr const char* COMMON_PERCENT_PARENTHESIS = "({0}%)";
inline constexpr const char* COMMON_NAME_CURRENT_MAX = "{0} {1} / {2}";
inline constexpr const char* COMMON_ICON_PREFIX = "ICON_{0}";
// Makes a prefix, so the underscore follows the argument: "A" gives "A_", while the postfix form
// gives "_A".
inline constexpr const char* COMMON_UNDERLINE_PREFIX = "{0}_";
inline constexpr const char* COMMON_UNDERLINE_POSTFIX = "_{0}";
inline constexpr const char* COMMON_RANGE = "{0}~{1}";
inline constexpr const char* COMMON_RANGE2 = "{0} ~ {1}";
inline constexpr const char* COMMON_DASH = "{0}-{1}";
inline constexpr const char* SUMMON_STAT_DESC = "{0}  <color=#ff7700>{1}</color>";
inline constexpr const char* ITEM_DESC_STAT = "{0} <color=cyan>+{1}</color>";
inline constexpr const char* ITEM_DESC_STAT2 = "{0} <color=#ffcc00ff>+{1}</color>";
// The sign is plain text, so pass the magnitude: -5 would give "+ -5". The _S forms leave out the
// space.
inline constexpr const char* NUMBER_PLUS = "+ {0}";
inline constexpr const char* NUMBER_MINUS = "- {0}";
inline constexpr const char* NUMBER_MULTIPLY = "x {0}";
inline constexpr const char* NUMBER_PLUS_S = "+{0}";
inline constexpr const char* NUMBER_MULTIPLY_S = "x{0}";
inline constexpr const char* NUMBER_BRACKET_PLUS = "(+{0})";
inline constexpr const char* NUMBER_BRACKET_MINUS = "(-{0})";
inline constexpr const char* QUEST_TOOLTIP_OBJ_G1 = "{0}  <color=#{1}>({2} / {3})</color>";
// Has a colour for the text as well, and it comes first; compared with the G1 form each argument
// moves up by one, and the counts become {3} and {4}.
inline constexpr const char* QUEST_TOOLTIP_OBJ_OTHER =
    "<color=#{0}>{1}</color>  <color=#{2}>({3} / {4})</color>";
inline constexpr const char* QUEST_TOOLTIP_OBJ_STAGE_G1 = "{0}  <color=#{1}>{2}</color>";
inline constexpr const char* QUEST_TOOLTIP_OBJ_STAGE_OTHER =
    "<color=#{0}>{1}</color>  <color=#{2}>{3}</color>";
inline constexpr const char* QUEST_POPUP_CURRENT_OBJECT = "({0}/{1})";
inline constexpr const char* ACHIEVEMENT_ITEM_DESC = "<color=#{0}> ({1} / {2}) </color>";
inline constexpr const char* PLANT_UPGRADE_DELTA = "{0}{1} (+{2})";
inline constexpr const char* GAME_SCENENAME = "Game{0}";
inline constexpr const char* GAME_ANIM_NORMALSKILL = "NORMALSKILL{0}";
inline constexpr const char* GAME_ANIM_SKILL = "SKILL{0}";
// Shows at most one decimal and drops a zero: 45.5 gives (45.5%) and 45 gives (45%). The leading
// line break puts it below the text it is added to.
inline constexpr const char* GAME_STATISTICS_RATE = "\n({0:0.#}%)";
// Two digits are a minimum: 7 gives 07, and 100 stays 100.
inline constexpr const char* GAME_ARENA_SCORE_RESULT = "{0:00}";
inline constexpr const char* GAME_AREA_NAME = "{0}.{1}";
inline constexpr const char* INSCRIPTION_NAME_LV = "{0} {1}";
inline constexpr const char* NPC_INSCRIPTION_ALL_STAT =
    "<color=#AAE6E6FF>{0}</color>\n{1}\n\n<color=#AAE6E6FF>{2}</color>\n{3}";
inline constexpr const char* NPC_INSCRIPTION_MAIN_STAT = "<color=#00ff8aff>{0}</color> +{1}";
// Ends with a line break so that several sub stats can be joined directly; the main stat has none.
inline constexpr const char* NPC_INSCRIPTION_SUB_STAT = "<color=#ffcc00ff>{0}</color> +{1}\n";
inline constexpr const char* NPC_INSCRIPTION_LEVEL_UP_STAT = "{0}\n<color=#00ff8aff>(+{1})</color>";
// Takes the same arguments as the OVER form below; only the colour of the count differs.
inline constexpr const char* CORE_CURRENT_MAX_COUNT_NORMAL = "<color=#0bff9bff>{0}</color> / {1}";
inline constexpr const char* CORE_CURRENT_MAX_COUNT_OVER = "<color=#E42857FF>{0}</color> / {1}";
inline constexpr const char* CORE_RANK = "{0} {1}";
inline constexpr const char* VERSION_TITLE = "v {0}{1}";
// The address comes first, without its "?". Formatting inserts values as they are, so they must
// already be fit for a query string.
inline constexpr const char* CDS_URL_MCC =
    "{0}?searchgid={1}&searchmcc={2}&searchmnc={3}&searchlge={4}";
// searchlge is argument {2} here but {4} in the longer form.
inline constexpr const char* CDS_URL_NON_MCC = "{0}?searchgid={1}&searchlge={2}";
inline constexpr const char* HTTP_URL = "http://{0}";
// The scheme is ws, so this gives a WebSocket address with a port.
inline constexpr const char* HTTP_URL_PORT = "ws://{0}:{1}";
inline constexpr const char* HERO_LIMIT_BREAKE_FORMAT = "{0}<color=#{1}>+{2}</color>";
inline constexpr const char* HERO_SELECT_ROLE_PANEL_NAME_FORMAT =
    "{0} <color=#D3FFFAFF><size=30>({1})</size></color>";
inline constexpr const char* HERO_ENCHANT_NOTICE_TIME_FORMAT =
    "<size=24><color=#AAE6E6FF> {0}</color></size>";
inline constexpr const char* BASE_EXP_TOOLTIP_FORMAT =
    "<color=#ff9900><size=40>{0} {1}</size></color>\n{2}\n{3}";
inline constexpr const char* PURCHASE_DETAIL_ITEM_PLUS_FORMAT = "<color=#{0}>{1}</color> +{2}";
inline constexpr const char* PURCHASE_DETAIL_ITEM_MULTIPLY_FORMAT = "<color=#{0}>{1}</color> x{2}";
// The coloured part takes two texts, which moves the amount from {2} to {3}.
inline constexpr const char* PURCHASE_DETAIL_FREE_ITEM_PLUS_FORMAT =
    "<color=#{0}>{1} {2}</color> +{3}";
inline constexpr const char* PURCHASE_DETAIL_FREE_ITEM_MULTIPLY_FORMAT =
    "<color=#{0}>{1} {2}</color> x{3}";
inline constexpr const char* GUILD_RESOURCE_UNIT = "{0} K";
inline constexpr const char* GUILD_UNIT_K = "{0} K";
inline constexpr const char* BATTLE_TOWER_BROKEN = "<color=#E42857FF><size=35>{0}</size></color>";
inline constexpr const char* TOOLTIP_POST_FORMAT = "<size=40>{0}</size>\n\n{1}";
// The colour comes before the name here, whereas the equipment tooltip below takes the name first.
inline constexpr const char* TOOLTIP_SKILL_FORMAT =
    "<color=#{0}><size=40>{1}</size></color>\n<color=#AAE6E6FF>{2}</color>\n{3}";
inline constexpr const char* TOOLTIP_EQUIP_FORMAT =
    "<size=40>{0}</size>\n<color=#{1}>{2}</color>\n{3}";
// {1} follows the name without a space, so a suffix has to bring its own.
inline constexpr const char* TOOLTIP_HERO_FORMAT =
    "<size=40>{0}<color=#ffcc00ff>{1}</color></size>\n{2}\n\n<color=#ff0054ff>{3}</color>\n{4}";
inline constexpr const char* TOOLTIP_TARN_FORMAT =
    "<size=40>{0}</size>\n{1}\n\n<color=#45B4FFFF>{2}</color>\n{3}";
inline constexpr const char* TOOLTIP_TOWER_FORMAT = "<size=40>{0}</size>\n\n{1}";
// The closing tag is split over two literals, which the compiler joins without adding a character.
// Six arguments are needed.
inline constexpr const char* TOOLTIP_GUILD_BATTLE_TARN_FORMAT =
    "<size=40>{0}</size>\n{1}\n{2}\n<color=#E42857FF>{3}</color>\n\n<color=#45B4FFFF>{4}</"
    "color>\n{5}";
inline constexpr const char* TOOLTIP_GUILD_BATTLE_SELECTED_TARN_FORMAT =
    "<size=40>{0}</size>\n{1} <color=#ffffff> x {2}</color>";
inline constexpr const char* TOOLTIP_GUILD_BATTLE_TOWER_FORMAT = "<size=40>{0}</size>\n{1}\n\n{2}";
// For each area except the last, which uses the END form: three names give "A, B, C".
inline constexpr const char* TOOLTIP_AREA_NAME_COMMA = "{0}, ";
inline constexpr const char* TOOLTIP_AREA_NAME_END = "{0}";
inline constexpr const char* GUILD_BATTLE_SIZE_FORMAT = "<size=35>{0}</size>";
inline constexpr const char* GUILD_BATTLE_SIZE_PLUS_FORMAT = "<size=35>+{0}</size>";

}  // namespace Tarn::StringFormat
