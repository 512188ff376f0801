#pragma once
// What nearly every test uses.
#include <gmock/gmock.h>

#include "engine/Precompiled.h"
#include "engine/Stage.h"
