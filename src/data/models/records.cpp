/*
 * Adds and subtracts amounts behind one shared check, and reads a team's open attributes.
 */
#include "data/models/records.h"

namespace framework {

bool GameElementData::Fits(const GameElementData& other) const {
    // Keys are not compared here; bringing together amounts of the same thing is left to the
    // caller.
    if (type != other.type) Log::Error("Tried to modify GameElementData of different types.");
    else if (other.value < 0) Log::Error("Value cannot be negative");
    else return true;
    return false;
}

GameElementData& GameElementData::operator+=(const GameElementData& other) {
    if (Fits(other)) value += other.value;
    return *this;
}

GameElementData& GameElementData::operator-=(const GameElementData& other) {
    if (!Fits(other)) return *this;
    // All or nothing: 5 less 7 stays 5, while 5 less 5 gives 0.
    if (value < other.value) Log::Error("Not enough {} of type {}", key, NameOf(type));
    else value -= other.value;
    return *this;
}

GenericPropertyData TeamData::GetProperty(std::string_view id) const {
    const GenericPropertyData* const property = FirstWith(properties, &GenericPropertyData::id, id);
    return property ? *property : GenericPropertyData();
}

// The medal's name, such as "gold", is the id of its property.
int TeamData::GetMedals(TeamMedalType medal) const { return StringExtensions::ToInt(GetProperty(NameOf(medal)).value).value_or(0); }

}  // namespace framework
