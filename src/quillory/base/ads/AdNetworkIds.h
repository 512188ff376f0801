#pragma once

namespace Quillory {

/// The numbers by which the configuration names the ad networks.
struct AdNetworkIds {
    static constexpr int SERVICE_CHARTBOOST = 1;
    static constexpr int SERVICE_INMOBI = 2;
    static constexpr int SERVICE_SUPER_AWESOME = 3;
    static constexpr int SERVICE_KIDOZ = 4;
    static constexpr int SERVICE_AD_MOB = 5;
    static constexpr int SERVICE_APP_LOVIN = 6;
    static constexpr int SERVICE_IRONSOURCE = 7;
    static constexpr int SERVICE_FYBER = 8;
    static constexpr int SERVICE_AERSERV = 9;
    static constexpr int SERVICE_AD_COLONY = 10;
    static constexpr int SERVICE_HEYZAP = 11;
    static constexpr int SERVICE_OGURY = 12;
    static constexpr int SERVICE_FLYMOB = 13;
    static constexpr int SERVICE_REVMOB = 14;
    static constexpr int SERVICE_VUNGLE = 15;
    static constexpr int SERVICE_STAGIO = 16;
    static constexpr int SERVICE_QUILADS = 17;
    static constexpr int SERVICE_POPJAM = 18;
    static constexpr int SERVICE_PLAYABLE = 19;
    static constexpr int SERVICE_STARTAPP = 20;
    static constexpr int SERVICE_HUAWEI = 21;
    static constexpr int SERVICE_GRAVITE = 22;
    static constexpr int SERVICE_MINTEGRAL = 23;
    static constexpr int SERVICE_ODEEO_PLAYON = 24;
    static constexpr int SERVICE_PLAYWIRE = 25;
    static constexpr int SERVICE_FACEBOOK = 26;
    static constexpr int SERVICE_PANGLE = 27;
    static constexpr int SERVICE_NO_FILL = 28;
    static constexpr int SERVICE_ORGANIC = 29;
    static constexpr int SERVICE_AD_WORDS = 30;
    static constexpr int SERVICE_SANPCHAT = 31;
    static constexpr int SERVICE_LIFTOFF = 32;
    static constexpr int SERVICE_QUILADS_CUSTOM = 33;
    static constexpr int SERVICE_APPLE_SEARCH_ADS = 34;
    static constexpr int SERVICE_GOOGLE_ADS = 35;
    static constexpr int SERVICE_APP_BRODA = 36;
    static constexpr int SERVICE_IRONSOURCE_CROSS_PROMO = 37;
    static constexpr int SERVICE_IRONSOURCE_DIRECT_DEALS = 38;
    static constexpr int SERVICE_REKLAMUP = 39;
    static constexpr int SERVICE_A4G = 40;
    static constexpr int SERVICE_AdAction = 41;
    static constexpr int SERVICE_ADVERTY = 42;
    static constexpr int SERVICE_GADSME = 52;
    static constexpr int SERVICE_META_MEDIATION = 53;
    static constexpr int SERVICE_TEST_ADS = 100;
};

}
