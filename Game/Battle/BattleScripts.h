#pragma once

namespace ZazaVediv::Plonko {

// Registers the scripts that the battle's scene files name, and which layers collide. Call it once, before the first of
// these files is read.
void RegisterBattleScripts();

}  // namespace ZazaVediv::Plonko
