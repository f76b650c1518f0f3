/*
 * Tries ISO first, then 6 date forms with 5 clock forms each, until one fits the whole text.
 */
#include "Framework/Core/WrittenTime.h"

#include <ctime>

namespace ZazaVediv::Framework {

std::optional<Engine::DateTime> ReadWrittenTime(std::string text) {
    if (const auto time = Engine::DateTime::FromIso(text)) return time;
    if (text.ends_with(" GMT")) text.resize(text.size() - 4);
    for (const std::string date : {"%m/%d/%Y", "%Y/%m/%d", "%d %B %Y", "%B %d, %Y", "%A, %d %B %Y", "%A, %B %d, %Y"}) {
        for (const char* clock : {"", " %H:%M:%S", " %H:%M", " %I:%M:%S %p", " %I:%M %p"}) {
            std::tm parts{};
            const char* end = strptime(text.c_str(), (date + clock).c_str(), &parts);
            // Text left over means a wrong form: for "3/31/2024 1:05 PM", " %H:%M" stops before "
            // PM", and " %I:%M %p" then gives 13:05.
            if (!end || *end) continue;
            char iso[32];
            std::strftime(iso, sizeof iso, "%FT%T", &parts);
            // strptime lets day 30 of February pass; the way back through FromIso sorts it out.
            if (const auto time = Engine::DateTime::FromIso(iso)) return time;
        }
    }
    return std::nullopt;
}

}  // namespace ZazaVediv::Framework
