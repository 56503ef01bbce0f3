/*
 * Resolves a Tarn's display data, skill level and experience row from idTarn and level. Text and
 * id getters give an empty string or 0 when the row is missing, so callers need no check of their
 * own.
 */
#include "records/TarnTarnData.h"

#include "account/AccountDataStore.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/GrowthLookup.h"
#include "data/character/GrowthTables.h"
#include "framework/Fields.h"
#include "records/TarnBaseData.h"

namespace Tarn {

ZU_FIELDS(TarnTarnData, idTarn, level, exp)

Row<Datatable::CharData> TarnTarnData::charData() const {
  return Datatable::GetCharData(CHARACTER_TYPE::TARN, idTarn);
}

int32_t TarnTarnData::idCharData() const {
  auto row = charData();
  return row ? row->ID : 0;
}

Row<Datatable::TarnExp> TarnTarnData::tarnExp() const { return Datatable::dtTarnExp[level]; }
int32_t TarnTarnData::skillLevel() const { return Datatable::GetTarnSkillLevel(level); }

std::string TarnTarnData::name() const {
  auto row = Datatable::dtTarnData[idTarn];
  return row ? row->Name() : "";
}

std::string TarnTarnData::faceImage() const {
  auto row = charData();
  return row ? row->FaceImage : "";
}

std::string TarnTarnData::prefabName() const {
  auto row = charData();
  return row ? row->PrefabName : "";
}

// A point of experience costs a dark ether.
bool TarnTarnData::isLevelUpNotification() const {
  // AccumExp is a running total like exp: with 500 needed and 420 reached, 80 dark ether are
  // enough. Without a row for the next level there is no notification.
  auto next = Datatable::dtTarnExp[level + 1];
  return next && AccountDataStore::instance()->baseData->darkether >= next->AccumExp - exp;
}

bool TarnTarnData::isGuildBattleBroken() const {
  return AccountDataStore::instance()->IsBrokenTarn(idTarn);
}

// Higher levels come first, then smaller ids. Equal records give false, as a sort needs.
bool TarnTarnData::Sort(const Rec<TarnTarnData>& a, const Rec<TarnTarnData>& b) {
  return a->level != b->level ? a->level > b->level : a->idTarn < b->idTarn;
}

}  // namespace Tarn
