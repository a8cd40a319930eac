#include "engine/utils/JsonReader.h"
#include "engine/utils/JsonWriter.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

namespace {

// The document on one line, or the failure.
std::string read(std::string_view text) {
    try {
        const auto root = JsonReader::parse(text);
        return root ? JsonWriter::prettyPrint(*root, JsonWriter::OutputType::json, 1000) : "nothing";
    } catch (const SerializationException& failure) {
        return failure.what();
    }
}

TEST(JsonReader, ReadsItsRelaxedForm) {
    const struct {
        const char *text, *value;
    } CASES[] = {
        {"", "nothing"},
        {" \r\n// only\n/* comments */", "nothing"},
        {"\"cut off", "nothing"},
        {"{}", "{}"},
        {"[,]", "[]"},
        {"{,a:1}", R"({ "a": 1 })"},
        {"{a:1,}", R"({ "a": 1 })"},
        {"{a:1,\n}", R"({ "a": 1 })"},
        {"[1\n2]", "[ 1, 2 ]"},
        {"[1 // one\n2]", "[ 1, 2 ]"},
        {"[1\n,2]", "[ 1, 2 ]"},
        {"[1 2]", R"([ "1 2" ])"},
        {"{a:1 b:2}", R"({ "a": "1 b:2" })"},
        {"{a b\t: c d  /* e */ , f: g//h\n}", R"({ "a b\t": "c d", "f": "g" })"},
        {"{a:}", R"({ "a": "" })"},
        {"{a:{b:[]}}", "{\n\"a\": {\n\t\"b\": []\n}\n}"},
        {"{'a':'1'}", R"({ "'a'": "'1'" })"},
        {"1.5e3", "1500"},
        {"[-7, +8, .5, true, null, \"null\", -, 1.2.3, +-5]",
         R"([ -7, 8, 0.5, true, null, "null", "-", "1.2.3", "+-5" ])"},
        {R"(["\"\/\\\n\t", "\u00e9\ud83d\ude00\ud83d", a\tb])",
         "[ \"\\\"/\\\\\\n\\t\", \"é😀\uFFFD\", \"a\\tb\" ]"},
        {"{} /* never closed", "{}"},
    };
    for (const auto& [text, value] : CASES) EXPECT_EQ(read(text), value) << text;
}

TEST(JsonReader, TellsWhereATextIsWrong) {
    const struct {
        const char *text, *failure;
    } CASES[] = {
        {"{a:[1,,2]}", "Error parsing JSON on line 1 near: {a:[1,*ERROR*,2]}"},
        {"{a:1\n,}", "Error parsing JSON on line 2 near: {a:1\n,*ERROR*}"},
        {"{a: }", "Error parsing JSON on line 1 near: {a:*ERROR* }"},
        {"{} {}", "Error parsing JSON on line 1 near: {} *ERROR*{}"},
        {"  }", "Error parsing JSON on line 1 near: *ERROR*  }"},
        {"{a:b]}", "Error parsing JSON on line 1 near: {a:b*ERROR*]}"},
        {"{a//b\n}", "Error parsing JSON on line 2 near: {a//b\n*ERROR*}"},
        {"[a\\q]", "Error parsing JSON on line 1 near: [a\\q*ERROR*]"},
        {"[\"\\u12\"]", "Error parsing JSON on line 1 near: [\"\\u12*ERROR*\"]"},
        {"99999999999999999999", "Error parsing JSON on line 1 near: 99999999999999999999*ERROR*"},
        {"{\"a\":1", "Error parsing JSON, unmatched brace."},
        {"{a:[1", "Error parsing JSON, unmatched bracket."},
        {"[\"a\\", "Error parsing JSON, unmatched bracket."},
    };
    for (const auto& [text, failure] : CASES) EXPECT_EQ(read(text), failure) << text;
    EXPECT_THAT(read(std::string(100000, '[')), HasSubstr("on line 1 near: [[["));
}

TEST(JsonReader, AnyCutOrChangedTextEitherReadsOrFailsCleanly) {
    const std::string whole =
        "{ name: \"\\u00e9\", 'list': [1, 2.5e3\n-7, {deep: [null, true]}] /* x */, \"é\\n\": // y\n a b }";
    for (size_t i = 0; i <= whole.size(); ++i) {
        read(whole.substr(0, i));
        for (const char c : std::string_view("\"\\/*{}[],:\n x\x80")) {
            std::string changed = whole;
            changed.replace(std::min(i, whole.size() - 1), 1, 1, c);
            read(changed);
        }
    }
    EXPECT_EQ(JsonReader::parse(whole)->size(), 3);
}

