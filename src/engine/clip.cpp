#include "engine/clip.h"

#include <algorithm>
#include <stdexcept>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/model.h"
#include "engine/object.h"
#include "engine/resources.h"
#include "engine/texture.h"
#include "engine/type.h"

namespace engine {

// Made by loaders

void Clip::Add(std::string_view part, Property property, std::span<const float> times, std::span<const float> values, bool steps, int axis) {
    if (times.empty() || values.size() % times.size() || values.size() / times.size() > 4 || values.empty())
        throw std::runtime_error("a track of clip " + name_ + " has no values for its times");
    Track track;
    const auto known = std::ranges::find(parts_, part);
    track.part = static_cast<uint16_t>(known - parts_.begin());
    if (known == parts_.end()) parts_.emplace_back(part);
    track.property = property;
    track.axis = static_cast<int8_t>(axis);
    track.width = static_cast<uint8_t>(values.size() / times.size());
    track.steps = steps || property == Property::Sprite || property == Property::Active;
    const auto same = std::ranges::find_if(times_, [&](const auto& row) { return std::ranges::equal(row, times); });
    track.times = static_cast<uint32_t>(same - times_.begin());
    if (same == times_.end()) times_.emplace_back(times.begin(), times.end());
    track.first = static_cast<uint32_t>(numbers_.size());
    numbers_.insert(numbers_.end(), values.begin(), values.end());
    length_ = std::max(length_, times.back());
    tracks_.push_back(std::move(track));
}

void Clip::AddEvent(float time, std::string method, std::string argument) {
    length_ = std::max(length_, time);
    const auto after = std::ranges::upper_bound(events_, time, {}, &Event::time);
    events_.insert(after, {time, std::move(method), std::move(argument)});
}

// Played

void Clip::Find(float time, std::vector<Moment>& moments) const {
    moments.resize(times_.size());
    for (size_t row = 0; row < times_.size(); ++row) {
        const std::vector<float>& times = times_[row];
        const size_t last = times.size() - 1;
        if (time <= times.front()) moments[row] = {0, 0};
        else if (time >= times.back()) moments[row] = {static_cast<uint32_t>(last), 0};
        else {
            // Keys mostly come at an even pace: the guess is right or next to it.
            size_t key = static_cast<size_t>((time - times.front()) / (times.back() - times.front()) * static_cast<float>(last));
            key = std::min(key, last - 1);
            while (times[key] > time) --key;
            while (times[key + 1] <= time) ++key;
            moments[row] = {static_cast<uint32_t>(key), (time - times[key]) / (times[key + 1] - times[key])};
        }
    }
}

void Clip::Sample(const Track& track, const std::vector<Moment>& moments, float* values) const {
    const Moment& moment = moments[track.times];
    const float* const from = numbers_.data() + track.first + moment.key * track.width;
    if (track.steps || moment.part == 0) {
        std::copy_n(from, track.width, values);
        return;
    }
    const float* const to = from + track.width;
    const float part = track.eases.empty() ? moment.part : Eased(track.eases[moment.key + 1], moment.part);
    // Of the two ways to turn the shorter one.
    const bool turned = track.property == Property::Turn && from[0] * to[0] + from[1] * to[1] + from[2] * to[2] + from[3] * to[3] < 0;
    for (int i = 0; i < track.width; ++i) values[i] = from[i] + ((turned ? -to[i] : to[i]) - from[i]) * part;
}

std::span<const Clip::Event> Clip::EventsBetween(float after, float until) const {
    const auto first = std::ranges::upper_bound(events_, after, {}, &Event::time);
    const auto end = std::ranges::upper_bound(events_, until, {}, &Event::time);
    return first < end ? std::span(first, end) : std::span<const Event>();
}

void Clip::Event::Tell(Object& object, const Clip& clip) const {
    if (!object.Send(method, argument)) Log::Warning("clip {}: nobody on \"{}\" has the method {}", clip.Name(), object.Name(), method);
}

// Written by hand

class ClipReader {
public:
    ClipReader(Clip& clip, std::string_view json) : clip_(clip), in_(json, true) {}

    void Read() {
        std::string_view key;
        std::optional<float> length;
        for (in_.BeginObject(); in_.NextKey(key);) {
            if (key == "length") length = ReadTime();
            else if (key == "loop") clip_.loops_ = in_.Bool();
            else if (key == "events") ReadEvents();
            else if (key == "parts") {
                for (in_.BeginObject(); in_.NextKey(key);) {
                    part_ = key;
                    for (in_.BeginObject(); in_.NextKey(key);) ReadTrack(std::string(key));
                }
            } else in_.Fail("a clip has no \"" + std::string(key) + "\"");
        }
        if (length) clip_.length_ = *length;
    }

private:
    struct Kind {
        std::string_view name;
        Clip::Property property;
        int width;
    };
    static constexpr Kind kinds[] = {{"position", Clip::Property::Position, 3}, {"rotation", Clip::Property::Angles, 3},
                                     {"scale", Clip::Property::Scale, 3},       {"at", Clip::Property::At, 2},
                                     {"size", Clip::Property::Size, 2},         {"color", Clip::Property::Color, 4},
                                     {"alpha", Clip::Property::Alpha, 1},       {"fill", Clip::Property::Fill, 1},
                                     {"sprite", Clip::Property::Sprite, 1},     {"active", Clip::Property::Active, 1}};

