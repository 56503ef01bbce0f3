#pragma once

// The table rows that records speak of. Whoever reads their columns includes the table's header.
namespace Tarn {

template <class T>
class Row;

namespace Datatable {
struct ArenaGrade;
struct CharData;
struct Core;
struct CoreStat;
struct EquipTree;
struct GuildUpgrade;
struct HeroData;
struct ItemBase;
struct QuestItemDrop;
struct SearchBuff;
struct StageAdvice;
struct StageData;
struct SubQuest;
struct TarnExp;
struct TowerUpCost;
struct WorldBoss;
struct WorldBossOption;
}  // namespace Datatable

}  // namespace Tarn
