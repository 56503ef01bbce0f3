/*
 * Rows show a stat's name with its value before and after a change. StatChangeInfoItem decides how
 * many of its fixed rows are on and hands each its index; the row turns that into texts, arrow and
 * effect through SetUI. A stat that is new to a core is written by a delayed call, held in the
 * row's m_NewStat. Each new fill cancels that call, and so does disabling the row.
 */
#include "heroes/StatChangeInfoItem.h"

#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "records/TarnCoreData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(StatChangeInfoRawItem,
           FIELDS(m_BeforeText, m_ArrowImage, m_AfterText, m_NewEffect, m_NewIconObject),
           LABEL(m_ArrowImage, "→"), LABEL(m_NewIconObject, COMMON_BONUS),
           OFF(m_NewEffect, m_NewIconObject), SET(m_NewEffect.m_PlayOnAwake, true),
           SET(self.rect, "topleft 500x40"))
SCENE_DATA(StatChangeInfoItem, FIELDS(m_StatInfoRowItems), SET(m_StatInfoRowItems, 10),
           WITH(self, ColumnLayout))

// ----- StatChangeInfoRawItem -----

void StatChangeInfoRawItem::SetUI(const std::string& name, const std::string& before,
                                  const std::string& after, bool isShowArrowIamge,
                                  bool isPlayAnimation) {
  // A delayed fill from earlier data would otherwise overwrite these texts when its time comes.
  m_NewStat.Kill();
  m_NameText->SetText(name);
  m_BeforeText->SetText(before);
  m_AfterText->SetText(after);
  m_ArrowImage->SetActive(isShowArrowIamge);
  m_NewEffect->object()->SetActive(isPlayAnimation);
}

void StatChangeInfoRawItem::SetData(const std::string& nameStr, const std::string& beforeStr,
                                    const std::string& afterStr, bool isActiveArrowIcon) {
  SetUI(nameStr, beforeStr, afterStr, isActiveArrowIcon, false);
  SetStatConditionUI();
  // SetUI leaves the icon alone, so a reused row could still show it. Callers that want it switch
  // it on after this.
  SetNewIconActive(false);
}
void StatChangeInfoRawItem::SetData(const StatChangeInfoRawItem& source) {
  SetData(source.m_NameText->text(), source.m_BeforeText->text(), source.m_AfterText->text(),
          source.m_ArrowImage->active());
  // The call above has just switched the icon off, so it is copied last. The effect isn't copied:
  // the row gets its texts, arrow and icon only.
  SetNewIconActive(source.IsNewIconActive());
}

void StatChangeInfoRawItem::SetData(int32_t index, const Rec<TarnCoreData>& coreData) {
  // There is nothing to compare with, so the value goes in the after column, without an arrow.
  SetUI(coreData->GetStatNameStr(index), "", coreData->GetStatStr(index), false, false);
  SetStatConditionUI(index, *coreData);
}
void StatChangeInfoRawItem::SetData(int32_t index, const Rec<TarnCoreData>& coreData,
                                    const std::string& defaultStr) {
  // Here the core's present value is the one before, and the given text stands for the result.
  SetUI(coreData->GetStatNameStr(index), coreData->GetStatStr(index), defaultStr, true, false);
  SetStatConditionUI(index, *coreData);
}

void StatChangeInfoRawItem::SetData(int32_t index, const Rec<TarnCoreData>& beforeCoreData,
                                    const Rec<TarnCoreData>& afterCoreData,
                                    float newStatShowDelayTime) {
  // Without an earlier core nothing counts as new, and the delay isn't used.
  if (!beforeCoreData) return SetData(index, afterCoreData);
  // Stats are matched by index. If the core had 2 stats and now has 3, rows 0 and 1 show both
  // values with an arrow, and row 2 waits for the delay.
  if (index < beforeCoreData->statCount()) {
    SetUI(afterCoreData->GetStatNameStr(index), beforeCoreData->GetStatStr(index),
          afterCoreData->GetStatStr(index), true, false);
    return SetStatConditionUI(index, *afterCoreData);
  }
  m_NewStat.Kill();
  // The new stat has no value before and no arrow, but plays the effect. Its texts are written
  // when the delay is over, not by this call.
  m_NewStat = DelayedCall(static_cast<double>(newStatShowDelayTime),
                          Bound(this, [this, index, afterCoreData] {
                            SetUI(afterCoreData->GetStatNameStr(index), "",
                                  afterCoreData->GetStatStr(index), false, true);
                            SetStatConditionUI(index, *afterCoreData);
                          }));
}

// ----- StatChangeInfoItem -----

template <class F>
void StatChangeInfoItem::ForRows(size_t count, F fill) {
  // Rows past the count are switched off and not filled. With 10 rows and a count of 3, rows 0 to
  // 2 are filled; a count of 12 fills all 10 and leaves the last two entries out.
  for (size_t i = 0; i < m_StatInfoRowItems.size(); ++i) {
    const auto& row = m_StatInfoRowItems[i];
    row->object()->SetActive(i < count);
    if (i < count) fill(*row, static_cast<int32_t>(i));
  }
}
static size_t StatCount(const Rec<TarnCoreData>& core) {
  return static_cast<size_t>(core->statCount());
}

void StatChangeInfoItem::SetData(const Ref<StatChangeInfoItem>& statInfoItem) {
  const auto& others = statInfoItem->m_StatInfoRowItems;
  for (size_t i = 0; i < m_StatInfoRowItems.size(); ++i) {
    // A row the other item lacks counts as hidden, so the two may differ in their number of rows.
    const bool isShown = i < others.size() && others[i]->object()->active();
    m_StatInfoRowItems[i]->object()->SetActive(isShown);
    if (isShown) m_StatInfoRowItems[i]->SetData(*others[i]);
  }
}

void StatChangeInfoItem::SetData(const Texts& titleTexts, const Texts& beforeTexts,
                                 const Texts& afterTexts, int32_t newStatCount) {
  const auto count = static_cast<int32_t>(titleTexts.size());
  ForRows(titleTexts.size(), [&](StatChangeInfoRawItem& row, int32_t index) {
    const auto i = static_cast<size_t>(index);
    // The titles set the count. The other two lists must be at least as long for the rows shown,
    // as at() throws past their end.
    row.SetData(titleTexts[i], beforeTexts.at(i), afterTexts.at(i), true);
    // Of 5 titles with 2 new ones, index 3 gives 2 >= 5 - 3 and is marked, while index 2 gives 2
    // >= 3 and isn't. With 0 no row is marked, since count - index is at least 1.
    row.SetNewIconActive(newStatCount >= count - index);
  });
}

void StatChangeInfoItem::SetData(const Rec<TarnCoreData>& beforeCoreData,
                                 const Rec<TarnCoreData>& afterCoreData,
                                 float newStatShowDelayTime) {
  // The later core sets the number of rows, so that a stat it gained gets one.
  ForRows(StatCount(afterCoreData), [&](StatChangeInfoRawItem& row, int32_t index) {
    row.SetData(index, beforeCoreData, afterCoreData, newStatShowDelayTime);
  });
}
void StatChangeInfoItem::SetData(const Rec<TarnCoreData>& coreData) {
  ForRows(StatCount(coreData),
          [&](StatChangeInfoRawItem& row, int32_t index) { row.SetData(index, coreData); });
}
void StatChangeInfoItem::SetAfterMarkDefaultInfo(const Rec<TarnCoreData>& coreData) {
  ForRows(StatCount(coreData),
          [&](StatChangeInfoRawItem& row, int32_t index) { row.SetData(index, coreData, "?"); });
}

}  // namespace Tarn
