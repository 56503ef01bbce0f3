#include "engine/SceneData.h"
#include "engine/Text.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

// Stands in the first scene until the game has one: shows that a dialog opens, reads and closes.
class WelcomePage : public Component {
  SCENE_CLASS(WelcomePage, Component)
 public:
  void OnClickHello() {
    SystemPopupManager::Inst()
        ->ShowTwoButtonPopup("Can you read this?", "Yes", "No")
        ->SetClickOKButtonAction({this, &WelcomePage::OnYes});
  }

 private:
  void OnYes() { m_Answer->SetText("You can read this."); }
  Ref<Text> m_Answer;
};
SCENE_DATA(WelcomePage, FIELDS(m_Answer), HANDLERS(OnClickHello))

}  // namespace Tarn
