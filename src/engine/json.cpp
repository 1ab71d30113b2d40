#include "engine/json.h"

#include <charconv>
#include <cmath>
#include <utility>

namespace engine {

namespace {

constexpr int DeepestNesting = 200;

void AppendUtf8(std::string& into, uint32_t code) {
    if (code < 0x80) into += static_cast<char>(code);
    else if (code < 0x800) into += static_cast<char>(0xC0 | code >> 6), into += static_cast<char>(0x80 | (code & 63));
    else if (code < 0x10000) {
        into += static_cast<char>(0xE0 | code >> 12);
        into += static_cast<char>(0x80 | (code >> 6 & 63));
        into += static_cast<char>(0x80 | (code & 63));
    } else {
        into += static_cast<char>(0xF0 | code >> 18);
        into += static_cast<char>(0x80 | (code >> 12 & 63));
        into += static_cast<char>(0x80 | (code >> 6 & 63));
        into += static_cast<char>(0x80 | (code & 63));
    }
}

bool IsSpace(char c) { return c == ' ' || c == '\n' || c == '\t' || c == '\r'; }
bool IsDigitLike(char c) { return (c >= '0' && c <= '9') || c == '-' || c == '+' || c == '.' || c == 'e' || c == 'E'; }

}  // namespace

int JsonReader::LineAt(size_t position) const {
    int line = 1;
    for (size_t i = 0; i < std::min(position, text_.size()); ++i) line += text_[i] == '\n';
    return line;
}

void JsonReader::Fail(const std::string& text) const { throw JsonError(Line(), text); }

void JsonReader::Space() {
    if (at_ < text_.size() && !IsSpace(text_[at_]) && text_[at_] != '/') return;
    SlowSpace();
}

void JsonReader::SlowSpace() {
    for (;;) {
        while (at_ < text_.size() && IsSpace(text_[at_])) ++at_;
        if (!byHand_ || at_ + 1 >= text_.size() || text_[at_] != '/') return;
        if (text_[at_ + 1] == '/') at_ = std::min(text_.find('\n', at_), text_.size());
        else if (text_[at_ + 1] == '*') {
            const size_t end = text_.find("*/", at_ + 2);
            if (end == std::string_view::npos) Fail("a comment that never ends");
            at_ = end + 2;
        } else return;
    }
}

char JsonReader::Next() {
    Space();
    return at_ < text_.size() ? text_[at_] : '\0';
}

void JsonReader::Expect(char sign, const char* what) {
    if (Next() != sign) Fail(std::string("expected ") + what);
    ++at_;
}

JsonReader::Kind JsonReader::Peek() {
    switch (Next()) {
        case '{': return Kind::Object;
        case '[': return Kind::Array;
        case '"': return Kind::Text;
        case 't':
        case 'f': return Kind::Bool;
        case 'n': return Kind::Null;
        case '\0': return Kind::Nothing;
        default:
            if (!IsDigitLike(text_[at_])) Fail("expected a value");
            return Kind::Number;
    }
}

void JsonReader::BeginObject() {
    Expect('{', "an object");
    if (++depth_ > DeepestNesting) Fail("nested too deeply");
    opened_ = true;
}

void JsonReader::BeginArray() {
    Expect('[', "a list");
    if (++depth_ > DeepestNesting) Fail("nested too deeply");
    opened_ = true;
}

bool JsonReader::NextItem() {
    const char next = Next();
    const bool first = std::exchange(opened_, false);
    if (next == ']') {
        ++at_;
        --depth_;
        return false;
    }
    if (first) return true;
    if (next != ',') Fail("expected a comma or the end of the list");
    ++at_;
    if (byHand_ && Next() == ']') {
        ++at_;
        --depth_;
        return false;
    }
    return true;
}

bool JsonReader::NextKey(std::string_view& key) {
    char next = Next();
    const bool first = std::exchange(opened_, false);
    if (next != '}' && !first) {
        if (next != ',') Fail("expected a comma or the end of the object");
        ++at_;
        next = Next();
        if (next == '}' && !byHand_) Fail("a comma before the end of the object");
    }
    if (next == '}') {
        ++at_;
        --depth_;
        return false;
    }
    if (next != '"') Fail("expected a name in quotes");
    const size_t begin = at_ + 1;
    size_t end = begin;
    while (end < text_.size() && text_[end] != '"' && text_[end] != '\\') ++end;
    if (end < text_.size() && text_[end] == '"') {
        key = text_.substr(begin, end - begin);
        at_ = end + 1;
    } else {
        Text(key_);
        key = key_;
    }
    Expect(':', "a colon");
    return true;
}

bool JsonReader::Null() {
    if (Next() != 'n') return false;
    if (text_.substr(at_, 4) != "null") Fail("expected a value");
    at_ += 4;
    return true;
}

bool JsonReader::Bool() {
    const char next = Next();
    if (next == 't' && text_.substr(at_, 4) == "true") return at_ += 4, true;
    if (next == 'f' && text_.substr(at_, 5) == "false") return at_ += 5, false;
    Fail("expected true or false");
}

std::string_view JsonReader::Digits() {
    if (!IsDigitLike(Next())) Fail("expected a number");
    const size_t begin = at_;
    while (at_ < text_.size() && IsDigitLike(text_[at_])) ++at_;
    return text_.substr(begin, at_ - begin);
}

bool JsonReader::NumberHasPoint() {
    const size_t begin = at_;
    const std::string_view digits = Digits();
    at_ = begin;
    return digits.find_first_of(".eE") != std::string_view::npos;
}

double JsonReader::Number() {
    const std::string_view digits = Digits();
    // Whole numbers of usual length need no general reading.
    if (digits.size() <= 15) {
        const bool negative = digits[0] == '-';
        int64_t whole = 0;
        size_t i = negative;
        for (; i < digits.size() && digits[i] >= '0' && digits[i] <= '9'; ++i) whole = whole * 10 + (digits[i] - '0');
        if (i == digits.size() && i > negative) return static_cast<double>(negative ? -whole : whole);
    }
    double value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    if (error == std::errc::invalid_argument || end != digits.data() + digits.size()) Fail("not a number");
    return value;
}

int64_t JsonReader::Int() {
    const std::string_view digits = Digits();
    int64_t value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    if (error == std::errc() && end == digits.data() + digits.size()) return value;
    double real = 0;
    const auto [realEnd, realError] = std::from_chars(digits.data(), digits.data() + digits.size(), real);
    if (realError != std::errc() || realEnd != digits.data() + digits.size() || !(std::abs(real) < 9.2e18)) Fail("not a whole number");
    return static_cast<int64_t>(real);
}

uint64_t JsonReader::Unsigned() {
    const std::string_view digits = Digits();
    uint64_t value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    if (error != std::errc() || end != digits.data() + digits.size()) Fail("not a whole number of 0 or more");
    return value;
}

std::string JsonReader::Text() {
    std::string text;
    Text(text);
    return text;
}

void JsonReader::Text(std::string& into) {
    if (Next() != '"') Fail("expected a text");
    const size_t begin = ++at_;
    const char* const data = text_.data();
    const size_t size = text_.size();
    size_t i = begin;
    while (i < size && data[i] != '"' && data[i] != '\\') ++i;
    into.assign(data + begin, i - begin);
    at_ = i;
    if (i < size && data[i] == '"') ++at_;
    else SlowText(into);
}

void JsonReader::SlowText(std::string& into) {
    const auto hex = [&]() -> uint32_t {
        uint32_t code = 0;
        if (at_ + 4 > text_.size()) Fail("a text that never ends");
        const auto [end, error] = std::from_chars(text_.data() + at_, text_.data() + at_ + 4, code, 16);
        if (error != std::errc() || end != text_.data() + at_ + 4) Fail("four hexadecimal digits must follow \\u");
        at_ += 4;
        return code;
    };
    while (at_ < text_.size()) {
        const char c = text_[at_++];
        if (c == '"') return;
        if (c != '\\') {
            into += c;
            continue;
        }
        if (at_ >= text_.size()) break;
        switch (const char escaped = text_[at_++]) {
            case 'n': into += '\n'; break;
            case 't': into += '\t'; break;
            case 'r': into += '\r'; break;
            case 'b': into += '\b'; break;
            case 'f': into += '\f'; break;
            case '"':
            case '\\':
            case '/': into += escaped; break;
            case 'u': {
                uint32_t code = hex();
                if (code >= 0xD800 && code < 0xDC00 && text_.substr(at_, 2) == "\\u") {
                    at_ += 2;
                    const uint32_t low = hex();
                    code = low >= 0xDC00 && low < 0xE000 ? 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00) : 0xFFFD;
                } else if (code >= 0xD800 && code < 0xE000) code = 0xFFFD;
                AppendUtf8(into, code);
                break;
            }
            default: Fail("an unknown escape in a text");
        }
    }
    Fail("a text that never ends");
}

