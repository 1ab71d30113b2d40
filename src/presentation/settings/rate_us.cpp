#include "presentation/settings/rate_us.h"

namespace framework {

static const Registered<RateUsView> rateUsView;

void RateUsView::OnStart() {
    MainView::OnStart();
    if (Registered()) rateUsModel->SetLastDisplayed(DateTime::Now());
}

}  // namespace framework
