// Brings the player's records to the game server and those of the server here.
#pragma once

namespace framework {

class ISyncService {
public:
    virtual ~ISyncService() = default;
    virtual int GetMaxProgress() = 0;  // the highest level that the player has reached on any device
    virtual void ReportMaxProgress(int maxProgress) = 0;
    virtual void SyncData() = 0;       // now, instead of with the next round
    virtual void GetServerTime() = 0;  // tells the clock
};

}  // namespace framework
