#pragma once

namespace ZazaVediv::Framework {

// Makes the scripts of the privacy dialogs known to their scene files.
void RegisterDialogScripts();

}  // namespace ZazaVediv::Framework
