#pragma once
#include "pvp/SeasonPanel.h"

namespace Tarn {

// Fills itself whenever it is shown.
using DuelSubPageBase = ArenaSubPageBase;

// Duels: battles against the stored teams of others, in seasons with rules of their own.
class DuelPanel : public SeasonPanel {
  SCENE_CLASS(DuelPanel, SeasonPanel)
 public:
  void Show(const Args& values) override;
  void ShowPanel();
  void MyInfoInit() override;

 private:
  SeasonInfo& Season() const override;
  void Refresh() override { ShowPanel(); }

  Ref<QXText> m_RankingText, m_PointText;
};

}  // namespace Tarn
