// The player's file on the device. It gives the best one there is, with every record of hers that can still be read.
//
// At first it is a copy of the file that ships. When a newer one ships, or hers is damaged, a fresh copy takes over her
// records and then the place of the old file: however the process ends, the next start finds the old or the new one, whole.
// What cannot be read in a damaged file comes from a copy that was made at the start before. The damaged one stays beside
// hers, under a name of its own.
//
// While nothing can be written, since the disk is full or somebody else holds the file, all of that is given in memory, to
// be read. Whoever asks again later gets the file itself: if hers could not even be read, it may say something newer then.
#pragma once

#include <memory>
#include <string>

#include "data/db/sqlite.h"

namespace framework {

class PlayerFile {
public:
    // `renew`: as if a newer file had shipped.
    PlayerFile(std::string path, std::string shipped, bool renew);
    // Throws when there is neither a file of hers nor one that ships.
    std::unique_ptr<Database> Open();
    // If somebody has deleted the file under the game, what is still open of it goes back to its place. False if it was there.
    bool PutBack(const Database& open) const;
    static int CheckDBVersion(const std::string& path);  // 0 when it cannot be read

private:
    std::unique_ptr<Database> ForWriting();
    std::unique_ptr<Database> ForReading(std::unique_ptr<Database> inMemory, const char* why);
    std::unique_ptr<Database> Hers(bool& whole);
    bool OutOfDate(Database& hers);
    std::unique_ptr<Database> TableCopyFlow(Database* hers, bool whole) const;
    bool Replace(const std::string& bytes, bool keepOld) const;
    bool TakePlace() const;

    std::string path_, next_, earlier_, shipped_;
    int shippedVersion_ = 0;
    bool renew_, complained_ = false;
};

}  // namespace framework
