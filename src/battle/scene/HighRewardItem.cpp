/*
 * Fills one reward entry with its icon and amount, and adds a title and an effect only when a
 * title text is given.
 */
#include "battle/scene/HighRewardItem.h"

#include "data/Texts.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnRewardData.h"

namespace Tarn {

SCENE_DATA(HighRewardItem,
           FIELDS(m_TitleText, m_IconImage, m_CountText, m_EffectGenerator, m_IconSpriteSet),
           SET(self.rect, "topleft 120x160"))

void HighRewardItem::SetData(UITextEnum textEnum, const TarnRewardData& data) {
  const bool isSpecial = textEnum != UITextEnum::NONE;
  // The empty text clears the title that an earlier SetData may have left on this item.
  m_TitleText->SetText(isSpecial ? Datatable::GetUIText(textEnum) : "");
  m_IconImage->SetSprite(m_IconSpriteSet->GetSprite(data.spriteType()));
  if (!m_IconImage->sprite()) SetCaption(*m_IconImage, data.name());
  m_CountText->SetText(ZU::Util::StringFormat("+ {0:N0}", data.value));
  if (isSpecial) m_EffectGenerator->Play();
}

}  // namespace Tarn
