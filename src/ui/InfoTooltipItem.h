#pragma once
#include <string>
#include <vector>

#include "data/types/SkillTypes.h"
#include "ui/DefaultToolTipItem.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/UITypes.h"

namespace Tarn {

// The tooltip box for everything but cores: one text on a coloured ground. What is not in the
// tables leaves it as it was.
class InfoTooltipItem : public DefaultToolTipItem {
  SCENE_CLASS(InfoTooltipItem, DefaultToolTipItem)
 public:
  void ShowTooltip(TooltipType type, const Args& values, Vector2 itemSize) override;

 private:
  // Each tells whether there is something to show.
  bool SetItemData(int32_t idItem, bool isMyItem);
  bool SetPostData(const std::string& idPost);
  bool SetSkillData(SKILL_TYPE skillType, int32_t idSkill, int32_t skillLv);
  bool SetHeroData(int32_t idHero);
  bool SetTarnData(int32_t idTarn);
  bool SetTowerData(int32_t idTower);
  bool SetGuildBuildingData(int32_t idGuildBuilding);
  bool SetHeroBanData(int32_t idHero);
  std::string GetInfoString(InfoTooltipType type) const;
  void SetToolTipUI(InfoTooltipWidthType widthType);

  Ref<QXText> m_InfoText;
  Ref<QXImage> m_BGImage;
  // By InfoTooltipWidthType.
  std::vector<Color> m_BGColors, m_FontColors;
  std::vector<float> m_Widths;
};

}  // namespace Tarn
