/*
 * Checks unsorted keys, the held ends, a straight two-key line, a symmetric hill read from a
 * value, and an empty curve.
 */
#include "engine/Curve.h"

#include <gtest/gtest.h>

#include "engine/Value.h"

namespace Engine {
namespace {

TEST(CurveTest, RunsSmoothlyThroughItsKeys) {
  Curve straight{{0.3, 1}, {0, 0}};
  EXPECT_FLOAT_EQ(straight(-1), 0);
  EXPECT_FLOAT_EQ(straight(0.1), 1 / 3.f);
  EXPECT_FLOAT_EQ(straight(9), 1);
  Curve hill;
  ReadValue(hill, {{0, 0}, {1, 2}, {2, 0}});
  EXPECT_FLOAT_EQ(hill(1), 2);
  // Above the straight line's 1, because the slope is 2 at the first key and 0 at the top.
  EXPECT_FLOAT_EQ(hill(0.5), 1.25);
  EXPECT_FLOAT_EQ(hill(0.5), hill(1.5));
  EXPECT_FLOAT_EQ(Curve()(1), 0);
}

}  // namespace
}  // namespace Engine
