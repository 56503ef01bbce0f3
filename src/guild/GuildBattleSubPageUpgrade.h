#pragma once
#include <vector>

#include "guild/GuildUpgradeItem.h"

namespace Tarn {

// The battle tower itself: a higher one has more slots.
class GuildBattleSubPageUpgrade : public Component {
  SCENE_CLASS(GuildBattleSubPageUpgrade, Component)
 public:
  void UpdateUI();
  void OnCreated() override;
  void OnEnabled() override { UpdateUI(); }

 private:
  Ref<GuildUpgradeItem> m_UpgradeItem;
  Ref<QXText> m_TextCurrentMemberCount, m_TextNextMemberCount, m_TextMaxMemberCount;  // slots
  std::vector<Ref<QXText>> m_StorageTexts;
  std::vector<Ref<QXGauge>> m_StorageGauges;
};

}  // namespace Tarn
