#include "engine/sound.h"

#define AL_ALEXT_PROTOTYPES
#include <al.h>
#include <alc.h>
#include <alext.h>

#include "engine/engine.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/time.h"

#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

namespace engine {

namespace {

const Registered<SoundSource, SoundMixer> registered;

constexpr float LongClip = 8;  // seconds; longer ones are decoded while they play
constexpr int ChunkFrames = 8192, Chunks = 6;

ALCdevice* device = nullptr;
ALCcontext* context = nullptr;
std::vector<SoundSource*> playing;

// The clock of all sounds: it stands still while the application sleeps.
double slept = 0;
std::optional<double> asleepSince;
double Now() { return asleepSince.value_or(Time::Real()) - slept; }

// What is cut off dies away in a moment: a wave that ends anywhere clicks, and music that vanishes is a fright.
struct Tail {
    static constexpr float Seconds = 0.25f;
    std::shared_ptr<SoundClip> clip;  // its sound is still needed
    unsigned source;
    std::vector<unsigned> buffers;  // of a stream
    float volume;
    double cutAt;

    // False when it is gone.
    bool Fade() const {
        const auto left = static_cast<float>(1 - (Now() - cutAt) / Seconds);
        if (left <= 0) return false;
        alSourcef(source, AL_GAIN, volume * left * left);
        return true;
    }
    void End() const {
        alSourceStop(source);
        alSourcei(source, AL_BUFFER, 0);
        alDeleteSources(1, &source);
        alDeleteBuffers(static_cast<ALsizei>(buffers.size()), buffers.data());
    }
};
std::vector<Tail> tails;

void EndTails() {
    for (const Tail& tail : tails) tail.End();
    tails.clear();
}

ALenum Format(int channels) { return channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16; }

struct CloseVorbis {
    void operator()(stb_vorbis* vorbis) const { stb_vorbis_close(vorbis); }
};
using Vorbis = std::unique_ptr<stb_vorbis, CloseVorbis>;

Vorbis OpenVorbis(const std::string& bytes) {
    int error = 0;
    return Vorbis(stb_vorbis_open_memory(reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()), &error, nullptr));
}

}  // namespace

struct SoundSource::Stream {
    Vorbis vorbis;
    unsigned buffers[Chunks] = {};
    int fresh = Chunks;  // of them have never been filled
    double fed = 0;      // seconds, from the clip's beginning through all its rounds
    bool ended = false;
};

std::shared_ptr<SoundClip> SoundClip::Load(std::string_view path) {
    return Resources::Get<SoundClip>(path, {".ogg"}, [](const std::string& name, const std::string& file) -> std::shared_ptr<SoundClip> {
        auto clip = std::make_shared<SoundClip>();
        clip->path_ = name;
        clip->bytes_ = Files::Read(file).value_or("");
        const Vorbis vorbis = OpenVorbis(clip->bytes_);
        if (!vorbis) throw std::runtime_error("not a sound that can be played");
        const stb_vorbis_info info = stb_vorbis_get_info(vorbis.get());
        clip->channels_ = std::min(info.channels, 2);
        clip->rate_ = static_cast<int>(info.sample_rate);
        clip->frames_ = stb_vorbis_stream_length_in_samples(vorbis.get());
        if (clip->rate_ <= 0 || clip->frames_ == 0) throw std::runtime_error("a sound without length");
        if (clip->Length() > LongClip || !Sounds::Audible()) return clip;
        clip->samples_.resize(clip->frames_ * static_cast<size_t>(clip->channels_));
        const int got =
            stb_vorbis_get_samples_short_interleaved(vorbis.get(), clip->channels_, clip->samples_.data(), static_cast<int>(clip->samples_.size()));
        clip->samples_.resize(static_cast<size_t>(std::max(got, 0) * clip->channels_));
        clip->bytes_ = {};
        alGenBuffers(1, &clip->buffer_);
        alBufferData(clip->buffer_, Format(clip->channels_), clip->samples_.data(), static_cast<ALsizei>(clip->samples_.size() * sizeof(int16_t)),
                     clip->rate_);
        clip->samples_ = {};
        return clip;
    });
}

SoundClip::~SoundClip() {
    if (buffer_ && context) alDeleteBuffers(1, &buffer_);
}

