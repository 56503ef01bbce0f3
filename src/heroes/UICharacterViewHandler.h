/*
 * Declares a sub-page for one character's name, level and model. A Tarn comes in by type and id
 * through SetData, while a derived class can fill the same controls through UpdateControls with
 * values of its own.
 */
#pragma once
#include <string>

#include "data/types/CharacterTypes.h"
#include "heroes/CharacterDetailViewItem.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "ui/QXText.h"

namespace Tarn {

// A sub-page that shows its character: name, level and model.
class UICharacterViewHandler : public UICharacterSubPageHandler {
  SCENE_CLASS(UICharacterViewHandler, UICharacterSubPageHandler)
 public:
  Ref<QXText> NameText() const { return m_NameText; }
  Ref<QXText> LevelText() const { return m_LevelText; }

  using Super::SetData;
  void SetData(CHARACTER_TYPE charType, int32_t idData, int32_t level);  // Tarns only
  void PlayWinAnimation() { m_CharacterDetailViewItem->PlayWinAnimation(); }

  // Releases the model too, whereas ResetControls hides it until the next UpdateControls.
  void Close() override { m_CharacterDetailViewItem->HideAndRelease(); }
  void ResetControls() override;

 protected:
  void UpdateControls(int32_t idCharData, int32_t level, int32_t limitBreak,
                      const std::string& name);

 private:
  Ref<CharacterDetailViewItem> m_CharacterDetailViewItem;
  Ref<QXText> m_NameText, m_LevelText;
};

}  // namespace Tarn
