/*
 * Shows one line of text on a fitted background, lets it rise while it fades in and out, and
 * returns the object to the pool. SetMessage stores text, speed and place, DoShow resets the look,
 * and the routine does the rest over the following frames.
 */
#include "shop/SystemRewardMessageLinker.h"

#include "engine/SceneData.h"
#include "engine/Time.h"
#include "framework/GameObjectPool.h"

namespace Tarn {

SCENE_DATA(SystemRewardMessageLinker, FIELDS(m_CG_Root), IN(m_CG_Root, m_Img_Back, m_Text),
           SET(m_Img_Back.rect, "center 60x20"), SET(m_Text.rect, "center 900x60"),
           SET(m_Text.alignment, TextAlignment::MiddleCenter))

void SystemRewardMessageLinker::OnCreated() {
  // Read once, before DoShow overwrites the size: with a margin of 60x20, a text of 200x30 gets a
  // background of 260x50.
  m_ImgOffsetSize = m_Img_Back->object()->size();
  m_Anim_FadeIn = {{0, 0}, {0.55, 1}};
  m_Anim_FadeOut = {{0, 1}, {0.45, 0}};
}

void SystemRewardMessageLinker::SetMessage(const std::string& str, float speed, Vector3 pos) {
  m_Text->SetText(str);
  m_fSpeed = speed;
  object()->SetLocalPosition({pos.x, pos.y, 0});
  DoShow(0);
}

void SystemRewardMessageLinker::DoShow(float delay) {
  m_Img_Back->object()->SetWidth(m_Text->PreferredWidth() + m_ImgOffsetSize.x);
  m_Img_Back->object()->SetHeight(m_Text->PreferredHeight() + m_ImgOffsetSize.y);
  m_CG_Root->SetAlpha(0);
  object()->SetActive(true);
  // A former run would otherwise go on and push the object to the pool in the middle of the new
  // showing.
  StopRoutine("IE_DoShow_");
  KillTweens(m_CG_Root->object());
  StartRoutine(IE_DoShow_(delay));
}

// The loop ends without applying the curve at its very end, so the caller sets the final alpha.
Routine SystemRewardMessageLinker::Fade(Curve alpha, double seconds) {
  for (double time = 0; time < seconds; time += Time::Delta()) {
    m_CG_Root->SetAlpha(alpha(time));
    co_await NextFrame();
  }
}

Routine SystemRewardMessageLinker::IE_DoShow_(float delay) {
  co_await NextFrame();
  auto* root = m_CG_Root->object();
  root->SetLocalPosition(Vector3(0));
  LocalMoveTo(root, Goal::Y(object()->localPosition().y + 250), m_fSpeed).SetEase(Ease::Linear);
  co_await Fade(m_Anim_FadeIn, 0.8);
  m_CG_Root->SetAlpha(1);
  if (delay > 0) co_await WaitSeconds(delay);
  co_await Fade(m_Anim_FadeOut, 0.75);
  m_CG_Root->SetAlpha(0);
  object()->SetActive(false);
  GameObjectPool::Push(object());
}

}  // namespace Tarn
