// What fingers do to interface elements, and how these arrange themselves.
#include "engine/button.h"
#include "engine/canvas.h"
#include "engine/event_trigger.h"
#include "engine/events.h"
#include "engine/gestures.h"
#include "engine/grid_layout.h"
#include "engine/image.h"
#include "engine/input_field.h"
#include "engine/scroll_view.h"
#include "engine/touch.h"
#include "engine/window.h"
#include "harness.h"

using namespace engine;

namespace {

// Collects the calls of all objects in one list, so that their order across objects can be
// checked. The fixture empties it before each test, and tests clear it again between steps.
std::vector<std::string> heard;
using Heard = std::vector<std::string>;

// Tells what it hears: everything, or all but drags.
class Ear : public Component {
public:
    static void Describe(auto&) {}
    // An entry is the object's name and one word, such as "Button down".
    void Say(const char* what) { heard.push_back(object->Name() + " " + what); }
    void OnPointerDown(PointerEvent&) override { Say("down"); }
    void OnPointerUp(PointerEvent&) override { Say("up"); }
    void OnPointerClick(PointerEvent&) override { Say("click"); }
};
class DragEar : public Ear {
public:
    // Sums the deltas, so the whole way can be checked even when several movements arrive as one.
    Vector2 way{0};
    void OnDragBegin(PointerEvent&) override { Say("begins"); }
    void OnDrag(PointerEvent& event) override {
        Say("drags");
        way += event.delta;
    }
    void OnDragEnd(PointerEvent&) override { Say("ends"); }
};
const Registered<Ear> ear;
const Registered<DragEar> dragEar;

class Interface : public GameTest {
protected:
    Interface() { heard.clear(); }
    // Objects on a canvas before a camera of its own.
    Ref<Object> Show(const std::string& children) {
        // The children are pasted as text into a JSON list: objects parted by commas, or an empty
        // string for a canvas without children.
        Load(R"({"objects": [
            {"name": "Camera_UI", "position": [0, 500, 0], "Camera": {"orthographic": true, "layers": [5]}},
            {"name": "Canvas", "layer": "UI", "Canvas": {}, "children": [)" +
             children + "]}]}");
        return Object::Find("Canvas");
    }
};

TEST_F(Interface, FillsTheScreen) {
    // Anchored to the top right corner and moved by -50 both ways, it lies at 1366 - 50 = 1316 and
    // 768 - 50 = 718. The canvas stands at the middle of the screen, 683, so the corner is 633
    // pixels away, which is 6.33 in the world at 100 pixels to a unit.
    const auto canvas = Show(R"({"name": "Corner", "anchor": "top right", "at": [-50, -50], "Image": {}})");
    EXPECT_EQ(canvas->Size(), Vector2(1366, 768));
    EXPECT_NEAR(PlaceOf("Corner").x, 1316, 0.1f);
    EXPECT_NEAR(PlaceOf("Corner").y, 718, 0.1f);
    EXPECT_NEAR(Object::Find("Corner")->WorldPosition().x - canvas->WorldPosition().x, 6.33f, 0.001f);
    // A new width needs a new Start before the canvas can show it.
    options.width = 1024;
    Start();
    EXPECT_EQ(Show("")->Size(), Vector2(1024, 768));
}

TEST_F(Interface, WhatEndsAtItsSidesIsLargerOnLongScreens) {
    const auto canvas = Show(R"({"name": "Side", "at": [400, 0], "Image": {}}, {"name": "Foot", "anchor": "bottom", "Image": {}})");
    // The canvas is now 800 wide and stretched over 1366 pixels. Side, at 400 from the middle, is
    // at half of 800 and so lands on the right edge. Foot must still touch the bottom, so the
    // height has to be fitted to the same scale.
    canvas->Get<Canvas>()->widest = 800;
    Frames();
    EXPECT_NEAR(PlaceOf("Side").x, 1366, 0.1f);
    EXPECT_NEAR(PlaceOf("Foot").y, 0, 0.1f);
    // This is wider than the screen, so it changes nothing and the canvas has the size of the
    // screen again.
    canvas->Get<Canvas>()->widest = 1800;
    Frames();
    EXPECT_EQ(canvas->Size(), Vector2(1366, 768));
}

TEST_F(Interface, TellsEachTouchInOrder) {
    Show(R"({"name": "Panel", "size": [600, 400], "Image": {}, "DragEar": {}, "children": [
        {"name": "Button", "Image": {}, "Ear": {}, "children": [{"name": "Label", "Image": {}}]}]})");
    // Label has an image but no component that listens, so the touch goes up to its parent, the
    // Button.
    Tap("Label");
    EXPECT_EQ(heard, (Heard{"Button down", "Button up", "Button click"}));
    heard.clear();
    Press("Button");
    Move({3, 0});  // a trembling finger
    Release();
    EXPECT_EQ(heard.back(), "Button click");
    heard.clear();
    // Button hears the press but does not take drags, so the drag goes to the Panel above it in
    // the tree. Button gets its "up" as soon as the drag begins, and no click. The three steps
    // give three "drags", the first of them right after the beginning.
    Drag("Button", {60, 0}, 3);
    EXPECT_EQ(heard, (Heard{"Button down", "Panel begins", "Button up", "Panel drags", "Panel drags", "Panel drags", "Panel ends"}));
    heard.clear();
    // 200 to the right is still on the Panel, which reaches 300 from its middle, but beside the
    // Button.
    TapAt(PlaceOf("Panel") + Vector2(200, 0));
    EXPECT_EQ(heard, (Heard{"Panel down", "Panel up", "Panel click"}));
    heard.clear();
    // The middle of the Panel is covered by the Button, so that is what gets pressed. The single
    // step of 500 ends beyond the Panel's edge, and the Panel still hears the drag to its end.
    Press("Panel");
    Move({500, 0});
    Release();
    EXPECT_EQ(heard, (Heard{"Button down", "Panel begins", "Button up", "Panel drags", "Panel ends"}));
}

