#pragma once
#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXInputField.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class GuildInfoPopup;
struct GuildInfoData;

// A guild among those that were suggested or found.
class GuildListItem : public QXScrollRectItem {
  SCENE_CLASS(GuildListItem, QXScrollRectItem)
 public:
  void SetData(const Rec<GuildInfoData>& data);
  void SetOnClickItem(Action<Rec<GuildInfoData>> action);
  void OnClickItem();

 private:
  Ref<QXText> m_TextName, m_TextLevel, m_TextJoinMethod, m_TextMemberCount;
  Rec<GuildInfoData> m_GuildInfoData;
  Event<Rec<GuildInfoData>> m_OnClickItemAction;
};

// Finds a guild to join. The callback learns at the end whether its own screen should close, too.
class GuildFinderPopup : public PopupUI {
  SCENE_CLASS(GuildFinderPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void SetUpdateAction(Action<bool> action) { m_UpdateAction = std::move(action); }
  void UpdateUI();
  void OnClickBtn_Find();
  void OnClickBtn_Suggestion();
  void OnClickBtn_Hide() { HidePopupByManager({false}); }

 private:
  void OnClickListItem(Rec<GuildInfoData> data);
  void OnCloseInfo(bool isHideAll);

  Ref<QXInputField> m_InputField;
  Ref<QXScrollRect> m_ScrollRect;
  Ref<SceneObject> m_EmptyObject;
  Template<GuildListItem> m_GuildListItemPrefab;
  Template<GuildInfoPopup> m_GuildInfoPopupPrefab;
  Action<bool> m_UpdateAction;
};

}  // namespace Tarn
