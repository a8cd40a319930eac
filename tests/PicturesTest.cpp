#include "engine/graphics/Pixmap.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "platform/console/ConsoleFiles.h"
#include "support/DrawingTest.h"

#include <algorithm>
#include <filesystem>

namespace {

// The bundle as the game opens it, without a screen.
class PicturesTest : public support::DrawingTest {
protected:
    PicturesTest() { engine::Engine::files = &bundle; }

    platform::ConsoleFiles bundle;
};

TEST_F(PicturesTest, PiecesOfACardMeetWhereTheGameLaysThem) {
    // The game puts the middle of each piece's canvas on the middle of the card. So a piece must lie on its
    // canvas where it belongs on the card.
    struct Piece {
        const char* name;
        float x, y; // from the card's middle, y upwards
    };
    const engine::TextureAtlas atlas("cardui/cardui.atlas");
    for (const auto& [name, x, y] : std::initializer_list<Piece>{{"bg_attack_red", 0, 0},
                                                                 {"bg_power_silhouette", 0, 0},
                                                                 {"frame_skill_common", 0, 72},
                                                                 {"banner_common", 0, 175},
                                                                 {"card_blue_orb", -132, 200},
                                                                 {"common_center", 0, -22}})
        for (int size : {512, 1024}) {
            const engine::AtlasRegion* piece = atlas.findRegion(std::to_string(size) + "/" + name);
            if (!piece && size == 1024) continue; // not every piece has a large form
            ASSERT_TRUE(piece) << name;
            EXPECT_EQ(piece->originalWidth, size) << name;
            const float scale = size / 512.f, half = size / 2.f;
            EXPECT_NEAR((piece->offsetX + piece->packedWidth / 2.f - half) / scale, x, 12) << name;
            EXPECT_NEAR((piece->offsetY + piece->packedHeight / 2.f - half) / scale, y, 12) << name;
        }
}

TEST_F(PicturesTest, SmallGraphicsChipsTakeThemAll) {
    const std::filesystem::path folder = platform::ConsoleFiles::findBundle();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".png" && entry.path().extension() != ".jpg") continue;
        const std::string name = entry.path().lexically_relative(folder);
        const auto [width, height] = engine::Pixmap::readSize(bundle.internalFile(name));
        EXPECT_LE(std::max(width, height), 2048) << name;
    }
}

} // namespace
