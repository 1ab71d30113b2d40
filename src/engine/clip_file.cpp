// The clips of a `.glb`. A dancer's file holds thousands of small lists of keys, and a screen waits until it is read:
// so it is read straight through, without the tree that the glTF library would build first.
#include <array>
#include <bit>
#include <cmath>
#include <cstring>
#include <stdexcept>

#include "engine/clip.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/model.h"

namespace engine {

namespace {

constexpr size_t None = SIZE_MAX;
constexpr size_t MostKeys = 1 << 20;

struct View {
    size_t offset = 0, length = 0, stride = 0;
};
struct Numbers {
    size_t view = None, offset = 0, count = 0, width = 0;
    int kind = 0;
    bool normalized = false, sparse = false;
};
struct Curve {
    size_t times = None, keys = None;
    bool steps = false, smooth = false;
};
struct Channel {
    size_t curve = None, part = None;
    std::string property;
};
struct Motion {
    std::string name;
    std::vector<Curve> curves;
    std::vector<Channel> channels;
};

class ClipFile {
public:
    explicit ClipFile(std::string_view bytes) {
        const auto number = [&](size_t at) {
            uint32_t value = 0;
            std::memcpy(&value, bytes.data() + at, sizeof value);
            return static_cast<size_t>(value);
        };
        if (bytes.size() < 20 || !bytes.starts_with("glTF") || bytes.substr(16, 4) != "JSON") Fail("this is no .glb file");
        const size_t words = number(12);
        if (words > bytes.size() - 20) Fail("it ends too early");
        if (20 + words + 8 <= bytes.size()) data_ = bytes.substr(28 + words, number(20 + words));
        Describe(bytes.substr(20, words));
    }

    std::vector<std::shared_ptr<Clip>> Clips() const {
        std::vector<std::shared_ptr<Clip>> clips;
        for (const Motion& motion : motions_) {
            clips.push_back(std::make_shared<Clip>(motion.name));
            for (const Channel& channel : motion.channels) AddTrack(*clips.back(), motion, channel);
        }
        return clips;
    }

private:
    [[noreturn]] static void Fail(const std::string& text) { throw std::runtime_error("a broken file of clips: " + text); }

    template <class T>
    static const T& At(const std::vector<T>& list, size_t index) {
        if (index >= list.size()) Fail("it names something that is not there");
        return list[index];
    }

    // -- what the file says it holds

    template <class T, class Take>
    static void Each(JsonReader& in, std::vector<T>& list, Take take) {
        for (in.BeginArray(); in.NextItem();) {
            T& one = list.emplace_back();
            std::string_view key;
            for (in.BeginObject(); in.NextKey(key);)
                if (!take(one, key)) in.Skip();
        }
    }

    void Describe(std::string_view json) {
        JsonReader in(json);
        std::string_view key;
        for (in.BeginObject(); in.NextKey(key);) {
            if (key == "nodes") Each(in, parts_, [&](std::string& name, std::string_view field) { return field == "name" && (in.Text(name), true); });
            else if (key == "bufferViews")
                Each(in, views_, [&](View& view, std::string_view field) {
                    return Size(in, field, "byteOffset", view.offset) || Size(in, field, "byteLength", view.length) ||
                           Size(in, field, "byteStride", view.stride);
                });
            else if (key == "accessors") Each(in, numbers_, [&](Numbers& one, std::string_view field) { return ReadNumbers(in, one, field); });
            else if (key == "animations") Each(in, motions_, [&](Motion& motion, std::string_view field) { return ReadMotion(in, motion, field); });
            else in.Skip();
        }
    }

    static bool Size(JsonReader& in, std::string_view field, std::string_view name, size_t& value) {
        if (field != name) return false;
        value = static_cast<size_t>(in.Unsigned());
        return true;
    }

    static bool ReadNumbers(JsonReader& in, Numbers& one, std::string_view field) {
        if (Size(in, field, "bufferView", one.view) || Size(in, field, "byteOffset", one.offset) || Size(in, field, "count", one.count)) return true;
        if (field == "componentType") one.kind = static_cast<int>(in.Int());
        else if (field == "normalized") one.normalized = in.Bool();
        else if (field == "type") {
            const std::string type = in.Text();
            one.width = type == "SCALAR" ? 1 : type == "VEC3" ? 3 : type == "VEC4" ? 4 : 0;
        } else {
            one.sparse |= field == "sparse";
            return false;
        }
        return true;
    }

