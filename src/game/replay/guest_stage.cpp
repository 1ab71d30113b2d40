#include "engine/image.h"
#include "engine/polished_floor.h"
#include "engine/renderer.h"
#include "engine/spotlight.h"
#include "game/dance/stage/stage_wall.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

// Other teams dance in a garden of their own, so that nobody takes their show for hers: it puts its wall, floor and curtains in the place of those
// that they chose.
class GuestStage : public GameView {
public:
    Ref<Object> scenery;
    std::shared_ptr<Sprite> wall, curtain;
    Ref<MeshRenderer> floor;  // one that looks like it
    static void Describe(auto& type) { FIELDS(type, scenery, wall, curtain, floor); }

    void OnStart() override {
        GameView::OnStart();
        for (const Ref<StageWall>& chosen : scenery->AllBelow<StageWall>()) {
            const Ref<Image> picture = chosen->object->Get<Image>();
            picture->sprite = wall;
            picture->color = Color();
        }
        for (const Ref<engine::PolishedFloor>& chosen : scenery->AllBelow<engine::PolishedFloor>()) {
            const Ref<MeshRenderer> body = chosen->object->Get<MeshRenderer>();
            body->mesh = floor->mesh;
            body->materials = floor->materials;
        }
        // Coloured lamps would bleach the rainbow and the golden floor.
        if (const Ref<StageBeams> lamps = scenery->GetBelow<StageBeams>())
            for (Object* const light : lamps->object->Children()) light->SetActive(false);
        for (const char* const side : {"Left", "Right"})
            if (const Ref<Object> chosen = scenery->FindBelow(side)) chosen->Get<Image>()->sprite = curtain;
    }
};

static const Registered<GuestStage> registered;

}  // namespace game
