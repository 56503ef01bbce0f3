#pragma once
#include <vector>

#include "data/Table.h"
#include "framework/Record.h"
#include "ui/QXGauge.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnWorldBossData;
namespace Datatable {
struct WorldBossOption;
}

// What makes a boss special: one option, and all of them.
class WorldBossOptionItem : public Component {
  SCENE_CLASS(WorldBossOptionItem, Component)
 public:
  void SetData(Row<Datatable::WorldBossOption> data);

 private:
  Ref<QXImage> m_Image;
  Ref<QXText> m_Desc;
};

class WorldBossOptionsItem : public Component {
  SCENE_CLASS(WorldBossOptionsItem, Component)
 public:
  using Items = std::vector<Ref<WorldBossOptionItem>>;
  using Options = std::vector<Row<Datatable::WorldBossOption>>;
  void SetData(const Options& options) { Fill(items, options); }
  static void Fill(const Items& items, const Options& options);  // as many as there is room for

 private:
  Items items;
};

// The boss before a battle.
class WorldBossInfoItem : public Component {
  SCENE_CLASS(WorldBossInfoItem, Component)
 public:
  void SetData(const Rec<TarnWorldBossData>& data);  // none for a past season: it hides

 private:
  Ref<QXRawImage> m_BossRawImage;
  Ref<QXGauge> m_HpGauge;
  Ref<QXText> m_HpText;
  WorldBossOptionsItem::Items m_OptionItems;
};

}  // namespace Tarn
