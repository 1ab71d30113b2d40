#include "presentation/debug/test_suite_view.h"

#include "engine/template.h"

namespace framework {

static const Registered<TestCaseView, TestSuiteView> registered;

void TestCaseView::Show(const TestCase& testCase) {
    title->text = testCase.Description;
    details->text = testCase.Details;
    ActButton->clicked.Add(this, [this, testCase] {
        testCase.Run([row = Ref<TestCaseView>(this)](const TestCaseResult& result) {
            if (row) row->HandleTestResult(result);
        });
    });
}

void TestCaseView::HandleTestResult(const TestCaseResult& result) {
    resultImage->color = result.ResultColor();
    if (!result.Details.empty()) details->text = result.Details;
}

void TestSuiteView::LoadTestCaseViews() {
    closeButton->clicked.Add<&TestSuiteView::CloseModalView>(this);
    const auto row = Template::Load("Debug/TestSuites/DebugTest");
    for (const TestCase& testCase : testSuite_->tests) row->Make(layout.Get())->Get<TestCaseView>()->Show(testCase);
}

}  // namespace framework
