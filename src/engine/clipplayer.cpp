#include "engine/clipplayer.h"

#include "engine/engine.h"
#include "engine/log.h"
#include "engine/time.h"

namespace engine {

namespace {
const Registered<ClipPlayer> registered;
PerRun<std::vector<Ref<ClipPlayer>>> players;  // those that play
}  // namespace

std::shared_ptr<const Clip> ClipPlayer::FindClip(std::string_view name) const {
    if (name.empty()) name = clip;
    for (const auto& file : clips) {
        if (!file || file->all.empty()) continue;
        if (name.empty()) return file->all.front();
        if (auto found = file->Find(name)) return found;
    }
    return nullptr;
}

bool ClipPlayer::Play(std::string_view name) {
    const auto found = FindClip(name);
    if (!found) {
        if (!name.empty()) Log::Warning("\"{}\" has no clip \"{}\"", object->Name(), name);
        return false;
    }
    if (!std::exchange(listed_, true)) players->push_back(this);
    playing_ = found;
    speed_ = Speed(found->Name());
    time_ = 0;
    told_ = -1;
    begun_ = Time::Frame();
    ++plays_;
    Advance(0);
    return true;
}

void ClipPlayer::Stop() {
    playing_ = nullptr;
    ++plays_;
}

bool ClipPlayer::IsPlaying(std::string_view name) const { return playing_ && Working() && (name.empty() || playing_->Name() == name); }

void ClipPlayer::SetSpeed(float speed, std::string_view name) {
    const auto found = FindClip(name);
    if (!found) return;
    speeds_[found->Name()] = std::max(0.f, speed);
    if (playing_ == found) speed_ = std::max(0.f, speed);
}

float ClipPlayer::Speed(std::string_view name) const {
    const auto found = FindClip(name);
    const auto known = found ? speeds_.find(found->Name()) : speeds_.end();
    return known == speeds_.end() ? 1 : known->second;
}

float ClipPlayer::Length(std::string_view name) const {
    const auto found = FindClip(name);
    return found ? found->Length() : 0;
}

std::vector<std::string> ClipPlayer::Names() const {
    std::vector<std::string> names;
    for (const auto& file : clips)
        if (file)
            for (const auto& one : file->all) names.push_back(one->Name());
    return names;
}

void ClipPlayer::OnEnabled() {
    if (!playing_ && plays) Play();
}

void ClipPlayer::OnDisabled() { Stop(); }

void ClipPlayer::Step() {
    auto& all = *players;
    for (size_t i = 0; i < all.size(); ++i) {
        const Ref<ClipPlayer> one = all[i];
        if (!one || !one->playing_ || one->begun_ == Time::Frame() || !one->Working()) continue;
        one->Advance(one->inRealTime ? Time::UnscaledDelta() : Time::Delta());
    }
    std::erase_if(all, [](const auto& one) { return !one || !(one->listed_ = one->playing_ != nullptr); });
}

void ClipPlayer::Advance(float seconds) {
    const std::shared_ptr<const Clip> now = playing_;
    const float length = now->Length();
    time_ += seconds * speed_;
    const bool atEnd = time_ >= length - 1e-5f;  // frames add up to a little less or more
    const bool again = atEnd && now->Loops() && length > 0;
    if (again) time_ = std::fmod(std::max(0.f, time_ - length), length);
    else if (atEnd) time_ = length;

    if (pose_.Lost()) pose_ = Pose(object);
    pose_.Begin();
    pose_.Mix(*now, time_, 1);
    pose_.Apply(false);

    // Whom it tells may play something else here, or end all.
    if (atEnd && !again) playing_ = nullptr;
    if (now->Events().empty()) return;
    const float before = std::exchange(told_, time_);
    const int play = plays_;
    Tell(*now, before, again ? length : time_);
    if (again && play == plays_) Tell(*now, -1, time_);
}

void ClipPlayer::Tell(const Clip& clip, float after, float until) {
    const int play = plays_;
    for (const Clip::Event& event : clip.EventsBetween(after, until)) {
        if (play != plays_ || Expired()) return;
        event.Tell(*object, clip);
    }
}

}  // namespace engine