TEST_F(Interface, KeepsTheFingerWithWhomItPressed) {
    const auto canvas = Show(R"({"name": "Tool", "at": [-300, 0], "Image": {}, "DragEar": {}},
                                {"name": "Shield", "size": [1366, 768], "active": false, "Image": {}})");
    const auto tool = Object::Find("Tool");
    Press("Tool");
    // The finger would no longer find the Tool in three ways: its image ignores touches, the
    // Shield covers the screen, and it has left the canvas. The press has already chosen it, so it
    // must go on hearing the finger.
    Object::Find("Tool")->Get<Image>()->touches = false;
    canvas->Child("Shield")->SetActive(true);
    tool->SetParent(nullptr, Keep::World);
    // Several movements between two frames are one.
    const Vector2 from = Touches::Pointer();
    for (const float x : {20.f, 40.f, 60.f}) Touches::Pretend(Touch::Phase::Moved, from + Vector2(x, 0));
    Frames(2);
    Touches::Pretend(Touch::Phase::Ended, from + Vector2(60, 0));
    Frames();
    EXPECT_EQ(heard, (Heard{"Tool down", "Tool begins", "Tool drags", "Tool up", "Tool ends"}));
    // The positions 20, 40 and 60 came before one frame and gave a single "drags", whose delta
    // must be the whole 60 and not just the last step of 20.
    EXPECT_NEAR(tool->Get<DragEar>()->way.x, 60, 0.01f);

    heard.clear();
    tool->SetParent(canvas.Get(), Keep::World);
    // The Shield is still active and covers the screen, so the Tool has to come before it to be
    // pressed again.
    tool->ToFront();
    tool->Get<Image>()->touches = true;
    Press("Tool");
    // Ending an object under the finger must leave the later movement and release without a
    // receiver: no drag and no "up" may follow.
    tool->Destroy();
    Move({50, 0});
    Release();
    EXPECT_EQ(heard, (Heard{"Tool down"}));
}

