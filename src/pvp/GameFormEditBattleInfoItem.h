#pragma once
#include <vector>

#include "engine/ScrollView.h"
#include "engine/Template.h"
#include "pvp/WorldBossInfoItem.h"

namespace Tarn {

class GameFormEditSkillItem;

// What to know of an opponent: its remarkable skills, and the states that it is immune to.
class GameFormEditBattleInfoItem : public Component {
  SCENE_CLASS(GameFormEditBattleInfoItem, Component)
 public:
  void SetData(int32_t idCharData, int32_t skillLv, int32_t hardSkillLv = 0);
  void SetSkillData(int32_t idCharData, int32_t skillLv, int32_t hardSkillLv = 0);
  void SetImmuneAbnormal(int32_t idCharData);
  // Above the skills.
  void SetWorldBossOption(const WorldBossOptionsItem::Options& options);
  void Release();

 private:
  Template<GameFormEditSkillItem> m_GameFormEditSkillItemPrefab;
  Template<WorldBossOptionsItem> m_WorldBossOptionsItemPrefab;
  Ref<ScrollView> m_SkillScrollRect;
  Ref<SceneObject> m_NoSkillsObject;
  Ref<QXText> m_ImmuneAbnormalText;
  std::vector<Ref<GameFormEditSkillItem>> m_SkillItems;
  Ref<WorldBossOptionsItem> m_WorldBossOptionsItem;
};

}  // namespace Tarn