    float ReadTime() {
        const float time = in_.Float();
        if (!(time >= 0 && time < 10000)) in_.Fail("a time is a number of seconds from 0");
        return time;
    }

    void ReadTrack(const std::string& name) {
        const size_t point = name.find('.');
        const auto kind = std::ranges::find(kinds, std::string_view(name).substr(0, point), &Kind::name);
        int axis = Clip::AllAxes;
        if (point != std::string::npos) axis = point + 2 == name.size() ? name[point + 1] - 'x' : 3;
        if (kind == std::end(kinds) || axis > 2 || axis < Clip::AllAxes || (axis >= 0 && (kind->width < 2 || kind->width > 3 || axis >= kind->width)))
            in_.Fail("a clip cannot change \"" + name + "\"");

        std::vector<float> times, values;
        std::vector<Ease> eases;
        bool eased = false;
        for (in_.BeginArray(); in_.NextItem();) {
            in_.BeginArray();
            if (!in_.NextItem()) in_.Fail("a key is [seconds, value]");
            times.push_back(ReadTime());
            if (times.size() > 1 && times.back() <= times[times.size() - 2]) in_.Fail("the times of keys must rise");
            if (!in_.NextItem()) in_.Fail("a key is [seconds, value]");
            ReadValue(kind->property, axis >= 0 ? 1 : kind->width, values);
            Ease ease = Ease::Linear;
            if (in_.NextItem()) {
                Reading reading{in_};
                KindOf<Ease>().read(&ease, reading);
                eased = true;
                if (in_.NextItem()) in_.Fail("a key is [seconds, value, ease]");
            }
            eases.push_back(ease);
        }
        if (times.empty()) in_.Fail("\"" + name + "\" has no keys");
        clip_.Add(part_, kind->property, times, values, false, axis);
        if (eased) clip_.tracks_.back().eases = std::move(eases);
    }

    void ReadValue(Clip::Property property, int width, std::vector<float>& values) {
        Reading reading{in_};
        if (property == Clip::Property::Active) values.push_back(in_.Bool() ? 1.f : 0.f);
        else if (property == Clip::Property::Sprite) {
            std::shared_ptr<Sprite> sprite;
            KindOf<std::shared_ptr<Sprite>>().read(&sprite, reading);
            values.push_back(static_cast<float>(clip_.sprites_.size()));
            clip_.sprites_.push_back(std::move(sprite));
        } else if (property == Clip::Property::Color) {
            Color color;
            KindOf<Color>().read(&color, reading);
            values.insert(values.end(), {color.r, color.g, color.b, color.a});
        } else if (width == 1) values.push_back(in_.Float());
        else {
            Vector3 value(0);
            KindOf<Vector3>().read(&value, reading);
            for (int i = 0; i < width; ++i) values.push_back(value[i]);
        }
    }

    void ReadEvents() {
        for (in_.BeginArray(); in_.NextItem();) {
            in_.BeginArray();
            if (!in_.NextItem()) in_.Fail("an event is [seconds, method]");
            const float time = ReadTime();
            if (!in_.NextItem()) in_.Fail("an event is [seconds, method]");
            std::string method = in_.Text(), argument;
            if (in_.NextItem()) {
                if (in_.Peek() == JsonReader::Kind::Text) argument = in_.Text();
                else argument = in_.Raw();
                if (in_.NextItem()) in_.Fail("an event is [seconds, method, value]");
            }
            clip_.AddEvent(time, std::move(method), std::move(argument));
        }
    }

    Clip& clip_;
    JsonReader in_;
    std::string part_;
};

std::shared_ptr<Clip> Clip::Read(std::string name, std::string_view json) {
    auto clip = std::make_shared<Clip>(std::move(name));
    ClipReader(*clip, json).Read();
    return clip;
}

std::shared_ptr<Clips> Clips::Load(std::string_view path) {
    return Resources::Get<Clips>(path, {".clip.json", ".glb"}, [](const std::string& name, const std::string& file) {
        auto made = std::make_shared<Clips>();
        made->path_ = name;
        if (file.ends_with(".glb")) {
            for (auto& clip : ReadClips(file)) made->all.push_back(std::move(clip));
        } else made->all.push_back(Clip::Read(name.substr(name.rfind('/') + 1), Files::Read(file).value_or("")));
        return made;
    });
}

std::shared_ptr<const Clip> Clips::Find(std::string_view name) const {
    const auto found = std::ranges::find_if(all, [&](const auto& clip) { return clip->Name() == name; });
    return found == all.end() ? nullptr : *found;
}

}  // namespace engine