std::shared_ptr<SoundMixer> SoundMixer::Load(std::string_view path) { return DataResource::Load<SoundMixer>(path); }

static PerRun<std::shared_ptr<SoundMixer>> mixer;

static SoundMixer::Group* Find(std::string_view name) {
    if (!*mixer || (*mixer)->groups.empty()) return nullptr;
    std::vector<SoundMixer::Group>& groups = (*mixer)->groups;
    const auto found = std::ranges::find(groups, name, &SoundMixer::Group::name);
    return found == groups.end() ? &groups.front() : &*found;
}

void SoundMixer::Use(std::shared_ptr<SoundMixer> used) { *mixer = std::move(used); }

void SoundMixer::Mute(std::string_view name, bool muted) {
    if (Group* const group = Find(name)) group->muted = muted;
    for (SoundSource* const source : playing) source->UpdateVolume();
}

bool SoundMixer::IsMuted(std::string_view name) {
    const Group* const group = Find(name);
    return group && group->muted;
}

SoundSource::SoundSource() = default;
SoundSource::~SoundSource() { Stop(); }

void SoundSource::OnEnabled() {
    if (playWhenMade) Play();
}

void SoundSource::Play() {
    if (paused_) {
        Resume();
        return;
    }
    Stop();
    if (clip) Begin(clip, 0);
}

void SoundSource::Begin(std::shared_ptr<SoundClip> what, float from) {
    playing_ = std::move(what);
    going_ = true;
    begunAt_ = Now();
    startedAt_ = begunAt_ - from;
    playing.push_back(this);
    if (!Sounds::Audible()) return;
    alGenSources(1, &source_);
    if (alGetError() != AL_NO_ERROR) {  // more voices than the device has: this one stays silent, in time
        source_ = 0;
        return;
    }
    UpdateVolume();
    if (playing_->buffer_) {
        alSourcei(source_, AL_BUFFER, static_cast<ALint>(playing_->buffer_));
        alSourcei(source_, AL_LOOPING, loop);
        alSourcef(source_, AL_SEC_OFFSET, from);
    } else {
        stream_ = std::make_unique<Stream>();
        stream_->vorbis = OpenVorbis(playing_->bytes_);
        stream_->fed = from;
        if (from > 0) stb_vorbis_seek(stream_->vorbis.get(), static_cast<unsigned>(from * static_cast<float>(playing_->rate_)));
        alGenBuffers(Chunks, stream_->buffers);
        Feed();
    }
    alSourcePlay(source_);
}

// Fills what has been played with what comes next; a loop goes on without a gap.
void SoundSource::Feed() {
    if (!stream_ || stream_->ended) return;
    std::vector<int16_t> samples(static_cast<size_t>(ChunkFrames * playing_->channels_));
    const double heard = stream_->fed;
    ALint played = 0, queued = 0;
    alGetSourcei(source_, AL_BUFFERS_PROCESSED, &played);
    alGetSourcei(source_, AL_BUFFERS_QUEUED, &queued);
    for (played += stream_->fresh; played > 0; --played) {
        ALuint buffer = 0;
        if (stream_->fresh > 0) buffer = stream_->buffers[--stream_->fresh];
        else alSourceUnqueueBuffers(source_, 1, &buffer);
        size_t filled = 0;
        while (filled < samples.size()) {
            const int got = stb_vorbis_get_samples_short_interleaved(stream_->vorbis.get(), playing_->channels_, samples.data() + filled,
                                                                     static_cast<int>(samples.size() - filled));
            filled += static_cast<size_t>(got * playing_->channels_);
            if (got > 0) continue;
            if (!loop) {
                stream_->ended = true;
                break;
            }
            stb_vorbis_seek_start(stream_->vorbis.get());
        }
        if (filled == 0) return;
        stream_->fed += static_cast<double>(filled / static_cast<size_t>(playing_->channels_)) / playing_->rate_;
        alBufferData(buffer, Format(playing_->channels_), samples.data(), static_cast<ALsizei>(filled * sizeof(int16_t)), playing_->rate_);
        alSourceQueueBuffers(source_, 1, &buffer);
    }
    ALint state = 0;
    alGetSourcei(source_, AL_SOURCE_STATE, &state);
    if (!going_ || state != AL_STOPPED || queued == 0) return;
    startedAt_ = Now() - heard;  // the frame came too late: it goes on where it stopped
    alSourcePlay(source_);
}

