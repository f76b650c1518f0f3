#pragma once

#include <exception>
#include <optional>
#include <string>

namespace ZazaVediv::Framework {

// What went wrong, by number and in words.
struct KGError {
    int errorCode = 0;
    int subErrorCode = 0;
    std::string errorMessage;
    std::optional<std::string> detailMessage;
    std::exception_ptr rootException;  // what caused it, if anything did

    // Type and message of the cause.
    std::optional<std::string> RootText() const;
    // The record as JSON.
    std::string ToString() const;

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.Field("ErrorCode", &KGError::errorCode);
        visit.Field("SubErrorCode", &KGError::subErrorCode);
        visit.Field("ErrorMessage", &KGError::errorMessage);
        visit.Field("DetailMessage", &KGError::detailMessage);
        visit.ReadOnly("RootException", &KGError::RootText);
    }
};

}  // namespace ZazaVediv::Framework
