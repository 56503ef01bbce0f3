/*
 * Declares rows that hold just an identifier, from which Text() finds the text in the present
 * languages.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct UIText {
  TABLE_ROW(UIText, INT(ID), LANGUAGE(ID, Text))
};
extern Table<UIText> dtUIText;

struct ServerErrorText {
  TABLE_ROW(ServerErrorText, TEXT(ID), LANGUAGE(ID, Text))
};
extern Table<ServerErrorText, std::string> dtServerErrorText;

}  // namespace Tarn::Datatable
