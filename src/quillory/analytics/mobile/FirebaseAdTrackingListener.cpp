#include "quillory/analytics/mobile/FirebaseAdTrackingListener.h"

#include <algorithm>

#include "quillory/analytics/mobile/FirebaseWrapper.h"
#include "quillory/base/analytics/MobileAnalytics.h"

namespace Quillory {

namespace {

constexpr std::string_view DEFAULT_CURRENCY = "USD";
constexpr std::string_view ACCEPTED_CURRENCIES =
    "AED ANG ARS AUD AZN BAM BBD BDT BGN BHD BND BOB BRL BWP CAD CHF CLP CNY COP CZK DKK DOP DZD EGP EUR FJD "
    "GBP GHS "
    "GTQ HKD HNL HRK HUF IDR ILS INR ISK JMD JOD JPY KES KRW KWD KYD KZT LBP LKR LTL MAD MDL MKD MMK MRO MUR "
    "MVR MXN "
    "MYR NAD NGN NIO NOK NPR NZD OMR PEN PGK PHP PKR PLN PYG QAR RON RSD RUB SAR SCR SEK SGD SLL SRD THB TND "
    "TRY TTD "
    "TWD TZS UAH UGX USD UYU UZS VEF VND XAF XOF YER ZAR ZMW ";

}

void FirebaseAdTrackingListener::Init() {
    const auto listener = std::make_shared<FirebaseAdTrackingListener>();
    AnalyticsHelper::onTrackAdDayImpressionEvents.push_back(listener);
    AnalyticsHelper::onTrackAdImpressionEvents.push_back(listener);
}

void FirebaseAdTrackingListener::TrackAdImpressionEvent(const AdImpression& impression) {
    const auto& [ad_network_title, ad_type, ad_impression_count, keyword, impression_data] = impression;
    FirebaseWrapper::TrackAdImpressionEvent(ad_network_title, ad_type, ad_impression_count, impression_data);
    if (!impression_data) return;
    MobileAnalytics::LogEvent("ad_impression", {{"ad_platform", impression_data->ad_platform},
                                                {"ad_source", impression_data->ad_source},
                                                {"ad_unit_name", impression_data->ad_unit_name},
                                                {"ad_format", impression_data->ad_format},
                                                {"currency", GetFirebaseCurrency(impression_data->currency)},
                                                {"value", impression_data->value}});
}

void FirebaseAdTrackingListener::TrackAdDayImpressionEvents(int days_since_install,
                                                            const AdImpression& impression) {
    FirebaseWrapper::TrackAdImpressionDay(std::to_string(days_since_install));
    FirebaseWrapper::TrackAdFirst24hImpressions(days_since_install, impression.ad_impression_count);
}

std::string FirebaseAdTrackingListener::GetFirebaseCurrency(std::string currency) {
    std::ranges::transform(currency, currency.begin(),
                           [](char c) { return c >= 'a' && c <= 'z' ? c - 'a' + 'A' : c; });
    const bool isAccepted =
        currency.size() == 3 && ACCEPTED_CURRENCIES.find(currency + " ") != ACCEPTED_CURRENCIES.npos;
    return isAccepted ? currency : std::string(DEFAULT_CURRENCY);
}

}
