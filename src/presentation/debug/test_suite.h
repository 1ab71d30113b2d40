// Small trials of single services that a tester runs by hand, each a button in a list. A trial says what came of it, at once or
// later; some never do.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/inject.h"
#include "engine/math.h"

namespace framework {

using namespace engine;

enum class TestCaseResultCode {
    Success,
    Failure,
    CannotArrange,  // something that it needs is not there
    Inconclusive    // the tester has to judge
};

struct TestCaseResult {
    TestCaseResultCode Result = TestCaseResultCode::Success;
    std::string Details;
    static TestCaseResult Create(TestCaseResultCode code, std::string details) { return {code, std::move(details)}; }
    static TestCaseResult CreateFromCondition(bool success, std::string successDetails, std::string failureDetails) {
        return success ? Create(TestCaseResultCode::Success, std::move(successDetails))
                       : Create(TestCaseResultCode::Failure, std::move(failureDetails));
    }
    Color ResultColor() const;
};

using TestResultHandler = std::function<void(const TestCaseResult&)>;
using TestAction = std::function<void(const TestResultHandler&)>;

struct TestPrecondition {
    std::function<bool()> preCondition;
    std::string notMetDetails;
};

struct TestCase {
    TestAction Test;
    std::string Description, Details;
    std::vector<TestPrecondition> preconditions;
    // Unless something is missing, which is the answer then.
    void Run(const TestResultHandler& show) const;
};

class TestSuite : public Injectable, public Tracked {
public:
    std::vector<TestCase> tests;
    // The condition counts as it is now, or as it is at each run.
    void AddTest(TestAction test, std::string description, std::string details, bool isPreconditionMet, std::string preconditionDescription);
    void AddTest(TestAction test, std::string description, std::string details = {}, std::vector<TestPrecondition> preconditions = {});
    void AddTest(TestCase testCase) { tests.push_back(std::move(testCase)); }
};

}  // namespace framework
