#include "quillory/base/devtools/console/Input.h"

namespace Quillory {

namespace {
const engine::Registered<Input> registered{"Input"};
}

}
