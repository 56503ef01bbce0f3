#pragma once
#include <string>

#include "ui/QXText.h"

namespace Tarn {

// A guild or a player in a row: level, name, and the rank in the guild where that matters.
class NameLevelInfoItem : public Component {
  SCENE_CLASS(NameLevelInfoItem, Component)
 public:
  void SetData(int32_t level, const std::string& name);
  void SetGuildAuthority(int32_t authority);

 private:
  Ref<QXText> m_LevelText, m_NameText;
  Ref<QXText> m_AuthorityText;  // optional
};

}  // namespace Tarn
