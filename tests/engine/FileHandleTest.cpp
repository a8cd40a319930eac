#include "engine/FileHandle.h"

#include <gtest/gtest.h>

using engine::FileHandle;
using engine::FileType;

TEST(FileHandle, TakesPathsApartAndPutsThemTogether) {
    const struct {
        const char *path, *name, *extension, *withoutExtension, *parent;
    } cases[] = {
        {"shaders/sprite.vs", "sprite.vs", "vs", "shaders/sprite", "shaders"},
        {"fonts\\main.fnt", "main.fnt", "fnt", "fonts/main", "fonts"},
        {"images/ui.hd/icon", "icon", "", "images/ui", "images/ui.hd"},
        {"cards", "cards", "", "cards", ""},
    };
    for (const auto& expected : cases) {
        const FileHandle file(expected.path, FileType::Internal);
        EXPECT_EQ(file.name(), expected.name);
        EXPECT_EQ(file.extension(), expected.extension);
        EXPECT_EQ(file.pathWithoutExtension(), expected.withoutExtension);
        EXPECT_EQ(file.parent().path(), expected.parent);
        EXPECT_EQ(file.parent().child(file.name()), file);
    }
    EXPECT_EQ(FileHandle("a.atlas", FileType::Absolute).parent().path(), "/");
}
