#pragma once
// GL takes a wrong constant silently and draws nothing. We say which kind was wrong.
namespace platform {

enum class GLArgument {
    TextureTarget,
    PixelFormat,
    PixelType,
    TextureParameter,
    ClearMask,
    Capability,
    AttributeType,
    Primitive,
    ElementType
};

int checked(GLArgument kind, int value); // answers the value, or fails

} // namespace platform
