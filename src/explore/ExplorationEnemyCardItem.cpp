/*
 * Draws the opponent's card for one exploration entry. SetData first hides and empties what an
 * earlier entry may have left, then the entry's category picks the branch that fills in face,
 * frame, background and header. Stages, base raids and race battles have their own methods, while
 * the shorter cases are filled in place. The reset does not touch frame and background, so each
 * branch that draws an opponent sets both itself. A category without a branch leaves the card
 * without face, header and texts.
 */
#include "explore/ExplorationEnemyCardItem.h"

#include "data/GameLabels.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "explore/ExplorationStageCardItem.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnTarnData.h"
#include "shell/AssetBundleManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LookupBehaviours.h"

namespace Tarn {

// The race sprite behaviour is put on the icon's own object, because SetRace fetches it from
// there.
SCENE_DATA(ExplorationEnemyCardItem,
           FIELDS(m_backgroundImage, m_faceImage, m_frameImage, subdueFrameSprite,
                  subdueFrameEffectImage, m_headerIconImage, m_titleText, m_levelText, m_gradeText,
                  allyRaceGobject, hpGauge),
           IN(allyRaceGobject, allyRaceIconImage), WITH(allyRaceIconImage, RaceSpriteBehaviour),
           SET(allyRaceIconImage.RaceSpriteBehaviour.raceIconSpirtesSetPrefab, "RaceIcons"),
           SET(subdueFrameSprite, "SubdueFrame"),
           EXPLAINED_AS(self, "This is where your heroes go."))

void ExplorationEnemyCardItem::SetData(Rec<TarnEPData> epData) {
  // The record is moved away here, so everything below must read m_epData and not the parameter.
  Super::SetData(std::move(epData));
  m_faceImage->object()->SetActive(false);
  m_headerIconImage->object()->SetActive(false);
  subdueFrameEffectImage->object()->SetActive(false);
  allyRaceGobject->SetActive(false);
  hpGauge->object()->SetActive(false);
  m_titleText->object()->SetActive(true);
  m_titleText->SetText("");
  // Size and colour are reset along with the text, since a branch may change them: a hero battle
  // writes at 24, and the next opponent has to start from 28 again.
  m_titleText->SetFontSize(28);
  m_titleText->SetColor(Color(1));
  m_levelText->SetText("");
  m_gradeText->SetText("");

  const auto& ep = *m_epData;
  switch (ep.Category()) {
    case EP_CATEGORY::STAGE_MONSTER:
    case EP_CATEGORY::STAGE_BOSS:
    case EP_CATEGORY::STAGE_EXTRABOSS:
    case EP_CATEGORY::STAGE_DUNGEON_TARGET:
    case EP_CATEGORY::STAGE_SUBDUE:
      return SetStage();
    case EP_CATEGORY::PVP_BASE_BATTLE:
    case EP_CATEGORY::PVP_BASE_REVENGE:
      return SetBaseRaid();
    case EP_CATEGORY::PVP_HERO_BATTLE:
      // Other players have no grade to choose a frame by, so frame and background are fixed ones.
      m_frameImage->SetSprite(CardSprite(SpriteType::RankFrame_7));
      m_backgroundImage->SetSprite(CardSprite(SpriteType::CardBackground_PVP));
      ShowHeader(SpriteType::IconCard_Header_PVP);
      m_titleText->SetFontSize(24);
      m_titleText->SetText(ep.nickname());
      return;
    case EP_CATEGORY::GATHER_HERB:
    case EP_CATEGORY::GATHER_VEIN:
    case EP_CATEGORY::GATHER_TREE:
      ShowFace(AssetBundleManager::GetFaceSprite(ep.faceImage()));
      SetCaption(*m_faceImage, ep.nickname());
      // The grade is passed as an offset from the default sprite, for the frame and the background
      // alike.
      m_frameImage->SetSprite(CardSprite(SpriteType::RankFrame_Default, ep.grade()));
      m_backgroundImage->SetSprite(CardSprite(SpriteType::RankBackground_Default, ep.grade()));
      return;
    case EP_CATEGORY::RACE_BATTLE:
      return SetRace();
    default:
      return;
  }
}

// Serves all five stage categories. They differ in the header, which only bosses get, and in what
// a subdue stage adds: its own frame, the frame effect and the health gauge. Its background still
// follows the grade.
void ExplorationEnemyCardItem::SetStage() {
  const auto& ep = *m_epData;
  const bool isSubdue = ep.category == EP_CATEGORY::STAGE_SUBDUE;
  ShowFace(AssetBundleManager::GetFaceSprite(ep.faceImage()));
  SetCaption(*m_faceImage, ep.nickname());
  m_backgroundImage->SetSprite(CardSprite(SpriteType::RankBackground_Default, ep.grade()));
  m_frameImage->SetSprite(isSubdue ? subdueFrameSprite
                                   : CardSprite(SpriteType::RankFrame_Default, ep.grade()));
  subdueFrameEffectImage->object()->SetActive(isSubdue);
  if (ep.isBoss()) ShowHeader(BossIcon());
  ShowIfLost(m_titleText);
  Util::SetCommonLevel(*m_levelText, ep.enemyLevel(), -1);
  ShowGrade(m_gradeText);
  // Other stages end here and keep the gauge hidden, as SetData left it.
  if (!isSubdue) return;
  hpGauge->object()->SetActive(true);
  SubdueExplorationCardBehaviour::ShowHealth(hpGauge, ep);
}

void ExplorationEnemyCardItem::SetBaseRaid() {
  const auto& raid = m_epData->baseRaid;
  // Without a raid or its main plant there is nothing to draw. The error is logged and the card
  // stays as the reset left it, with no face or header.
  if (!raid || !raid->mainPlant) return LogError("Not Found Base Raid Data");
  if (auto tarn = raid->mainTarn()) {
    ShowFace(AssetBundleManager::GetFaceSprite(tarn->faceImage()));
    SetCaption(*m_faceImage, tarn->name());
    Util::SetCommonLevel(*m_levelText, tarn->level, -1);
  } else {
    ShowFace(CardSprite(SpriteType::FaceCard_BaseRaid_NoTarn));
  }
  m_frameImage->SetSprite(CardSprite(SpriteType::RankFrame_7));
  m_backgroundImage->SetSprite(CardSprite(SpriteType::CardBackground_Base));
  ShowHeader(SpriteType::IconCard_Header_PVP);
}

// The opponent's race comes from the entry's value, used as an offset for both background and
// header: a value of 2 takes the second sprite after each first one. The race that one's own side
// needs is a separate number and gets its own icon.
void ExplorationEnemyCardItem::SetRace() {
  const auto& ep = *m_epData;
  m_frameImage->SetSprite(CardSprite(SpriteType::RankFrame_7));
  m_backgroundImage->SetSprite(CardSprite(SpriteType::CardBackground_Race0, ep.value));
  ShowHeader(SpriteType::IconRace_0, ep.value);
  allyRaceGobject->SetActive(true);
  allyRaceIconImage->SetSprite(
      allyRaceIconImage->object()->Get<RaceSpriteBehaviour>()->GetSprite(ep.AllyRace()));
}

// SetData turns the face off for everyone, so it has to be switched on together with its sprite.
void ExplorationEnemyCardItem::ShowFace(const Ref<Sprite>& sprite) {
  m_faceImage->object()->SetActive(true);
  m_faceImage->SetSprite(sprite);
}
// Entries without a header simply never call this, and the icon stays hidden.
void ExplorationEnemyCardItem::ShowHeader(SpriteType type, int32_t offset) {
  m_headerIconImage->object()->SetActive(true);
  m_headerIconImage->SetSprite(CardSprite(type, offset));
}

}  // namespace Tarn
