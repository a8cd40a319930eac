#pragma once
// Models in space: a tree of nodes, each with parts of a mesh and what their surface is like. Drawing them is
// up to whoever uses it.
#include "engine/graphics/Color.h"
#include "engine/graphics/Mesh.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Vector2.h"
#include "engine/utils/ObjectMap.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// One property of a surface. Each kind has a bit of its own.
class Attribute {
public:
    static inline std::vector<std::string> types;       // the kinds' names, by their bits
    static std::string getAttributeAlias(int64_t type); // empty for a kind without one

    explicit Attribute(int64_t type) : type(type) {}
    virtual ~Attribute() = default;
    virtual int32_t hashCode() const;
    virtual bool operator==(const Attribute& other) const {
        return type == other.type && hashCode() == other.hashCode();
    }
    std::string toString() const { return getAttributeAlias(type); }

    const int64_t type;
};

// The properties of a surface, at most one of each kind.
class Attributes {
public:
    void set(std::shared_ptr<const Attribute> attribute); // replaces the attribute of the same kind
    void clear() { attributes.clear(); }
    int size() const { return int(attributes.size()); }
    int64_t getMask() const; // the kinds it has

    bool same(const Attributes& other, bool compareValues) const;
    bool operator==(const Attributes& other) const { return same(other, true); }
    std::weak_ordering operator<=>(const Attributes& other) const { return getMask() <=> other.getMask(); }
    int32_t attributesHash() const;

private:
    std::vector<std::shared_ptr<const Attribute>> attributes; // sorted by type
};

struct Material : Attributes {
    std::string id;

    bool operator==(const Material&) const = default;
    int32_t hashCode() const { return int32_t(attributesHash() + 3 * compat::textHash(id)); }
};

// A part of a mesh that is drawn by itself.
struct MeshPart {
    std::string id;
    const Mesh* mesh = nullptr;
    int primitiveType = 0;
    int offset = 0, size = 0; // in indices, or in vertices where there are none
    Vector3 center, halfExtents;
    float radius = -1; // not known yet

    void update(); // works out the centre, the extents and the radius
    bool operator==(const MeshPart& other) const {
        return mesh == other.mesh && primitiveType == other.primitiveType && offset == other.offset &&
               size == other.size;
    }
};

class Node;

struct NodePart {
    MeshPart meshPart;
    std::shared_ptr<Material> material;
    ArrayMap<const Node*, Matrix4> invBoneBindTransforms; // each bone's transform at binding, inverted
    std::vector<Matrix4> bones;                           // how each bone moves its vertices now
    bool enabled = true;
};

struct Transform {
    Vector3 translation;
    Quaternion rotation;
    Vector3 scale{1, 1, 1};

    Matrix4 toMatrix() const { return Matrix4().set(translation, rotation, scale); }
    std::string toString() const;
};

class Node {
public:
    std::string id;
    Transform transform;
    bool inheritTransform = true;
    bool isAnimated = false; // an animation has set the local transform
    Matrix4 localTransform, globalTransform;
    std::vector<NodePart> parts;

    Node* getParent() const { return parent; }
    const std::vector<std::unique_ptr<Node>>& getChildren() const { return children; }
    Node& insertChild(int index, std::unique_ptr<Node>&& child); // at the end when there is no such index
    std::unique_ptr<Node> detach();                              // none for a root, which its holder keeps
    std::unique_ptr<Node> copy() const;                          // with all below it, but without a parent

    void calculateTransforms(); // parents before children
    void calculateBoneTransforms();

private:
    Node* parent = nullptr;
    std::vector<std::unique_ptr<Node>> children;
};

struct ModelInstance {
    std::vector<std::unique_ptr<Node>> nodes;
    void calculateTransforms();
};

// Poses a model: between begin and end the nodes' new places are gathered, then all move at once.
class BaseAnimationController {
public:
    explicit BaseAnimationController(ModelInstance& target) : target(target) {}
    void begin();
    void pose(Node& node, const Transform& transform) { poses.put(&node, transform); } // applied by `end`
    void end();

private:
    ModelInstance& target;
    OrderedMap<Node*, Transform> poses;
    bool applying = false;
};

// What is known of a vertex while a mesh is built.
struct VertexInfo {
    Vector3 position, normal{0, 1, 0};
    Color color = Color::WHITE;
    Vector2 uv;
    bool hasPosition = false, hasNormal = false, hasColor = false, hasUV = false;

    void reset(); // restores the default values; the `has` flags stay
    VertexInfo& set(std::optional<Vector3> newPosition, std::optional<Vector3> newNormal,
                    std::optional<Color> newColor, std::optional<Vector2> newUV);
};

} // namespace engine
