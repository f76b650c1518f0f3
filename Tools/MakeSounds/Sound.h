#pragma once

#include <array>
#include <cstddef>
#include <vector>

// All sounds have so many samples a second.
constexpr float kRate = 44100;

// What the left and the right ear hear.
struct Sound {
    std::array<std::vector<float>, 2> sides;

    std::size_t Size() const { return sides[0].size(); }
    void Resize(std::size_t size);
    void Lengthen(float seconds) { Resize(Size() + static_cast<std::size_t>(seconds * kRate)); }
    float Peak() const;

    // The side is -1 for left, 1 for right.
    void Add(const Sound& other, float at, float volume, float side);
    void Scale(float volume);

    // Each repeat comes so many seconds after the one before, and is as loud as that part of it.
    void Echo(float seconds, float volume);
    // The walls of a room: what they throw back dies away within so many seconds.
    void Room(float seconds, float volume);
    // What rings beyond the end sounds at the beginning, so that a piece can go round without a seam.
    void Close(std::size_t size);
    // What can no longer be heard at the end is left out.
    void Trim();
};
