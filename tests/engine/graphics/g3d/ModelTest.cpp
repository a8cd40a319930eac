/*
 * Builds small node trees, a mesh, materials and a vertex by hand and checks what is derived from
 * them. For nodes the order matters: local transforms are set first, then one pass over the model
 * works out the global transforms and the bones. An animation changes local transforms between its
 * begin and end, and the global ones follow at the end.
 */
#include "engine/graphics/g3d/Model.h"
#include "engine/utils/EngineRuntimeException.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr Vector3 ORIGIN;

// The copy is needed because mul changes the vector it is called on.
Vector3 placeOf(const Node& node) { return ORIGIN.cpy().mul(node.globalTransform); }

TEST(Model, ChildrenAndBonesFollowTheirParents) {
    ModelInstance model;
    model.nodes.push_back(std::make_unique<Node>());
    Node& shoulder = *model.nodes[0];
    // Nodes are held by pointer, so this reference survives the next insertion, which moves the
    // hand from place 0 to 1.
    Node& hand = shoulder.insertChild(0, std::make_unique<Node>());
    Node& sleeve = shoulder.insertChild(0, std::make_unique<Node>());
    EXPECT_EQ(shoulder.getChildren()[1].get(), &hand);
    shoulder.transform.translation = {1, 2, 3};
    hand.transform.translation = {10, 0, 0};
    sleeve.inheritTransform = false;
    NodePart& cloth = sleeve.parts.emplace_back();
    cloth.invBoneBindTransforms.put(&hand, Matrix4().setToTranslation(-10, 0, 0));

    model.calculateTransforms();
    EXPECT_EQ(placeOf(hand), (Vector3{11, 2, 3}));
    EXPECT_EQ(placeOf(sleeve), ORIGIN);
    // A bone is the global transform times the inverse bind transform: the hand at (11, 2, 3) less
    // 10 along x gives (1, 2, 3).
    EXPECT_EQ(ORIGIN.cpy().mul(cloth.bones.at(0)), (Vector3{1, 2, 3}));

    BaseAnimationController animation(model);
    animation.begin();
    EXPECT_THROW(animation.begin(), EngineRuntimeException);
    animation.pose(hand, {.translation = {0, 5, 0}});
    EXPECT_EQ(placeOf(hand), (Vector3{11, 2, 3}));
    animation.end();
    // The pose replaces the hand's translation instead of adding to it: (1, 2, 3) + (0, 5, 0).
    EXPECT_EQ(placeOf(hand), (Vector3{1, 7, 3}));
    EXPECT_THROW(animation.end(), EngineRuntimeException);

    // This would put the shoulder below its own child.
    EXPECT_THROW(hand.insertChild(0, std::move(model.nodes[0])), EngineRuntimeException);
    ASSERT_TRUE(model.nodes[0]); // the refused node is still the model's
    const auto twin = shoulder.copy();
    EXPECT_EQ(twin->getChildren()[1]->transform.translation.x, 10);
    // Detaching passes ownership to the caller. The temporary drops the node when the statement
    // ends, so the hand is not used again.
    EXPECT_EQ(hand.detach().get(), &hand);
    EXPECT_EQ(shoulder.getChildren().size(), 1u);
    EXPECT_EQ(twin->getChildren().size(), 2u);
}

TEST(Model, APartKnowsItsMiddleAndSize) {
    Mesh mesh(VertexDataType::VertexArray, true, 4, 6,
              {{{VertexAttribute::ColorPacked, 4, "a_color"}, {VertexAttribute::Position, 3, "a_position"}}});
    // The packed color takes one float, so positions start at the second of four. The fourth
    // vertex lies far out and would spoil the bounds if the offset of 3 were ignored.
    mesh.setVertices(std::vector<float>{0, -1, -1, 2, 0, 3, 3, 4, 0, 7, 3, 8, 0, 100, 100, 100});
    mesh.setIndices(std::vector<uint16_t>{3, 3, 3, 0, 1, 2});
    MeshPart part{.mesh = &mesh, .offset = 3, .size = 3};
    part.update();
    // The bounds run from (-1, -1, 2) to (7, 3, 8).
    EXPECT_EQ(part.center, (Vector3{3, 1, 5}));
    EXPECT_EQ(part.halfExtents, (Vector3{4, 2, 3}));
    // Offset 3 plus size 4 passes the mesh's 6 indices.
    part.size = 4;
    EXPECT_THROW(part.update(), EngineRuntimeException);
}

TEST(Material, EqualsOneOfTheSameNameAndKinds) {
    Material wood, other;
    wood.id = other.id = "wood";
    // The second attribute of kind 4 takes the place of the first, so the mask is 4 | 1 = 5. The
    // other material gets its kinds in another order and must still be equal.
    for (const int64_t kind : {4, 1, 4}) wood.set(std::make_shared<Attribute>(kind));
    EXPECT_EQ(wood.getMask(), 5);
    EXPECT_FALSE(wood == other);
    for (const int64_t kind : {1, 4}) other.set(std::make_shared<Attribute>(kind));
    EXPECT_EQ(wood, other);
    EXPECT_EQ(wood.hashCode(), other.hashCode());
    other.clear();
    EXPECT_TRUE(other < wood);
}

TEST(VertexInfo, KeepsNothingOfTheVertexBefore) {
    VertexInfo vertex;
    // The second call gives only a position, so the normal falls back to (0, 1, 0) instead of
    // staying (1, 0, 0).
    vertex.set({}, Vector3{1, 0, 0}, Color::RED, {}).set(Vector3{1, 2, 3}, {}, {}, {});
    EXPECT_TRUE(vertex.hasPosition && !vertex.hasNormal && !vertex.hasColor);
    EXPECT_EQ(vertex.normal, (Vector3{0, 1, 0}));
}

} // namespace
