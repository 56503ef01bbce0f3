/*
 * Declares two search buttons that share a shape but not a base class of their own: both show a
 * price, play the lure animation on their root and raise clickButtonDelegate. The exploration
 * button asks its cost linker before it raises the event; the dungeon button raises it on each tap
 * and refreshes its token count as an IPlayerDataField.
 */
#pragma once
#include "account/PlayerDataField.h"
#include "data/Table.h"
#include "data/world/AreaTables.h"
#include "explore/LureAnimation.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

// The tag of a button that searches an area (ui/UITextSetter.h). Dungeon tokens are few.
const char* UseOfSearch(int32_t idSearch);

// The search button of the exploration screen, with the price of the next search.
class ExplorationButtonItem : public Component {
  SCENE_CLASS(ExplorationButtonItem, Component)
 public:
  Event<> clickButtonDelegate;

  // Set by SetArea alone. SetSearchId and SetData leave it as it is, so after them it can name
  // another area than the price shown.
  const Row<Datatable::Search_Area>& Area() const { return m_Area; }
  const Ref<QXImage>& CostIcon() const { return costIcon; }
  const Ref<QXText>& CostText() const { return costText; }
  const Ref<QXImage>& ButtonImage() const { return m_ButtonImage; }
  Ref<SceneObject> rectTransformRef() const { return object(); }

  void SetArea(Row<Datatable::Search_Area> area);
  void SetSearchId(int32_t searchId);
  // Does not itself set the tag, costText or costIcon; those come from SetSearchId.
  void SetData(int32_t idSearch);
  void PlayLureAnimation() { LureAnimation::Play(m_RootRectTransform); }
  void StopLureAnimation() { LureAnimation::Stop(m_RootRectTransform); }
  void OnClickButton();

 private:
  Ref<SceneObject> m_RootRectTransform;
  Ref<QXImage> m_ButtonImage, costIcon;
  Ref<QXText> costText;
  Ref<UICostButtonLinker> m_ExplorationCost;
  Shared<SpriteSet> m_GlobalButtonSpriteSet;
  Row<Datatable::Search_Area> m_Area;
};

// The same for the daily dungeons.
class ExplorationDungeonButtonItem : public Component, public IPlayerDataField {
  SCENE_CLASS(ExplorationDungeonButtonItem, Component)
 public:
  Event<> clickButtonDelegate;

  Ref<SceneObject> rectTransformRef() const { return object(); }

  void SetData(int32_t idSearch);
  void InitDungeonToken();
  void PlayLureAnimation() { LureAnimation::Play(m_RootRectTransform); }
  void StopLureAnimation() { LureAnimation::Stop(m_RootRectTransform); }
  void OnClickButton() { clickButtonDelegate(); }
  void UpdateData(PlayerDataFieldType type, const std::string& data) override;

  void OnFirstFrame() override;
  void OnDestroyed() override;

 private:
  Ref<SceneObject> m_RootRectTransform;
  // Not the button linker of the class above: it is given a cost to show, and OnClickButton asks
  // it nothing.
  Ref<UICostLinker> m_ExplorationCost;
};

}  // namespace Tarn
