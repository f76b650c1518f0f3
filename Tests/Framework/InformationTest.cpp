#include <gtest/gtest.h>

#include <cstdlib>

#include "Engine/Platform/Device.h"
#include "Framework/Core/ContextBuilder.h"
#include "Framework/Core/Errors/KGException.h"
#include "Framework/Core/Information/ApplicationInfo.h"
#include "Framework/Core/Information/DeviceInfo.h"
#include "Framework/Core/Information/Language.h"
#include "Tests/Support/ProcessEach.h"

using namespace ZazaVediv::Framework;

PROCESS_EACH(Information);

TEST(Information, ATabletHasMoreThanSixInches) {
    const struct {
        int width, height;
        float dotsPerInch;
        bool isTablet;
    } cases[] = {{1080, 1920, 420, false}, {1600, 2560, 320, true}, {400, 400, 0, false}, {410, 410, 0, true}};
    for (const auto& each : cases) {
        Engine::Device& device = Engine::Device::Instance();
        device.screenWidth = each.width;
        device.screenHeight = each.height;
        device.dotsPerInch = each.dotsPerInch;
        EXPECT_EQ(DeviceInfo::IsTablet(), each.isTablet) << each.width;
    }
}

TEST(Information, TheSystemsLanguageIsNeverMistakenForAnother) {
    const std::pair<const char*, const char*> cases[] = {{"fi_FI", "Finnish"},  {"fil_PH", "Unknown"},
                                                         {"de_", "German"},     {"zh_TW", "ChineseTraditional"},
                                                         {"csb_PL", "Unknown"}, {"zh_Hans_CN", "ChineseSimplified"}};
    for (const auto& [locale, language] : cases) {
        Engine::Device::Instance().locale = locale;
        EXPECT_EQ(DeviceInfo::SystemLanguage(), language) << locale;
    }
}

TEST(Information, TheApplicationIdComesFromTheConfiguration) {
    EXPECT_THROW(ApplicationInfo::ApplicationId(), KGException);
    ContextBuilder::Create().BeginContext("ctx/common").PutData("appid", "game");
    EXPECT_EQ(ApplicationInfo::ApplicationId(), "game");
    EXPECT_GT(ApplicationInfo::BuildNumber(), 0);
}

TEST(Information, TheLocaleIsTheSystems) {
    setenv("LC_ALL", "pt_BR.UTF-8", 1);
    EXPECT_EQ(ApplicationInfo::CurrentLocale(), "pt_BR");
    EXPECT_EQ(LanguageExtensions::ToLanguage("pt"), Language::PT_BR);
    EXPECT_EQ(LanguageExtensions::ToLanguage("ja"), Language::EN);
    EXPECT_EQ(LanguageExtensions::GetName(Language::None), "English");
}
