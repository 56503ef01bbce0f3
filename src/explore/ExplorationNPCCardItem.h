#pragma once
#include "explore/ExplorationCardItem.h"
#include "ui/QXText.h"

namespace Tarn {

// Somebody to visit. It stays open: the board is done without it.
class ExplorationNPCCardItem : public ExplorationCardItem {
  SCENE_CLASS(ExplorationNPCCardItem, ExplorationCardItem)
 public:
  bool isClear() const override { return true; }
  void SetData(Rec<TarnEPData> epData) override;
  bool IsBlockClickItem() override { return false; }

 private:
  Ref<QXImage> m_backgroundImage, m_frameImage, m_npcFaceImage;
  Ref<QXText> m_TitleText;
};

}  // namespace Tarn
