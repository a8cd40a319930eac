#include "engine/graphics/g3d/Model.h"

#include "engine/math/BoundingBox.h"
#include "engine/utils/EngineRuntimeException.h"

#include <algorithm>
#include <bit>

namespace engine {

std::string Attribute::getAttributeAlias(int64_t type) {
    const size_t bit = std::countr_zero(uint64_t(type));
    return type != 0 && bit < types.size() ? types[bit] : "";
}

int32_t Attribute::hashCode() const { return 7489 * std::countr_zero(uint64_t(type)); }

void Attributes::set(std::shared_ptr<const Attribute> attribute) {
    const auto typeOf = [](const auto& item) { return item->type; };
    const auto place = std::ranges::lower_bound(attributes, attribute->type, {}, typeOf);
    if (place != attributes.end() && (*place)->type == attribute->type)
        *place = std::move(attribute);
    else
        attributes.insert(place, std::move(attribute));
}

int64_t Attributes::getMask() const {
    int64_t mask = 0;
    for (const auto& attribute : attributes) mask |= attribute->type;
    return mask;
}

bool Attributes::same(const Attributes& other, bool compareValues) const {
    return std::ranges::equal(attributes, other.attributes, [=](const auto& a, const auto& b) {
        return compareValues ? *a == *b : a->type == b->type;
    });
}

int32_t Attributes::attributesHash() const {
    const uint64_t mask = getMask();
    uint64_t hash = 71 + mask, factor = 1;
    for (const auto& attribute : attributes) {
        factor = factor * 7 & 0xFFFF;
        hash += mask * attribute->hashCode() * factor;
    }
    return int32_t(hash ^ hash >> 32);
}

void MeshPart::update() {
    BoundingBox box;
    mesh->calculateBoundingBox(box, offset, size);
    center = box.getCenter();
    halfExtents = box.getDimensions().scl(0.5f);
    radius = halfExtents.len();
}

std::string Transform::toString() const {
    return translation.toString() + " - " + rotation.toString() + " - " + scale.toString();
}

Node& Node::insertChild(int index, std::unique_ptr<Node>&& child) {
    for (const Node* node = this; node; node = node->parent)
        if (node == child.get()) throw EngineRuntimeException("Cannot add a parent as a child");
    child->parent = this;
    const bool isInside = index >= 0 && index < static_cast<int>(children.size());
    return **children.insert(isInside ? children.begin() + index : children.end(), std::move(child));
}

std::unique_ptr<Node> Node::detach() {
    if (!parent) return nullptr;
    auto& siblings = std::exchange(parent, nullptr)->children;
    const auto place = std::ranges::find(siblings, this, &std::unique_ptr<Node>::get);
    std::unique_ptr<Node> self = std::move(*place);
    siblings.erase(place);
    return self;
}

std::unique_ptr<Node> Node::copy() const {
    auto twin = std::make_unique<Node>();
    twin->id = id;
    twin->transform = transform;
    twin->inheritTransform = inheritTransform;
    twin->isAnimated = isAnimated;
    twin->localTransform = localTransform;
    twin->globalTransform = globalTransform;
    twin->parts = parts;
    for (const auto& child : children) twin->insertChild(-1, child->copy());
    return twin;
}

void Node::calculateTransforms() {
    if (!isAnimated) localTransform = transform.toMatrix();
    globalTransform =
        inheritTransform && parent ? parent->globalTransform.cpy().mul(localTransform) : localTransform;
    for (const auto& child : children) child->calculateTransforms();
}

void Node::calculateBoneTransforms() {
    for (NodePart& part : parts) {
        part.bones.clear();
        for (const auto& [bone, inverseBind] : part.invBoneBindTransforms)
            part.bones.push_back(bone->globalTransform.cpy().mul(inverseBind));
    }
    for (const auto& child : children) child->calculateBoneTransforms();
}

void ModelInstance::calculateTransforms() {
    for (const auto& node : nodes) node->calculateTransforms();
    for (const auto& node : nodes) node->calculateBoneTransforms();
}

void BaseAnimationController::begin() {
    if (applying) throw EngineRuntimeException("You must call end() after each call to begin()");
    applying = true;
}

void BaseAnimationController::end() {
    if (!applying) throw EngineRuntimeException("You must call begin() first");
    for (const auto& [node, transform] : poses) {
        node->isAnimated = true;
        node->localTransform = transform.toMatrix();
    }
    poses.clear();
    target.calculateTransforms();
    applying = false;
}

void VertexInfo::reset() {
    *this = {.hasPosition = hasPosition, .hasNormal = hasNormal, .hasColor = hasColor, .hasUV = hasUV};
}

VertexInfo& VertexInfo::set(std::optional<Vector3> newPosition, std::optional<Vector3> newNormal,
                            std::optional<Color> newColor, std::optional<Vector2> newUV) {
    reset();
    return *this = {newPosition.value_or(position),
                    newNormal.value_or(normal),
                    newColor.value_or(color),
                    newUV.value_or(uv),
                    bool(newPosition),
                    bool(newNormal),
                    bool(newColor),
                    bool(newUV)};
}

} // namespace engine
