// Lists that make a row for each element of data, and those of which one row is chosen.
#include "presentation.h"
#include "presentation/offered/toggle_lists.h"

namespace {

// Fills lists with rows made from templates and checks which rows come, go and are chosen, with
// songs as data. This row takes its text both as content and as id, so rows can be found by what
// they show. The fixture's Make() builds a list with its templates, and Story() takes both kinds
// of choosing lists through the same steps, so that one expected text serves for both.
struct SongRow : Component, IGenericListData<std::string>, IIdentifiable<std::string> {
    std::string song;
    void SetData(const std::string& data) override { song = data; }
    std::string GetId() const override { return song; }
    bool Identify(const std::string& id) const override { return song == id; }
};

class Lists : public PresentationTest {
protected:
    // Builds a list whose rows carry the given Parts beside the SongRow. Without Parts the first
    // row gets a template of its own, "First"; with them all rows come from "Row", since "First"
    // would lack the parts. The toggle group is always there for the lists that need one.
    template <class List, class... Parts>
    List& Make() {
        const Ref<Object> row = Object::Create("Row"), first = Object::Create("First");
        (row->Add<Parts>(), ...);
        row->Add<SongRow>();
        first->Add<SongRow>();
        const Ref<Object> object = Object::Create("List");
        object->Add<ToggleGroup>();
        List& list = *object->Add<List>();
        list.templateData.itemTemplate = row;
        if (!sizeof...(Parts)) list.templateDataFirst.itemTemplate = first;
        return list;
    }
};

TEST_F(Lists, MakeARowForEachElement) {
    auto& list = Make<ViewListOf<SongRow, std::string>>();
    const auto heard = std::make_shared<std::string>();  // the list's end is heard, too
    // Notes the first letter of the object's name, so "F" and "R" tell which template a row came
    // from.
    list.ItemAddedAction.Add([heard](const Ref<SongRow>& row) { *heard += "+" + row->object->Name().substr(0, 1); });
    list.ItemRemovedAction.Add([heard](const Ref<SongRow>& row) { *heard += "-" + row->song; });
    list.SetItems({"waltz", "polka", "tango"});
    EXPECT_EQ(list.GetItemIndexById("polka"), 1);
    list.RemoveItemById("polka");
    // Nothing is left to remove here, and with waltz and tango remaining, -1 and 2 lie outside the
    // list. None of the three calls may change it or be heard.
    list.RemoveItemById("polka");
    list.RemoveItemAt(-1);
    list.RemoveItemAt(2);
    // New data first removes the old rows from the end, tango before waltz. The new row is then
    // the first again and comes from "First".
    list.SetItems({"disco"});
    EXPECT_EQ(*heard, "+F+R+R-polka-tango-waltz+F");
    EXPECT_EQ(list.GetItemById("disco"), list.ItemList().at(0));
    // Removed rows leave their parent only with the next frame, so the children are counted after
    // it.
    Frames();
    EXPECT_EQ(list.object->ChildCount(), 1);
    list.LoadTemplate("no/such/row");
    EXPECT_FALSE(list.AddItem());
    ExpectLogged("LoadTemplate cannot find template no/such/row");
    ExpectLogged("AddItemGo missing template");
}

// Index 0 and id "c" are told as "ac" and leave 001. Choosing index 1 with false moves the choice
// to 010 without telling, and the reset gives 000. The text is shared with the handler, which
// stays on the list after this returns.
template <class Switch, class List>
std::string Story(List& list) {
    const auto story = std::make_shared<std::string>();
    std::string& heard = *story;
    list.ToggleSelectedEvent.Add([story](const Ref<SongRow>& row) { *story += row->song; });
    list.SetItems({"a", "b", "c"});
    const auto on = [&] {
        for (const Ref<SongRow>& row : list.ItemList()) heard += row->object->template Get<Switch>()->IsOn() ? "1" : "0";
        heard += " ";
    };
    list.SelectItemByIndex(0);
    list.SelectItemById("c");
    on();
    list.SelectItemByIndex(1, false);
    on();
    EXPECT_EQ(list.SelectedItem()->song, "b");
    list.ResetSelected();
    on();
    EXPECT_FALSE(list.SelectedItem());
    return heard;
}

TEST_F(Lists, ChooseOneRow) {
    auto& go = Make<GoToggleViewListOf<SongRow, std::string>, Button, GoToggle>();
    auto& toggles = Make<ToggleViewListOf<SongRow, std::string>, Toggle>();
    EXPECT_EQ((Story<GoToggle>(go)), "ac001 010 000 ");
    EXPECT_EQ((Story<Toggle>(toggles)), "ac001 010 000 ");
    // A finger on a row's button has to choose it just as the calls do.
    go.ItemList()[2]->object->Get<Button>()->Click();
    EXPECT_EQ(go.SelectedIndex(), 2);

    // Only with this may the last chosen row be switched off. Choosing b lets go of a, then b is
    // switched off itself, hence "ab" and the index -1.
    toggles.object->Get<ToggleGroup>()->allowsNone = true;
    std::string off;
    toggles.ToggleUnSelectedEvent.Add([&](const Ref<SongRow>& row) { off += row->song; });
    toggles.SelectItemByIndex(0);
    toggles.SelectItemByIndex(1);
    toggles.ItemList()[1]->object->Get<Toggle>()->Set(false);
    EXPECT_EQ(off, "ab");
    EXPECT_EQ(toggles.SelectedIndex(), -1);
}

TEST_F(Lists, ShowOnePanelAtATime) {
    Load(R"({"objects": [{"name": "Tabs", "ViewToggle": {"views": ["One", "Two"]}, "children": [{"name": "One"}, {"name": "Two"}]}]})");
    const Ref<Object> one = Object::Find("Tabs")->Child("One"), two = Object::Find("Tabs")->Child("Two");
    EXPECT_FALSE(one->ActiveSelf() || two->ActiveSelf());
    // The index comes as text and counts from 0, so "1" opens "Two". Both panels were closed by
    // loading alone.
    Object::Find("Tabs")->Send("OpenView", "1");
    EXPECT_TRUE(!one->ActiveSelf() && two->ActiveSelf());
}

}  // namespace
