#include <gtest/gtest.h>

#include "Engine/Core/Error.h"
#include "Framework/Core/Context.h"
#include "Framework/Core/Errors/KGErrorRepository.h"
#include "Framework/Core/Errors/KGExceptionHelper.h"
#include "Tests/Support/ProcessEach.h"

using namespace ZazaVediv::Framework;

PROCESS_EACH(Errors);

TEST(Errors, MessagesBeginWithTheirCode) {
    const auto text = [](const KGException& exception) { return std::string(exception.what()); };
    EXPECT_EQ(text(KGExceptionHelper::CreateException(60400007, typeid(Context), "no name")),
              "[60400007] Cannot validate parameters passed. Details: no name [source:ZazaVediv.Framework.Context]");
    EXPECT_EQ(text(KGExceptionHelper::CreateException(60400014, typeid(Context), "unseen")),
              "[60400014] [message_not_defined]");
    EXPECT_EQ(text(KGExceptionHelper::CreateException(5, "between {0} and {1}", "A", 2)), "[5] between A and 2");
    EXPECT_EQ(text(KGExceptionHelper::CreateException(5, "", "A", 2)), "[5] [message_not_defined] [args:A, 2]");

    const KGException outer =
        KGExceptionHelper::CreateException(60400017, std::make_exception_ptr(Engine::FormatError("line 1")));
    EXPECT_EQ(text(outer), "[60400017] , Engine.FormatError: line 1");
    EXPECT_THROW(std::rethrow_exception(outer.RootException()), Engine::FormatError);
    EXPECT_EQ(outer.Error().ToString(),
              R"({"ErrorCode":60400017,"SubErrorCode":0,"ErrorMessage":"[60400017] , Engine.FormatError: line 1",)"
              R"("DetailMessage":null,"RootException":"Engine.FormatError: line 1"})");
}

TEST(Errors, ACodeIsRegisteredOnce) {
    KGErrorRepository::RegisterError(77, "before the start");
    EXPECT_EQ(KGErrorRepository::GetErrorMessage(77), "");
    KGErrorRepository::RegisterError({{77, "after {0}"}});
    EXPECT_EQ(KGErrorRepository::GetErrorMessage(77), "after {0}");

    const std::function<void()> refused[] = {
        [] { KGErrorRepository::RegisterError(77, "again"); }, [] { KGErrorRepository::RegisterError(60400014, "x"); },
        [] { KGErrorRepository::RegisterError(0, "x"); },      [] { KGErrorRepository::RegisterError(78, ""); },
        [] { KGErrorRepository::RegisterError(ErrorMap{}); },
    };
    for (const auto& attempt : refused) EXPECT_THROW(attempt(), KGException);
}
