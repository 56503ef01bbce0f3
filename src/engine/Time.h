#pragma once
#include <cstdint>

namespace Engine::Time {

// All values are fixed for the whole frame.
double Delta();      // seconds since the last frame, by the time scale
double RealDelta();  // the same, never scaled
double Now();        // scaled seconds since the start
double RealNow();    // real seconds since the start
int32_t Frame();     // counts from 1, which also holds before the first frame
float Scale();
void SetScale(float scale);  // takes effect with the next frame
void SetTargetFrameRate(int rate);
int TargetFrameRate();

}  // namespace Engine::Time
