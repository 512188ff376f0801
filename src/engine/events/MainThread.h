#pragma once

namespace engine {

bool IsMainThread();

}
