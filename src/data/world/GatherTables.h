/*
 * Declares the rows of herb, tree and vein gathering points and the tables that hold them. The
 * lookup macro reads Grade, HeroXP, Time and ImageRes by the same name in all three, so a rename
 * has to be made in each.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct Gather_Herb {
  TABLE_ROW(Gather_Herb,
            INT(Grade, HeroXP, ID, RewardItemID, RewardItemValMax, RewardItemValMin, SearchID,
                Time),
            TEXT(ImageRes), REFERS(RewardItemID->ItemBase, SearchID->Search_Area))
};
extern Table<Gather_Herb> dtGather_Herb;

// Has no reward item column: the yield is only an amount of lumber.
struct Gather_Tree {
  TABLE_ROW(Gather_Tree, INT(Grade, HeroXP, ID, LumberMax, LumberMin, SearchID, Time),
            TEXT(ImageRes), LANGUAGE(ID, Name), REFERS(SearchID->Search_Area))
};
extern Table<Gather_Tree> dtGather_Tree;

struct Gather_Vein {
  TABLE_ROW(Gather_Vein,
            INT(CubicMax, CubicMin, Grade, HeroXP, ID, RewardItemID, RewardItemValMax,
                RewardItemValMin, SearchID, Time),
            TEXT(ImageRes), LANGUAGE(ID, Name),
            REFERS(RewardItemID->ItemBase, SearchID->Search_Area))
};
extern Table<Gather_Vein> dtGather_Vein;

}  // namespace Tarn::Datatable
