#include "core/elements/data_element.h"

#include <charconv>
#include <cmath>
#include <ostream>

#include "core/util/string_extensions.h"
#include "engine/json.h"

namespace framework {

namespace {

class NullElement : public DataElement {
public:
    DataType GetDataType() const override { return DataType::Null; }

private:
    void Write(std::string&, bool) const override { throw CastError("the Null element has no text"); }
};

// What a JSON text holds; none for null.
DataElement::Pointer Read(JsonReader& in) {
    switch (in.Peek()) {
        case JsonReader::Kind::Object: {
            auto object = std::make_shared<DataObject>();
            std::string_view key;
            for (in.BeginObject(); in.NextKey(key);) {
                std::string name(key);
                object->Set(std::move(name), Read(in));
            }
            return object;
        }
        case JsonReader::Kind::Array: {
            auto array = std::make_shared<DataArray>();
            for (in.BeginArray(); in.NextItem();) array->Add(Read(in));
            return array;
        }
        case JsonReader::Kind::Text: return std::make_shared<DataPrimitve>(in.Text());
        case JsonReader::Kind::Bool: return std::make_shared<DataPrimitve>(in.Bool());
        case JsonReader::Kind::Number: {
            if (in.NumberHasPoint()) return std::make_shared<DataPrimitve>(in.Number());
            const std::string digits(in.Raw());
            int64_t whole = 0;
            uint64_t large = 0;
            const char* const end = digits.data() + digits.size();
            if (std::from_chars(digits.data(), end, whole).ec == std::errc()) return std::make_shared<DataPrimitve>(whole);
            if (std::from_chars(digits.data(), end, large).ec == std::errc()) return std::make_shared<DataPrimitve>(large);
            in.Fail("not a number");
        }
        case JsonReader::Kind::Null: in.Null(); return nullptr;
        case JsonReader::Kind::Nothing: return nullptr;
    }
    return nullptr;
}

template <class Float>
std::string Plain(Float value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    char digits[40];
    return {digits, std::to_chars(digits, digits + sizeof digits, value).ptr};  // the shortest that reads back as the same
}

template <class T>
T Must(std::optional<T> read, const std::string& text) {
    if (!read) throw CastError("\"" + text + "\" has another kind");
    return *read;
}

double Number(const DataElement::Value& value) {
    return std::visit(
        [](const auto& held) -> double {
            using V = std::decay_t<decltype(held)>;
            if constexpr (std::is_same_v<V, std::monostate>) return 0;
            else if constexpr (std::is_same_v<V, std::string>) return Must(StringExtensions::ToDouble(held), held);
            else if constexpr (std::is_arithmetic_v<V>) return static_cast<double>(held);
            else throw CastError("a date, an id or an address is no number");
        },
        value);
}

}  // namespace

std::string TimeSpan::ToString() const {
    const std::chrono::hh_mm_ss parts(value);
    return fmt::format("{}{}:{:02}:{:02}", parts.is_negative() ? "-" : "", parts.hours().count(), parts.minutes().count(), parts.seconds().count());
}

const DataElement::Value& DataElement::ValueOf(const DataElement& element) {
    const auto* primitive = dynamic_cast<const DataPrimitve*>(&element);
    if (!primitive) throw CastError("an element that holds no single value was read as one");
    return primitive->GetValue();
}

DataElement::Pointer DataElement::Null() {
    static const Pointer null = std::make_shared<NullElement>();
    return null;
}

DataElement::Pointer DataElement::Parse(std::string_view json) {
    JsonReader in(json);
    const Pointer root = Read(in);
    if (!root) return Null();
    root->json_ = json;
    root->synced_ = true;
    return root;
}

std::string DataElement::ToString() const {
    if (IsNull()) return "";
    if (!synced_) {
        std::string text;
        Write(text, false);
        json_ = std::move(text);
        synced_ = true;
    }
    return json_;
}

void DataElement::Save(std::ostream& stream) const {
    std::string text;
    Write(text, true);
    stream << text;
}

void DataElement::WriteTo(const Pointer& element, std::string& to, bool bytes) {
    if (element) element->Write(to, bytes);
    else to += "null";
}

std::string DataElement::EscapeString(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        if (c == '"' || c == '\\') escaped += '\\';
        escaped += c;
    }
    return escaped;
}

std::string DataElement::Text() const {
    const auto* primitive = dynamic_cast<const DataPrimitve*>(this);
    if (!primitive) return ToString();
    return std::visit(
        [](const auto& held) -> std::string {
            using V = std::decay_t<decltype(held)>;
            if constexpr (std::is_same_v<V, std::monostate>) return "";
            else if constexpr (std::is_same_v<V, bool>) return held ? "True" : "False";
            else if constexpr (std::is_same_v<V, std::string>) return held;
            else if constexpr (std::is_floating_point_v<V>) return Plain(held);
            else if constexpr (std::is_integral_v<V>) return std::to_string(held);
            else return held.ToString();
        },
        primitive->GetValue());
}

double DataElement::ToDouble() const { return Number(ValueOf(*this)); }

