#pragma once
#include <string>

#include "engine/Component.h"
#include "framework/Names.h"
#include "framework/Record.h"

namespace Tarn {

class QXRequest;
struct DeckInfo;

// For rankings, on the page's object: shows the deck of the player that was touched.
//
//   object()->Get<DeckInfoViewer>()->Show(TarnHandler::doArenaDeckInfo(uidUser), nickname, level);
//
// One at a time: the next one, a failure or leaving the page ends the wait for an answer.
class DeckInfoViewer : public Component {
  SCENE_CLASS(DeckInfoViewer, Component)
 public:
  void Show(const Rec<QXRequest>& request, const std::string& nickname, const std::string& level);
  void Forget();

  void OnDisabled() override { Forget(); }

 private:
  void OnCompleteDeckInfo(Rec<DeckInfo> deckInfo);

  std::string m_TargetUserDeckInfoPopupPrefab = "TargetUserDeckInfoPopup";
  std::string m_Nickname, m_Level;
};

}  // namespace Tarn