TEST_F(Interface, HitsWhatIsSeenOnTop) {
    // Later siblings lie on top of earlier ones, except for Front: its own canvas with order 5
    // puts it above Cover, which comes after it at the same place.
    Show(R"({"name": "Below", "size": [400, 400], "Image": {}},
            {"name": "Group", "CanvasGroup": {}, "children": [{"name": "Above", "Image": {}}]},
            {"name": "Window", "at": [300, 0], "Mask": {}, "children": [{"name": "Wide", "size": [300, 50], "Image": {}}]},
            {"name": "Front", "at": [-150, 0], "size": [50, 50], "Canvas": {"overrideSorting": true, "order": 5}, "Image": {}},
            {"name": "Cover", "at": [-150, 0], "size": [50, 50], "Image": {}})");
    Frames();
    // Takes an offset from the middle of the screen, (683, 384), and gives the name of what is hit
    // there, or an empty string for nothing.
    const auto hit = [](Vector2 at) {
        const auto found = Canvas::TopmostAt(Vector2(683, 384) + at);
        return found ? found->Name() : "";
    };
    const auto above = Object::Find("Above");
    const auto group = Object::Find("Group")->Get<CanvasGroup>();
    EXPECT_EQ(hit({0, 0}), "Above");
    // A depth of zero leaves the element as wide and high as before, so it can still be hit. With
    // a scale of zero on all axes it has no area, and what lies beneath it is found.
    above->SetScale({1, 1, 0});
    EXPECT_EQ(hit({0, 0}), "Above");
    above->SetScale(0);
    EXPECT_EQ(hit({0, 0}), "Below");
    above->SetScale(1);
    group->touches = false;
    EXPECT_EQ(hit({0, 0}), "Below");
    group->touches = true;
    above->Get<Image>()->SetEnabled(false);
    EXPECT_EQ(hit({0, 0}), "Below");
    // Wide reaches from 150 to 450, far beyond its parent. Below ends at 200, so at 230 there is
    // nothing else that could be hit, and an empty answer there shows the effect of the mask.
    EXPECT_EQ(hit({300, 0}), "Wide");
    EXPECT_EQ(hit({230, 0}), "");  // the mask hides it there
    EXPECT_EQ(hit({-150, 0}), "Front");
    // Turned by 45 degrees, the square of 400 has its corners on the axes, about 283 from the
    // middle, so (0, 250) is now inside. Along the diagonal it reaches just 200, and (190, -190)
    // is about 269 away, although it was inside before the turn.
    Object::Find("Below")->SetAngles({0, 0, 45});
    EXPECT_EQ(hit({0, 250}), "Below");
    EXPECT_EQ(hit({190, -190}), "");
}

TEST_F(Interface, StandsInTheWorldToo) {
    Load(R"({"objects": [
        {"name": "Camera", "position": [0, 1, 4], "rotation": [0, 180, 0], "Camera": {"fieldOfView": 40}},
        {"name": "Doll", "rotation": [0, 200, 0], "children": [
            {"name": "Sign", "size": [200, 100], "position": [0, 1, 0], "scale": 0.01, "Canvas": {"place": "world"}, "children": [
                {"name": "Left", "anchor": "left", "at": [-20, 0], "size": [40, 40], "Image": {}, "Ear": {}}]}]}]})");
    EXPECT_LT(PlaceOf("Left").x, 500);  // she looks at the camera, and so does the sign
    Tap("Left");
    EXPECT_EQ(heard.back(), "Left click");
    TapAt(PlaceOf("Left") + Vector2(60, 0));
    // These are the three calls of the first tap: down, up and click. The tap 60 pixels to the
    // side has added none.
    EXPECT_EQ(heard.size(), 3u);
    // Turns a place on the screen into one on the element, counted from the element's own middle,
    // so its own place gives 0.
    const std::optional<Vector2> point = Canvas::PointOn(*Object::Find("Left"), PlaceOf("Left"));
    EXPECT_NEAR(point->x, 0, 0.01f);
}

