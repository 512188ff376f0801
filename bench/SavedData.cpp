// What a well-filled store costs: 2,000 keys, a third of them documents.
#include <benchmark/benchmark.h>

#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "quillory/base/saved_data/PendingSaves.h"
#include "quillory/base/saved_data/SavedData.h"
#include "quillory/base/saved_data/SavedDataFile.h"

namespace {

using engine::DataFolder;
using Quillory::PendingSaves;
using Quillory::SavedData;
using Quillory::SavedDataFile;
using Quillory::SavedPairs;

constexpr int KeyCount = 2000;

SavedPairs WellFilledStore() {
    SavedPairs pairs;
    for (int i = 0; i < KeyCount; ++i) {
        const std::string number = std::to_string(i);
        const std::string values[] = {
            number, "Berrinos/" + number + "|3|5|2025-04-29T08:05:03.0000000Z",
            "{\\\"species\\\":\\\"Pompkins\\\",\\\"pieces\\\":[1,2,3],\\\"unlocked\\\":" + number + "}"};
        pairs.Set("AnimalData/Pompkins/" + number, values[i % 3]);
    }
    return pairs;
}

/// Leaves the files of an earlier run.
void PrepareFolder() {
    static const bool isPrepared = [] {
        const SavedPairs pairs = WellFilledStore();
        SavedDataFile::Write(SavedDataFile::GenerateJSON(pairs), DataFolder::Persistent());
        engine::Json preferences{engine::Json::Members()};
        for (const SavedPairs::Pair& pair : pairs) preferences[pair.key] = pair.value;
        preferences["PlayerPref_has_backup"] = "1";
        engine::Files::Write(DataFolder::Get() / "preferences.json", preferences.Write());
        return true;
    }();
    (void)isPrepared;
}

/// The first of these reads the preference store, too, as a start of the game does.
void LoadStore(benchmark::State& state) {
    PrepareFolder();
    for (auto _ : state) {
        SavedData::Init(true);
        state.PauseTiming();
        PendingSaves::Finish();
        state.ResumeTiming();
    }
}

void SaveStoreOnTheMainThread(benchmark::State& state) {
    PrepareFolder();
    SavedData::Init(false);
    int coins = 0;
    for (auto _ : state) {
        SavedData::SetInt("coins", ++coins);
        SavedData::Save();
        state.PauseTiming();
        PendingSaves::Finish();
        state.ResumeTiming();
    }
}

BENCHMARK(LoadStore)->Name("SavedData: the game's start")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(LoadStore)->Name("SavedData: load")->Iterations(200)->Unit(benchmark::kMillisecond);
BENCHMARK(SaveStoreOnTheMainThread)
    ->Name("SavedData: save, on the main thread")
    ->Iterations(500)
    ->Unit(benchmark::kMicrosecond);

}
