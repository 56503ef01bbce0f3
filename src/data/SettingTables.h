/*
 * Declares the settings tables. SettingWorld holds each Value as text, which MakeSettingData reads
 * into typed fields.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct SettingWorld {
  TABLE_ROW(SettingWorld, TEXT(Key, Type, Value))
};
extern Table<SettingWorld, std::string> dtSettingWorld;

struct ChatInputLimit {
  TABLE_ROW(ChatInputLimit, INT(ID, LimitTime))
};
extern Table<ChatInputLimit> dtChatInputLimit;

}  // namespace Tarn::Datatable
