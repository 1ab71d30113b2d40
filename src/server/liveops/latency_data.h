// How long a message takes to another player: half of ten ways there and back, without those that took unusually long.
#pragma once

#include <vector>

namespace framework {

class LatencyData {
public:
    static constexpr int NUM_OF_SAMPLES = 10;
    void Reset() { samplesList_.clear(); }
    void StartSample();
    void EndSample();
    bool IsFinished() const { return samplesList_.size() == NUM_OF_SAMPLES; }
    float CalcLatency();  // seconds; the outliers are gone afterwards
    static float CalcAverage(const std::vector<float>& list);

private:
    std::vector<float> samplesList_;
    double lastTime_ = 0;
};

}  // namespace framework
