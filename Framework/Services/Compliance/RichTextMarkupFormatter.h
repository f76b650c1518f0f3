#pragma once

#include <string>
#include <string_view>

namespace ZazaVediv::Framework::Compliance::Util {

// A text in Markdown, with the tags that labels know. Where a link leads becomes its id.
std::string MarkDownToRichText(std::string_view markdownText);

}  // namespace ZazaVediv::Framework::Compliance::Util
