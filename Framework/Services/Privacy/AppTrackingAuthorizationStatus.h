#pragma once

namespace ZazaVediv::Framework {

// The player's answer to the question whether they may be tracked across programs.
enum class AppTrackingAuthorizationStatus { NotDetermined, Restricted, Denied, Authorized };

}  // namespace ZazaVediv::Framework
