#include "compat/Json.h"

#include <gtest/gtest.h>

#include <limits>

using compat::Json;
using compat::JSONParser;
using compat::JSONWriter;
using compat::readJson;

namespace {

TEST(Json, WritesCompactlyInTheOrderOfInsertion) {
    const Json value = Json::Map{{"text", "\"\\\n\x01/é"},   {"b", true},  {"a", std::vector<int>{1, -2}},
                                 {"long", int64_t(5) << 40}, {"none", {}}, {"empty", Json::List()},
                                 {"key \"q\"", Json::Map()}};
    const std::string text = R"({"text":"\"\\\n\u0001/é","b":true,"a":[1,-2],"long":5497558138880,)"
                             R"("none":null,"empty":[],"key \"q\"":{}})";
    EXPECT_EQ(JSONWriter::toJson(value), text);
    EXPECT_EQ(JSONParser::fromJson(text), value);
}

TEST(Json, WritesNumbersInTheGeneralForm) {
    const std::pair<Json, const char*> cases[] = {
        {1.0f, "1"},
        {0.1f, "0.1"},
        {1.0f / 3, "0.3333333"},
        {1e7f, "1E+07"},
        {1234567.0f, "1234567"},
        {12345678.0f, "1.234568E+07"},
        {0.0001f, "0.0001"},
        {0.00001f, "1E-05"},
        {-0.05f, "-0.05"},
        {9999999.5f, "1E+07"},
        {-0.0f, "0"},
        {123.45f, "123.45"},
        {0.1, "0.1"},
        {2.0 / 3, "0.666666666666667"},
        {1e100, "1E+100"},
        {std::numeric_limits<float>::infinity(), "Infinity"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(JSONWriter::toJson(value), text);
}

TEST(Json, ReadsEscapesAndWhiteSpace) {
    const std::pair<const char*, const char*> cases[] = {{R"("\/\u0041\u00e9")", "/Aé"},
                                                         {R"("\ud83d\ude00")", "😀"},
                                                         {R"("\ud83d!")", "\xEF\xBF\xBD!"},
                                                         {R"("\q\u12")", R"(\q\u12)"},
                                                         {" \t\r\n \"a b\" ", "a b"}};
    for (const auto& [text, value] : cases) {
        std::string read;
        readJson(JSONParser::fromJson(text), read);
        EXPECT_EQ(read, value) << text;
    }
}

TEST(Json, NumbersMustReadWhole) {
    int32_t number = 0;
    for (const char* wrong : {"null", "\"1\"", "1.5", "1E+07", "4294967296", "true"}) {
        EXPECT_THROW(readJson(JSONParser::fromJson(wrong), number), compat::JsonError) << wrong;
    }
    readJson(JSONParser::fromJson("+12"), number);
    EXPECT_EQ(number, 12);
    float real = 0;
    readJson(JSONParser::fromJson("1.234568E+07"), real);
    EXPECT_EQ(real, 12345680.0f);
}

TEST(Json, DamagedTextsFailAndKeepTheirBeginning) {
    const std::pair<std::string, const char*> cases[] = {
        {R"({"a":"1","b":"2)", R"({"a":"1"})"},
        {R"({"a":["x",{"b":1},)", R"({"a":["x",{"b":1}]})"},
        {R"({"a":"1"} x)", R"({"a":"1"})"},
        {R"({"a":"1","b")", R"({"a":"1"})"},
        {"", "null"},
        {"\"\\", "\"\""},
        {"{1:2}", "{}"},
    };
    for (const auto& [text, kept] : cases) {
        EXPECT_THROW(JSONParser::fromJson(text), compat::JsonError) << text;
        bool damaged = false;
        const Json value = JSONParser::recover(text, damaged);
        EXPECT_TRUE(damaged) << text;
        EXPECT_EQ(JSONWriter::toJson(value), kept) << text;
    }
    EXPECT_THROW(JSONParser::fromJson(std::string(100000, '[')), compat::JsonError);
}

} // namespace
