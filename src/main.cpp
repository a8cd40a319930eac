#include "game/QuillmarnGame.h"
#include "platform/console/Launcher.h"

int main() {
    quillmarn::QuillmarnGame game;
    return platform::Launcher::main(game);
}
