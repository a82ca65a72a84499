#include "engine/io/XmlDocument.h"

#include <algorithm>

namespace engine {

static constexpr ptrdiff_t kMostStack = 50'000;  // bytes; an element takes 250

static const char* stackHere() { return static_cast<const char*>(__builtin_frame_address(0)); }

bool XmlDocument::parse(std::string& text, TiXmlEncoding encoding)
{
    Clear();
    ClearError();
    SetTabSize(0);         // rows and columns of every element would cost a third of the time
    text.append(8, '\0');  // the parser steps over the end of a text that ends inside a character
    text_ = &text;
    stack_ = stackHere();
    Parse(text.c_str(), nullptr, encoding);
    text_ = nullptr;
    return !Error();
}

// The parser calls itself for an element within an element, and each asks for its document before it reads on. One that stands
// too deep finds the text at its end.
const TiXmlDocument* XmlDocument::ToDocument() const
{
    if (text_ && stack_ - stackHere() > kMostStack) std::ranges::fill(*text_, '\0');
    return this;
}

}  // namespace engine
