#pragma once
// The layouts of the texts that a font was asked for last, so that a frame lays out only what is new.
#include "engine/graphics/g2d/GlyphLayout.h"

#include <list>
#include <unordered_map>

namespace engine {

class LayoutMemory {
public:
    static constexpr size_t CAPACITY = 2048; // several screens full of words

    // The layout holds until CAPACITY other texts have been asked for, its colour until the same text is.
    const GlyphLayout& recall(BitmapFontData& data, std::string_view text, const Color& color,
                              const TextFrame& frame);

private:
    struct Key {
        std::string_view text;
        TextFrame frame;
        float scaleX = 1, scaleY = 1;
        bool hasMarkup = false;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        size_t operator()(const Key& key) const;
    };
    struct Entry {
        std::string text, truncate; // what the key's string_views point to
        Key key;
        GlyphLayout layout;
    };

    std::list<Entry> entries; // the one used last comes first
    std::unordered_map<Key, std::list<Entry>::iterator, Hash> places;
};

} // namespace engine
