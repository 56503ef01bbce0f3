#pragma once
#include <string>

#include "guild/GuildBattleLogListItem.h"
#include "ui/PopupUI.h"
#include "ui/QXDynamicScrollRect.h"

namespace Tarn {

// The attacks that another guild has suffered. Opened with its id, once they have been asked for.
class GuildDefenseLogPopup : public PopupUI {
  SCENE_CLASS(GuildDefenseLogPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  void UpdateUI(const std::string& targetGid);
  void SetTitle(const std::string& name, int32_t level);

  Ref<QXText> m_TitleText, m_GuildLevelText;
  Ref<SceneObject> m_EmptyObject;
  Ref<QXDynamicScrollRect> m_ScrollRect;
  Template<GuildDefenseLogListItem> m_GuildDefenseLogListItemPrefab;
};

}  // namespace Tarn
