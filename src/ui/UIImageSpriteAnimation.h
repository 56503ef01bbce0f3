#pragma once
#include <memory>
#include <vector>

#include "engine/Graphic.h"
#include "engine/Time.h"
#include "framework/Names.h"

namespace Tarn {

// Shows sprites one after the other, for ever.
class UIImageSpriteAnimation : public Component {
  SCENE_CLASS(UIImageSpriteAnimation, Component)
 public:
  struct SpriteAnimInfo {
    using Self = SpriteAnimInfo;
    void DescribeScene(SceneFields& s);
    Ref<Sprite> sprite;
    float showTime = 0;
  };
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  Ref<Image> image;
  std::vector<SpriteAnimInfo> animInfo;
  int32_t curIndex = 0;
  double time = 0;
};

// A wait in real time that can be used again and moved while a routine waits on it:
//   co_await WaitFor(wait->SetWaitTime(1));
class QXWaitForSecondsRealtime : public std::enable_shared_from_this<QXWaitForSecondsRealtime> {
 public:
  std::shared_ptr<QXWaitForSecondsRealtime> SetWaitTime(double time) {
    m_WaitTime = Time::RealNow() + time;
    return shared_from_this();
  }
  bool KeepWaiting() const { return Time::RealNow() < m_WaitTime; }

 private:
  double m_WaitTime = 0;
};

}  // namespace Tarn
