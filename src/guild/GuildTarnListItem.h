#pragma once
#include <string>
#include <vector>

#include "framework/Record.h"
#include "pvp/GameTarnListItem.h"
#include "ui/QXScrollRectItem.h"

namespace Tarn {

class GameFormEditPlusListItem;
struct TarnSlot;

// The towers of a slot in their three places.
void ShowTowers(const std::vector<Ref<GameFormEditPlusListItem>>& places, const TarnSlot& slot);

// A Tarn with the number of its slot.
class GuildTarnListItem : public Component {
  SCENE_CLASS(GuildTarnListItem, Component)
 public:
  // A number below 0 isn't shown.
  void SetData(const TarnSlot& slot, int32_t number);
  void SetData(int32_t idTarn, int32_t level, int32_t number);
  void SetGrayScale(bool value) { m_GameTarnListItem->SetGrayScale(value); }

 private:
  Ref<GameTarnListItem> m_GameTarnListItem;
  Ref<SceneObject> m_NumberObject;
  Ref<QXText> m_NumberText;
};

// A slot in the line of a guild that is attacked.
class GuildBattleTarnListItem : public QXScrollRectItem {
  SCENE_CLASS(GuildBattleTarnListItem, QXScrollRectItem)
 public:
  void SetData(const TarnSlot& slot, int32_t index);

 private:
  Ref<SceneObject> m_EmptyObject, m_ClearObject, m_SelectObject;
  Ref<GuildTarnListItem> m_GuildTarnListItem;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
};

// A slot in the row of a shared guild: numbered while its Tarn stands.
class GuildTarnNumberListItem : public Component {
  SCENE_CLASS(GuildTarnNumberListItem, Component)
 public:
  void SetData(const std::string& idTargetGuild, int32_t slotIndex);

 private:
  Ref<QXImage> m_NumberImage;
  Ref<QXText> m_NumberText;
};

// Whose Tarn defends a guild.
class GuildEnemyUserItem : public Component {
  SCENE_CLASS(GuildEnemyUserItem, Component)
 public:
  void SetData(int32_t level, int32_t authority, const std::string& nickname);

 private:
  Ref<QXText> m_LevelText, m_GuildJobText, m_NicknameText;
};

}  // namespace Tarn
