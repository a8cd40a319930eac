#include "sound/words.h"
#include <charconv>
#include <cmath>
#include <sstream>
#include <stdexcept>

namespace bundle {

std::optional<double> numberOf(std::string_view text) {
    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return value;
}

std::vector<std::string> split(const std::string& text, char at) {
    std::vector<std::string> parts;
    std::stringstream in(text);
    for (std::string part; std::getline(in, part, at);)
        if (!part.empty()) parts.push_back(part);
    return parts;
}

double pitchOf(std::string_view text) {
    if (const auto hertz = numberOf(text); hertz && *hertz > 0) return *hertz;
    constexpr std::string_view letters = "C D EF G A B";
    const bool flat = text.size() > 2 && text[1] == 'b', sharp = text.size() > 2 && text[1] == '#';
    const std::size_t letter = text.size() < 2 || text[0] == ' ' ? letters.npos : letters.find(text[0]);
    const auto octave = letter == letters.npos ? std::nullopt : numberOf(text.substr(1 + (flat || sharp)));
    if (!octave) throw std::runtime_error("not a pitch: " + std::string(text));
    return 440 * std::exp2((12 * *octave + double(letter) + sharp - flat - 57) / 12);
}

void setNumbers(const std::string& text, std::initializer_list<std::pair<std::string_view, double*>> places) {
    for (const std::string& word : split(text, ' ')) {
        const std::size_t equals = std::min(word.find('='), word.size());
        const auto number = numberOf(std::string_view(word).substr(std::min(equals + 1, word.size())));
        bool isKnown = false;
        for (auto& [name, place] : places)
            if (word.compare(0, equals, name) == 0 && number) {
                *place = *number;
                isKnown = true;
            }
        if (!isKnown) throw std::runtime_error("nobody understands " + word);
    }
}

} // namespace bundle
