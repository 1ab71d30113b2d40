// A tree of values read from JSON text, made for forgiving reads: a missing key or position answers with the Null element,
// which answers everything else in the same way.
//
//     DataElement::Parse(text)->At("server")->At("port")->ToInt(8080)
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "core/framework.h"

namespace framework {

enum class DataType { String, Number, Object, Array, Boolean, Null };

struct CastError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class DataElement : public std::enable_shared_from_this<DataElement> {
public:
    // May be none: a JSON null inside an object is kept as an absent element.
    using Pointer = std::shared_ptr<DataElement>;
    using Pair = std::pair<std::string, Pointer>;
    using Value = std::variant<std::monostate, bool, int64_t, uint64_t, double, std::string>;

    virtual ~DataElement() = default;
    // The first value of the text; what stands behind it is not looked at. Throws `JsonError` on broken text. Text without
    // a value is the Null element.
    static Pointer Parse(std::string_view json);
    static Pointer Null();
    bool IsNull() const { return this == Null().get(); }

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

    // Text of a value as it stands, "" of nothing. Numbers and words are converted; what cannot be is a `CastError`.
    std::string Text() const;
    int ToInt() const;
    int64_t ToLong() const;
    double ToDouble() const;
    bool ToBool() const;

protected:
    virtual void Write(std::string& to) const = 0;
    static void WriteTo(const Pointer& element, std::string& to);
    void Changed() { synced_ = false; }

private:
    mutable std::string json_;
    mutable bool synced_ = false;
};

// The same conversions for an element that may be absent.
std::string TextOf(const DataElement::Pointer& element);
int IntOf(const DataElement::Pointer& element);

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
    bool Remove(std::string_view key);

private:
    const Pair* Find(std::string_view key) const;
    void Write(std::string& to) const override;
    std::vector<Pair> values_;
};

class DataArray : public DataElement {
public:
    DataType GetDataType() const override { return DataType::Array; }
    int Count() const override { return static_cast<int>(list_.size()); }
    using DataElement::At;
    Pointer At(int position) const override { return list_.at(static_cast<size_t>(position)); }
    void Add(Pointer element);  // an absent one is ignored
    const std::vector<Pointer>& List() const { return list_; }

private:
    void Write(std::string& to) const override;
    std::vector<Pointer> list_;
};

class DataPrimitve : public DataElement {
public:
    explicit DataPrimitve(Value value = {}) : value_(std::move(value)) {}
    DataType GetDataType() const override;
    const Value& GetValue() const { return value_; }

private:
    void Write(std::string& to) const override;
    Value value_;
};

}  // namespace framework
