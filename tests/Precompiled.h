#pragma once
// What nearly every test uses, and the one header that takes longer than all others together.
#include <gmock/gmock.h>
#include <httplib.h>

#include "engine/Precompiled.h"
#include "engine/Stage.h"
