// The words of the game: how their files are read, and that every language has all of them and room for each.
#include <regex>

#include "engine/resources.h"
#include "engine/text.h"
#include "harness.h"
#include "platform/phone/simulated_phone.h"
#include "presentation/localization/game_localization.h"

using namespace framework;

namespace {

class Words : public GameTest {
protected:
    // Texts keep their size here: what does not fit becomes too wide or too high.
    struct Room {
        const char* name;
        FontRole font;
        float size, width;
        int lines;
    };
    static constexpr Room bubble{"bubble", FontRole::Text, 32, 320, 3};
    static constexpr Room message{"message", FontRole::Text, 32, 368, 3};
    static constexpr Room title{"title", FontRole::Display, 36, 376, 1};
    // As small as their words may become
    static constexpr Room button{"button", FontRole::Display, 24, 124, 1}, wideButton{"wide button", FontRole::Display, 24, 188, 1};
    static constexpr Room sign{"sign of a house", FontRole::Display, 24, 150, 1};
    static constexpr Room aWord{"word", FontRole::Display, 42, 180, 1};
    static constexpr Room name{"name", FontRole::Display, 30, 200, 1};

    bool Fits(const std::string& text, const std::string& language, const Room& room) {
        words->text = text;
        words->language = language;
        words->font = room.font;
        words->size = words->smallest = room.size;
        words->object->SetSize({room.width, 0});
        const float lines = words->SetSize().y / (words->lineHeight * room.size);
        return words->SetSize().x <= room.width + 0.1f && lines < static_cast<float>(room.lines) + 0.1f;
    }
    const Room& RoomOf(const std::string& key, const std::string& english) {
        static const std::regex spoken("txt_(intro|tutorial|story|guide|showend|show|traning|doctor|message)_.*");
        static const std::regex pressed(
            "txt_(prompt_button_.*|permission_open_settings|ui_(play|later|yes|no|ok|done|go|stay|"
            "leave|skip|rate_now|easy|medium|hard))");
        if (std::regex_match(key, spoken)) return bubble;
        if (key == "txt_ui_save" || key == "txt_ui_choose" || key == "txt_ui_dance") return wideButton;
        if (std::regex_match(key, pressed)) return button;
        if (key.starts_with("txt_place_")) return sign;
        // Where the others stand is seen by the English text.
        return Fits(english, "en", aWord) ? name : Fits(english, "en", title) ? title : message;
    }
    // What code puts values into
    static std::vector<std::string> Places(const std::string& text) {
        static const std::regex place("\\{[0-9]\\}|XX|\n$");
        std::vector<std::string> places{std::sregex_token_iterator(text.begin(), text.end(), place), {}};
        std::ranges::sort(places);
        return places;
    }
    Ref<Text> words = Object::Create("Words")->Add<Text>();
};

TEST_F(Words, AreReadFromTheirFiles) {
    EXPECT_EQ(GameLocalization::FromPhone("zh_HK"), GameLanguage::ChineseTraditional);
    EXPECT_EQ(GameLocalization::FromPhone("es_ES"), GameLanguage::English);
    EXPECT_EQ(GameLocalization::FromSystem("es"), GameLanguage::Spanish);
    const auto texts = GameLocalization::Read("// no = text\r\n\tkey = a = b\\nc \r\n\nwrong\nkey2=1\nkey2 = 2\n");
    EXPECT_EQ(texts.size(), 2u);
    EXPECT_EQ(texts.at("key"), "a = b\nc");
    EXPECT_EQ(texts.at("key2"), "2");
    EXPECT_EQ(GameLocalization::Format("{0} of {1}, {2} {x", 3, "ten"), "3 of ten, {2} {x");
    EXPECT_EQ(GameLocalization::Get("nobody has said this"), "nobody has said this");
}

TEST_F(Words, AreInTheLanguageOfThePhone) {
    for (const auto& [phone, desktop, spoken] :
         {std::tuple("", "es", GameLanguage::Spanish), {"ja_JP", "es", GameLanguage::Japanese}, {"es_ES", "es", GameLanguage::English}}) {
        options.language = desktop;
        Start();
        SimulatedPhone::Instance().language = phone;
        EXPECT_EQ(GameLocalization::gameLanguage(), spoken) << phone;
    }
}

TEST_F(Words, HaveTheirPlaceInEveryLanguage) {
    const auto english = GameLocalization::Read(TextResource::Load("language_en")->text);
    for (const char* const language : {"en", "zh_hans", "ja", "ko", "ru", "es", "pt", "fr", "de", "tu"}) {
        const auto file = TextResource::Load(std::string("language_") + language);
        ASSERT_TRUE(file) << language;
        const auto texts = GameLocalization::Read(file->text);
        for (const auto& [key, text] : texts) {
            const auto original = english.find(key);
            if (original == english.end()) {
                ADD_FAILURE() << "only " << language << " has " << key;
                continue;
            }
            EXPECT_EQ(Places(text), Places(original->second)) << language << ": " << key;
            EXPECT_FALSE(std::regex_search(text, std::regex(" [!?:;]"))) << language << " lets a line begin with a sign in " << key;
            const Room& room = RoomOf(key, original->second);
            EXPECT_TRUE(Fits(text, language, room)) << language << " says too much for a " << room.name << " in " << key << ": " << text;
        }
        for (const auto& [key, text] : english) EXPECT_TRUE(texts.contains(key)) << language << " has no " << key;
    }
}

}  // namespace
