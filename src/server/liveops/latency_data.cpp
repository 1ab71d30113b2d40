#include "server/liveops/latency_data.h"

#include <cmath>
#include <numeric>

#include "engine/time.h"

namespace framework {

void LatencyData::StartSample() { lastTime_ = engine::Time::Exact(); }
void LatencyData::EndSample() { samplesList_.push_back(static_cast<float>((engine::Time::Exact() - lastTime_) * 0.5)); }

float LatencyData::CalcAverage(const std::vector<float>& list) {
    return list.empty() ? 0 : std::accumulate(list.begin(), list.end(), 0.f) / static_cast<float>(list.size());
}

float LatencyData::CalcLatency() {
    const float mean = CalcAverage(samplesList_);
    std::erase_if(samplesList_, [mean](float sample) { return std::abs(sample - mean) > 0.35f * mean; });
    return CalcAverage(samplesList_);
}

}  // namespace framework
