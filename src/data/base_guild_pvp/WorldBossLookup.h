/*
 * Declares the world boss lookups that go beyond a plain read by id. Two maps give the target
 * roles and races of an option row, and a third gives the option rows of a boss row. Callers start
 * either from a season, to get the boss, its texts or its options, or from a row they already
 * hold, to ask whom it bans and how to word that. The ban questions exist for a single option and
 * for a whole boss.
 */
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/base_guild_pvp/WorldBossTables.h"

namespace Tarn {
// Declared but not defined here, as the hero is passed by reference below. Code that builds or
// reads one must include the record's own header.
struct TarnHeroData;
}

namespace Tarn::Datatable {

// Whom an option changes or bans.
extern Loaded<OrderedMap<Row<WorldBossOption>, std::vector<int32_t>>> dtWorldBossOptionRoles,
    dtWorldBossOptionRaces;
extern Loaded<OrderedMap<Row<WorldBoss>, std::vector<Row<WorldBossOption>>>> dtWorldBossOptions;
void ParsingWorldBossOption();
void ParsingWorldBoss();

// By season. A missing one is logged: none, or an empty text.
Row<WorldBoss> GetWorldBoss(int32_t idSeason);
std::string GetWorldBossName(int32_t idSeason);
std::string GetWorldBossImage(int32_t idSeason);
const std::vector<Row<WorldBossOption>>& GetWorldBossOptions(int32_t idSeason);
bool isWorldBossBetaSeason();

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

const std::vector<int32_t>& TargetRoleList(Row<Datatable::WorldBossOption> option);
const std::vector<int32_t>& TargetRaceList(Row<Datatable::WorldBossOption> option);
bool IsFitTarget(Row<Datatable::WorldBossOption> option, int32_t role, int32_t race);
bool IsHeroBan(Row<Datatable::WorldBossOption> option, int32_t role, int32_t race);
std::string GetHeroBanText(Row<Datatable::WorldBossOption> option, int32_t role, int32_t race);
std::string StatValueString(Row<Datatable::WorldBossOption> option);
std::string DescByValue(Row<Datatable::WorldBossOption> option);

int32_t GetOptionIndexByHeroBan(Row<Datatable::WorldBoss> boss, int32_t role, int32_t race);
// Shares its name with the option form above; the row type of the first argument picks which one
// runs.
bool IsHeroBan(Row<Datatable::WorldBoss> boss, int32_t role, int32_t race);
bool IsHeroBan(Row<Datatable::WorldBoss> boss, const TarnHeroData& hero);
std::string GetHeroBanText(Row<Datatable::WorldBoss> boss, int32_t role, int32_t race);
std::string GetHeroBanText(Row<Datatable::WorldBoss> boss, const TarnHeroData& hero);

}  // namespace Tarn::DatatableExtensions
