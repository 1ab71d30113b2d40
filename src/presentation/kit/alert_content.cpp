#include "presentation/kit/alert_content.h"

namespace framework {

static const Registered<GameUIAlertViewContentAdjuster> registered;

void GameUIAlertViewContentAdjuster::UpdateContent(const std::string& pTitle, const std::string& pMessage, const std::string& pButtonOne,
                                                   const std::string& pButtonTwo) {
    title->text = pTitle;
    message->text = pMessage;
    buttonOne->text = pButtonOne;
    buttonTwo->text = pButtonTwo;
    Object &one = *buttonOne->object->Parent(), &two = *buttonTwo->object->Parent();
    const Vector3 place = one.Position();
    const float aside = pButtonTwo.empty() ? 0 : buttonOffsetX;
    two.SetActive(!pButtonTwo.empty());
    one.SetPosition({-aside, place.y, place.z});
    two.SetPosition({aside, place.y, place.z});
}

}  // namespace framework
