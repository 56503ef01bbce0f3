/*
 * Waits for one player's deck and opens it in a popup with the nickname and level given to Show.
 * The answer comes through a delegate of TarnHandler, so the viewer is subscribed only while it
 * waits.
 */
#include "pvp/DeckInfoViewer.h"

#include "engine/SceneData.h"
#include "records/DeckInfo.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "ui/GlobalPopupManager.h"

namespace Tarn {

SCENE_DATA(DeckInfoViewer, FIELDS(m_TargetUserDeckInfoPopupPrefab))

void DeckInfoViewer::Forget() {
  TarnHandler::deckInfoDelegate.Remove(this, &DeckInfoViewer::OnCompleteDeckInfo);
}

void DeckInfoViewer::Show(const Rec<QXRequest>& request, const std::string& nickname,
                          const std::string& level) {
  m_Nickname = nickname;
  m_Level = level;
  // A second Show before the first answer would otherwise subscribe twice and open two popups for
  // one deck.
  Forget();
  TarnHandler::deckInfoDelegate.Add(this, &DeckInfoViewer::OnCompleteDeckInfo);
  // Else the next deck, of whatever screen, would open here.
  request->SetFailureAction(Bound(this, [this](const std::string& error) {
    Forget();
    TarnHandler::DefaultRequestFailure(error);
  }));
}

void DeckInfoViewer::OnCompleteDeckInfo(Rec<DeckInfo> deckInfo) {
  Forget();
  GlobalPopupManager::Inst()->ShowPopupByName(m_TargetUserDeckInfoPopupPrefab,
                                              {m_Nickname, m_Level, deckInfo});
}

}  // namespace Tarn
