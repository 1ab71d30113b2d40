// Draws a dressed dancer into a picture, to look at clothes, colours and light without playing the game:
//
//     build/portrait OUT.png [angle=20] [zoom=1] [look=1.0] [aside=0] [clip=com_standby@0.5] [face=0,3,1,2] [skin=#8a5638] [near] top_001_1
//     skirts_001_1 ...
//
// Without items she wears a whole outfit; `near` gives her round outlines, as rooms do that show her face. Run it in the project's folder.
#include <cstdio>

#include "dressing.h"
#include "engine/camera.h"
#include "engine/engine.h"

using namespace dressing;

// Renders one still image of a dressed figure without a window and saves it to the path in the
// first argument. The engine starts first, then the remaining words are sorted into settings and
// items to wear. The figure is made from a template, dressed, shaped, tinted, posed and turned,
// and a camera is set in front of it. Two frames are run before the picture is saved, and the
// engine stops last.
int main(int count, char** words) {
    StartOptions options;
    options.show = StartOptions::Show::Offscreen;
    options.width = 768;
    options.height = 1024;
    options.clock = 1.f / 30;
    options.sound = false;
    Engine::Start(options);
    float angle = 20, zoom = 1, look = 0.62f, aside = 0, time = 0.5f;
    std::string clip = "com_standby";
    std::vector<std::string> worn;
    // Each character except a comma becomes one number, so 0,3,1,2 gives four entries, and 12
    // would give 1 and 2.
    std::vector<int> face;
    bool near = false;
    // Zero alpha means that no skin colour was given, and the tint is then left out.
    Color skin{0, 0, 0, 0};
    for (int i = 2; i < count; ++i) {
        const std::string word = words[i];
        const size_t sign = word.find('=');
        const std::string value = sign == std::string::npos ? "" : word.substr(sign + 1);
        if (word.starts_with("angle=")) angle = std::stof(value);
        else if (word.starts_with("zoom=")) zoom = std::stof(value);
        else if (word.starts_with("look=")) look = std::stof(value);
        else if (word.starts_with("aside=")) aside = std::stof(value);
        else if (word == "near") near = true;
        else if (word.starts_with("skin=")) Color::Parse(value, skin);
        else if (word.starts_with("face="))
            for (const char sign : value) sign == ',' ? void() : face.push_back(sign - '0');
        else if (word.starts_with("clip=")) {
            clip = value.substr(0, value.find('@'));
            if (value.find('@') != std::string::npos) time = std::stof(value.substr(value.find('@') + 1));
        } else worn.push_back(word);
    }
    // A single named item replaces this entire list, body and head included.
    if (worn.empty())
        worn = {"body_002",   "head_001",  "eyelash_001",  "eyebrow_001_1", "eyecolor_001_1",
                "hair_002_1", "top_001_1", "skirts_001_1", "socks_001_1",   "shoes_001_1"};

    // Only the first item decides which doll is loaded; the list can't be empty here.
    const bool boy = worn.front().starts_with("boy");
    const auto player = Template::Load(boy ? "basic/boy_doll" : "basic/player");
    if (!player || count < 2) return std::fputs("portrait OUT.png [items]\n", stderr), 1;
    const Ref<Object> dancer = player->Make();
    const auto items = Catalogue();
    for (const std::string& id : worn) Wear(*dancer, items, id);
    Shape(*dancer, face);
    if (skin.a > 0) Tint(*dancer, {"body", "_head_"}, skin);
    TuckToes(*dancer, worn);
    for (const Ref<SkinnedRenderer>& renderer : dancer->AllBelow<SkinnedRenderer>()) renderer->seenFromNear = near;
    // With none the pose is left alone, and so it is when no clip is found.
    if (clip != "none")
        if (const auto found = ClipFor(*dancer, clip)) Strike(*dancer, *found, time);
    dancer->SetAngles({0, angle, 0});

    const Ref<Object> eye = Object::Create("Camera");
    Camera* const camera = eye->Add<Camera>();
    camera->color = {0.80f, 0.77f, 0.94f, 1};
    // A larger zoom narrows the view: zoom=2 gives 10 instead of 20, so the figure fills more of
    // the picture.
    camera->fieldOfView = 20 / zoom;
    // The same aside in both points shifts the camera without turning it. With look at 0.62 it
    // stands at height 0.87, looking slightly down.
    eye->SetPosition({aside, look + 0.25f, 4});
    eye->LookAt({aside, look, 0});
    Engine::Frame();
    Engine::Frame();
    Screen::Picture()->SavePng(words[1], false);
    Engine::Stop();
    return 0;
}
