#pragma once
#include "quillory/club/popups/LoadingPopup.h"

namespace Quillory::Subscription {

/// Keeps all fingers off and shows that the club waits, until the answer has come, whatever has become of the
/// screen that asked: `co_await WhileLoading(CognitoManager::ForgotPassword(email))`.
template <class T>
Task<T> WhileLoading(Task<T> answer) {
    Popups::LoadingPopup::Open();
    const T result = co_await answer;
    Popups::LoadingPopup::Disable();
    co_return result;
}

}
