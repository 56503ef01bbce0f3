/*
 * Defines the two settings tables; SettingWorld's is keyed by std::string.
 */
#include "data/SettingTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<SettingWorld, std::string> dtSettingWorld;
Table<ChatInputLimit> dtChatInputLimit;

}  // namespace Tarn::Datatable