TEST_F(Interface, IsSwitchedOffAsAWhole) {
    Show(R"({"name": "Tool", "Image": {}, "DragEar": {}})");
    Press("Tool");
    EXPECT_TRUE(Events::IsOverInterface());
    // Switching off drops the press for good. After switching on again the same finger still moves
    // and lifts, but the Tool hears neither a drag nor an "up".
    Events::SetEnabled(false);
    Move({50, 0});
    Events::SetEnabled(true);
    Move({-50, 0});
    Release();
    EXPECT_EQ(heard, (Heard{"Tool down"}));

    heard.clear();
    // With one finger allowed, the second is ignored for both its press and its release, so Tool
    // hears one "down" from the two. Finger 0 lifts before the setting changes back, which leaves
    // no old press for the next check.
    Touches::SetMultiTouch(false);
    Press("Tool", 0);
    Press("Tool", 1);
    Release(1);
    EXPECT_EQ(heard, (Heard{"Tool down"}));
    Release(0);
    Touches::SetMultiTouch(true);
    heard.clear();
    Press("Tool", 0);
    Press("Tool", 1);
    EXPECT_EQ(heard, (Heard{"Tool down", "Tool down"}));
}

TEST_F(Interface, TheMouseIsAFingerThatAlsoHovers) {
    // Long is 900 high and sits 300 below the middle, so its top meets the top of the Panel at
    // 150. Button is 300 above the middle of Long, which puts it in the middle of the screen,
    // under the mouse.
    Show(R"({"name": "Panel", "size": [300, 300], "Image": {}, "ScrollView": {"content": "Long"}, "children": [
        {"name": "Long", "size": [300, 900], "at": [0, -300], "children": [{"name": "Button", "at": [0, 300], "Image": {}, "Ear": {}}]}]})");
    // Enters minus exits. It has to stay 1 while the mouse is over the Button, because a child
    // counts as inside the Panel.
    int inside = 0;
    EventTrigger* const trigger = Object::Find("Panel")->Add<EventTrigger>();
    trigger->Add(HookPointerEnter, [&](PointerEvent&) { ++inside; });
    trigger->Add(HookPointerExit, [&](PointerEvent&) { --inside; });
    const auto mouse = [&](uint32_t type, int x, int y) {
        // SDL_Event is a union, so the fields that are filled must be those that belong to the
        // type.
        SDL_Event event{};
        event.type = type;
        if (type == SDL_MOUSEMOTION) event.motion.x = x, event.motion.y = y;
        else if (type == SDL_MOUSEWHEEL) event.wheel.preciseY = static_cast<float>(y);
        else event.button.button = SDL_BUTTON_LEFT, event.button.x = x, event.button.y = y;
        Window::Pretend(event);
        Frames();
    };
    mouse(SDL_MOUSEMOTION, 683, 384);
    EXPECT_EQ(inside, 1);
    EXPECT_TRUE(Events::IsOverInterface());
    mouse(SDL_MOUSEBUTTONDOWN, 683, 384);
    EXPECT_EQ(inside, 1);
    mouse(SDL_MOUSEBUTTONUP, 683, 384);
    EXPECT_EQ(heard, (Heard{"Button down", "Button up", "Button click"}));
    const float before = Object::Find("Long")->Position().y;
    // Turning the wheel down moves the content up, which shows what lies further below.
    mouse(SDL_MOUSEWHEEL, 0, -1);
    EXPECT_GT(Object::Find("Long")->Position().y, before);
    mouse(SDL_MOUSEMOTION, 5, 5);
    EXPECT_EQ(inside, 0);
    EXPECT_FALSE(Events::IsOverInterface());
}

