#pragma once
#include <string>
#include <vector>

#include "data/types/CharacterTypes.h"
#include "data/types/TooltipTypes.h"
#include "ui/QXButton.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class UICharacterSubPageHandler;
struct TarnHeroData;
struct TarnWorldBossData;

// The base of all small character cards: a face in a frame, with a level. Holding a finger on one
// shows who it is. All parts but the frame and one of each kind of picture are optional.
class CharListItem : public QXScrollRectItem {
  SCENE_CLASS(CharListItem, QXScrollRectItem)
 public:
  Event<Ref<CharListItem>> onSelectAction;
  Action<Ref<CharListItem>> onLongClick;  // in place of the tooltip

  // ----- what kinds of cards differ in -----
  virtual void SetGrayScale(bool isActive);
  virtual void UpdateData() {}  // from the account
  virtual int32_t GetID() const { return 0; }
  virtual CHARACTER_TYPE GetCharType() const { return CHARACTER_TYPE::ENDINDEX; }
  virtual bool IsAutoTouch() const { return true; }  // a list may select it by itself
  virtual void Release() { Selected(false); }
  virtual void ResetControl() {}  // before it is filled anew
  // Gives itself to the page, by the operation for its own kind.
  virtual void ShowOn(UICharacterSubPageHandler&) {}

  // A locked character shows no level.
  void SetData(const std::string& faceImage, int32_t level, Qualities quality, bool isLocked,
               bool isEnableTouch);
  void SetQuality(Qualities quality);
  void SetRankBackgroundImage(int32_t rankFrame);  // frames by rank in place of those by quality
  void SetFaceImage(const Ref<Sprite>& sprite);
  void SetLevel(int32_t level);
  void SetButtonMarker(int32_t marker, const std::vector<int32_t>& addMarkers = {});
  void Selected(bool val);

  void OnClickBtn_Touch() { onSelectAction(this); }
  void OnLongDownItem();
  void OnLongUpItem();
  TooltipType GetTooltipType() const;

  Ref<QXImage> BackgroundImage() const { return m_RankBackgroundImage; }
  Ref<QXImage> FrameImage() const { return m_RankFrameImage; }
  Ref<QXText> LevelText() const { return m_LevelText; }
  Ref<Graphic> faceGraphic() const;
  Ref<Graphic> rankBackgroundGraphic() const;

 protected:
  static void Show(const Ref<SceneObject>& object, bool isShown) {
    if (object) object->SetActive(isShown);
  }
  template <class T>
  static void Show(const Ref<T>& part, bool isShown) {
    if (part) part->object()->SetActive(isShown);
  }

  // What the options of a season's boss do for the hero, an icon each. Tells how many icons are
  // used.
  static size_t ShowBossIcons(const std::vector<Ref<QXImage>>& icons,
                              const TarnWorldBossData& worldBossData, const TarnHeroData& hero);

  // The face and the background are each an image or, without one, a raw image.
  Ref<QXImage> m_FaceImage, m_RankBackgroundImage;
  Ref<QXRawImage> m_FaceRawImage, m_RankBackgroundRawImage;
  Ref<QXImage> m_RankFrameImage;
  Ref<QXText> m_LevelText;
  Ref<SceneObject> m_SelectedFrameObj;
  Ref<QXButton> m_TouchBtn;
  Shared<SpriteSet> m_RankFrameSpriteSet, m_RankBackgroundSpriteSet;
};

}  // namespace Tarn
