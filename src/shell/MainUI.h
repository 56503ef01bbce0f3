#pragma once
#include <string>
#include <vector>

#include "data/types/AccountTypes.h"
#include "data/types/PanelTypes.h"
#include "framework/Record.h"
#include "ui/QXEffectItem.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

struct ChatData;
struct SeasonInfo;

// The buttons and badges over the world map and the guild base.
class MainUI : public Component {
  SCENE_CLASS(MainUI, Component)
 public:
  Ref<SceneObject> MenuButtonBadgeGobject() const { return m_ObjectNoti; }

  void UpdateUserData(UserDataFlag updateFlag);
  void UpdatePvpLogNoti();
  void UpdateMenuButtonBadge();
  void UpdateRaceBattleButtonBadge();
  void ShowNoticePopup();

  void OnClickBtnFolder();
  void OnClickBtnHideFolderButtons() { HideFolderBtns(); }
  void OnFolderDeselect();
  static void OnClickBtnEnergy();
  static void OnClickBtnGold();
  static void OnClickBtnCash();
  void OnClickBtnChat();
  void OnClickBtnPostList();
  void OnClickBtnGameSetting();
  void OnClickBtnNotice();
  void OnClickBtnInventory() { Open(PanelType::Inventory); }
  void OnEquipmentButtonClick();
  void OnClickBtnPvpUI() { Open(PanelType::PvpInfo); }
  void OnRaceBattleButtonClick() { Open(PanelType::RaceBattleRewards); }
  void OnClickBtnDuel();
  void OnClickBtnWorldBoss() { Open(PanelType::WorldBoss); }
  void OnClickBtnArena();
  void OnClickBtnGameFormSetting();
  void OnClickBtnHotTime();
  void OnClickBtnGuildAttack();

  // The top bar's counters lead to the shop, also in scenes without these buttons.
  static void ConnectCounters();

  void OnFirstFrame() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Open(PanelType panel);
  Ref<PopupUI> ShowPopup(const std::string& name, const Args& values = {});
  void HideFolderBtns();
  void OnReceiveGuildNoti() { m_ObjectChatNoti->SetActive(true); }
  void UpdateGameFormSettingGrayScale();
  void CheckPvpDataRequest();
  static Routine KeepSeason(Rec<SeasonInfo> season);
  void CheckWorldBossInfo();
  Routine CheckTime();

  // Popups by their templates; those that aren't there don't open.
  std::string m_NoticeMainPopupPrefab{"NoticeMainPopup"}, m_PostListPopupPrefab{"PostListPopup"},
      m_GameSettingPrefab{"GameSettingPopup"}, m_GameUICommunityPrefab{"CommunityPopup"},
      m_HotTimePopupPrefab{"HotTimePopup"};
  std::vector<Ref<SceneObject>> m_WorldBossBetaSeasonItemObjects, m_ObjectWorldBossNotis;
  Ref<QXGrayScaleGroup> m_GameFormSettingGrayScaleGroup;
  Ref<SceneObject> m_ObjectNoti, m_ObjectChatNoti, m_ObjectPostNoti, m_ObjectPvpNoti;
  Ref<SceneObject> m_ObjectFolderButtons, raceBattleButtonBadge;
  // The folder's entries whose badges show on the menu too.
  std::vector<HudType> m_FolderNotiObjs{HudType::RaceBattleButton, HudType::WorldBossButton,
                                        HudType::PVPButton};
};

// How long the guild battle's season still lasts. Grey while the guild hasn't taken up its places.
class MainUIGuildBattleItem : public Component {
  SCENE_CLASS(MainUIGuildBattleItem, Component)
 public:
  void OnEnabled() override { UpdateUI(); }

 private:
  void UpdateUI();
  Ref<TimeTextLinker> m_TimeTextLinker;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
};

// How long the world boss still stands.
class MainUIWorldBossItem : public Component {
  SCENE_CLASS(MainUIWorldBossItem, Component)
 public:
  void OnEnabled() override { UpdateUI(); }

 private:
  void UpdateUI();
  Ref<TimeTextLinker> m_TimeTextLinker;
};

// Shows the newest line of the chat beside the chat button.
class ExternalMessageItem : public Component {
  SCENE_CLASS(ExternalMessageItem, Component)
 public:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnResponseMessage(Rec<ChatData> line);
  Ref<SceneObject> m_TalkBoxObj;
  Ref<QXAnimationItem> m_AnimationItem;
  Ref<QXText> m_TextMessge;
};

}  // namespace Tarn
