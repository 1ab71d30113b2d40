// The fourteen moves of the team: what each of the six dancers plays in each of the two formations, how long it takes, and
// how the camera flies meanwhile.
#pragma once

#include <string>
#include <vector>

namespace game {

enum class DanceAnimationType { None, TypeA, TypeB, All };

class DanceMoves {
public:
    static constexpr int Count = 14, Dancers = 6;
    // Some moves exist in one formation only.
    static bool Exists(DanceAnimationType formation, int move);
    static std::vector<std::string> Clips(DanceAnimationType formation, int move, int dancer);  // one after another
    static float Seconds(DanceAnimationType formation, int move);
    static int Beats(DanceAnimationType formation, int move);
    static float BestBeat(int move);                        // on which who leads is seen best
    static bool IsAdvanced(int move) { return move >= 8; }  // it has a star, and is worth more
    static std::string CameraClip(DanceAnimationType formation, int move);
    static float CheerTime(int move);
    static int BlendIndex(int move);

    // One half of the stage answers the other, in both formations: whoever stands there is turned over, and so is what she dances.
    static bool IsMirrored(int dancer) { return dancer == 1 || dancer == 3 || dancer == 4; }

    // To the other formation, or to the closing pose.
    static std::string ToB(int dancer) { return Numbered("a_b_0", dancer); }
    static std::string ToA(int dancer) { return Numbered("b_a_0", dancer); }
    static std::string Hello(int dancer) { return Numbered("hello_0", dancer); }
    static std::string Win(int dancer) { return Numbered("win_0", dancer); }
    static std::string Joy(int dancer) { return Numbered("joy_0", dancer); }  // the last picture of it, which lives on

    // The formation in which the next move is danced: the same one, if it can be.
    static DanceAnimationType Next(DanceAnimationType formation, int move);

private:
    static std::string Numbered(const char* name, int dancer) { return name + std::to_string(dancer + 1); }
};

}  // namespace game
