#pragma once
#include <string>
#include <vector>

namespace Quillory {

/// Tells ad networks on other platforms which installs are theirs. This one has no such service.
class AdNetworksAttribution {
public:
    static void Register() {}
    static void UpdateConversionValue(int /*conversion_value*/) {}
};

/// Under which names the networks behind each mediation are known there.
struct AdNetwork {
    std::string name;
    std::vector<std::string> skadnetworks_ids;
};
struct Mediation {
    std::vector<AdNetwork> ad_networks;
};
struct Skadnetworks {
    Mediation ironsource_mediation;
    Mediation admob_mediation;
    Mediation stagio_mediation;
    Mediation gravite_mediation;
    Mediation meta_mediation;
};
struct SkadNetworkData {
    Skadnetworks skadnetworks;
};

}
