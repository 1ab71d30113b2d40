// A task whose work is a routine of its subclass, stepped by a task of a task factory.
#pragma once

#include "core/tasks/task_factory.h"

namespace framework {

class ControllerTask : public BaseTask {
public:
    // Stepped by the application's task factory unless another one is given.
    explicit ControllerTask(ITaskFactory* factory = nullptr) : taskFactory_(factory) {}
    // The application says which one that is.
    static void SetDefaultFactory(std::function<ITaskFactory*()> find);

    Event<> Starting;
    using ITask::Start;
    std::shared_ptr<ITask> Start(float timeout) override;
    TaskEnding Handle() override;

protected:
    virtual Routine Controller() = 0;

    float timeout_ = -1;

private:
    ITaskFactory* taskFactory_;
};

// Waits for the engine to load something. Cannot be cancelled.
class AsyncOperationTask : public ControllerTask {
public:
    AsyncOperationTask(std::function<std::shared_ptr<LevelLoading>()> operation, std::string name) : factory_(std::move(operation)) {
        name_ = std::move(name);
    }
    AsyncOperationTask(std::shared_ptr<LevelLoading> operation, std::string name) : operation_(std::move(operation)) { name_ = std::move(name); }
    void Cancel() override {}
    using ITask::Cancel;
    // Loads need frames to pass: within one call it can only say whether the operation has ended already.
    TaskEnding Handle() override;

private:
    Routine Controller() override;
    std::function<std::shared_ptr<LevelLoading>()> factory_;
    std::shared_ptr<LevelLoading> operation_;
};

class Progress {
public:
    class AsyncOperationProgress : public IProgress {
    public:
        explicit AsyncOperationProgress(std::shared_ptr<LevelLoading> operation) : operation_(std::move(operation)) {}
        float Progress() const override { return operation_->Progress(); }

    private:
        std::shared_ptr<LevelLoading> operation_;
    };
    // Read anew at each question.
    static std::shared_ptr<IProgress> FromAsyncOperation(std::shared_ptr<LevelLoading> operation) {
        return std::make_shared<AsyncOperationProgress>(std::move(operation));
    }
};

}  // namespace framework
