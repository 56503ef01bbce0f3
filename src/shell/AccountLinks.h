#pragma once
#include "engine/Delegate.h"
#include "framework/Names.h"
#include "shell/ShellTypes.h"

// Accounts of other kinds that lead to the player's.
namespace Tarn::AccountLinks {

// Lets the player log in there and ties that account to his. When it belongs to another player of
// the game, a guest may switch to that one, which takes a restart.
void ConnectSNS(SNSConnectType providerType, Action<> onLinked);

// Tells the player when it is tied to his already.
bool ShowIfConnected(SNSConnectType providerType);

}  // namespace Tarn::AccountLinks