TEST_F(Interface, ButtonsAndTriggersCallWhoIsNamed) {
    // A target is the path of an object, then a component and its method. A click on Play also
    // clicks Doll, and a press on Doll clicks Play.
    Show(R"json({"name": "Play", "at": [-300, 0], "Image": {}, "Button": {"onClick": ["/Canvas/Doll:Button.Click"]}},
                {"name": "Doll", "Image": {}, "Button": {}, "EventTrigger": {"onDown": ["/Canvas/Play:Button.Click"]}})json");
    int plays = 0, dolls = 0, entered = 0;
    const auto play = Object::Find("Play")->Get<Button>(), doll = Object::Find("Doll")->Get<Button>();
    play->clicked.Add(play.Get(), [&] { ++plays; });
    doll->clicked.Add(doll.Get(), [&] { ++dolls; });
    Tap("Play");
    EXPECT_EQ(plays, 1);
    EXPECT_EQ(dolls, 1);
    play->interactable = false;
    Tap("Play");
    EXPECT_EQ(plays, 1);
    Object::Find("Doll")->Get<EventTrigger>()->Add(HookPointerEnter, [&](PointerEvent&) { ++entered; });
    Press("Doll");
    // Play is still not interactable. That stops taps, as the check before shows, but not a Click
    // called by another object, so the count rises from 1 to 2.
    EXPECT_EQ(plays, 2);
    // A finger has no hovering before it touches, so its press also counts as entering.
    EXPECT_EQ(entered, 1);
}

TEST_F(Interface, OnlyOneOfAGroupIsOn) {
    Show(R"({"name": "Group", "ToggleGroup": {}},
            {"name": "A", "at": [-300, 0], "Image": {}, "Toggle": {"group": "/Canvas/Group", "on": true, "mark": "Mark"}, "children": [{"name": "Mark"}]},
            {"name": "B", "Image": {}, "Toggle": {"group": "/Canvas/Group"}})");
    const auto a = Object::Find("A")->Get<Toggle>(), b = Object::Find("B")->Get<Toggle>();
    const auto group = Object::Find("Group")->Get<ToggleGroup>();
    a->changed.Add(a.Get(), [&](bool on) { heard.push_back(on ? "a on" : "a off"); });
    b->changed.Add(b.Get(), [&](bool on) { heard.push_back(on ? "b on" : "b off"); });
    Tap("B");
    // The group does not allow none to be on, so tapping B again leaves it on and tells nobody.
    // The two entries come from the first tap, where A goes off before B goes on.
    Tap("B");
    EXPECT_EQ(heard, (Heard{"a off", "b on"}));
    EXPECT_EQ(group->FirstOn(), b);
    EXPECT_FALSE(a->object->Child("Mark")->Active());
    group->allowsNone = true;
    Tap("B");
    EXPECT_EQ(heard.back(), "b off");
    heard.clear();
    a->SetQuietly(true);
    EXPECT_TRUE(heard.empty());
    // A was switched on without a call to its listeners. That it now tells of going off shows that
    // it really was on.
    group->SetAllOff();
    EXPECT_EQ(heard, (Heard{"a off"}));
}

TEST_F(Interface, GridsFollowTheirChildren) {
    // Three cells and two gaps take 3 * 100 + 2 * 10 = 320 of the 330, and a fourth would not fit.
    // The inactive child takes no cell, so "4" is third in the first row, with its middle at 2 *
    // 110 + 50 = 270 from the left. "5" starts the second row, 60 lower, at 25 + 60 = 85 from the
    // top.
    Show(R"({"name": "Grid", "size": [330, 400], "GridLayout": {"cell": [100, 50], "spacing": [10, 10]}, "children": [
        {"name": "1"}, {"name": "2"}, {"name": "3", "active": false}, {"name": "4"}, {"name": "5"}]})");
    const auto grid = Object::Find("Grid");
    const auto at = [&](const char* name) { return Vector2(grid->Child(name)->Position()); };
    EXPECT_EQ(at("1"), Vector2(-165 + 50, 200 - 25));  // at once
    EXPECT_EQ(at("4"), Vector2(-165 + 270, 200 - 25));
    EXPECT_EQ(at("5"), Vector2(-165 + 50, 200 - 85));
    // Without "1" the row is "2", "4", "5", so "5" moves up to the third cell.
    grid->Child("1")->Destroy();
    Frames(2);
    EXPECT_EQ(at("5"), Vector2(-165 + 270, 200 - 25));
    // In one column "5" is in the third row, at 25 + 2 * 60 = 145 from the top.
    grid->Get<GridLayout>()->columns = 1;
    Frames();
    EXPECT_EQ(at("5"), Vector2(-165 + 50, 200 - 145));
}

