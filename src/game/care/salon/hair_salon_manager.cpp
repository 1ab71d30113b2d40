#include "game/care/salon/hair_salon_manager.h"

#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameHairSalonSceneManager> gameHairSalonSceneManager;

void GameHairSalonSceneManager::OnRegister() {
    GameSceneManagerBase::OnRegister();
    gameData->SetSceneValue(GameSceneID::HairSalon, 0);
    soundManager->StopSoundLayer(SoundLayer::Music);
    soundManager->PlaySound(CustomSoundMapping::Map().RoomBgMusic, SoundLayer::Music, true);
}

void GameHairSalonSceneManager::OnStart() {
    GameSceneManagerBase::OnStart();
    character_ = dressController->CreateMainCharacter(true);
    dressController->mCharacterRootTrans->SetPosition({0, 0, 0});
    character_->mCharacterTrans->SetPosition({0, 0, 0});
    character_->mCharacterTrans->SetAngles({0, 0, 0});
    character_->selfAnimator->SetController(targetAnimatorController);
}

void GameHairSalonSceneManager::PlayEnd(GameSceneID next) {
    GameSceneManagerBase::PlayEnd(next);
    if (character_) character_->selfAnimator->SetController(nullptr);
}

}  // namespace game