void JsonReader::Skip() {
    switch (Peek()) {
        case Kind::Object: {
            std::string_view key;
            for (BeginObject(); NextKey(key);) Skip();
            break;
        }
        case Kind::Array:
            for (BeginArray(); NextItem();) Skip();
            break;
        case Kind::Text: {
            ++at_;
            while (at_ < text_.size() && text_[at_] != '"') at_ += text_[at_] == '\\' ? 2 : 1;
            if (at_ >= text_.size()) Fail("a text that never ends");
            ++at_;
            break;
        }
        case Kind::Bool: Bool(); break;
        case Kind::Null: Null(); break;
        case Kind::Number: Digits(); break;
        case Kind::Nothing: Fail("the text ends too early");
    }
}

std::string_view JsonReader::Raw() {
    Space();
    const size_t begin = at_;
    Skip();
    return text_.substr(begin, at_ - begin);
}

void JsonWriter::Key(std::string_view key) {
    Comma();
    Quoted(key);
    text_ += ':';
    comma_ = false;
}

void JsonWriter::Plain(std::string_view json) {
    Comma();
    text_ += json;
}

template <class T>
static void AppendNumber(std::string& text, T value) {
    char digits[40];
    const auto [end, error] = std::to_chars(digits, digits + sizeof digits, value);
    text.append(digits, end);
}

