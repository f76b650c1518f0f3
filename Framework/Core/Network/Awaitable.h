#pragma once

#include <future>
#include <memory>
#include <optional>

#include "Framework/Core/Network/UnifiedRest/URBaseResponse.h"

namespace ZazaVediv::Framework {

// Turns an operation that ends in one of two callbacks into a future. Await it in a routine, never block on it:
//
//     auto qid = Awaitable<std::string>([&](auto onSuccess, auto onFail) { qids.Get(onSuccess, onFail); });
//
// A failure without a reason gives nothing; one with a reason is thrown as a URApiException.
template <class T, class Operation>
std::future<std::optional<T>> Awaitable(const Operation& operation) {
    const auto result = std::make_shared<std::promise<std::optional<T>>>();
    const auto fail = [result](const auto&... error) {
        if constexpr (sizeof...(error) == 0) result->set_value(std::nullopt);
        else result->set_exception(std::make_exception_ptr(URApiException(error...)));
    };
    operation([result](const T& value) { result->set_value(value); }, fail);
    return result->get_future();
}

// The same for an operation whose success brings nothing. It gives whether it succeeded.
template <class Operation>
std::future<bool> Awaitable(const Operation& operation) {
    const auto result = std::make_shared<std::promise<bool>>();
    operation([result] { result->set_value(true); }, [result](const auto&...) { result->set_value(false); });
    return result->get_future();
}

}  // namespace ZazaVediv::Framework
