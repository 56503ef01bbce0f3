#pragma once
#include <vector>

#include "explore/AreaStageStarTable.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// An area has been cleared. Closing it records that the player has seen this, before it hides.
class ClearAreaPopup : public PopupUI {
  SCENE_CLASS(ClearAreaPopup, PopupUI)
 public:
  // Which piece of the world map is shown for an area or a dungeon; the other one is 0.
  struct ClearAreaPositionInfo {
    using Self = ClearAreaPositionInfo;
    void DescribeScene(SceneFields& s);
    int32_t idArea = 0, idDungeon = 0;
    Vector2 position{0};
    SpriteType bgSpriteType = SpriteType::None;
  };

  void Show(const Args& values) override;  // the area
  void HidePopupByManager(const Args& values) override;
  void UpdateOcean(int32_t difficulty);

 private:
  void ShowPopup(int32_t idSearch);
  void Init(int32_t idSearch);
  ClearAreaPositionInfo GetAreaPositionInfo(bool isDungeon, int32_t idArea,
                                            int32_t idDungeon) const;

  Ref<QXImage> m_WorldMapOceanBGImage, m_WorldMapImage, m_WorldMapOceanOverImage;
  Ref<QXText> m_AreaNumberText, m_AreaNameText, m_AreaClearRatioText;
  Ref<QXPrefabGenerator> m_AreaStageStarTablePrefabGenerator;
  Shared<SpriteSet> m_WorldMapSpriteSet;
  std::vector<Color> m_OverColors{{1, 1, 1, 0}, {0.5f, 0.1f, 0.2f, 0.3f}};  // normal, hard
  std::vector<ClearAreaPositionInfo> m_ClearAreaPositionInfos;
  Ref<AreaStageStarTable> m_AreaStageStarTableItem;
  int32_t m_IDSearch = 0;
};

}  // namespace Tarn
