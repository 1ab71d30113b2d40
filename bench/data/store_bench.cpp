// What it costs to remember a player who has played for a year, and to start with a newer shipped database.
#include "data/db/game_db.h"
#include "engine/files.h"
#include "game/core/game_record.h"
#include "run.h"

using namespace framework;

namespace {

// Three collections get 100 entries each. The strings of 1100 characters alone make 110,000
// characters, so they dominate the size of the JSON text.
game::GameRecordData YearOfPlay() {
    game::GameRecordData record;
    for (int i = 0; i < 100; ++i) {
        record.showRecordList.push_back(std::string(1100, 'x'));
        record.intKeyValueDic["counter of scene " + std::to_string(i)] = i;
        record.dressupAchievementsList.push_back("dress_001_" + std::to_string(i));
    }
    return record;
}

// The ten updates and the Flush after them are timed together, so the result is the cost of a
// whole frame's changes and not of one update.
void RecordChangedTenTimesInAFrame(benchmark::State& state) {
    const Run run;
    GameDB store;
    store.InitDB();
    game::GameRecordData record = YearOfPlay();
    // Measured once before the loop, in thousands of bytes and not in units of 1024.
    state.counters["KB"] = static_cast<double>(ToJson(record).size()) / 1000;
    for (auto _ : state) {
        for (int i = 0; i < 10; ++i) {
            // The number grows before each update, so the store never gets the same record twice
            // in a row.
            ++record.currentStar;
            store.UpdateState("GameRecordState", [&] { return ToJson(record); });
        }
        store.Flush();
    }
}
BENCHMARK(RecordChangedTenTimesInAFrame)->Unit(benchmark::kMillisecond);

// The text is made before the loop, so the time is that of parsing alone.
void RecordRead(benchmark::State& state) {
    const std::string text = ToJson(YearOfPlay());
    for (auto _ : state) benchmark::DoNotOptimize(FromJson<game::GameRecordData>(text));
}
BENCHMARK(RecordRead)->Unit(benchmark::kMillisecond);

void RecordWritten(benchmark::State& state) {
    const game::GameRecordData record = YearOfPlay();
    for (auto _ : state) benchmark::DoNotOptimize(ToJson(record));
}
BENCHMARK(RecordWritten)->Unit(benchmark::kMillisecond);

// With merge 0 the store opens the file as the last run left it. With 1 the version in the file is
// first set back to 1, so InitDB meets an older database.
void StoreOpened(benchmark::State& state) {
    const Run run;
    const bool merge = state.range(0);
    for (auto _ : state) {
        state.PauseTiming();
        {
            // The inner block destroys this store and the database handle before the clock
            // resumes, so the measured InitDB has the file to itself.
            GameDB store;
            store.InitDB();
            store.UpdateState("GameRecordState", ToJson(YearOfPlay()));
            store.Terminate();
            Database file(Files::DataFolder() + "/DB/game.db", Database::Mode::Open);
            if (merge) file.Run("UPDATE db_version SET db_version_version = 1");
        }
        state.ResumeTiming();
        GameDB store;
        store.InitDB();
        state.PauseTiming();
        // Terminate is kept out of the time. The clock must run again before the iteration ends,
        // so the store's destructor is still counted.
        store.Terminate();
        state.ResumeTiming();
    }
}
BENCHMARK(StoreOpened)->ArgName("merge")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace
