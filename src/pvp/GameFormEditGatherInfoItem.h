#pragma once
#include "framework/Record.h"
#include "pvp/GameFormEditCharListItem.h"

namespace Tarn {

struct TarnEPData;

// Who goes to a gathering point, for how long and for how much experience.
class GameFormEditGatherInfoItem : public Component {
  SCENE_CLASS(GameFormEditGatherInfoItem, Component)
 public:
  const Rec<TarnHeroData>& data() const { return m_data; }  // none: nobody is chosen

  void SetHero(const Rec<TarnHeroData>& hero);
  void SetData(const TarnEPData& epData);
  void OnCreated() override;

 private:
  Ref<GameFormEditCharListItem> m_CharListItem;
  Ref<QXText> m_CostTimeText, m_GainXPText, m_EmptyText;
  Ref<SceneObject> m_IncludeGameFormation;  // the hero belongs to an automatic formation
  Rec<TarnHeroData> m_data;
};

}  // namespace Tarn