    static bool ReadMotion(JsonReader& in, Motion& motion, std::string_view field) {
        if (field == "name") in.Text(motion.name);
        else if (field == "samplers")
            Each(in, motion.curves, [&](Curve& curve, std::string_view key) {
                if (Size(in, key, "input", curve.times) || Size(in, key, "output", curve.keys)) return true;
                if (key != "interpolation") return false;
                const std::string way = in.Text();
                curve.steps = way == "STEP", curve.smooth = way == "CUBICSPLINE";
                return true;
            });
        else if (field == "channels")
            Each(in, motion.channels, [&](Channel& channel, std::string_view key) {
                if (Size(in, key, "sampler", channel.curve)) return true;
                if (key != "target") return false;
                std::string_view inside;
                for (in.BeginObject(); in.NextKey(inside);) {
                    if (inside == "path") in.Text(channel.property);
                    else if (!Size(in, inside, "node", channel.part)) in.Skip();
                }
                return true;
            });
        else return false;
        return true;
    }

    // -- the keys themselves

    template <class T>
    static void Convert(const char* from, size_t stride, size_t rows, size_t width, bool normalized, float* into) {
        const float scale = normalized && !std::is_floating_point_v<T> ? 1 / static_cast<float>(std::numeric_limits<T>::max()) : 1;
        for (size_t i = 0; i < rows; ++i, from += stride)
            for (size_t k = 0; k < width; ++k) {
                T value;
                std::memcpy(&value, from + k * sizeof value, sizeof value);
                *into = std::max(static_cast<float>(value) * scale, normalized ? -1.f : -std::numeric_limits<float>::max());
                if (!std::isfinite(*into++)) Fail("a value that is no number");
            }
    }

    std::vector<float> Read(size_t index, size_t width) const {
        const Numbers& from = At(numbers_, index);
        const View& view = At(views_, from.view);
        if (from.width != width || from.sparse) Fail("keys of another kind than expected");
        const size_t size = from.kind == 5126 ? 4 : from.kind == 5122 || from.kind == 5123 ? 2 : 1;
        const size_t stride = std::max(view.stride, size * width);
        if (view.offset > data_.size() || view.length > data_.size() - view.offset || from.offset > view.length || from.count > MostKeys ||
            stride > 1024 || (from.count && (from.count - 1) * stride + size * width > view.length - from.offset))
            Fail("keys beyond the end of the file");
        std::vector<float> values(from.count * width);
        const char* const start = data_.data() + view.offset + from.offset;
        switch (from.kind) {
            case 5120: Convert<int8_t>(start, stride, from.count, width, from.normalized, values.data()); break;
            case 5121: Convert<uint8_t>(start, stride, from.count, width, from.normalized, values.data()); break;
            case 5122: Convert<int16_t>(start, stride, from.count, width, from.normalized, values.data()); break;
            case 5123: Convert<uint16_t>(start, stride, from.count, width, from.normalized, values.data()); break;
            case 5126: Convert<float>(start, stride, from.count, width, false, values.data()); break;
            default: Fail("keys of an unknown kind");
        }
        return values;
    }

    void AddTrack(Clip& clip, const Motion& motion, const Channel& channel) const {
        const bool turn = channel.property == "rotation", place = channel.property == "translation";
        if (channel.part == None || (!turn && !place && channel.property != "scale")) return;
        const Curve& curve = At(motion.curves, channel.curve);
        const size_t width = turn ? 4 : 3;
        const std::vector<float> times = Read(curve.times, 1);
        std::vector<float> keys = Read(curve.keys, width);
        // Of smooth curves only the keys themselves are taken; there are enough of them.
        if (curve.smooth)
            for (size_t i = 0; i * 3 + 2 < keys.size() / width; ++i) std::copy_n(&keys[(i * 3 + 1) * width], width, &keys[i * width]);
        if (times.empty() || keys.size() < times.size() * width * (curve.smooth ? 3 : 1) || !std::ranges::is_sorted(times))
            Fail("a motion without keys");
        keys.resize(times.size() * width);
        // Files have x to the left.
        for (size_t i = 0; i < keys.size(); i += width) {
            if (turn) keys[i + 1] = -keys[i + 1], keys[i + 2] = -keys[i + 2];
            else if (place) keys[i] = -keys[i];
        }
        clip.Add(At(parts_, channel.part),
                 turn    ? Clip::Property::Turn
                 : place ? Clip::Property::Position
                         : Clip::Property::Scale,
                 times, keys, curve.steps);
    }

    std::string_view data_;
    std::vector<std::string> parts_;
    std::vector<View> views_;
    std::vector<Numbers> numbers_;
    std::vector<Motion> motions_;
};

}  // namespace

std::vector<std::shared_ptr<Clip>> ReadClips(const std::string& file) { return ReadClipsFrom(Files::Read(file).value_or("")); }

std::vector<std::shared_ptr<Clip>> ReadClipsFrom(const std::string& bytes) { return ClipFile(bytes).Clips(); }

}  // namespace engine
