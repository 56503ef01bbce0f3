/*
 * Declares row types and their tables for pushes and web events. Each row lists its columns by
 * type; LANGUAGE names the row's integer column, Key or ID, before the names of its texts.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct LocalPush {
  TABLE_ROW(LocalPush, INT(Key), TEXT(Date), LANGUAGE(Key, Message, Title))
};
extern Table<LocalPush> dtLocalPush;

struct PushLeftUser {
  TABLE_ROW(PushLeftUser, INT(Key, Seconds), LANGUAGE(Key, Message, Title))
};
extern Table<PushLeftUser> dtPushLeftUser;

struct PushMsg {
  TABLE_ROW(PushMsg, INT(ID), LANGUAGE(ID, Message, SettingName, Title))
};
extern Table<PushMsg> dtPushMsg;

struct WebEvent {
  TABLE_ROW(WebEvent, INT(ContentsType, ID, MainIcon),
            TEXT(BeginDate, ContentsKey, EndDate, IconLink, MainIconLink),
            LANGUAGE(ID, IconName, Name))
};
extern Table<WebEvent> dtWebEvent;

}  // namespace Tarn::Datatable
