// The entry of the whole game: the first scene holds it. It makes the application, starts it, behind a splash screen if
// there is one below, and goes over to the opening scene when both are done.
#pragma once

#include "core/services/service.h"

namespace framework {

// Something that must be done before the application starts; says once whether it went well.
class IApplicationPreInit : public virtual IService {
public:
    Event<bool> Done;
    virtual void Init() = 0;
};

class GameInitializer : public Component {
public:
    std::string openingScene = "MainMenu";
    static void Describe(auto& type) { FIELDS(type, openingScene); }
    void OnCreated() override;

private:
    void PreInitialize(std::function<void(bool)> done);
};

}  // namespace framework
