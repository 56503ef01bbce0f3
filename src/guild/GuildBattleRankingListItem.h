#pragma once
#include <vector>

#include "guild/NameLevelInfoItem.h"
#include "shop/RewardItemSlotItem.h"

namespace Tarn {

struct TarnGuildBattleRankingListData;

// A guild in the season's ranking: how it fares, and at the end what its place is worth.
class GuildBattleRankingListItem : public QXScrollRectItem {
  SCENE_CLASS(GuildBattleRankingListItem, QXScrollRectItem)
 public:
  void SetData(int32_t ranking, bool isComplete, const TarnGuildBattleRankingListData& data);

 private:
  void SetBattleData(const TarnGuildBattleRankingListData& data);
  void SetRewardData(int32_t ranking, const TarnGuildBattleRankingListData& data);

  Ref<QXText> m_RankingText;
  Ref<NameLevelInfoItem> guildInfoItem, guildMasterItem;
  Ref<SceneObject> m_NowObject, m_AfterObject;  // while the season runs, and after it
  Ref<QXText> m_NowGuildCoinText, m_NowAttackCountText, m_NowDefenseCountText,
      m_NowGuildMemeberCountText;
  Ref<QXText> m_AfterGuildCoinText, m_AfterGuildMemberCountText, m_AfterMVPGuildMemberNameText;
  std::vector<Ref<SceneObject>> m_RewardObjects;
  std::vector<Ref<RewardItemSlotItem>> m_RewardItemSlotItems;  // of each of them
  std::vector<Ref<QXText>> m_RewardValueTexts;
};

}  // namespace Tarn
