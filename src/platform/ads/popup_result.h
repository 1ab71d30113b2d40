// How a pop-up of the publisher's ended.
#pragma once

#include <any>
#include <string_view>

#include "engine/type.h"

namespace framework {

enum class PopupEndResult { Unknown, Fail, ContentConsumed, Close, NoContent };

struct PopupResult {
    PopupEndResult Result = PopupEndResult::Unknown;
    std::any Payload;
};

}  // namespace framework

NAMES(framework::PopupEndResult, Unknown, Fail, ContentConsumed, Close, NoContent)
