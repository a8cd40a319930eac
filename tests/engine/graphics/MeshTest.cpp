#include "engine/graphics/Mesh.h"

#include "engine/graphics/Color.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/math/Matrix4.h"
#include "engine/utils/EngineRuntimeException.h"
#include "support/DrawingTest.h"
#include "support/GameDriver.h"

#include <utility>

using namespace engine;
using enum VertexDataType;

namespace {

const VertexAttribute POSITION(VertexAttribute::Position, 2, "a_position"),
    COLOR(VertexAttribute::ColorPacked, 4, "a_color");

TEST(VertexAttributes, LieSideBySideInTheirOrder) {
    const VertexAttributes format({COLOR, POSITION}), turned({POSITION, COLOR});
    EXPECT_EQ(format.toString(), "[(a_color, 4, 4, 0)\n(a_position, 1, 2, 4)\n]");
    EXPECT_EQ(format.getVertexSize(), 12);
    EXPECT_LT(format.compareTo(turned), 0); // the last attribute decides
    EXPECT_FALSE(format == turned);
}

using MeshStores = support::DrawingTest;

TEST_F(MeshStores, SendOnlyWhatHasChanged) {
    VertexData store(VertexBufferObject, true, 100);
    const auto bytesSent = [&] {
        float bytes = 0;
        for (const auto& call : std::exchange(gl.calls, {}))
            bytes += call.name == "glBufferData" ? call.arguments[1] : 0;
        return bytes;
    };
    store.set(std::vector<float>(10));
    EXPECT_EQ(bytesSent(), 0);
    store.bind(), store.unbind(), store.bind();
    EXPECT_EQ(bytesSent(), 40);
    store.set(std::vector<float>(20));
    EXPECT_EQ(bytesSent(), 80);
    EXPECT_THROW(store.set(std::vector<float>(101)), EngineRuntimeException);
}

TEST_F(MeshStores, AnotherBufferBringsItsOwnRoomAndFormat) {
    Mesh mesh(VertexBufferObject, true, 1, 0, {{POSITION}});
    mesh.setBuffer(std::vector<float>(12), {{POSITION, COLOR}});
    mesh.vertices.bind();
    EXPECT_EQ(gl.calls.back().arguments[1], 48); // bytes sent
    EXPECT_THROW(mesh.setBuffer({}, {{POSITION}}), EngineRuntimeException);
    EXPECT_EQ(mesh.getNumVertices(), 4);
}

struct RealContext : testing::Test {
    support::NoGame nothing;
    support::GameDriver driver{nothing, support::Screen::OFFSCREEN};
    const ShaderProgram shader{
        "attribute vec4 a_position, a_color; uniform mat4 u_place; varying vec4 v_color;"
        "void main() { v_color = a_color; gl_Position = u_place * a_position; }",
        "varying lowp vec4 v_color; void main() { gl_FragColor = v_color; }"};
};

TEST_F(RealContext, EveryKindOfMeshDrawsThePartItIsAskedFor) {
    const float red = Color::RED.toFloatBits(), blue = Color::BLUE.toFloatBits();
    const float overTheScreen[] = {-3, -1, red, 3, -1, red, 0, 5, red, -3, -1, blue, 3, -1, blue, 0, 5, blue};
    const uint16_t blueThenRed[] = {3, 4, 5, 0, 1, 2};
    driver.frames(); // the last test may have left a smaller viewport
    shader.begin();
    shader.setUniformMatrix("u_place", Matrix4());
    for (const VertexDataType type : {VertexBufferObject, VertexBufferObjectSubData, VertexArray}) {
        Mesh mesh(type, false, 6, 6, {{POSITION, COLOR}});
        mesh.setVertices(overTheScreen);
        mesh.render(shader, gl::TRIANGLES, 3, 3);
        EXPECT_EQ(driver.pixel(960, 540)[2], 255) << int(type);
        mesh.setIndices(blueThenRed);
        mesh.render(shader, gl::TRIANGLES, 3, 3);
        EXPECT_EQ(driver.pixel(960, 540)[0], 255) << int(type);
        EXPECT_THROW(mesh.render(shader, gl::TRIANGLES, 4, 3), EngineRuntimeException);
    }
    shader.end();
}

TEST_F(RealContext, WhatGLWouldTakeSilentlyIsRefused) {
    EXPECT_EQ(shader.getAttributes().size(), 2u);
    EXPECT_TRUE(shader.getUniforms().contains("u_place"));
    EXPECT_EQ(shader.fetchUniformLocation("u_plaice", false), -1);
    EXPECT_THROW(shader.fetchUniformLocation("u_plaice", true), std::invalid_argument);
    EXPECT_THROW(Engine::gl->glEnable(gl::SRC_ALPHA), std::runtime_error);
}

} // namespace
