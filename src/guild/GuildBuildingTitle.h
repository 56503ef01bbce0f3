#pragma once
#include "data/base_guild_pvp/GuildLookup.h"
#include "ui/HudManager.h"

namespace Tarn {

// The top bar names the building whose screen is open.
inline void ShowGuildBuildingTitle(GUILD_BUILDING id) {
  if (const auto hud = HudManager::inst()) hud->SetTitle(Datatable::GetGuildBuildingName(id));
}

}  // namespace Tarn
