#pragma once

#include <cstddef>
#include <span>

#include "Engine/Graphics/RichText.h"

namespace Engine {

// How well a line ends at some place. A cut runs through a word, and is for words that are wider than the line.
enum class LineEnd { Never, Cut, Word, Pause };

// Between that letter, which isn't the first, and the one before it.
LineEnd LineEndBefore(std::span<const Letter> letters, size_t next);

}  // namespace Engine
