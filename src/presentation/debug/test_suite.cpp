#include "presentation/debug/test_suite.h"

#include "core/context/main_context.h"

namespace framework {

namespace {
const BindingGroup binding{[](MainContext& context) {
    context.PerWish<TestSuite>().Shared();
    context.PerWish<TestCase>().Shared();
}};
}  // namespace

Color TestCaseResult::ResultColor() const {
    switch (Result) {
        case TestCaseResultCode::Success: return {0, 1, 0, 1};
        case TestCaseResultCode::Failure: return {1, 0, 0, 1};
        case TestCaseResultCode::CannotArrange: return {1, 0, 1, 1};
        case TestCaseResultCode::Inconclusive: return {1, 235 / 255.f, 4 / 255.f, 1};
    }
    return {};
}

void TestCase::Run(const TestResultHandler& show) const {
    for (const TestPrecondition& needed : preconditions)
        if (!needed.preCondition()) return show(TestCaseResult::Create(TestCaseResultCode::CannotArrange, needed.notMetDetails));
    Test(show);
}

void TestSuite::AddTest(TestAction test, std::string description, std::string details, bool isPreconditionMet, std::string preconditionDescription) {
    AddTest(std::move(test), std::move(description), std::move(details),
            {{[isPreconditionMet] { return isPreconditionMet; }, std::move(preconditionDescription)}});
}

void TestSuite::AddTest(TestAction test, std::string description, std::string details, std::vector<TestPrecondition> preconditions) {
    tests.push_back({std::move(test), std::move(description), std::move(details), std::move(preconditions)});
}

}  // namespace framework
