/*
 * Draws the reward cell of a box that gives a random or a chosen hero or core. SetBMMix splits one
 * packed number through BoxContent, picks the side icon and the hero or core look, then lets a
 * role or race icon replace the general one. A long press shows the tooltip and its release hides
 * it.
 */
#include "shop/RewardBMMixItem.h"

#include "data/items/ItemLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "heroes/EvoStarItem.h"

namespace Tarn {

SCENE_DATA(RewardBMMixItem,
           FIELDS(m_BackgroundImage, m_IconImage, m_FrameImage, m_SideIconImage, m_SpriteSet,
                  m_CountText, m_EvoStarItem),
           TRIGGER(self, LongDown, OnPointerLongDown), TRIGGER(self, LongUp, OnPointerLongUp))

BoxContent::BoxContent(int32_t data)
    : type(To<Class>(data / 100000000)),
      idData(data % 100000000 / 100),
      race(data % 1000000 / 10000),
      role(data % 10000 / 100),
      evo(data % 100 / 10),
      rank(data % 10) {}

void RewardBMMixItem::ShowSprite(const Ref<QXImage>& image, SpriteType first, int32_t index) {
  // Counts on from the first sprite of a series, so the enumerators of a series have to stay
  // consecutive. Core_Rank_BG_Default with rank 2 gives the second enumerator after it.
  image->SetSprite(m_SpriteSet->GetSprite(To<SpriteType>(ToInt(first) + index)));
}

void RewardBMMixItem::SetSideIcon(BMMixSideIconType type) {
  m_SideIconImage->object()->SetActive(type != BMMixSideIconType::None);
  // None only hides the object; its sprite stays what it was.
  if (type != BMMixSideIconType::None)
    ShowSprite(m_SideIconImage, type == BMMixSideIconType::Select ? SpriteType::BM_Mix_Select_Icon
                                                                  : SpriteType::BM_Mix_Random_Icon);
}
void RewardBMMixItem::SetHeroLook() {
  ShowSprite(m_IconImage, SpriteType::BM_Mix_Hero_Icon);
  ShowSprite(m_BackgroundImage, SpriteType::BM_Mix_Default_BG);
  ShowSprite(m_FrameImage, SpriteType::BM_Mix_Default_Frame);
}
void RewardBMMixItem::SetCoreLook(int32_t rank) {
  ShowSprite(m_IconImage, SpriteType::BM_Mix_Core_Icon);
  ShowSprite(m_BackgroundImage, SpriteType::Core_Rank_BG_Default, rank);
  ShowSprite(m_FrameImage, SpriteType::Core_Rank_Frame_Default, rank);
}

void RewardBMMixItem::SetBMMix(int32_t id, int32_t data, int32_t count) {
  idItem = id;
  // The decimal digits are the fields. 300020450 gives type 3 (SelectHero), idData 204, race 2,
  // role 4, evo 5 and rank 0. Race and role are the last four digits of idData, so the type
  // decides which reading applies.
  const BoxContent content(data);
  using enum BoxContent::Class;
  const bool isSelect = content.type == SelectHero || content.type == SelectCore;
  const bool isHero = content.type == RandomHero || content.type == SelectHero;
  if (isHero || content.type == RandomCore || content.type == SelectCore) {
    SetSideIcon(isSelect ? BMMixSideIconType::Select : BMMixSideIconType::Random);
    // Both looks write m_IconImage, so they have to come before the role and race choice below, or
    // they would cover it. For role 4 the hero icon gives way to the sprite three after
    // IconRole_1.
    if (isHero)
      SetHeroLook();
    else
      SetCoreLook(content.rank);
  }
  // The narrower condition is the one to show.
  if (content.role != 0)
    ShowSprite(m_IconImage, SpriteType::IconRole_1, content.role - 1);
  else if (content.race != 0)
    ShowSprite(m_IconImage, SpriteType::IconRace_0, content.race);
  SetCaption(*m_FrameImage, Datatable::GetItemName(id));
  // The stars are optional in the cell; the images and the count text are used without a check.
  if (m_EvoStarItem) m_EvoStarItem->SetEvo(content.evo);
  m_CountText->SetText(CountText(count));
}

}  // namespace Tarn
