/*
 * Compares the list of packages that the program carries with what it was really built from.
 * Versions are taken from the product and from the macros of zlib and SDL, so updating a library
 * without the list makes the test fail.
 */
#include "Debug/KGPDRepository.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <zlib.h>

#include <algorithm>

#include "Engine/Platform/Product.h"

using ZazaVediv::Plonko::Debug::KGPDRepository;

// The build has to tell the truth about what it links.
TEST(KGPDRepositoryTest, NamesWhatTheProgramIsMadeOf) {
    const KGPDRepository& manifest = KGPDRepository::Instance();
    EXPECT_EQ(manifest.GetVersion("Plonko"), Engine::Product::Instance().version);
    EXPECT_EQ(manifest.GetVersion(KGPDRepository::PKG_ZLIB), ZLIB_VERSION);
    SDL_version sdl;
    // Fills in the version of the headers compiled against, not that of a library loaded at run
    // time.
    SDL_VERSION(&sdl);
    EXPECT_EQ(manifest.GetVersion("SDL2"),
              std::to_string(sdl.major) + "." + std::to_string(sdl.minor) + "." + std::to_string(sdl.patch));
    EXPECT_FALSE(manifest.IsInstalled("sdl3"));
    EXPECT_EQ(manifest.GetAllPackages().size(), manifest.Count());

    EXPECT_FALSE(manifest.IsCompilerFlagExists("Reference"));
    const auto* linked = manifest.GetCompilerFlagInfo(KGPDRepository::CPF_REFERENCE);
    ASSERT_TRUE(linked);
    // Exactly one entry: a package that is missing and one listed twice both fail.
    EXPECT_EQ(std::ranges::count(linked->Value, "SDL2"), 1);
    EXPECT_EQ(std::ranges::count(linked->PackageOwnerList, "zlib"), 1);
}