TEST_F(Interface, ListsScrollAndSpringBack) {
    Show(R"({"name": "List", "size": [300, 400], "ScrollView": {"content": "Content"}, "Mask": {}, "children": [
        {"name": "Content", "size": [300, 1000], "anchor": "top", "pivot": [0.5, 1], "children": [
            {"name": "Item", "at": [0, 350], "Image": {}, "Ear": {}}]}]})");
    const auto list = Object::Find("List")->Get<ScrollView>();
    EXPECT_EQ(list->VerticalPosition(), 1);
    Press("Item");
    // The content hangs by its top edge at 200, half the height of the list, so 50 upwards brings
    // it to 250. The Item under the finger takes no drags, so the list gets them, and the Item
    // hears no click.
    Move({0, 50}, 0, 5);
    EXPECT_NEAR(list->content->Position().y, 250, 0.1f);  // it stays under the finger
    Release();
    EXPECT_GT(list->velocity.y, 100);
    EXPECT_EQ(heard, (Heard{"Item down", "Item up"}));
    // The speed at release carries the content on past 260 before it comes to a full stop at
    // exactly 0.
    RunFor(0.2f);
    EXPECT_GT(list->content->Position().y, 260);
    EXPECT_TRUE(RunUntil([&] { return list->velocity.y == 0; }));

    list->SetVerticalPosition(1);
    list->Stop();
    Press("List");
    // Starting from 200, following the finger fully would bring the content to 0. It must lag
    // behind and stay above 60, then return to the top after the release.
    Move({0, -200}, 0, 5);
    EXPECT_LT(list->content->Position().y, 199);
    EXPECT_GT(list->content->Position().y, 60);  // pulled over its end it follows less and less
    Release();
    EXPECT_TRUE(RunUntil([&] { return list->VerticalPosition() == 1; }, 1));

    // Positions run from 0 at the bottom to 1 at the top. Values outside that range have to settle
    // at the nearer end.
    for (const auto& [wrong, right] : {std::pair{-10.f, 0.f}, {10.f, 1.f}}) {
        list->SetVerticalPosition(wrong);
        EXPECT_TRUE(RunUntil([&] { return list->VerticalPosition() == right; }, 1));
    }
    list->content->SetPosition({0, -10000, 0});
    EXPECT_TRUE(RunUntil([&] { return list->VerticalPosition() == 1; }, 1));
    // A list can lose its content. Dragging it must then do no harm, and its position reads as 0.
    list->content = nullptr;
    Drag("List", {0, 50});
    EXPECT_EQ(list->VerticalPosition(), 0);
}

