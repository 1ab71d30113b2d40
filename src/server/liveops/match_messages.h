// What two players in one match tell each other: whole numbers of four bytes, the lowest first, and nothing else. The receiver
// knows from the moment what it reads. A message that is too short changes nothing.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace framework {

class BaseDto {
public:
    virtual ~BaseDto() = default;
    std::string Serialize() const;
    bool Desserialize(std::string_view data);

protected:
    // The one number of the message; none by default.
    virtual int32_t* Number() { return nullptr; }
};

class PingDto : public BaseDto {};

class ReadyDto : public BaseDto {
public:
    int32_t level = 0;

protected:
    int32_t* Number() override { return &level; }
};

class SyncRealtimeDto : public BaseDto {
public:
    int32_t randomSeed = 0;

protected:
    int32_t* Number() override { return &randomSeed; }
};

class GameOverDto : public BaseDto {
public:
    int32_t score = 0;

protected:
    int32_t* Number() override { return &score; }
};

}  // namespace framework
