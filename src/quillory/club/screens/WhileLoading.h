#pragma once
#include "quillory/club/accounts/server/Request.h"
#include "quillory/club/popups/LoadingPopup.h"

namespace Quillory::Subscription {

/// Keeps all fingers off and shows that the club waits, until the answer has come, whatever has become of the
/// screen that asked: `co_await WhileLoading(CognitoManager::ForgotPassword(email))`.
///
/// When nobody has answered for too long, it gives an empty result, which stands for a failure.
template <class T>
Task<T> WhileLoading(Task<T> answer) {
    using Popups::LoadingPopup;
    LoadingPopup::Open();
    const auto life = Request::OnAnswered.Add(engine::Forever, &LoadingPopup::GoOn);
    while (!answer.IsDone() && !LoadingPopup::HasGivenUp()) co_await NextFrame;
    Request::OnAnswered.Remove(life);
    LoadingPopup::Disable();
    co_return answer.IsDone() ? answer.Result() : T();
}

}
