#pragma once

namespace Quillory::QuilPulsePackage {

struct QuilPulseConfig;
struct QuilPulseEvent;

/// What every event says of this install and its device, as far as it is known.
class InstallIdentity {
public:
    /// The phone answers in its own time.
    static void AskPhone();
    static bool IsInstallSourceLoaded();
    static bool IsDeviceIdLoaded();

    /// Takes the A/B test and the app's version as they are now. Throws `std::invalid_argument` when that is
    /// no version.
    static void Settle();
    static void PopulateEvent(QuilPulseEvent& event, const QuilPulseConfig& config);
};

}
