#pragma once
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/SpriteSet.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

struct HotTimeBuff;
struct HotTimeBuffData;
class HotTimeDetailPopup;

// One bonus of a timed event, with the time until it ends or begins.
class Item_HotTimeList : public QXScrollRectItem {
  SCENE_CLASS(Item_HotTimeList, QXScrollRectItem)
 public:
  Rec<HotTimeBuff> GetHotTimeBuff() const { return m_HotTimeBuff; }
  const HotTimeBuffData& GetHotTimeBuffData() const;
  void SetData(Rec<HotTimeBuff> hotTimeBuff, size_t buffIndex,
               Action<Ref<Item_HotTimeList>> onClickItem, Action<> endTimeAction);
  void OnClickItem() { m_OnClickItem(this); }

  // What the bonus brings, with its value.
  std::string Description() const;
  // The countdown and its colours, also where it is shown in full.
  static void ShowTime(const HotTimeBuff& buff, const Ref<TimeTextLinker>& time,
                       const Ref<QXText>& text, const Ref<QXImage>& clock);

 private:
  Ref<QXRawImage> m_RawImageIcon;
  Ref<QXText> m_TextDesc;
  Ref<TimeTextLinker> m_TimeText;
  Ref<QXText> m_TextTime;
  Ref<QXImage> m_ImageClock, m_ImageBG;
  Shared<SpriteSet> m_SpriteSet;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;

  Action<Ref<Item_HotTimeList>> m_OnClickItem;
  Rec<HotTimeBuff> m_HotTimeBuff;
  size_t m_BuffIndex = 0;
};

// The timed events that run, and those that come next.
class HotTimePopup : public PopupUI {
  SCENE_CLASS(HotTimePopup, PopupUI)
 public:
  static bool HasEvents();  // that run or come soon

  void Show(const Args& values) override;
  void OnClickOKButton() { HideNoArgument(); }

 private:
  void UpdateUI();
  void AddBuff(const Rec<HotTimeBuff>& buff);
  void OnClickItem(Ref<Item_HotTimeList> item);
  void OnCloseDetail();
  void OnEndTimeAction();

  Template<Item_HotTimeList> m_HotTimeItemPrefab;
  Ref<QXScrollRect> m_ScrollRect;
  Template<HotTimeDetailPopup> m_HotTimeDetailPrefab;

  std::vector<Ref<Item_HotTimeList>> m_HotTimeList;
  bool m_UpdateOnce = false;
};

}  // namespace Tarn
