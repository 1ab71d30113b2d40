// Buttons for lists that change often: made once with the scene and used again and again.
#pragma once

#include "engine/template.h"

namespace game {

using namespace engine;

class PoolManager : public Component {
public:
    Ref<Object> poolLocation;  // where free ones wait
    std::shared_ptr<Template> templateItem;
    std::vector<Ref<Object>> itemsPool;

    static void Describe(auto& type) { FIELDS(type, poolLocation, templateItem); }
    void OnStart() override { GenerateItems(); }
    void GenerateItems();
    Ref<Object> GetItemObject();  // a new one if none is free
    void SendItemToPool(const Ref<Object>& item);
};

}  // namespace game
