#include "platform/phone/common_plugin.h"

#include "engine/device.h"

namespace framework {

static const Registered<KiwaCommonAndroid> registered;

// Its object hears what the phone says of things that were shared.
AndroidPointer KiwaCommonAndroid::Plugin() {
    const Ref<KiwaCommonAndroid> self = Device::Platform() == "Android" ? Instance() : nullptr;
    if (!self) return Android::Nothing();
    if (!self->plugin_) self->plugin_ = Android::Class("com.kiwara.kiwacommonplugin.KiwaCommonPlugin")->Call<AndroidPointer>("instance");
    return self->plugin_ ? self->plugin_ : Android::Nothing();
}

std::string KiwaCommonAndroid::GetCurrentLanguage() {
    return Device::Platform() == "Android" ? Plugin()->Call<std::string>("getCurrentLanguage") : "en-US";
}

KiwaCommonAndroid::Pairs KiwaCommonAndroid::ToPairs(const Parameters& parameters) {
    Pairs pairs;
    for (const auto& [key, value] : parameters) pairs.insert(pairs.end(), {key, value});
    return pairs;
}

}  // namespace framework
