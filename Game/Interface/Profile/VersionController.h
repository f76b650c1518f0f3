/*
 * Fills its label once, when the object starts, from the version and the build number of the
 * application. Version 1.2 with build number 34 would read "Build: 1.2-34".
 */
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Graphics/Label.h"
#include "Engine/Records/Fields.h"
#include "Framework/Core/Information/ApplicationInfo.h"

namespace ZazaVediv::Plonko {

// Tells which build of the game this is.
class VersionController : public Engine::Component {
  public:
    FIELDS(VersionController, versionText)

  protected:
    void OnStart() override {
        using Framework::ApplicationInfo;
        versionText->text =
            "Build: " + ApplicationInfo::Version() + "-" + std::to_string(ApplicationInfo::BuildNumber());
    }

  private:
    Engine::Ref<Engine::Label> versionText;
};

}  // namespace ZazaVediv::Plonko
