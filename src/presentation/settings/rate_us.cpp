#include "presentation/settings/rate_us.h"

#include "core/logging/core_logger.h"
#include "presentation/modals/app_modal_handle.h"

namespace framework {

static const Registered<RateUsView> registered;

void RateUsView::OnStart() {
    MainView::OnStart();
    if (Registered()) rateUsModel->SetLastDisplayed(DateTime::Now());
}

void ShowRateUsCommand::Execute() {
    CoreLogger::LogDebug("ShowRateUsCommand", "Execute");
    if (rateUsService->ShouldShowRateUs()) modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/RateUsModal"), true, false);
}

}  // namespace framework
