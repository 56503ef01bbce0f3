/*
 * Presents a season's rules to a page, which makes the item from its prefab and hands the season
 * to SetData. The item keeps no season data; besides its views, it only holds the wait that closes
 * the tooltip.
 */
#pragma once
#include <vector>

#include "heroes/HeroBanListItem.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

struct DuelSeasonInfo;

// The rules of a duel season: the favoured race and the banned heroes.
class DuelRuleItem : public Component {
  SCENE_CLASS(DuelRuleItem, Component)
 public:
  void SetData(const DuelSeasonInfo& seasonInfo);
  void OnClickRaceBuff() { ShowRaceBuffTooltip(true); }
  void ShowRaceBuffTooltip(bool isShow);

  void OnCreated() override;

 private:
  Routine WaitHideRaceBuffTooltip();

  Ref<QXText> m_RaceBuffText, m_HeroBanText;
  Ref<QXImage> m_RaceBuffIcon;
  Shared<SpriteSet> m_RaceSpriteSet;
  Ref<SceneObject> m_RaceBuffTooltipObject;
  Ref<QXText> m_RaceBuffDescText;
  std::vector<Ref<QXPrefabGenerator>> m_HeroBanItemPrefabGenerator;
  // One view for each generator, in the same order.
  std::vector<Ref<HeroBanListItem>> m_HeroBanListItems;
  RoutineHandle m_WaitHide;
};

}  // namespace Tarn
