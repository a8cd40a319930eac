#pragma once
#include <cstdint>
#include <map>
#include <string>

namespace engine {

// What is to be asked of a server. The engine itself sends nothing.
struct Net_HttpRequest {
    std::string httpMethod, url;
    std::map<std::string, std::string> headers;
    int32_t timeOut = 0; // milliseconds
    std::string content;
    bool followRedirects = true;

    void reset() { *this = {}; }
};

} // namespace engine
