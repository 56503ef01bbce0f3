/*
 * A list row that keeps only the id of its guild and reads the rest from the store in UpdateUI.
 * SetData has to come first, since UpdateUI and a click both use what it stores.
 */
#pragma once
#include <string>
#include <vector>

#include "guild/GuildTarnListItem.h"
#include "ui/QXEffectItem.h"

namespace Tarn {

// A guild that members have shared for attacks.
class GuildBattleTargetListItem : public QXScrollRectItem {
  SCENE_CLASS(GuildBattleTargetListItem, QXScrollRectItem)
 public:
  void SetData(const std::string& idTargetGuild, Action<std::string> selectAction);
  void UpdateUI(bool isRemoveMode);
  void SetSelect(bool isSelect) { m_SelectImage->object()->SetActive(isSelect); }
  void DoRemoveAnimation(Action<> onComplete);
  // m_RemoveObject is bound to this as well; the receiver decides what the click means.
  void OnClickItem() { m_SelectAction(m_IdTargetGuild); }

 private:
  Ref<SceneObject> m_AnimationRoot, m_RemoveObject;
  Ref<CanvasGroup> m_CanvasGroup;
  Ref<QXAnimationItem> m_AnimationItem;  // moves and fades the row
  Ref<QXImage> m_SelectImage;
  Ref<QXText> m_GuildNameText, m_GuildLevelText;
  std::vector<Ref<GuildTarnNumberListItem>> m_GuildTarnNumList;
  std::string m_IdTargetGuild;
  Action<std::string> m_SelectAction;
};

}  // namespace Tarn
