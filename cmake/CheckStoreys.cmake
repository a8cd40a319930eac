# Fails when a source includes what it must not know. Both sides of a rule are expressions for paths in src.
file(GLOB_RECURSE files RELATIVE ${SOURCE} ${SOURCE}/*.h ${SOURCE}/*.cpp)
set(wrong)

function(never who what)
    list(FILTER files INCLUDE REGEX "^(${who})")
    foreach(file ${files})
        file(STRINGS ${SOURCE}/${file} lines REGEX "^#include \"(${what})")
        foreach(line ${lines})
            string(APPEND wrong "  src/${file}: ${line}\n")
        endforeach()
    endforeach()
    set(wrong "${wrong}" PARENT_SCOPE)
endfunction()

never("compat/" "engine/|platform/|game/")
never("engine/" "platform/|game/")
never("platform/" "game/")
never("game/base/" "game/(run/|content/|menus/|QuillmarnGame)")
never("game/run/" "game/(content/|menus/|QuillmarnGame)")
never("game/content/" "game/(menus/|QuillmarnGame)")
never("game/menus/" "game/content/")
never("game/QuillmarnGame[.]h" "game/(content|menus)/")
never("game/run/(actions|cards|characters|monsters|powers|relics|potions|rooms|dungeons)/.*[.]h$"
      "game/run/(ui|screens)/")

if(wrong)
    message(FATAL_ERROR "Includes that point the wrong way:\n${wrong}")
endif()
