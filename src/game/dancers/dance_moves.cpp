/*
 * Keeps a table of fourteen moves in two formations and answers questions about them: clip names,
 * lengths, beats and camera flights. Lookups in the table go through one bounds-checked helper,
 * which hands out an empty entry for a move outside it, so length, beats and existence need no
 * checks of their own. Moves are counted from 0 here and from 1 in the clip names.
 */
#include "game/dancers/dance_moves.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

namespace game {

namespace {

// Of one formation: its length and its beats, and for each dancer the parts that she dances, by their numbers. One text is for
// all; a dancer without one does as the one before her. "-" is a move without parts.
struct Steps {
    // Zero means that the move does not exist in this formation; `Exists` looks at nothing else.
    float seconds = 0;
    int beats = 0;
    std::array<const char*, DanceMoves::Dancers> parts{};
};

constexpr std::array<std::array<Steps, 2>, DanceMoves::Count> moves{{
    {{{9.7f, 20, {"2334", "1234", nullptr, "1124"}}, {6.7f, 14, {"234", nullptr, "124"}}}},
    {{{8.2f, 16, {"-"}}, {8.2f, 16, {"-"}}}},
    {{{7.567f, 16, {"1"}}, {7.567f, 16, {"1"}}}},
    {{{8.27f, 16, {"1"}}, {8.27f, 16, {"1"}}}},
    {{{}, {5.67f, 12, {"2", "1", "2", "1", "1", "2"}}}},
    {{{7.434f, 16, {"1"}}, {7.434f, 16, {"1"}}}},
    {{{7.367f, 14, {"356", "1346", nullptr, "236"}}, {6.867f, 13, {"346", nullptr, "136"}}}},
    {{{8.4f, 17, {"1467", "12457", nullptr, "1347"}}, {8, 16, {"1457", nullptr, "1247"}}}},
    {{{7.367f, 16, {"1"}}, {7.367f, 16, {"1"}}}},
    {{{6.567f, 14, {"12", "13"}}, {6.567f, 14, {"12", nullptr, "13"}}}},
    {{{7.034f, 14, {"124578", "13478", "14678", "13479", "124579", "14679"}}, {6.767f, 14, {"14578", "12478", "14579", "12479", nullptr, "14579"}}}},
    {{{9.634f, 20, {"1", "2", "3", "2", "4", "3"}}, {}}},
    {{{}, {8.134f, 16, {"1", nullptr, "2", nullptr, "3"}}}},
    {{{}, {8.334f, 16, {"1", nullptr, "3", nullptr, "2"}}}},
}};

// Whatever is not TypeA reads the second column, None and All too.
const Steps& Of(DanceAnimationType formation, int move) {
    static constexpr Steps none;
    return move < 0 || move >= DanceMoves::Count ? none : moves[move][formation == DanceAnimationType::TypeA ? 0 : 1];
}

}  // namespace

bool DanceMoves::Exists(DanceAnimationType formation, int move) { return Of(formation, move).seconds > 0; }
float DanceMoves::Seconds(DanceAnimationType formation, int move) { return Of(formation, move).seconds; }
int DanceMoves::Beats(DanceAnimationType formation, int move) { return Of(formation, move).beats; }

float DanceMoves::BestBeat(int move) {
    // The move is not checked here, unlike in `CheerTime`: it must be 0 to 13.
    static constexpr std::array<float, Count> beats{1.9f, 6.2f, 1.4f, 6, 1.4f, 7.4f, 1.4f, 1.4f, 4.4f, 7.4f, 6, 5.4f, 1.4f, 12.4f};
    return beats[static_cast<size_t>(move)];
}

std::vector<std::string> DanceMoves::Clips(DanceAnimationType formation, int move, int dancer) {
    std::vector<std::string> clips;
    if (!Exists(formation, move) || dancer < 0 || dancer >= Dancers) return clips;
    // The walk back ends because every entry with a length names parts for dancer 0. In the first
    // move of TypeA, dancer 5 falls back to dancer 3, whose "1124" gives dance_01_1, dance_01_1,
    // dance_01_2 and dance_01_4.
    const auto& parts = Of(formation, move).parts;
    while (!parts[dancer]) --dancer;
    for (const char* part = parts[dancer]; *part; ++part)
        clips.push_back(*part == '-' ? fmt::format("dance_{:02}", move + 1) : fmt::format("dance_{:02}_{}", move + 1, *part));
    return clips;
}

std::string DanceMoves::CameraClip(DanceAnimationType formation, int move) {
    // These moves have a flight for each formation, such as dance_01_a and dance_01_b; the others
    // share one, such as dance_02.
    const bool two = move == 0 || (move >= 6 && move <= 10);
    return fmt::format("dance_{:02}{}", move + 1, !two ? "" : formation == DanceAnimationType::TypeA ? "_a" : "_b");
}

float DanceMoves::CheerTime(int move) {
    static constexpr float times[] = {6.13f, 2, 5, 5.57f, 3.5f, 4, 1, 4.12f, 5, 5.67f, 3, 4.23f, 5.86f, 5.6f};
    return move < 0 || move >= Count ? 0 : times[move];
}

int DanceMoves::BlendIndex(int move) {
    // Sixteen places, two more than there are moves; a number outside them comes back unchanged.
    static constexpr int indices[] = {7, 1, 2, 11, 4, 4, 10, 6, 8, 9, 12, 11, 13, 13, 9, 15};
    return move < 0 || move >= static_cast<int>(std::size(indices)) ? move : indices[move];
}

DanceAnimationType DanceMoves::Next(DanceAnimationType formation, int move) {
    if (formation == DanceAnimationType::None) formation = DanceAnimationType::TypeA;
    // All is kept without a look at the table. Move 11 has no TypeB, so TypeB turns into TypeA for
    // it.
    if (formation == DanceAnimationType::All || Exists(formation, move)) return formation;
    return formation == DanceAnimationType::TypeA ? DanceAnimationType::TypeB : DanceAnimationType::TypeA;
}

}  // namespace game
