// Contexts, commands and promises.
#include "engine/inject.h"

#include "engine/promise.h"
#include "harness.h"

using namespace engine;

namespace shop {

struct IStore {
    virtual ~IStore() = default;
    virtual int Coins() = 0;
    static void Describe(auto&) {}
};
// Store and Bank each hold an Inject of the other, so one of them has to be declared before it is
// defined.
class Bank;
class Store : public Injectable, public IStore {
public:
    // Names IStore as a base, which a binding from IStore to Store relies on. The opposite
    // binding, from Store to IStore, has to throw.
    static void Describe(auto& type) { type.template Base<IStore>(); }
    void OnInjected() override { ++ready; }
    int Coins() override { return 3; }
    Inject<Bank> bank{this};
    int ready = 0;
};
class Bank : public Injectable {
public:
    Inject<IStore> store{this};
};
const Registered<IStore> iStore;
const Registered<Store> store;

struct BuySignal : Signal<std::string, int> {};

// Shared by the commands of all tests here, so the fixture empties it before each one.
std::vector<std::string> done;
Command* waiting = nullptr;

class Pay : public Command {
public:
    Payload<int> price{this};
    Inject<IStore> store{this};
    void Execute() override {
        done.push_back("pay " + std::to_string(*price) + " of " + std::to_string(store->Coins()));
        // Holding keeps the sequence from going on when Execute returns. The command leaves its
        // address in waiting so that the test can call GoOn later, which releases it.
        Hold();
        waiting = this;
    }
    void GoOn() { Release(); }
};
class Pack : public Command {
public:
    Payload<std::string> what{this};
    void Execute() override { done.push_back("pack " + *what); }
};

// Holds before it throws, and nobody calls Release. The next command can run only if the exception
// itself ends the hold.
struct Break : Command {
    void Execute() override {
        Hold();
        throw std::runtime_error("the till is stuck");
    }
};

struct Stall : Component {
    static void Describe(auto&) {}
};

class Contexts : public GameTest {
protected:
    Contexts() { done.clear(); }
    Context main, game;
};

TEST_F(Contexts, ShareWhatIsSharedAndMayWantEachOther) {
    // One Store answers to both IStore and Store. It is shared, so the game context finds it too,
    // while Bank is not and makes game.Get throw.
    main.Singleton<Store, IStore, Store>().Shared();
    main.Singleton<Bank>();
    EXPECT_EQ(main.Get<IStore>(), static_cast<IStore*>(main.Get<Store>()));
    EXPECT_EQ(main.Get<Bank>()->store->Coins(), 3);
    EXPECT_EQ(main.Get<Store>()->bank.Get(), main.Get<Bank>());
    // OnInjected ran once, although the Store was asked for by both names and through the Bank.
    EXPECT_EQ(main.Get<Store>()->ready, 1);
    EXPECT_EQ(game.Get<Store>(), main.Get<Store>());
    EXPECT_THROW(game.Get<Bank>(), InjectionError);
}

TEST_F(Contexts, ForgetValuesThatHaveEnded) {
    // Two visitors of one type: the first is filled while the Stall lives and must lose it, the
    // second is filled after its end and must get nothing.
    struct : Injectable {
        Inject<Stall> stall{this};
    } visitor, late;
    const Ref<Object> street = Object::Create("Street");
    main.Value<Stall>(street->Add<Stall>()).Shared();
    game.Fill(visitor);
    EXPECT_TRUE(visitor.stall);
    street->Destroy();
    Frames();
    EXPECT_FALSE(visitor.stall);
    EXPECT_THROW(visitor.stall->Enabled(), NullReference);
    game.Fill(late);
    EXPECT_FALSE(late.stall);
}

TEST_F(Contexts, ReadBindingsFromText) {
    main.Singleton<Bank>().Shared();
    main.BindFromJson(R"([{"Bind": "shop::IStore", "To": "shop::Store", "Options": ["ToSingleton", "CrossContext"]}])");
    EXPECT_EQ(game.Get<IStore>()->Coins(), 3);
    EXPECT_THROW(main.BindFromJson(R"([{"To": "shop::Store"}])"), BinderError);
    EXPECT_THROW(main.BindFromJson(R"([{"Bind": "shop::Nobody"}])"), InjectionError);
    EXPECT_THROW(main.BindFromJson(R"([{"Bind": "shop::Store", "To": "shop::IStore"}])"), InjectionError);
}

TEST_F(Contexts, RunCommandsInSequence) {
    main.Singleton<Store, IStore, Store>().Shared();
    main.Singleton<Bank>().Shared();
    main.On<BuySignal>().Run<Pay>().Run<Pack>().InSequence().Once();
    // The payloads are told apart by type: Pay takes the int 2 and Pack the string "shoes". Pay
    // holds, so Pack has not run when the list is first checked.
    main.Get<BuySignal>()->Dispatch("shoes", 2);
    EXPECT_EQ(done, (std::vector<std::string>{"pay 2 of 3"}));
    static_cast<Pay*>(waiting)->GoOn();
    EXPECT_EQ(done.back(), "pack shoes");
    main.Get<BuySignal>()->Dispatch("hat", 1);
    // Once has removed the binding after the first run, so the hat adds nothing to the two
    // entries.
    EXPECT_EQ(done.size(), 2u);
}

TEST_F(Contexts, GoOnAfterABrokenCommand) {
    main.Singleton<Store, IStore, Store>().Shared();
    main.Singleton<Bank>().Shared();
    main.On<BuySignal>().Run<Break>().Run<Pack>().InSequence();
    main.Get<BuySignal>()->Dispatch("shoes", 2);
    EXPECT_EQ(done, std::vector<std::string>{"pack shoes"});
    ExpectLogged("the till is stuck");
}

TEST(Promises, AnswerOnceAndAtOnce) {
    Promise<int> promise;
    std::vector<int> heard;
    promise.Then([&](int value) { heard.push_back(value); });
    promise.Resolve(4);
    promise.Resolve(5);
    promise.Fail("late");
    promise.Then([&](int value) { heard.push_back(value + 1); });
    // The 4 comes from the first listener. The 5 is 4 + 1 from the listener added after the
    // answer, which is called at once, and not the value of the second Resolve.
    EXPECT_EQ(heard, (std::vector{4, 5}));
    EXPECT_FALSE(promise.Failed());
}

}  // namespace shop
