#pragma once
// What a class says of its scene data. Being written; see SceneClass.h for the class side.
#include "engine/SceneObject.h"
