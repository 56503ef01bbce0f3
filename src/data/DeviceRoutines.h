#pragma once

// What the game asks of the device with its own texts and settings. The rest is in
// platform/Device.h.
namespace Tarn::Util {

// Pages on the web.
void OpenTermsURL();
void OpenLootBoxURL();
void OpenDownloadLinkURL();  // the app in its store

void ApplyFpsGrade();  // the frame rate that the player chose

}  // namespace Tarn::Util
