// What a child could feel in the dress-up venue: how long it takes to open, and the slowest frame after a tap on a tab or on a
// piece of clothing.
#include "visit.h"

namespace {

// Each iteration makes a fresh Visit and destroys it, which stops the engine before the next one
// starts. What is reported is the Visit's own sum for the opening, without the start of the engine
// or the frames that follow.
void DressupOpens(benchmark::State& state) {
    for (auto _ : state) state.SetIterationTime(Visit().opening);
}
BENCHMARK(DressupOpens)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

// The first tap goes to child 1, and after the last child the count wraps round to child 0. The
// benchmark's time is the mean over the taps, while the counter keeps the worst of them.
void SlowestFrameOfATab(benchmark::State& state) {
    const Visit visit;
    const Ref<Object> tabs = Object::Find("Gride - BigCategory");
    double slowest = 0;
    int next = 0;
    for (auto _ : state) {
        const double frame = Visit::Tap(*tabs->Child(++next % tabs->ChildCount()));
        slowest = std::max(slowest, frame);
        state.SetIterationTime(frame);
    }
    state.counters["worst ms"] = slowest * 1000;
}
BENCHMARK(SlowestFrameOfATab)->UseManualTime()->Iterations(12)->Unit(benchmark::kMillisecond);

// The argument picks the tab, which is opened before the loop and so is not part of the time.
void SlowestFrameOfAPiece(benchmark::State& state) {
    const Visit visit;
    const Ref<Object> tab = Object::Find("Gride - BigCategory")->Child(static_cast<int>(state.range(0)));
    state.SetLabel(tab->Name());
    Visit::Tap(*tab);
    double slowest = 0;
    // Raised before use, so the first piece is child 2 and the sixteenth is child 17. A tab needs
    // at least 18 children for this.
    int next = 1;
    for (auto _ : state) {
        const Ref<Object> items = Object::Find("Items"), piece = items->Child(++next);
        // How far the piece lies below the window's centre. At more than 2 the whole list is
        // raised by that distance: with the window at 0 and the piece at -3, it goes up by 3 and
        // the piece ends level with the centre.
        const float down = Object::Find("Shelf/Window")->WorldPosition().y - piece->WorldPosition().y;
        if (down > 2) items->SetWorldPosition(items->WorldPosition() + Vector3(0, down, 0));
        // The cost of moving the list falls into these frames and not into the tap that is
        // measured.
        Visit::Frames(10);
        const double frame = Visit::Tap(*piece);
        slowest = std::max(slowest, frame);
        state.SetIterationTime(frame);
    }
    state.counters["worst ms"] = slowest * 1000;
}
BENCHMARK(SlowestFrameOfAPiece)->DenseRange(0, 5)->UseManualTime()->Iterations(16)->Unit(benchmark::kMillisecond);

}  // namespace
