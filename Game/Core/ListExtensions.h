#pragma once

#include <algorithm>
#include <span>
#include <string>
#include <vector>

#include "Engine/Core/Format.h"
#include "Engine/Core/Random.h"

// What lists are asked for again and again. The list itself stays as it is.
namespace ZazaVediv::Plonko::ListExtensions {

template <class T>
std::vector<T> Shuffle(std::vector<T> source, Engine::Random& random) {
    random.Shuffle(std::span(source));
    return source;
}

// So many different ones, or all when there are fewer.
template <class T>
std::vector<T> PickRandom(const std::vector<T>& source, size_t count, Engine::Random& random) {
    std::vector<T> picked = Shuffle(source, random);
    picked.erase(picked.begin() + std::min(count, picked.size()), picked.end());
    return picked;
}

// Throws when there is none.
template <class T>
T PickRandom(const std::vector<T>& source, Engine::Random& random) {
    return PickRandom(source, 1, random).at(0);
}

template <class T>
std::vector<T> TakeLast(const std::vector<T>& source, size_t count) {
    return {source.end() - std::min(count, source.size()), source.end()};
}

// "1 - 2 - "
template <class T>
std::string GetElementsString(const std::vector<T>& source) {
    std::string text;
    for (const T& each : source) text += Engine::Text::Format("{0} - ", each);
    return text;
}

}  // namespace ZazaVediv::Plonko::ListExtensions
