#pragma once
#include <map>
#include <string_view>

#include "engine/Args.h"
#include "engine/Graphic.h"
#include "engine/Template.h"
#include "framework/Names.h"
#include "ui/PopupUI.h"

namespace Tarn {

// A layer of popups, one above the other. It makes each popup from its template on first use and
// keeps it for the next time, and dims the screen behind it:
//
//   GlobalPopupManager::Inst()->ShowPopup(m_ListPopupPrefab, {idItem, count})
//       ->SetHidePopupAction({this, &HeroList::Refresh});
class PopupManager : public Component {
  SCENE_CLASS(PopupManager, Component)
 public:
  static constexpr int kSceneOrder = -800;

  // ----- all layers of the scene; the back key takes them by ascending depth -----
  static int32_t count();
  static Ref<PopupManager> ManagerAt(int32_t index);
  // A popup is shown that holds back the tutorial's actions.
  static bool isPauseEventAction();
  static std::vector<Ref<PopupUI>> GetShowPopupsByAll();
  static Ref<PopupUI> GetPopupByAll(std::string_view alias);
  static bool IsPlayersOwnShown();

  // ----- this layer's current popups: from their show to the end of their hide, oldest first -----
  std::vector<Ref<PopupUI>> GetShowPopups() const;
  Ref<PopupUI> GetPopup(std::string_view alias) const;
  bool IsShowPopupByAliasName(std::string_view popupAlias) const;
  void HidePopup(std::string_view alias, const Args& args = {});
  void HideAllPopup();
  // False when no popup takes the key.
  bool HideLastPopupByBackButtonManager();

  // ----- by template -----
  template <class T>
  Ref<T> ShowPopup(const Template<T>& prefab, const Args& args = {}) {
    return Show(prefab, args).template As<T>();
  }
  // By class name, for popups of folders above this one and those that scene data names; none when
  // there is no such template.
  Ref<PopupUI> ShowPopupByName(std::string_view name, const Args& args = {});
  // None when it isn't shown, and for popups that are destroyed when they hide: look those up by
  // alias.
  template <class T>
  Ref<T> GetPopup(const Template<T>& prefab) const {
    return Shown(prefab).template As<T>();
  }
  template <class T>
  void HidePopup(const Template<T>& prefab, const Args& args = {}) {
    if (auto popup = Shown(prefab)) popup->HidePopupByManager(args);
  }
  // Makes it without showing it.
  template <class T>
  Ref<T> ReadyPopup(const Template<T>& prefab) {
    return Ready(prefab).template As<T>();
  }

  void OnCreated() override;
  void OnDestroyed() override;

 protected:
  virtual void OnHidePopup(Ref<PopupUI> popup);
  virtual void OnClickDefaultBackground(Ref<Image> backgroundImage);
  virtual Ref<PopupUI> MakePopup(const TemplateBase& prefab);
  virtual Ref<Image> MakeBackgroundImage();

 private:
  Ref<PopupUI> Show(const TemplateBase& prefab, const Args& args);
  Ref<PopupUI> Shown(const TemplateBase& prefab) const;
  Ref<PopupUI> Ready(const TemplateBase& prefab);
  void ShowBackground(const Ref<PopupUI>& popup);

  Color m_BackgroundColor{0, 0, 0, 0.5f};
  std::vector<Ref<Image>> m_BackgroundImages;  // the first is also the template of the others
  int32_t m_Depth = 0;

  std::map<TemplateSource*, Ref<PopupUI>> m_AllPopups;
  std::vector<Ref<PopupUI>> m_CurrentPopupList;
  std::map<Ref<PopupUI>, Ref<Image>> m_CurrentBackgroundImages;
};

}  // namespace Tarn
