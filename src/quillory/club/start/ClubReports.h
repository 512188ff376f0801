#pragma once

namespace Quillory::Subscription {

/// Sends what the club announces of itself to the services that collect it.
class ClubReports {
public:
    /// Before the first scene.
    static void Init();
};

}
