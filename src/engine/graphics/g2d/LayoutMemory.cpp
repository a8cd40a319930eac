#include "engine/graphics/g2d/LayoutMemory.h"

#include "engine/graphics/g2d/BitmapFontData.h"

namespace engine {

size_t LayoutMemory::Hash::operator()(const Key& key) const {
    // The scale counts because a card that grows brings the same words at many scales.
    return std::hash<std::string_view>()(key.text) + std::bit_cast<uint32_t>(key.scaleX) +
           31 * std::hash<float>()(key.frame.targetWidth);
}

const GlyphLayout& LayoutMemory::recall(BitmapFontData& data, std::string_view text, const Color& color,
                                        const TextFrame& frame) {
    Key key{text, frame, data.scaleX, data.scaleY, data.markupEnabled};
    if (const auto known = places.find(key); known != places.end()) {
        entries.splice(entries.begin(), entries, known->second);
        entries.front().layout.setColor(color);
        return entries.front().layout;
    }

    // When the memory is full, the entry that was unused for longest is filled again.
    if (entries.size() < CAPACITY) entries.emplace_back();
    entries.splice(entries.begin(), entries, std::prev(entries.end()));
    Entry& entry = entries.front();
    auto place = entry.key.text.data() ? places.extract(entry.key) : decltype(places)::node_type();
    key.text = entry.text = text;
    if (frame.truncate) key.frame.truncate = entry.truncate = *frame.truncate;
    entry.key = key;
    entry.layout.setTextRange(data, text, color, frame);
    if (key != entry.key) return entry.layout; // a key with a not-a-number could never be found or dropped
    if (place) {
        place.key() = key;
        places.insert(std::move(place));
    } else {
        places.emplace(key, entries.begin());
    }
    return entry.layout;
}

} // namespace engine