TEST_F(Interface, TakesTypedText) {
    Show(R"({"name": "Name", "size": [300, 60], "Text": {}, "InputField": {"limit": 4, "placeholder": "Hint"}, "children": [{"name": "Hint"}]})");
    const auto field = Object::Find("Name")->Get<InputField>();
    // Text makes a text input event; an empty text with a key code makes a key press.
    const auto type = [&](const char* text, int key = 0) {
        SDL_Event event{};
        event.type = *text ? SDL_TEXTINPUT : SDL_KEYDOWN;
        std::snprintf(event.text.text, sizeof event.text.text, "%s", text);
        if (key) event.key.keysym.sym = key;
        Window::Pretend(event);
        Frames();
    };
    // The field has not been tapped yet, so it takes no text.
    type("x");
    EXPECT_EQ(field->Value(), "");
    std::string ended;
    field->ended.Add(field.Get(), [&](const std::string& text) { ended = text; });
    Tap("Name");
    // The limit of 4 counts characters, not bytes. After "Zoë" the caret steps back before "ë",
    // and backspace removes "o", leaving "Zë". Of "iéx" there is room for two characters at the
    // caret, which gives "Ziéë", and the "x" is dropped.
    type("Zoë");
    type("", SDLK_LEFT);
    type("", SDLK_BACKSPACE);
    type("iéx");
    EXPECT_EQ(field->Value(), "Ziéë");
    EXPECT_FALSE(field->placeholder->Active());
    // Return hands the text to the listeners of ended and closes the input, so the "!" after it is
    // ignored.
    type("", SDLK_RETURN);
    EXPECT_EQ(ended, "Ziéë");
    type("!");
    EXPECT_EQ(field->Value(), "Ziéë");
}

TEST_F(Interface, GesturesFireForTheirNumberOfFingers) {
    // Hand has no image and is not what the finger touches. It hears gestures from the whole
    // screen, also over the Floor.
    Show(R"({"name": "Hand", "Gestures": {}}, {"name": "Floor", "size": [1366, 768], "Image": {}})");
    const auto hand = Object::Find("Hand")->Get<Gestures>();
    const auto say = [](const char* what, GesturePhase phase) {
        heard.push_back(std::string(what) + (phase == GesturePhase::Started ? " starts" : phase == GesturePhase::Ended ? " ends" : ""));
    };
    Vector2 way{0};
    float wider = 0;
    SwipeGesture swipe;
    // Asks inside the listener, since a tap must still be known as one on the interface when it is
    // reported, after the finger has lifted.
    hand->tapped.Add(hand.Get(), [&](TapGesture) { heard.push_back(Events::IsOverInterface() ? "tap on interface" : "tap"); });
    hand->longPressed.Add(hand.Get(), [&](TapGesture) { heard.push_back("long"); });
    hand->dragged.Add(hand.Get(), [&](DragGesture drag) { say("drag", drag.phase), way += drag.deltaMove; });
    hand->draggedByTwo.Add(hand.Get(), [&](DragGesture drag) { say("two", drag.phase); });
    hand->pinched.Add(hand.Get(), [&](PinchGesture pinch) { say("pinch", pinch.phase), wider += pinch.delta; });
    hand->swiped.Add(hand.Get(), [&](SwipeGesture one) { swipe = one; });

    Tap("Floor");
    EXPECT_EQ(heard, (Heard{"tap on interface"}));
    heard.clear();
    Press("Floor");
    // Held this long, the press is reported as a long one, and the release must not add a tap.
    RunFor(1.2f);
    Release();
    EXPECT_EQ(heard, (Heard{"long"}));
    heard.clear();
    Press("Floor");
    // The first of three steps starts the drag, the other two continue it, and the release ends
    // it. The deltas, the first one included, add up to -90 across. The way of 90 left and 80 up
    // is about 42 degrees above the left, nearer to the diagonal than to a side.
    Move({-90, 80}, 0, 3);
    Release();
    EXPECT_EQ(heard, (Heard{"drag starts", "drag", "drag", "drag ends"}));
    EXPECT_NEAR(way.x, -90, 0.1f);
    EXPECT_EQ(swipe.direction, SwipeDirection::UpperLeft);
    heard.clear();
    Press("Floor", 0);
    PressAt(PlaceOf("Floor") + Vector2(100, 0), 1);
    // The fingers are 100 apart and one moves 60 further away, so the distance grows to 160 and
    // the pinch reports 60. With two fingers down no one-finger drag starts, and lifting the first
    // of them ends both gestures, so the second release adds nothing.
    Move({60, 0}, 1);
    Release(1);
    Release(0);
    EXPECT_EQ(heard, (Heard{"two starts", "pinch starts", "two ends", "pinch ends"}));
    EXPECT_NEAR(wider, 60, 0.1f);
}

}  // namespace
