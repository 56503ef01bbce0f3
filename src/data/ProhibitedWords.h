#pragma once
#include <functional>
#include <string_view>

// Words that players may not use. The lists hold them in lower case.
namespace Tarn::Datatable {

// Chat messages and guild texts. The lists come with the static data.
bool CheckProhibitedChat(std::string_view text);
void LoadProhibitedChat(std::function<void(bool ok)> cb);

// Nicknames and guild names. The lists are there only while a name is being chosen.
bool CheckProhibitedNick(std::string_view text);
bool CheckProhibitedNickSpecial(std::string_view text);
void LoadProhibitedNick(std::function<void(bool failure)> cb);
void UnloadProhibitedNick();

}  // namespace Tarn::Datatable
