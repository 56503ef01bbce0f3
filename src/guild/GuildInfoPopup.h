#pragma once
#include <string>
#include <vector>

#include "data/types/UITextEnum.h"
#include "framework/Record.h"
#include "guild/GuildJoinPopup.h"
#include "guild/GuildSettingPopup.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

struct GuildData;
struct GuildMemberData;

class GuildMemberItem : public QXScrollRectItem {
  SCENE_CLASS(GuildMemberItem, QXScrollRectItem)
 public:
  void SetData(int64_t idMember, const Rec<GuildMemberData>& member, bool isMyGuild);
  void SetOnClickBtnItemAction(Action<Ref<GuildMemberItem>> action);
  void OnClickBtnItem();
  int64_t IDMember() const { return m_IDMember; }
  const Rec<GuildMemberData>& MemberData() const { return m_MemberData; }

 private:
  Ref<QXText> m_TextName, m_TextAuthority, m_TextLevel, m_TextPoint, m_TextTotalPoint;
  Ref<QXText> m_TextLastVisit;
  Ref<SceneObject> m_NormalBG, m_MasterBG, m_MasterIcon;
  int64_t m_IDMember = 0;
  Rec<GuildMemberData> m_MemberData;
  Event<Ref<GuildMemberItem>> m_OnClickItemAction;
};

// A guild and its members. In the own guild officers change ranks and exile members, with a box of
// tools beside the member that was touched; the callback learns at the end whether the screens that
// led here should close. Opened with the guild.
class GuildInfoPopup : public PopupUI {
  SCENE_CLASS(GuildInfoPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void SetUpdateCallBack(Action<bool> cb) { m_UpdateCallBackAction = std::move(cb); }
  void UpdateUI();

  void OnClickItemList(Ref<GuildMemberItem> row) { ShowToolBox(true, row); }
  void OnClickBackGroundOfToolBox() { HideToolBox(); }
  void OnClickBtn_ShowProfile() {}
  void OnClickBtn_AutorityPromotion() { AskToChangeAuthority(-1); }
  void OnClickBtn_AutorityDemotion() { AskToChangeAuthority(1); }
  void OnClickBtn_ExileMember();
  void OnClickBtn_Join();
  void OnClickBtn_GuildSetting();
  void OnClickBtn_Secede();
  void OnClickBtn_Hide() { HidePopupByManager({false}); }

  void OnCreated() override;

 private:
  enum Tool { kProfile, kPromotion, kDemotion, kExile };
  Routine ShowServicePeriod();
  void ShowToolBox(bool visible, const Ref<GuildMemberItem>& row);
  void PlaceToolBox(const Ref<GuildMemberItem>& row, int32_t buttons);
  void HideToolBox();
  std::string AskAboutMember(UITextEnum question) const;
  void AskToChangeAuthority(int32_t by);
  void ChangeAuthority(int32_t authority);
  void ExileMember();
  void Secede();
  void OnPopupCallBackJoinSuccess();

  Rec<GuildData> m_TargetGuildData;
  int64_t m_IDSelectedMember = -1;
  int32_t m_SelectedAuthority = 0;  // as the tool box shows it; another officer may change it
  std::string m_AskedGuild;         // it has been joined, perhaps, and isn't loaded yet
  Action<bool> m_UpdateCallBackAction;
  Ref<SceneObject> m_InfoBackground;
  Ref<QXScrollRect> m_ScrollRect;
  Template<GuildMemberItem> m_GuildMemberItemPrefab;
  Template<GuildJoinPopup> m_GuildJoinPopupPrefab;
  Template<GuildSettingPopup> m_GuildSettingPopupPrefab;
  Ref<SceneObject> m_BtnJoin, m_BtnSecede, m_BtnSetting;
  Ref<QXText> m_TextName, m_TextLevel, m_TextMemberCount, m_TextServicePeriod, m_TextJoinType,
      m_TextIntroduction, m_TextRule;
  Ref<SceneObject> m_ToolBox;
  Ref<QXText> m_ToolBoxName;
  std::vector<Ref<SceneObject>> m_BtnToolBox;  // by Tool
  std::vector<Ref<QXText>> m_TextToolBox;
  Ref<SceneObject> m_ToolBoxTailUp, m_ToolBoxTailDown;
  std::vector<Ref<QXImage>> m_ToolBoxTouchImages;  // close it
  RoutineHandle m_ServicePeriod;
};

}  // namespace Tarn
