/*
 * Waits until the tables are loaded, then writes the rank's name and colour once into the text on
 * the same object.
 */
#include "cores/CoreListItemRankTextSetterItem.h"

#include "data/Datatable.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "ui/QXText.h"

namespace Tarn {

SCENE_DATA(CoreListItemRankTextSetterItem, FIELDS(m_CoreRank))

void CoreListItemRankTextSetterItem::OnEnabled() {
  if (!isInit) StartRoutine(ShowRank());
}
Routine CoreListItemRankTextSetterItem::ShowRank() {
  while (!Datatable::isLoaded()) co_await NextFrame();
  // Set only after the wait, so enabling earlier starts another one.
  isInit = true;
  const auto text = object()->Get<QXText>();
  if (!text) co_return;
  text->SetText(ZU::Util::StringFormat(
      "{0} {1}", Datatable::GetUIText(ToInt(UITextEnum::CORE_RANK_START) + ToInt(m_CoreRank)),
      Datatable::GetUIText(UITextEnum::COMMON_RANK)));
  // Less 1, as rank 1 takes Rank1 itself.
  text->SetColorType(To<ColorType>(ToInt(ColorType::Rank1) + ToInt(m_CoreRank) - 1));
}

}  // namespace Tarn
