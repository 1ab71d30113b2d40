// The common buttons of the game, by id and by name. The game's context binds these signals.
#pragma once

#include "core/framework.h"
#include "engine/signal.h"

namespace framework {

enum class GameButtonID {
    None,
    Scene_Back,
    Photo_PickImageByAlbum = 20,
    Photo_ChangeCamera,
    Photo_SwitchToCamera,
    Photo_SwitchToImageBg,
    Photo_ParticleEffect,
    Photo_ScreenShot,
    Photo_SavePhoto,
    TShow_Pause = 30,
    TShow_Pause_Continue,
    TShow_Pause_Map,
    TShow_Finish_OK,
    TShow_Turital_OK,
    CoverShoot_SavePhoto = 40,
    Training_Rotate = 50,
    Training_Jumping,
    Training_Close,
    Training_ChooseHat,
    Training_ChooseHat_Hat01,
    Training_ChooseHat_Hat02,
    Training_ChooseHat_Hat03,
    Training_ChooseHat_Hat04,
    RankPlayerClick = 101,
    RankPlayerClickName,
    Popup_Close = 121
};

struct GameCommonIdButtonSignal : Signal<GameButtonID> {};
struct GameCommonNameButtonSignal : Signal<const std::string&> {};
struct HandleCommonNameButtonSignal : Signal<const std::string&> {};  // the named button shall act as if clicked
struct ChangeSwitchButtonStatusSignal : Signal<bool, GameButtonID> {};

// With the object that a finger has pressed or left
struct GameUITouchDownAnimationSignal : Signal<Ref<Object>> {};
struct GameUITouchUpAnimationSignal : Signal<Ref<Object>> {};

}  // namespace framework

NAMES(framework::GameButtonID, None, Scene_Back, Photo_PickImageByAlbum, Photo_ChangeCamera, Photo_SwitchToCamera, Photo_SwitchToImageBg,
      Photo_ParticleEffect, Photo_ScreenShot, Photo_SavePhoto, TShow_Pause, TShow_Pause_Continue, TShow_Pause_Map, TShow_Finish_OK, TShow_Turital_OK,
      CoverShoot_SavePhoto, Training_Rotate, Training_Jumping, Training_Close, Training_ChooseHat, Training_ChooseHat_Hat01, Training_ChooseHat_Hat02,
      Training_ChooseHat_Hat03, Training_ChooseHat_Hat04, RankPlayerClick, RankPlayerClickName, Popup_Close)
