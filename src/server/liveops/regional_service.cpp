#include "server/liveops/regional_service.h"

#include "core/context/main_context.h"
#include "server/liveops/iso3166.h"

namespace framework {

namespace {
const BindingGroup binding{[](MainContext& context) { context.Share<RegionalService>(); }};

struct CountryAnswer {
    std::string country;
    static void Describe(auto& type) { FIELDS(type, country); }
};

}  // namespace

Promise<std::string> RegionalService::GetCountryCode() {
    return countryCode_.empty() ? RefreshCountryCode() : Promise<std::string>::Of(countryCode_);
}

Promise<std::string> RegionalService::RefreshCountryCode() {
    Promise<std::string> promise;
    Routines::Start(connectionHandler->SendRequest(ConnectionHandler::RequestType::GetCountry,
                                                   [this, promise](ConnectionHandler::RequestResult result, const std::string& response) {
                                                       if (result != ConnectionHandler::RequestResult::Ok) return promise.Fail(response);
                                                       try {
                                                           countryCode_ = FromJson<CountryAnswer>(response).country;
                                                       } catch (const JsonError& error) { return promise.Fail(error.what()); }
                                                       promise.Resolve(countryCode_);
                                                   }));
    return promise;
}

Promise<std::string> RegionalService::GetCountryName(bool limitedLength) {
    return GetCountryCode().AndThen([limitedLength](const std::string& code) {
        const ISO3166Country* const country = ISO3166::FromAlpha2(code);
        if (!country) return Promise<std::string>::Failing("no country has the code \"" + code + "\"");
        Log::Info("RegionalService: Code :{}", country->Name);
        return Promise<std::string>::Of(limitedLength ? StringExtensions::SSubstring(country->Name, 12) : std::string(country->Name));
    });
}

}  // namespace framework
