#pragma once

namespace ZazaVediv::Plonko {

// Makes known what the battle's scene files ask for: their scripts, and which layers touch each other. Once, before the
// first of these files is read.
void RegisterBattleScripts();

}  // namespace ZazaVediv::Plonko
