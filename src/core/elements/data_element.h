// A tree of values read from JSON text, made for forgiving reads: a missing key or position answers with the Null element,
// which answers everything else in the same way.
//
//     IntOf(DataElement::Parse(text)->At("server")->At("port"))
#pragma once

#include <chrono>
#include <cstdint>
#include <iosfwd>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "core/framework.h"
#include "core/util/date_time.h"

namespace framework {

enum class DataType { String, Number, Object, Array, Boolean, Null };

struct CastError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Kinds of value that JSON has no sign for. A new one is what an absent element is read as.
struct TimeSpan {
    std::chrono::seconds value = std::chrono::seconds::min();
    std::string ToString() const;  // 1:02:03
};
struct Guid {
    std::string text = "00000000-0000-0000-0000-000000000000";
    const std::string& ToString() const { return text; }
};
struct Uri {
    std::string text = "http://0.0.0.0/";
    const std::string& ToString() const { return text; }
};

class DataElement : public std::enable_shared_from_this<DataElement> {
public:
    // May be none: a JSON null inside an object is kept as an absent element.
    using Pointer = std::shared_ptr<DataElement>;
    using Pair = std::pair<std::string, Pointer>;
    using Value = std::variant<std::monostate, bool, int64_t, uint64_t, float, double, std::string, DateTime, TimeSpan, Guid, Uri>;

    virtual ~DataElement() = default;
    // The first value of the text; what stands behind it is not looked at. Throws `JsonError` on broken text. Text without
    // a value is the Null element.
    static Pointer Parse(std::string_view json);
    static Pointer Null();
    bool IsNull() const { return this == Null().get(); }
    // A tree of plain values: lists and dictionaries by text of them, down to single ones. The Null element for anything else.
    template <class T>
    static Pointer ToDataElement(const T& value);

    virtual DataType GetDataType() const = 0;
    virtual int Count() const { return 0; }
    virtual Pointer At(std::string_view) const { return Null(); }
    virtual Pointer At(int) const { return Null(); }
    virtual bool ContainsKey(std::string_view) const { return false; }
    virtual std::vector<Pair> GetDataPairs() const { return {}; }
    // An object takes the members of another that it lacks; nothing else takes anything.
    virtual void Merge(const Pointer&) {}

    // The text that it was read from, as long as it was not changed itself; JSON written anew after that.
    std::string ToString() const;
    // To a file. Unlike a text, it may hold dates, ids and addresses, as they read.
    void Save(std::ostream& stream) const;
    static std::string EscapeString(std::string_view text);

    // Text of a value as it stands, "" of nothing. Numbers and words are converted; what cannot be is a `CastError`.
    std::string Text() const;
    int ToInt() const;
    int64_t ToLong() const;
    double ToDouble() const;
    bool ToBool() const;
    // What it holds, if it is exactly that.
    template <class T>
    const T& Held() const {
        const T* const held = std::get_if<T>(&ValueOf(*this));
        if (!held) throw CastError("an element holds something else");
        return *held;
    }

protected:
    virtual void Write(std::string& to, bool bytes) const = 0;
    static void WriteTo(const Pointer& element, std::string& to, bool bytes);
    void Changed() { synced_ = false; }

private:
    static const Value& ValueOf(const DataElement& element);
    mutable std::string json_;
    mutable bool synced_ = false;
};

// The same conversions for an element that may be absent.
std::string TextOf(const DataElement::Pointer& element);
int IntOf(const DataElement::Pointer& element);
template <class T>
T HeldOf(const DataElement::Pointer& element) {
    return element ? element->Held<T>() : T{};
}

class DataObject : public DataElement {
public:
    DataType GetDataType() const override { return DataType::Object; }
    int Count() const override { return static_cast<int>(values_.size()); }
    using DataElement::At;
    Pointer At(std::string_view key) const override;
    bool ContainsKey(std::string_view key) const override { return Find(key) != nullptr; }
    std::vector<Pair> GetDataPairs() const override { return values_; }
    void Merge(const Pointer& other) override;
    void Set(std::string key, Pointer value);  // adds, or replaces in place
    void Add(std::string key, Pointer value);  // throws if the key is there
    void AddRange(const std::vector<Pair>& pairs) {
        for (const auto& [key, value] : pairs) Add(key, value);
    }
    bool Remove(std::string_view key);
    void Clear();

private:
    const Pair* Find(std::string_view key) const;
    void Write(std::string& to, bool bytes) const override;
    std::vector<Pair> values_;
};

class DataArray : public DataElement {
public:
    DataType GetDataType() const override { return DataType::Array; }
    int Count() const override { return static_cast<int>(list_.size()); }
    using DataElement::At;
    Pointer At(int position) const override { return list_.at(static_cast<size_t>(position)); }
    const std::vector<Pointer>& List() const { return list_; }
    int IndexOf(const Pointer& element) const;  // of that very element; -1 if it is not here
    void Add(Pointer element);                  // an absent one is ignored
    // These take absent ones, too. A position outside throws.
    void Set(int position, Pointer element);
    void Insert(int position, Pointer element);
    void RemoveAt(int position);
    bool Remove(const Pointer& element);
    void Clear();

private:
    void Write(std::string& to, bool bytes) const override;
    std::vector<Pointer> list_;
};

class DataPrimitve : public DataElement {
public:
    explicit DataPrimitve(Value value = {}) : value_(std::move(value)) {}
    DataType GetDataType() const override;
    const Value& GetValue() const { return value_; }
    std::string GetFormattedString() const;  // of a text or a number, as JSON has it

private:
    void Write(std::string& to, bool bytes) const override;
    Value value_;
};

template <class T>
DataElement::Pointer DataElement::ToDataElement(const T& value) {
    const auto single = [](Value held) { return std::make_shared<DataPrimitve>(std::move(held)); };
    if constexpr (std::is_convertible_v<T, Pointer>) return value;
    else if constexpr (std::is_same_v<T, bool>) return single(value);
    else if constexpr (std::is_same_v<T, uint64_t>) return single(value);
    else if constexpr (std::is_integral_v<T>) return single(static_cast<int64_t>(value));
    else if constexpr (std::is_convertible_v<T, std::string_view>) return single(std::string(std::string_view(value)));
    else if constexpr (requires { Value(std::in_place_type<T>, value); }) return single(Value(std::in_place_type<T>, value));
    else if constexpr (requires { std::string(value.begin()->first); }) {
        const auto object = std::make_shared<DataObject>();
        for (const auto& [key, item] : value) object->Set(key, ToDataElement(item));
        return object;
    } else if constexpr (requires { value.begin(); }) {
        const auto array = std::make_shared<DataArray>();
        for (const auto& item : value) array->Add(ToDataElement(item));
        return array;
    } else return Null();
}

}  // namespace framework
