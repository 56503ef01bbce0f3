#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "data/types/AccountTypes.h"
#include "engine/Delegate.h"
#include "framework/Record.h"
#include "server/PrivateData.h"
#include "server/QXRequest.h"

namespace Tarn {

struct DeckInfo;
struct TarnCoreEnchantResult;

// The game server. Requests are made by the functions in the headers of their topics, such as
// server/HeroRequests.h; one is under way at a time and the others wait in order. What the server
// sends is merged into the account before a request's actions run.
namespace TarnHandler {

// ----- state -----
inline PrivateData privateData;
inline std::string resourceURL, resourceID, chatServerURL;  // from the server list
inline std::string publicIp;                                // empty while unknown
inline bool m_SawNotice = false;                            // the platform's notices were shown
inline bool m_IsGuest = false;                              // the current login is a guest's

int64_t GetUidUser();
bool IsMyUidUser(int64_t uidUser);
std::string GetGuildID();  // of the own guild; empty without one

// ----- what the server's events brought; screens listen while they are shown -----
inline Event<UserDataFlag> updateUserDelegate;
inline Event<BaseDataFlag> updateBaseDelegate;
inline Event<bool> onInscriptionEnchantEndDelegate;
inline Event<const std::vector<TarnCoreEnchantResult>&> onCoreEnchantEndDelegate;
inline Event<> extraBossResetTimeDelegate;
inline Event<Rec<DeckInfo>> deckInfoDelegate;  // another player's deck

// The base on which a suffered raid can be avenged, also when it came with the town.
void evtRevengeRaid(const Value& dic);

// ----- requests -----
// Makes the client for this server. Requests that are under way end with the old one.
void Init(const std::string& serverURL);
// Sends, or queues behind the others. isClearReward drops what earlier answers left to show.
Rec<QXRequest> Request(std::string json, bool isClearReward = false, int32_t timeout = -1,
                       Rec<QXRequest> request = {});
Rec<QXRequest> SilentRequest(std::string json, int32_t timeout = -1, Rec<QXRequest> request = {});
bool isRequesting();
void ExecuteNextRequest();
void CreateSeqToken();  // a new login begins
// Restart and shutdown: queued requests are dropped, and no action runs for the one under way.
void Close();

// ----- packets -----
std::string GetGuideHeaderString(std::string_view type, std::string_view cmd);  // without identity
std::string GetUserHeaderString(std::string_view type, std::string_view cmd);
// The header with the JSON text of the parameters, which may be empty.
std::string GetPacketString(std::string header, std::string_view param);

// The standard popup for an error of the server. None for an empty text: the action runs at once.
void DefaultRequestFailure(const std::string& result, Action<> clickAction = {});

}  // namespace TarnHandler
}  // namespace Tarn
