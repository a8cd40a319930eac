#include "platform/skeleton/SkeletonJson.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/utils/EngineRuntimeException.h"
#include "engine/utils/JsonReader.h"
#include "platform/skeleton/SkeletonData.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace platform {

namespace {

using engine::JsonValue;

constexpr std::array<std::string_view, CHANNELS> CHANNEL_NAMES{"x",      "y",    "turn", "width",
                                                               "height", "lean", "alpha"};

void require(bool condition, const std::string& complaint) {
    if (!condition) throw engine::EngineRuntimeException(complaint);
}

float finite(float value) {
    require(std::isfinite(value), "a number is out of range");
    return value;
}

struct Reading {
    SkeletonData& data;
    const engine::TextureAtlas* atlas;
    float scale;

    void readBone(const JsonValue& bone) {
        const std::string name = bone.getString("name");
        const int parent = bone.getInt("parent");
        require(parent >= -1 && parent < int(data.joints.size()), name + " hangs from a later bone");
        const std::array<float, CHANNELS> rest{
            finite(bone.getFloat("x", 0)) * scale, finite(bone.getFloat("y", 0)) * scale, 0, 1, 1, 0,
            finite(bone.getFloat("alpha", 1))};
        data.joints.push_back({name, parent, {}});
        data.restPose.insert(data.restPose.end(), rest.begin(), rest.end());

        const JsonValue* box = bone.get("picture"); // left, bottom, width, height
        const engine::AtlasRegion* region = box && atlas ? atlas->findRegion(name) : nullptr;
        if (!region) return;
        std::vector<float> sides = box->asFloatArray();
        require(sides.size() == 4, name + " has no proper place for its picture");
        for (float& side : sides) side = finite(side) * scale;
        Cutout& picture = data.joints.back().picture;
        picture = {region->texture, region->u, region->v,           region->u2,         region->v2,
                   sides[0],        sides[1],  sides[0] + sides[2], sides[1] + sides[3]};
        const JsonValue* air = bone.get("air");
        if (!air) return;
        require(air->size() == int(picture.air.size()), name + " has no proper air");
        std::ranges::transform(*air, picture.air.begin(), &JsonValue::asInt);
    }

    Curve readCurve(size_t joint, const JsonValue& source) {
        const auto name = std::ranges::find(CHANNEL_NAMES, source.name);
        require(name != CHANNEL_NAMES.end(), "a bone moves in an unknown way: " + source.name);
        const auto channel = size_t(name - CHANNEL_NAMES.begin());
        Curve curve{joint * CHANNELS + channel, source.asFloatArray()};
        std::vector<float>& keys = curve.keys;
        require(!keys.empty() && keys.size() % 2 == 0, "uneven keys");
        for (size_t i = 0; i < keys.size(); i += 2) {
            require(i == 0 || keys[i] > keys[i - 2], "keys run backwards");
            keys[i + 1] = finite(keys[i + 1]) * (channel == X || channel == Y ? scale : 1);
        }
        return curve;
    }

    void readAnimation(const JsonValue& source) {
        Animation animation{source.getString("name"), source.getFloat("length"), {}, {}};
        require(animation.length >= 0.01f && animation.length < 1000,
                animation.name + " has no proper length");
        for (const JsonValue& bone : source.require("bones")) {
            const auto joint = std::ranges::find(data.joints, bone.name, &SkeletonData::Joint::name);
            require(joint != data.joints.end(), animation.name + " moves an unknown bone");
            for (const JsonValue& keys : bone)
                animation.curves.push_back(readCurve(size_t(joint - data.joints.begin()), keys));
        }
        if (const JsonValue* events = source.get("events"))
            for (const JsonValue& event : *events)
                animation.events.push_back({event.getString("name"), event.getFloat("time")});
        data.animations.push_back(std::move(animation));
    }

    void readFile(const JsonValue& root) {
        for (const JsonValue& bone : root.require("bones")) readBone(bone);
        for (const JsonValue& item : root.require("drawing order")) {
            const int index = item.asInt();
            require(index >= 0 && index < int(data.joints.size()), "an unknown bone is drawn");
            data.drawingOrder.push_back(index);
        }
        for (const JsonValue& animation : root.require("animations")) readAnimation(animation);
    }
};

} // namespace

std::shared_ptr<const SkeletonData> SkeletonJson::readSkeletonData(const engine::FileHandle& file) const {
    auto data = std::make_shared<SkeletonData>();
    data->file = file.path();
    try {
        const auto root = engine::JsonReader::parse(file);
        require(root != nullptr, "it is empty");
        Reading{*data, atlas, scale}.readFile(*root);
    } catch (const std::exception& failure) {
        compat::LogManager::obtainLogger().logErrorWithCause("Damaged skeleton " + data->file + ": ",
                                                             failure);
    }
    if (data->joints.empty()) {
        data->joints.push_back({"root", -1, {}});
        data->restPose = {0, 0, 0, 1, 1, 0, 1};
    }
    return data;
}

} // namespace platform
