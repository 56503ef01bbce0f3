/*
 * Declares three row types, each listing its integer, plain text and language columns in
 * TABLE_ROW, and one extern table for each type.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct HelpGroup {
  TABLE_ROW(HelpGroup, INT(ID), LANGUAGE(ID, Title))
};
extern Table<HelpGroup> dtHelpGroup;

struct HelpText {
  TABLE_ROW(HelpText, INT(GroupID, Key), LANGUAGE(Key, Text))
};
extern Table<HelpText> dtHelpText;

struct Tip {
  TABLE_ROW(Tip, INT(Key, LvMax, LvMin), TEXT(Image), LANGUAGE(Key, Text, Title))
};
extern Table<Tip> dtTip;

}  // namespace Tarn::Datatable
