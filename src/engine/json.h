// Reads and writes JSON text piece by piece, without building a tree in between: records and scene files go
// straight into the objects that they describe, and every error knows its line.
//
//     JsonReader in(text);
//     std::string_view key;
//     for (in.BeginObject(); in.NextKey(key);)
//         if (key == "stars") stars = in.Int();
//         else in.Skip();
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct JsonError : std::runtime_error {
    JsonError(int line, const std::string& text) : std::runtime_error(text), line(line) {}
    int line;
};

class JsonReader {
public:
    enum class Kind { Null, Bool, Number, Text, Array, Object, Nothing };

    // The text must outlive the reader. Comments (// and /* */) and commas before a closing bracket are allowed
    // in files that people write by hand.
    explicit JsonReader(std::string_view text, bool byHand = false) : text_(text), byHand_(byHand) {}

    Kind Peek();
    void BeginObject();
    // False at the end of the object, which is then left. The key is valid until the next call.
    bool NextKey(std::string_view& key);
    void BeginArray();
    bool NextItem();

    bool Null();  // true, and past it, if null stands here
    bool Bool();
    double Number();
    int64_t Int();
    uint64_t Unsigned();
    float Float() { return static_cast<float>(Number()); }
    std::string Text();
    void Text(std::string& into);
    void Skip();
    // The whole next value as it stands in the text.
    std::string_view Raw();
    // Whether the number here is written with a point or an exponent.
    bool NumberHasPoint();

    int Line() const { return LineAt(at_); }
    int LineAt(size_t position) const;
    size_t Position() const { return at_; }
    // Back to an earlier position of the same depth, to read the value there again or to skip it after an error.
    void Return(size_t position) { at_ = position, opened_ = false; }
    [[noreturn]] void Fail(const std::string& text) const;

private:
    char Next();
    void Space();
    void SlowSpace();
    void Expect(char sign, const char* what);
    std::string_view Digits();
    void SlowText(std::string& into);

    std::string_view text_;
    size_t at_ = 0;
    bool byHand_ = false;
    bool opened_ = false;  // just behind an opening bracket: no comma yet
    int depth_ = 0;
    std::string key_;
};

class JsonWriter {
public:
    void BeginObject() { Open('{'); }
    void EndObject() { Close('}'); }
    void BeginArray() { Open('['); }
    void EndArray() { Close(']'); }
    void Key(std::string_view key);
    void Null() { Plain("null"); }
    void Value(bool value) { Plain(value ? "true" : "false"); }
    void Value(int64_t value);
    void Value(uint64_t value);
    void Value(float value);
    void Value(double value);
    void Value(std::string_view value);
    // Text that is JSON already.
    void Plain(std::string_view json);

    const std::string& Text() const { return text_; }
    std::string Take() { return std::move(text_); }

private:
    void Comma() {
        if (comma_) text_ += ',';
        comma_ = true;
    }
    void Open(char sign) {
        Comma();
        text_ += sign;
        comma_ = false;
    }
    void Close(char sign) {
        text_ += sign;
        comma_ = true;
    }
    void Quoted(std::string_view value);

    std::string text_;
    bool comma_ = false;
};

}  // namespace engine
