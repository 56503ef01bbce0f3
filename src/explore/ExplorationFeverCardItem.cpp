/*
 * Shows a fever card as open or taken according to the clear flag of its record, and draws it
 * again from that same record when it is released.
 */
#include "explore/ExplorationFeverCardItem.h"

#include "engine/SceneData.h"
#include "records/TarnEPData.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ExplorationFeverCardItem,
           FIELDS(m_BackgroundImage, m_FrameImage, m_StarImage, m_HeadText, m_GradeText,
                  m_CoverObject, m_TakenObject),
           LABEL(m_TakenObject, "Taken"), OFF(m_TakenObject),
           LABEL(m_BackgroundImage, LOBBY_MAIN_RAINBOW_FEVER), HEADING(m_GradeText, COMMON_LV),
           EXPLAINED_AS(self, "Take it, and the next searches find better things."))

void ExplorationFeverCardItem::SetData(Rec<TarnEPData> epData) {
  Super::SetData(std::move(epData));
  // For a record of another category this method leaves the card's parts as they are.
  if (m_epData->category != EP_CATEGORY::FEVER) return;
  const bool isClear = m_epData->clear;
  m_HeadText->object()->SetActive(!isClear);
  m_StarImage->object()->SetActive(!isClear);
  m_CoverObject->SetActive(!isClear);
  QXExtensions::SetGrayScale(m_BackgroundImage, isClear);
  QXExtensions::SetGrayScale(m_FrameImage, isClear);
  m_TakenObject->SetActive(isClear);
  m_GradeText->SetText(isClear ? "" : std::to_string(m_epData->value));
}

void ExplorationFeverCardItem::PlayReleaseAnimation() {
  SetData(m_epData);
  // SetData turns the cover on while the record isn't clear, so it is switched off here in either
  // case before the card is punched.
  m_CoverObject->SetActive(false);
  PunchCard();
}

}  // namespace Tarn
