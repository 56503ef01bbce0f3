/*
 * Defines the equipment and inscription tables that EquipmentTables.h declares extern.
 */
#include "data/character/EquipmentTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<Equipment> dtEquipment;
Table<EquipTree> dtEquipTree;
Table<InscriptionData> dtInscriptionData;
Table<InscriptionSlot> dtInscriptionSlot;

}  // namespace Tarn::Datatable
