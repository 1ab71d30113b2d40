/*
 * Plays a controller's states on an object and blends between them. Step goes through the
 * switched-on animators, and Advance moves the clocks, follows at most one transition, applies the
 * pose and then tells hooks and clip events, in that order. The current state is now_, with time
 * counted in rounds of its length, and from_ is the one being faded out. States change through
 * Enter, whose entries_ counter lets later steps notice a change. Begin must have run before
 * parameters or hooks are used, so Play and SetParameter call it themselves.
 */
#include "engine/animator.h"

#include <algorithm>
#include <unordered_map>

#include "engine/engine.h"
#include "engine/log.h"
#include "engine/time.h"

namespace engine {

namespace {
const Registered<Animator> registered;
PerRun<std::vector<Ref<Animator>>> animators;  // those that are switched on
// State() returns a reference, so its answer for no state needs a string that outlives the call.
const std::string nowhere;

// Being local to the function, the table is built on first use and is ready for registrations made
// during static initialisation. Its keys are views, so a registered name must live as long as the
// table.
std::unordered_map<std::string_view, StateHook::Make>& HookTable() {
    static std::unordered_map<std::string_view, StateHook::Make> table;
    return table;
}
}  // namespace

void StateHook::Register(std::string_view name, Make make) { HookTable()[name] = make; }
StateHook::Make StateHook::Find(std::string_view name) {
    const auto found = HookTable().find(name);
    return found == HookTable().end() ? nullptr : found->second;
}

Animator::Animator() = default;
Animator::~Animator() = default;

// What is asked for

void Animator::SetController(std::shared_ptr<Controller> controller) {
    pose_.Rest();
    controller_ = std::move(controller);
    // Begin returns at once while a state is set, so now_ has to be emptied first.
    now_ = Playing();
    Begin();
}

void Animator::Begin() {
    if (now_.state >= 0) return;
    pose_ = Pose(object);
    parameters_.clear();
    // A new list instead of a cleared one: TellHooks may be walking the old list, and it compares
    // the pointers to notice the change.
    hooks_ = std::make_shared<Hooks>();
    toldState_ = -1;
    if (!controller_) return;
    for (const Controller::Parameter& one : controller_->parameters) parameters_.push_back(one.start);
    hooks_->resize(controller_->states.size());
    for (size_t i = 0; i < hooks_->size(); ++i)
        for (const std::string& name : controller_->states[i].hooks)
            if (const auto make = StateHook::Find(name)) (*hooks_)[i].push_back(make());
    Enter(controller_->start, 0, 0);
}

void Animator::Play(std::string_view state, float time) { Play(state, time, controller_ ? controller_->fade : 0); }

void Animator::Play(std::string_view state, float time, float fade) {
    if (!controller_) return;
    Begin();
    const int found = controller_->StateNamed(state);
    if (found < 0) {
        Log::Warning("{} has no state \"{}\"", controller_->Path(), state);
        return;
    }
    Enter(found, time, fade);
    // Makes the next Advance skip the transitions once, so the state asked for is shown before a
    // condition can leave it.
    asked_ = true;
}

void Animator::SetParameter(std::string_view name, float value) {
    if (!controller_) return;
    Begin();
    const int found = controller_->ParameterNamed(name);
    if (found >= 0) parameters_[found] = value;
    else Log::Warning("{} has no parameter \"{}\"", controller_->Path(), name);
}

float Animator::GetFloat(std::string_view name) const {
    const int found = controller_ ? controller_->ParameterNamed(name) : -1;
    // The size test covers a call made before Begin has filled parameters_.
    return found >= 0 && found < static_cast<int>(parameters_.size()) ? parameters_[found] : 0;
}

// Where it is

const std::string& Animator::State() const { return now_.state < 0 ? nowhere : controller_->states[now_.state].name; }

bool Animator::IsIn(std::string_view state) const { return now_.state >= 0 && controller_->StateNamed(state) == now_.state; }

// Averages the clip lengths by share: lengths 1 and 2 at blend 0.25 give 0.75 + 0.5 = 1.25. A
// state without clips counts as 1 long, so its time still moves.
float Animator::LengthOf(const Controller::State& state) const {
    float length = 0;
    for (const Share& share : Shares(state))
        if (share.clip) length += share.clip->Length() * share.weight;
    return state.clips.empty() ? 1 : length;
}

float Animator::Length() const {
    if (now_.state < 0) return 0;
    const Controller::State& state = controller_->states[now_.state];
    // A length of 3 at state speed 1.5 lasts 2. A speed of 0 or below is replaced by 1 to avoid
    // the division, and the animator's own speed is left out.
    return LengthOf(state) / (state.speed > 0 ? state.speed : 1);
}

std::vector<std::string> Animator::ClipNames() const {
    std::vector<std::string> names;
    if (now_.state < 0) return names;
    for (const Share& share : Shares(controller_->states[now_.state]))
        if (share.clip && share.weight > 0) names.push_back(share.clip->Name());
    return names;
}

// The blend parameter is a position among the clips. With three clips, 1.25 gives clip 1 a weight
// of 0.75 and clip 2 one of 0.25. A value of 5 is cut to 2, where part is 0 and lower + 1 is not
// read, which keeps the index in range.
std::array<Animator::Share, 2> Animator::Shares(const Controller::State& state) const {
    if (state.clips.empty()) return {};
    const float last = static_cast<float>(state.clips.size() - 1);
    const float chosen = state.blend < 0 ? 0 : parameters_[state.blend];
    const float at = chosen > 0 ? std::min(chosen, last) : 0;  // no number at all is 0 too
    const auto lower = static_cast<size_t>(at);
    const float part = at - static_cast<float>(lower);
    return {{{state.clips[lower].get(), 1 - part}, {part > 0 ? state.clips[lower + 1].get() : nullptr, part}}};
}

// What happens in a frame

void Animator::Enter(int state, float time, float fade) {
    // A fade that is cut short goes on from the pose that it had reached.
    if (fade > 0 && fade_ > 0) {
        pose_.Keep();
        fromKept_ = true;
    } else {
        from_ = now_;
        fromKept_ = false;
    }
    // The first state has nothing to fade from, so it appears at full weight.
    fade_ = from_.state < 0 ? 0 : fade;
    faded_ = 0;
    now_ = {state, time};
    // Advance does not move the clocks in the frame of entry, so the state starts at exactly the
    // given time.
    entered_ = Time::Frame();
    toldTime_ = -1;
    ++entries_;
}

void Animator::Advance(Playing& one, float seconds) const {
    if (one.state < 0) return;
    const Controller::State& state = controller_->states[one.state];
    const float length = LengthOf(state);
    // In a state 4 seconds long at speed 2, half a second adds 0.25 rounds. Negative speeds count
    // as 0. A state of no length gains a whole round, so transitions that wait for the end can
    // still fire.
    one.time += length > 0 ? seconds * std::max(0.f, state.speed * speed) / length : 1;
    // Frames add up to a little less or more than a whole round.
    const float whole = std::round(one.time);
    if (std::abs(one.time - whole) < 1e-5f) one.time = whole;
}

void Animator::Advance(float seconds) {
    if (now_.state < 0) return;
    if (entered_ != Time::Frame()) {
        Advance(now_, seconds);
        if (fade_ > 0) {
            Advance(from_, seconds);
            faded_ += seconds;
            if (faded_ >= fade_) fade_ = 0;
        }
    }
    // Following transitions before posing means that a state entered now is also shown in this
    // frame.
    if (!std::exchange(asked_, false)) FollowTransitions();
    PoseNow();
    TellHooks();
    TellEvents();
}

void Animator::FollowTransitions() {
    using Test = Controller::Condition::Test;
    const auto holds = [&](const Controller::Condition& condition) {
        const float value = parameters_[condition.parameter];
        switch (condition.test) {
            case Test::Is: return value == condition.value;
            case Test::IsNot: return value != condition.value;
            case Test::Above: return value > condition.value;
            case Test::Below: return value < condition.value;
        }
        return false;
    };
    for (const Controller::Transition& one : controller_->transitions) {
        // A negative from matches each state except the target itself, so such a transition does
        // not restart its own state again and again.
        if (one.from < 0 ? one.to == now_.state : one.from != now_.state) continue;
        if (one.atEnd && now_.time < 1) continue;
        if (!std::ranges::all_of(one.when, holds)) continue;
        // Triggers are spent only by the transition that is taken; one that fails a condition
        // leaves them set.
        for (const Controller::Condition& condition : one.when)
            if (controller_->parameters[condition.parameter].kind == Controller::Parameter::Kind::Trigger) parameters_[condition.parameter] = 0;
        Enter(one.to, 0, one.fade);
        return;
    }
}

void Animator::Mix(const Playing& one, float weight) {
    if (one.state < 0) return;
    const Controller::State& state = controller_->states[one.state];
    // A looping state keeps the fraction, so 2.25 plays at 0.25, while another stays on its last
    // frame.
    const float part = state.loop ? one.time - std::floor(one.time) : std::min(one.time, 1.f);
    for (const Share& share : Shares(state))
        if (share.clip) pose_.Mix(*share.clip, part * share.clip->Length(), weight * share.weight);
}

void Animator::PoseNow() {
    if (now_.state < 0) return;
    if (pose_.Lost()) Rebind();
    const float part = fade_ > 0 ? faded_ / fade_ : 1;
    // Eases the fade in and out: a quarter of the way gives 0.0625 * 2.5 = 0.15625, and half gives
    // 0.5.
    const float share = part * part * (3 - 2 * part);
    pose_.Begin();
    Mix(now_, share);
    if (fromKept_) pose_.MixKept(1 - share);
    else if (share < 1) Mix(from_, 1 - share);
    pose_.Apply(true);
}

void Animator::Rebind() {
    pose_.Rest();
    pose_ = Pose(object);
    // The kept pose went with the old binding, so a running fade goes on from from_ instead.
    fromKept_ = false;
}

void Animator::TellHooks() {
    const std::shared_ptr<Hooks> hooks = hooks_;  // one of them may take the controller away
    const std::shared_ptr<Controller> controller = controller_;
    const auto tell = [&](int state, auto method) {
        if (state < 0) return;
        for (const auto& hook : (*hooks)[state]) {
            // A hook may have replaced the controller; the local copies keep the old list alive,
            // but its remaining hooks are no longer told.
            if (hooks != hooks_) return;
            try {
                ((*hook).*method)(*this, controller->states[state].name);
            } catch (...) { Log::Exception(controller->Path()); }
        }
    };
    // Unequal counters mean that Enter has run since the last telling. Re-entering the same state
    // therefore tells exit and enter, and going from A through B to C in between tells only the
    // exit of A and the entry of C.
    if (toldEntries_ == entries_) {
        tell(now_.state, &StateHook::OnUpdate);
        return;
    }
    toldEntries_ = entries_;
    const int left = std::exchange(toldState_, now_.state);
    tell(left, &StateHook::OnExit);
    tell(toldState_, &StateHook::OnEnter);
}

void Animator::TellEvents() {
    if (now_.state < 0) return;
    const std::shared_ptr<Controller> controller = controller_;  // who is told may take it away
    const Controller::State& state = controller->states[now_.state];
    const auto shares = Shares(state);
    // Only the heavier clip of a blend tells its events; at exactly half it is the lower one.
    const Clip* const clip = shares[1].weight > 0.5f ? shares[1].clip : shares[0].clip;
    const float before = std::exchange(toldTime_, now_.time), now = now_.time;
    if (!clip || clip->Events().empty()) return;

    // An event may start another state or destroy this animator, and the remaining events are then
    // dropped.
    const int entry = entries_;
    const auto tell = [&](float after, float until) {
        for (const Clip::Event& event : clip->EventsBetween(after * clip->Length(), until * clip->Length()))
            if (entry == entries_ && !Expired()) event.Tell(*object, *clip);
    };
    if (!state.loop) tell(before, std::min(now, 1.f));
    else if (before >= 0 && std::floor(now) > std::floor(before)) {
        // Going from 1.9 to 2.1 is told in two parts, 0.9 to 1 and then up to 0.1. The second
        // starts below 0 so that an event at the very beginning is included.
        tell(before - std::floor(before), 1);
        tell(-1, now - std::floor(now));
    } else tell(before < 0 ? before : before - std::floor(before), now - std::floor(now));
}

void Animator::Step() {
    auto& all = *animators;
    // Counts by index because OnEnabled may append during the loop, which can move the vector's
    // storage and would invalidate iterators.
    for (size_t i = 0; i < all.size(); ++i) {
        const Ref<Animator> one = all[i];
        if (one) one->Advance(one->inRealTime ? Time::UnscaledDelta() : Time::Delta());
    }
    std::erase_if(all, [](const auto& one) { return !one; });
}

void Animator::OnCreated() { Begin(); }
void Animator::OnEnabled() { animators->push_back(this); }
void Animator::OnDisabled() {
    // Entries are emptied, not erased, since this may run inside Step's loop, where erasing would
    // shift the rest and skip one. Step removes the empty ones afterwards.
    for (Ref<Animator>& one : *animators)
        if (one == this) one = nullptr;
}

}  // namespace engine
