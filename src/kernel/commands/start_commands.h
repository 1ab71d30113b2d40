// What happens once, in sequence, when the contexts stand.
#pragma once

#include "engine/command.h"
#include "platform/ads/publishing.h"

namespace framework {

// A command whose lines in the log carry its name.
class GameCommand : public Command {
protected:
    std::string Tag() const { return std::string(SimpleName(typeid(*this))); }
    void Say(std::string_view text) const { Log::Info("{}: {}", Tag(), text); }
};

// The bindings that the shipped database names, then a do-nothing service for everything still unbound.
class LoadBindingsCommand : public Command {
public:
    void Execute() override;
};

class SetupQuilmCommand : public GameCommand {
public:
    void Execute() override;

private:
    Inject<IQuilmCoreInitializer> quilmCoreInitializer_{this};
};

// Whoever has to wait for something before the game may begin adds it here: the connection to the game server does.
class StartWaits {
public:
    using Wait = Promise<> (*)(Context& context);
    explicit StartWaits(Wait wait);
    static std::vector<Wait>& All();
};

class InitCommand : public GameCommand {
public:
    void Execute() override;

private:
    void InstantiateDebug();
    void InitBackButtonService();
    void EndInitSequence();
};

class InitDoneCommand : public Command {
public:
    void Execute() override;
};

}  // namespace framework