void SoundSource::Release() {
    if (source_ && context) {
        Tail tail{playing_, source_, {}, 0, Now()};
        if (stream_) tail.buffers.assign(std::begin(stream_->buffers), std::end(stream_->buffers));
        alGetSourcef(source_, AL_GAIN, &tail.volume);
        ALint state = 0;
        alGetSourcei(source_, AL_SOURCE_STATE, &state);
        const bool heard = state == AL_PLAYING && tail.volume > 0 && tail.cutAt > begunAt_ + 0.03;  // not in the frame that began it
        if (heard) tails.push_back(std::move(tail));
        else tail.End();
    }
    source_ = 0;
    stream_.reset();
}

void SoundSource::Stop() {
    if (going_ || paused_) std::erase(playing, this);
    going_ = paused_ = false;
    Release();
    playing_.reset();
}

void SoundSource::Cut() {
    begunAt_ = Now();
    Stop();
}

void SoundSource::Pause() {
    if (!Playing()) return;
    startedAt_ = Time();  // while paused: where it stands
    paused_ = true;
    Release();
}

void SoundSource::Resume() {
    if (!paused_) return;
    paused_ = false;
    std::erase(playing, this);
    Begin(playing_, static_cast<float>(startedAt_));
}

bool SoundSource::Playing() const {
    if (!going_ || paused_ || !playing_) return false;
    if (loop) return true;
    if (source_ && !stream_) {
        ALint state = 0;
        alGetSourcei(source_, AL_SOURCE_STATE, &state);
        return state == AL_PLAYING;
    }
    return Now() - startedAt_ < playing_->Length();
}

float SoundSource::Time() const {
    if (!playing_) return 0;
    if (paused_) return static_cast<float>(startedAt_);
    const auto passed = static_cast<float>(Now() - startedAt_);
    return loop ? std::fmod(passed, playing_->Length()) : std::min(passed, playing_->Length());
}

void SoundSource::SetTime(float seconds) {
    if (!going_ || !playing_) return;
    const bool wasPaused = paused_;
    const std::shared_ptr<SoundClip> same = playing_;
    Stop();
    Begin(same, std::clamp(seconds, 0.f, same->Length()));
    if (wasPaused) Pause();
}

void SoundSource::UpdateVolume() {
    if (!source_) return;
    const SoundMixer::Group* const group = Find(group_);
    alSourcef(source_, AL_GAIN, !group ? std::max(volume_, 0.f) : group->muted ? 0 : std::max(volume_, 0.f) * group->volume);
}

void SoundSource::SetVolume(float volume) {
    volume_ = volume;
    UpdateVolume();
}

void SoundSource::SetGroup(std::string_view group) {
    group_ = group;
    UpdateVolume();
}

bool Sounds::Open() {
    device = alcOpenDevice(nullptr);
    context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (context && alcMakeContextCurrent(context)) return true;
    Log::Info("no sound device: the game plays silently");
    Close();
    return false;
}

bool Sounds::Audible() { return context != nullptr; }

void Sounds::SetPaused(bool paused) {
    if (paused) {
        asleepSince = Time::Real();
        // What is cut off before it wakes leaves no scrap for whoever comes back: it is as if it had just begun.
        EndTails();
        for (SoundSource* const source : playing) source->begunAt_ = Now();
    } else if (asleepSince) slept += Time::Real() - *std::exchange(asleepSince, std::nullopt);
    if (device) (paused ? alcDevicePauseSOFT : alcDeviceResumeSOFT)(device);
}

void Sounds::Step() {
    for (size_t i = 0; i < playing.size(); ++i) {
        SoundSource* const source = playing[i];
        if (source->stream_) source->Feed();
        if (!source->paused_ && !source->Playing()) {
            source->Stop();
            --i;
        }
    }
    std::erase_if(tails, [](const Tail& tail) {
        const bool over = !tail.Fade();
        if (over) tail.End();
        return over;
    });
}

void Sounds::Close() {
    playing.clear();
    EndTails();
    alcMakeContextCurrent(nullptr);
    if (context) alcDestroyContext(context);
    if (device) alcCloseDevice(device);
    context = nullptr;
    device = nullptr;
    slept = 0;
    asleepSince.reset();
}

}  // namespace engine