int64_t DataElement::ToLong() const {
    const Value& value = ValueOf(*this);
    if (const auto* whole = std::get_if<int64_t>(&value)) return *whole;
    if (const auto* text = std::get_if<std::string>(&value)) return Must(StringExtensions::ToLong(*text), *text);
    const double number = std::nearbyint(Number(value));
    if (!(std::abs(number) < 9.2e18)) throw CastError("a number is too large");
    return static_cast<int64_t>(number);
}

int DataElement::ToInt() const {
    if (!dynamic_cast<const DataPrimitve*>(this)) return 0;
    const int64_t number = ToLong();
    if (number < INT32_MIN || number > INT32_MAX) throw CastError("a number is too large");
    return static_cast<int>(number);
}

bool DataElement::ToBool() const {
    const Value& value = ValueOf(*this);
    if (const auto* text = std::get_if<std::string>(&value)) return Must(StringExtensions::ToBool(*text), *text);
    return Number(value) != 0;
}

std::string TextOf(const DataElement::Pointer& element) { return element ? element->Text() : ""; }
int IntOf(const DataElement::Pointer& element) { return element ? element->ToInt() : 0; }

// Objects

const DataElement::Pair* DataObject::Find(std::string_view key) const {
    for (const Pair& pair : values_)
        if (pair.first == key) return &pair;
    return nullptr;
}

DataElement::Pointer DataObject::At(std::string_view key) const {
    const Pair* const pair = Find(key);
    return pair ? pair->second : Null();
}

void DataObject::Set(std::string key, Pointer value) {
    Changed();
    if (const Pair* const pair = Find(key)) const_cast<Pair*>(pair)->second = std::move(value);
    else values_.emplace_back(std::move(key), std::move(value));
}

void DataObject::Add(std::string key, Pointer value) {
    if (Find(key)) throw std::invalid_argument("the key \"" + key + "\" is there already");
    Set(std::move(key), std::move(value));
}

bool DataObject::Remove(std::string_view key) {
    Changed();
    return std::erase_if(values_, [&](const Pair& pair) { return pair.first == key; }) > 0;
}

void DataObject::Clear() {
    Changed();
    values_.clear();
}

void DataObject::Merge(const Pointer& other) {
    if (!std::dynamic_pointer_cast<DataObject>(other)) return;
    for (const auto& [key, value] : other->GetDataPairs())
        if (!ContainsKey(key)) Set(key, value);
}

void DataObject::Write(std::string& to, bool bytes) const {
    to += '{';
    for (const auto& [key, value] : values_) {
        if (&key != &values_.front().first) to += ", ";
        to += '"' + EscapeString(key) + "\": ";
        WriteTo(value, to, bytes);
    }
    to += '}';
}

// Arrays

void DataArray::Add(Pointer element) {
    if (!element) return;
    Changed();
    list_.push_back(std::move(element));
}

int DataArray::IndexOf(const Pointer& element) const {
    const auto found = std::ranges::find(list_, element);
    return found == list_.end() ? -1 : static_cast<int>(found - list_.begin());
}

void DataArray::Set(int position, Pointer element) {
    list_.at(static_cast<size_t>(position)) = std::move(element);
    Changed();
}

void DataArray::Insert(int position, Pointer element) {
    if (position < 0 || position > Count()) throw std::out_of_range("position");
    Changed();
    list_.insert(list_.begin() + position, std::move(element));
}

void DataArray::RemoveAt(int position) {
    if (position < 0 || position >= Count()) throw std::out_of_range("position");
    Changed();
    list_.erase(list_.begin() + position);
}

bool DataArray::Remove(const Pointer& element) {
    Changed();
    const int position = IndexOf(element);
    if (position >= 0) RemoveAt(position);
    return position >= 0;
}

void DataArray::Clear() {
    Changed();
    list_.clear();
}

void DataArray::Write(std::string& to, bool bytes) const {
    to += '[';
    for (size_t i = 0; i < list_.size(); ++i) {
        if (i) to += ", ";
        WriteTo(list_[i], to, bytes);
    }
    to += ']';
}

// Single values

DataType DataPrimitve::GetDataType() const {
    return std::visit(
        [](const auto& held) {
            using V = std::decay_t<decltype(held)>;
            if constexpr (std::is_same_v<V, std::monostate>) return DataType::Null;
            else if constexpr (std::is_same_v<V, bool>) return DataType::Boolean;
            else return std::is_arithmetic_v<V> ? DataType::Number : DataType::String;
        },
        value_);
}

std::string DataPrimitve::GetFormattedString() const {
    const DataType type = GetDataType();
    if (type == DataType::String && !std::holds_alternative<std::string>(value_))
        throw std::logic_error(
            std::visit([](const auto& held) { return fmt::format("GetFormattedString from value type {}", SimpleName(typeid(held))); }, value_));
    if (type != DataType::String && type != DataType::Number) throw std::logic_error("a value that is neither text nor number has no such text");
    const std::string text = Text();
    return type == DataType::Number && (text == "NaN" || text.ends_with("Infinity")) ? '"' + text + '"' : text;
}

void DataPrimitve::Write(std::string& to, bool bytes) const {
    const DataType type = GetDataType();
    if (type == DataType::Boolean) to += std::get<bool>(value_) ? "true" : "false";
    else if (type == DataType::String) to += '"' + EscapeString(bytes ? Text() : GetFormattedString()) + '"';
    else to += GetFormattedString();
}

}  // namespace framework
