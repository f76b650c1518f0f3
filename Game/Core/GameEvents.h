#pragma once

#include "Engine/Core/Event.h"

namespace ZazaVediv::Plonko {

struct GameData;

using GameInitializingEvent = Engine::Event<GameData&>;

// Notices that concern the whole game.
namespace GameEvents {

// A stage's world has been built and is about to be played.
inline GameInitializingEvent OnGameInitializing;

#define GAME_EVENT(Name, RaiseName) \
    inline Engine::Event<> Name;    \
    inline void RaiseName() { Name.Raise(); }

GAME_EVENT(OnHitEnemy, RaiseHitEnemyEvent)

GAME_EVENT(OnLeaderboardLoaded, RaiseLeaderboardLoadedEvent)
GAME_EVENT(OnSocialLeaderboardLoaded, RaiseSocialLeaderboardLoadedEvent)
GAME_EVENT(OnLeaderboardLoading, RaiseLeaderboardLoadingEvent)
GAME_EVENT(OnLeaderboardFailed, RaiseLeaderboardFailedEvent)

// Whether the player's new name was taken.
GAME_EVENT(OnSetNameFailed, RaiseSetNameFailedEvent)
GAME_EVENT(OnSetNameSuccess, RaiseSetNameSuccessEvent)

GAME_EVENT(OnFacebookTryingToConnect, RaiseOnFacebookTryingToConnect)
GAME_EVENT(OnFacebookLoggedIn, RaiseOnFacebookLoggedIn)
GAME_EVENT(OnFacebookLoggedOut, RaiseOnFacebookLoggedOut)
GAME_EVENT(OnFacebookLoginFailed, RaiseOnFacebookLoginFailed)
GAME_EVENT(OnFacebookFriendsUpdated, RaiseOnFacebookFriendsUpdated)

#undef GAME_EVENT

}  // namespace GameEvents
}  // namespace ZazaVediv::Plonko
