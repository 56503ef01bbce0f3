#pragma once
#include <string>
#include <vector>

#include "guild/GuildTarnListItem.h"
#include "guild/NameLevelInfoItem.h"
#include "ui/QXGauge.h"

namespace Tarn {

struct GuildBattleFullyLogData;
struct GuildBattleLogData;

// An attack: who, on which guild's Tarn, and what came of it.
class GuildBattleLogListItem : public QXScrollRectItem {
  SCENE_CLASS(GuildBattleLogListItem, QXScrollRectItem)
 public:
  // isAttack: by the own guild. The row names the other one.
  void SetData(const GuildBattleLogData& data, int64_t serverTime, bool isAttack);

 private:
  Ref<QXText> m_TimeText, m_TarnText, m_DamageText, m_CoinText;
  Ref<NameLevelInfoItem> m_AttackUserItem, m_GuildItem;
  Ref<GuildTarnListItem> m_TarnItem;
  Ref<QXGauge> m_HpGauge;
  Ref<SceneObject> m_CoinObject, m_FailObject;
};

// An attack on a guild that the own one may attack as well.
class GuildDefenseLogListItem : public GuildBattleLogListItem {
  SCENE_CLASS(GuildDefenseLogListItem, GuildBattleLogListItem)
 public:
  void SetData(const GuildBattleLogData& data, int64_t serverTime, int32_t index);

 private:
  Ref<QXText> m_IndexText;
  Ref<SceneObject> m_MyObject;  // by the own guild
};

// A guild whose whole line was beaten.
class GuildPerfectWinLogListItem : public QXScrollRectItem {
  SCENE_CLASS(GuildPerfectWinLogListItem, QXScrollRectItem)
 public:
  void SetData(const GuildBattleFullyLogData& data, int64_t serverTime);

 private:
  Ref<QXText> m_TimeText;
  Ref<NameLevelInfoItem> m_GuildItem;
  Ref<SceneObject> m_TarnParentTransform;
  Template<GuildTarnListItem> m_GuildTarnListItemPrefab;
  std::vector<Ref<GuildTarnListItem>> m_TarnItemList;
};

}  // namespace Tarn