void JsonWriter::Value(int64_t value) { Comma(), AppendNumber(text_, value); }
void JsonWriter::Value(uint64_t value) { Comma(), AppendNumber(text_, value); }
// JSON knows neither infinity nor "not a number".
void JsonWriter::Value(float value) { Comma(), AppendNumber(text_, std::isfinite(value) ? value : 0.f); }
void JsonWriter::Value(double value) { Comma(), AppendNumber(text_, std::isfinite(value) ? value : 0.0); }

void JsonWriter::Value(std::string_view value) {
    Comma();
    Quoted(value);
}

void JsonWriter::Quoted(std::string_view value) {
    text_ += '"';
    size_t from = 0;
    for (size_t i = 0; i < value.size(); ++i) {
        const unsigned char c = static_cast<unsigned char>(value[i]);
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        text_.append(value, from, i - from);
        from = i + 1;
        switch (c) {
            case '"': text_ += "\\\""; break;
            case '\\': text_ += "\\\\"; break;
            case '\n': text_ += "\\n"; break;
            case '\t': text_ += "\\t"; break;
            case '\r': text_ += "\\r"; break;
            default: {
                constexpr char hex[] = "0123456789abcdef";
                text_ += "\\u00";
                text_ += hex[c >> 4];
                text_ += hex[c & 15];
            }
        }
    }
    text_.append(value, from);
    text_ += '"';
}

}  // namespace engine
