/*
 * Lists the bonuses of timed events, one row each, the running ones before the reserved ones.
 * UpdateUI rebuilds the rows from the account store, and each row counts down by itself and
 * reports its end to the popup, which hides or rebuilds once. A touch swaps the list for the
 * detail popup, whose close action opens the list again. ShowTime is shared with that popup, so
 * both show the same countdown and colours.
 */
#include "quests/HotTimePopup.h"

#include <limits>

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/character/BuffTables.h"
#include "data/character/StatLookup.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "framework/StringFormat.h"
#include "quests/HotTimeDetailPopup.h"
#include "records/HotTimeBuff.h"
#include "ui/GlobalPopupManager.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(Item_HotTimeList,
           FIELDS(m_ImageBG, m_RawImageIcon, m_TextDesc, m_ImageClock, m_TimeText, m_TextTime,
                  m_SpriteSet, m_GrayScaleGroup),
           ON(m_TextTime, m_TimeText.m_Text_Time), SET(m_TimeText.m_Gauge, nullptr),
           ON(m_GrayScaleGroup, self), WITH(self, QXButton), BIND(self, OnClickItem))
SCENE_DATA(HotTimePopup, FIELDS(m_ScrollRect, m_HotTimeItemPrefab, m_HotTimeDetailPrefab),
           HANDLERS(OnClickOKButton), LABEL(OnClickOKButton, COMMON_OK),
           LABEL(self, LOBBY_MAIN_HOTTIME))

static bool IsReserved(const HotTimeBuff& buff) {
  // The largest 64-bit value marks a buff without a reservation; with any other value it counts as
  // still to begin.
  return buff.reservationTime() != std::numeric_limits<int64_t>::max();
}

// ----- a bonus -----

const HotTimeBuffData& Item_HotTimeList::GetHotTimeBuffData() const {
  // Needs a SetData that found its table row; before that there is no record to index.
  return m_HotTimeBuff->buff.at(m_BuffIndex);
}

std::string Item_HotTimeList::Description() const {
  const auto& data = GetHotTimeBuffData();
  const auto row = Datatable::dtBuffEvent[data.buff_key];
  // The value is first formatted the way the row's StatDisplay asks and then put into the
  // description. Without a row the text is empty.
  return row ? ZU::Util::StringFormat(
                   row->Desc(), Datatable::GetDisplayString(
                                    static_cast<STAT_DISPLAY>(row->StatDisplay), data.buff_value))
             : "";
}

void Item_HotTimeList::ShowTime(const HotTimeBuff& buff, const Ref<TimeTextLinker>& time,
                                const Ref<QXText>& text, const Ref<QXImage>& clock) {
  // One flag decides format, colour and target time together: a reserved buff counts down to its
  // beginning, a running one to its end.
  const bool isReserved = IsReserved(buff);
  time->SetTextFormat(Datatable::GetUIText(isReserved ? UITextEnum::COMMON_FORMAT_TIME_RESERVE
                                                      : UITextEnum::COMMON_FORMAT_TIME_LEFT_0));
  const ColorType color = isReserved ? ColorType::Caution : ColorType::Highlight;
  QXExtensions::SetGameColor(text, color);
  QXExtensions::SetGameColor(clock, color);
  time->SetServerEndTime(isReserved ? buff.reservationTime() : buff.endBuffTime());
}

void Item_HotTimeList::SetData(Rec<HotTimeBuff> hotTimeBuff, size_t buffIndex,
                               Action<Ref<Item_HotTimeList>> onClickItem, Action<> endTimeAction) {
  const auto row = Datatable::dtBuffEvent[hotTimeBuff->buff.at(buffIndex).buff_key];
  if (!row) return;
  // Only the member may be used from here on, as the parameter has been moved from. Record and
  // index must both be set before Description reads them.
  m_HotTimeBuff = std::move(hotTimeBuff);
  m_BuffIndex = buffIndex;
  m_OnClickItem = std::move(onClickItem);
  m_RawImageIcon->AsyncLoadTexture(row->Icon);
  m_TextDesc->SetText(Description());
  const bool isReserved = IsReserved(*m_HotTimeBuff);
  m_ImageBG->SetSprite(m_SpriteSet->GetSprite(isReserved ? SpriteType::Hero_SkillListItem_BG_1
                                                         : SpriteType::Hero_SkillListItem_BG_0));
  m_GrayScaleGroup->SetActive(isReserved);
  // Handed over before ShowTime sets the end time, so that the countdown has someone to tell.
  m_TimeText->timeEndAction = std::move(endTimeAction);
  ShowTime(*m_HotTimeBuff, m_TimeText, m_TextTime, m_ImageClock);
}

// ----- the list -----

bool HotTimePopup::HasEvents() {
  return Store().GetBuffCount() > 0 || !Store().GetReservedBuff().empty();
}

void HotTimePopup::Show(const Args& values) {
  Super::Show(values);
  // Each showing may rebuild the list once when a countdown ends.
  m_UpdateOnce = false;
  UpdateUI();
  CompleteShowAnimation();
}
void HotTimePopup::UpdateUI() {
  // Must come before Clear: rows are reused, and an old tween would go on scaling a row that has
  // new content.
  for (auto& item : m_HotTimeList) KillTweens(item->object());
  m_HotTimeList.clear();
  m_ScrollRect->Clear();
  for (const auto& [id, buff] : Store().m_BuffEventDic)
    if (buff->isProgress()) AddBuff(buff);
  for (const auto& buff : Store().GetReservedBuff()) AddBuff(buff);

  // The rows unfold one after another: the first starts at 0, the second at 0.08, the third at
  // 0.16. Each takes 0.15 seconds, so neighbours overlap and three rows are done after 0.31.
  double delay = 0;
  for (auto& item : m_HotTimeList) {
    const Vector3 scale = item->object()->localScale();
    // Only the width starts at zero; height and depth keep their scale.
    item->object()->SetLocalScale({0, scale.y, scale.z});
    ScaleTo(item->object(), Goal::X(1), 0.15).SetDelay(delay);
    delay += 0.08;
  }
}
void HotTimePopup::AddBuff(const Rec<HotTimeBuff>& buff) {
  // A buff can carry several bonuses: three of them give three rows that share the record and
  // differ in the index.
  for (size_t i = 0; i < buff->buff.size(); ++i) {
    const auto item = m_ScrollRect->GetReuseItem(m_HotTimeItemPrefab);
    if (!item) return;
    item->SetData(buff, i, {this, &HotTimePopup::OnClickItem},
                  {this, &HotTimePopup::OnEndTimeAction});
    m_HotTimeList.push_back(item);
  }
}

// Once: the list may have ended rows until the account has heard of what follows.
void HotTimePopup::OnEndTimeAction() {
  if (!HasEvents()) return HideNoArgument();
  // The flag is set before the rebuild, so a row whose time is already over and reports at once
  // doesn't start another.
  if (!std::exchange(m_UpdateOnce, true)) UpdateUI();
}

void HotTimePopup::OnClickItem(Ref<Item_HotTimeList> item) {
  // The row itself goes along, as the detail popup reads its texts and times from it.
  GlobalPopupManager::Inst()->ShowPopup(m_HotTimeDetailPrefab,
                                        {item, Action<>(this, &HotTimePopup::OnCloseDetail)});
  HideNoArgument();
}
void HotTimePopup::OnCloseDetail() {
  // Opened anew from the template, since this popup hid itself when the detail opened. If all
  // events ended meanwhile, the list stays closed.
  if (HasEvents()) GlobalPopupManager::Inst()->ShowPopup(TemplateOf<HotTimePopup>());
}

}  // namespace Tarn
