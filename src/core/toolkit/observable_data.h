// Lists and objects that tell others what happens to them: whoever changes one says so with `InvokeHandlers`.
#pragma once

#include "core/elements/data_element.h"
#include "engine/signal.h"

namespace framework {

enum class CollectionAction { Add, Move, Remove, Replace, Reset };

template <class Data>
class ObservableData : public Data {
public:
    using Elements = std::vector<DataElement::Pointer>;
    using Handler = std::function<void(DataElement& sender, CollectionAction action, const Elements& items, const Elements& others)>;

    void Subscribe(Tracked* target, Handler handler) { handlers_.Add(target, std::move(handler)); }  // ends with its target
    void UnSubscribe(Tracked* target) { handlers_.RemoveAll(target); }
    void InvokeHandlers(CollectionAction action, const Elements& items, const Elements& others = {}) {
        handlers_.Dispatch(*this, action, items, others);
    }

private:
    Signal<DataElement&, CollectionAction, const Elements&, const Elements&> handlers_;
};

using ObservableDataArray = ObservableData<DataArray>;
using ObservableDataObject = ObservableData<DataObject>;

}  // namespace framework
