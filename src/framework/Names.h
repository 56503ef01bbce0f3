#pragma once

// The framework and the game use the engine layer's names as their own.
namespace Engine {}
namespace ZU {
using namespace Engine;
}
namespace Tarn {
using namespace Engine;
}
