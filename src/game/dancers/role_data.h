// Who the player can be and how she looks: default outfits, the design of her face, her saved outfits, the crew, and what the
// town's invitations ask for. Ask for it by `Inject<RoleData>`.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/core/room_state.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

using namespace framework;

enum class DesignFaceStep : int { Face, Eye, Nose, Mouth, Skin, SkinOther, Eyecolor, Eyebrow, Fat };
enum class TShowAniName {
    AniName_None,
    AniName_Stand,
    AniName_Walk,
    AniName_Error,
    AniName_Win,
    AniName_Fall,
    AniName_Fall1,
    AniName_TPoes1,
    AniName_TPoes2,
    AniName_TPoes3,
    AniName_TPoes4,
    AniName_TPoes5
};
enum class TPoesAniValue { AniValue_None, AniValue_TPoes1, AniValue_TPoes2, AniValue_TPoes3, AniValue_TPoes4, AniValue_TPoes5 };

using Ids = std::vector<std::string>;

// A member of the crew: what she wears, her make-up, her skin and her shape.
struct CrewRoleData {
    bool isGirl = true;
    Ids allCloths, allMakeupTools;
    int colorIndex = 0;
    bool isLock = false;
    int fatIndex = 0;
    std::optional<Color> hairColor{};  // if not that of her style
    Ids face{};                        // "Mouth,2": choices other than those that come with her skin
    std::string photo{};               // of who dances for another team
};

// What an invitation asks for: a main word and words that go with it.
struct DressCode {
    std::string masterProperty;
    Ids deputyProperties;
    const std::string& randromDeputyProperty() const;
};

// A style of clothes, as the player reads it.
std::string StyleWord(const std::string& style);

class RoleData : public RoomState<RoleData> {
public:
    RoleData();

    GameCharacterTypes curRole = GameCharacterTypes::Ada;
    std::string CurRoleName(bool isCurrent) const;  // or of somebody else
    // Ids of the catalogue. A role without an outfit of its own is an error in the log.
    const Ids& GameDesignDressInfos(GameCharacterTypes role) const;
    bool IsDefaultDress(std::string_view itemId) const;
    std::vector<std::vector<CrewRoleData>> crewGroupsList;

    static Color GetColorByIndex(int skin);  // white for an unknown one

    // The outfits of this run, one for each role that has any; see outfit_record.h for how they are stored.
    std::vector<KiwaCharacterRecordData> recordCharacterDic;
    void AddCharacterRecord(GameCharacterTypes role, Ids dressIds);
    void AddCharacterRecord(GameCharacterTypes role, KiwaCharacterRecordData record);
    void RemoveCharacterDressRecord(GameCharacterTypes role);
    bool HasCharacterRecord(GameCharacterTypes role) const { return FindRecord(role) != nullptr; }
    Ids GetCharacterDressRecord(GameCharacterTypes role) const;
    Ids GetCharacterFaceRecord(GameCharacterTypes role) const;

    // The face that she has: a choice for each step, and the same as names of pictures ("face_04").
    std::vector<std::pair<DesignFaceStep, int>> designFaceDataDic;
    Ids designFaceDataList;
    void AddDesignFaceData(DesignFaceStep step, int index);
    int DesignFace(DesignFaceStep step) const;                                              // -1 if nothing was chosen
    Ids GetDesingFaceDataList() const;                                                      // "Face,3"
    static std::optional<std::pair<DesignFaceStep, int>> ReadFace(std::string_view entry);  // one of them
    void InitDesignFaceDataByRecord();
    void SetDesignFaceDataInList(DesignFaceStep step, int index);

    std::vector<DressCode> mDressCodes;
    std::string CurMasterProperty, CurDeputyProperty;
    void RandromPropertys();

    // States of the dancers' machines; "" for what has none.
    std::string getTShowAniName(TShowAniName name) const;
    std::string getFallAniName(int index) const;
    std::string getTShowTpoesAniName(TPoesAniValue value) const;

private:
    const KiwaCharacterRecordData* FindRecord(GameCharacterTypes role) const;
};

}  // namespace game

NAMES(framework::GameCharacterTypes, None, Ada, Bella, Kelly, Regina)
NAMES(game::DesignFaceStep, Face, Eye, Nose, Mouth, Skin, SkinOther, Eyecolor, Eyebrow, Fat)
