#pragma once

namespace Tarn {

// At program start: what the account asks and reports goes to the system dialogs of the scene.
void ConnectAccountPopups();

}  // namespace Tarn
