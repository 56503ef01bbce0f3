#pragma once
#include "data/types/DeckTypes.h"
#include "pvp/GameFormEditCharListItem.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

struct GameFormData;

// A numbered formation that the player keeps. Owning more heroes unlocks more of them.
class GameFormSettingListItem : public QXScrollRectItem {
  SCENE_CLASS(GameFormSettingListItem, QXScrollRectItem)
 public:
  // Without a battle to prepare it can be edited.
  void SetData(GameFormBattleType battleType, GameFormType type, int32_t index, int32_t unlockCount,
               const Rec<GameFormData>& data, bool isAutoIndex, bool isCurrent);
  void SetOnClickItem(Action<int32_t> action) { m_OnClickItemAction = std::move(action); }
  void Clear();
  void OnClickItem();
  void OnClickEditBtn();

 private:
  void ShowHeroes();

  Ref<SceneObject> m_UnlockObject, m_LockObject;
  Ref<QXText> m_GameFormNumberText;
  Ref<SceneObject> m_SelectObject, m_AutoExplorationObject;
  Ref<SceneObject> m_GameFormEditCharSlotParent;
  Template<GameFormEditCharListItem> m_GameFormEditCharSlotPrefab;
  Ref<SceneObject> m_EditObject;
  Ref<QXText> m_CombatPointText, m_LockText;

  GameFormBattleType m_GameFormBattleType = GameFormBattleType::None;
  GameFormType m_GameFormType = GameFormType::Deck5;
  int32_t m_GameFormIndex = 0;
  Rec<GameFormData> m_GameFormData;  // none: never saved
  bool m_isGameFormAutoIndex = false;
  Action<int32_t> m_OnClickItemAction;
  GameFormEditCharListItem::Slots m_Items;
};

// Lists the formations of a type, in the screen that manages them and in the popup that picks one.
class GameFormSettingPageHandler : public Component {
  SCENE_CLASS(GameFormSettingPageHandler, Component)
 public:
  void SetData(GameFormType type) { SetData(GameFormBattleType::None, type, -1, {}); }
  void SetData(GameFormBattleType battleType, int32_t currentIndex, Action<int32_t> action);
  void SetData(GameFormBattleType battleType, GameFormType type, int32_t currentIndex,
               Action<int32_t> action);
  void OnClickListItem(int32_t index) { m_OnClickItemAction(index); }

 private:
  void ShowDeck(GameFormBattleType battleType, GameFormType type, int32_t currentIndex);

  Ref<QXScrollRect> m_Deck5ScrollRect, m_Deck10ScrollRect;  // by the number of slots
  Template<GameFormSettingListItem> m_ListItem;
  Action<int32_t> m_OnClickItemAction;
};

}  // namespace Tarn
