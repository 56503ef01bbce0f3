/*
 * Checks which part of a sprite a raw image shows and how a fade runs in real time. The sprite is
 * a 100x100 piece of a 400x400 texture, so the image's shares times 400 are pixels again. The
 * canvas and the time steps come from the SceneTest base.
 */
#include "framework/SceneObjects.h"

#include "engine/Graphic.h"
#include "engine/SceneTest.h"
#include "engine/Time.h"

namespace Tarn {
namespace {

using namespace Util;

class SceneObjectsTest : public SceneTest {};

TEST_F(SceneObjectsTest, SpritesFillTheShapeOfTheirImage) {
  auto image = SceneObject::Make("Face", canvas)->Add<RawImage>();
  auto sprite = Asset::Named<Sprite>("Knight");
  sprite->texture = Asset::Named<Texture>("Faces");
  sprite->texture->width = sprite->texture->height = 400;
  sprite->rect = {100, 200, 100, 100};
  // A 200x100 image keeps half the height: Top starts at 200 + 100 - 50 = 250, while Left only
  // acts on x and leaves y centred at 225. The last two cases expect the whole sprite, for an
  // origin without a side and an image without a size.
  struct {
    Vector2 shape;
    ImageFillOrigin origin;
    Rect part;  // in pixels
  } cases[] = {{{200, 100}, ImageFillOrigin::Top, {100, 250, 100, 50}},
               {{200, 100}, ImageFillOrigin::Bottom, {100, 200, 100, 50}},
               {{200, 100}, ImageFillOrigin::Left, {100, 225, 100, 50}},
               {{100, 200}, ImageFillOrigin::Left, {100, 200, 50, 100}},
               {{100, 200}, ImageFillOrigin::Right, {150, 200, 50, 100}},
               {{100, 200}, ImageFillOrigin::Top, {125, 200, 50, 100}},
               {{100, 200}, ImageFillOrigin::None, {100, 200, 100, 100}},
               {{0, 0}, ImageFillOrigin::Top, {100, 200, 100, 100}}};
  for (auto& c : cases) {
    image->object()->SetSizeDelta(c.shape);
    SetSprite(*image, sprite, c.origin, 1);
    const Rect shown = image->part();
    EXPECT_EQ(Rect(shown.x * 400, shown.y * 400, shown.width * 400, shown.height * 400), c.part);
  }
  SetSprite(*image, sprite, 0.25f, 0.25f, 0.5f, 0);
  // In pixels this is 125, 200, 50, 50, each divided by 400.
  EXPECT_EQ(image->part(), Rect(0.3125f, 0.5f, 0.125f, 0.125f));
  SetSprite(*image, Asset::Named<Sprite>("Icon_Gold"));
  EXPECT_EQ(image->picture(), "Icon_Gold");
  SetFaceSprite(*image, nullptr);
  EXPECT_FALSE(image->texture());
}

TEST_F(SceneObjectsTest, FadesTakeTheirTime) {
  // With the time scale at 0 only real time moves the fade on.
  Time::SetScale(0);  // a paused battle that is left
  auto group = canvas->Add<CanvasGroup>();
  group->StartRoutine(ChangeCanvasGroupAlpha(group, 1, 0, 1));
  // The routine runs up to its first wait as soon as it is started.
  EXPECT_EQ(group->alpha(), 1);
  Step(0.5);
  EXPECT_NEAR(group->alpha(), 0.5, 0.05);
  Step(0.6);
  EXPECT_EQ(group->alpha(), 0);
}

}  // namespace
}  // namespace Tarn