TEST(JsonValue, ConvertsAndFallsBack) {
    const auto root = JsonReader::parse(
        R"({Width: 2.9, text: "12", flag: TRUE, "no": null, list: [1, "2.5", -3.7, true], big: 4294967297})");
    EXPECT_EQ(root->getInt("width"), 2);
    EXPECT_EQ(root->getString("width"), "2.9");
    EXPECT_EQ(root->getInt("text", 0), 12);
    EXPECT_TRUE(root->getBoolean("flag"));
    EXPECT_EQ(root->getInt("big"), 1);
    EXPECT_EQ(root->getString("no", "fallback"), "fallback");
    EXPECT_EQ(root->getFloat("missing", 1.5f), 1.5f);
    EXPECT_EQ(root->getFloat("list", 1.5f), 1.5f);
    EXPECT_EQ(root->require("list").asFloatArray(), (std::vector<float>{1, 2.5f, -3.7f, 1}));
    EXPECT_EQ(root->get(-1)->name, "Width");
    EXPECT_EQ(root->get(root->size()), nullptr);

    const auto failureOf = [](auto&& action) -> std::string {
        try {
            action();
        } catch (const std::exception& failure) {
            return failure.what();
        }
        return "none";
    };
    EXPECT_EQ(failureOf([&] { root->getFloat("no", 0); }), "Value cannot be converted to float: nullValue");
    EXPECT_EQ(failureOf([&] { root->asFloatArray(); }), "Value is not an array: object");
    EXPECT_EQ(failureOf([&] { root->require("list").asString(); }),
              "Value cannot be converted to string: array");
    EXPECT_EQ(failureOf([&] { root->getInt("missing"); }), "Named value not found: missing");
    EXPECT_EQ(failureOf([&] { root->require("missing"); }), "Child not found with name: missing");
}

TEST(JsonValue, KnowsItsPlaceAndItsText) {
    const auto root = JsonReader::parse(R"({list: [[1], 2.5, 3, 4, 5], "": x})");
    const JsonValue& one = *root->getChild("list")->get(0);
    EXPECT_EQ(one.parent->parent->parent, root.get()); // though the lists have grown and moved
    EXPECT_EQ(root->require("list").getFloat(1), 2.5f);
    EXPECT_EQ(root->getString(""), "x");
    EXPECT_EQ(root->addChild("a", JsonValue("x")).toString(), "a: x");
    EXPECT_EQ(JsonValue(0.5).asString() + JsonValue(int64_t{7}).asString(), "0.57");
}

TEST(JsonReader, AHandlerMayTakeWhatItWantsOutOfTheTree) {
    struct : JsonHandler {
        std::string flags;
        void boolean(std::string name, bool) override { flags += name; }
    } handler;
    JsonReader::parse("{a: true, b: {c: false, d: 1}}", handler);
    EXPECT_EQ(handler.flags, "ac");
    EXPECT_EQ(handler.root->require("b").toString(), "b: {\nd: 1\n}");
}

TEST(JsonWriter, WhatItWritesReadsBackTheSame) {
    const auto root = JsonReader::parse(
        "{a: 1, 'b c': [1, 2], \"x:y\": \"true\", z: {q: \"a }\", r: \"//\", s: \"\", t: \"é\\t\\\"\"}}");
    for (const auto type : {JsonWriter::OutputType::json, JsonWriter::OutputType::javascript,
                            JsonWriter::OutputType::minimal}) {
        for (const int columns : {0, 80}) {
            const std::string text = JsonWriter::prettyPrint(*root, type, columns);
            EXPECT_EQ(JsonWriter::prettyPrint(*JsonReader::parse(text)), JsonWriter::prettyPrint(*root))
                << text;
        }
    }
    EXPECT_EQ(JsonWriter::prettyPrint(*JsonReader::parse("{a:1,b:[1,2],c:{d:x}}")),
              "{\na: 1\nb: [ 1, 2 ]\nc: {\n\td: x\n}\n}");
}

} // namespace
