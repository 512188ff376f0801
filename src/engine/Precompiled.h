#pragma once
// What nearly every file of the game uses; it changes seldom.
#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/authored/Fields.h"
#include "engine/events/Event.h"
#include "engine/log/Log.h"
#include "engine/maths/Maths.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Routine.h"
#include "engine/time/Task.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
