#pragma once

namespace ZazaVediv::Framework {

// The player's answer to the question whether this program may follow them into others.
enum class AppTrackingAuthorizationStatus { NotDetermined, Restricted, Denied, Authorized };

}  // namespace ZazaVediv::Framework
