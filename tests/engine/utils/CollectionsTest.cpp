#include "engine/math/Rectangle.h"
#include "engine/utils/Net_HttpRequest.h"
#include "engine/utils/ObjectMap.h"
#include "engine/utils/Pool.h"
#include "engine/utils/SnapshotArray.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

Array<char> letters(std::string_view text, bool ordered = true) {
    Array<char> array(ordered);
    for (const char letter : text) array.add(letter);
    return array;
}
std::string text(const Array<char>& array) { return {array.items().begin(), array.items().end()}; }

TEST(Array, AnUnorderedOneMovesASingleElement) {
    const struct {
        const char* before;
        void (*change)(Array<char>&);
        const char *ordered, *unordered;
    } CASES[] = {
        {"abc", [](auto& array) { array.insert(1, 'x'); }, "axbc", "axcb"},
        {"abc", [](auto& array) { array.insert(3, 'x'); }, "abcx", "abcx"},
        {"abcd", [](auto& array) { array.removeIndex(0); }, "bcd", "dbc"},
        {"abcd", [](auto& array) { array.removeValue('d'); }, "abc", "abc"},
        {"abcde", [](auto& array) { array.removeRange(1, 2); }, "ade", "aed"},
        {"abcde", [](auto& array) { array.removeRange(1, 3); }, "ae", "ae"},
        {"abc", [](auto& array) { array.removeRange(0, 2); }, "", ""},
        {"abc", [](auto& array) { array.addAll(array, 1, 2); }, "abcbc", "abcbc"},
        {"a", [](auto& array) { array.setSize(2), array.set(1, 'x'); }, "ax", "ax"},
    };
    for (const auto& [before, change, ordered, unordered] : CASES) {
        for (const bool isOrdered : {true, false}) {
            Array<char> array = letters(before, isOrdered);
            change(array);
            EXPECT_EQ(text(array), isOrdered ? ordered : unordered) << before;
        }
    }
}

TEST(Array, RefusesWhatLiesOutsideAndStaysAsItWas) {
    Array<char> array = letters("abc");
    const struct {
        void (*change)(Array<char>&);
        const char* failure;
    } CASES[] = {
        {[](auto& array) { array.get(5); }, "index can't be >= size: 5 >= 3"},
        {[](auto& array) { array.removeIndex(-1); }, "index can't be >= size: -1 >= 3"},
        {[](auto& array) { array.insert(4, 'x'); }, "index can't be > size: 4 > 3"},
        {[](auto& array) { array.removeRange(1, 3); }, "end can't be >= size: 3 >= 3"},
        {[](auto& array) { array.removeRange(2, 1); }, "start can't be > end: 2 > 1"},
        {[](auto& array) { array.addAll(array, 2, 2); }, "start + count must be <= size: 2 + 2 <= 3"},
        {[](auto&) { Array<char>().pop(); }, "Array is empty."},
    };
    for (const auto& [change, failure] : CASES) {
        try {
            change(array);
            ADD_FAILURE() << "went through, instead of " << failure;
        } catch (const std::logic_error& error) {
            EXPECT_STREQ(error.what(), failure);
        }
    }
    EXPECT_EQ(text(array), "abc");
}

TEST(Array, ByIdentityOnlyTheSameObjectMatches) {
    Rectangle first{1, 2, 3, 4}, second = first;
    Array<Rectangle*> array{&first, &second};
    EXPECT_TRUE(array.removeValue(&second, true));
    EXPECT_THAT(array.items(), ElementsAre(&first));
    EXPECT_FALSE(array.contains(&second, true));
    EXPECT_TRUE(array.contains(&second, false));
}

TEST(Array, ShufflesWithOneDrawForEachElement) {
    MathUtils::sharedRandom() = RandomXS128(1);
    Array<char> array = letters("abcde");
    array.shuffle();
    EXPECT_EQ(text(array), "cedba");
    EXPECT_EQ(uint64_t(MathUtils::sharedRandom().nextLong()), 0xD395D500E17F3ABF);
}

TEST(Collections, LoopsInsideLoopsEachGoTheirOwnWay) {
    const auto count = [](const auto& collection) {
        int inner = 0, outer = 0;
        for ([[maybe_unused]] const auto& a : collection) {
            for ([[maybe_unused]] const auto& b : collection) ++inner;
            for ([[maybe_unused]] const auto& b : collection) break;
            ++outer;
        }
        return std::pair(inner, outer);
    };
    ObjectMap<std::string, int> map;
    for (const char* key : {"a", "b", "c", "d"}) map.put(key, 1);
    EXPECT_EQ(count(letters("abcd")), std::pair(16, 4));
    EXPECT_EQ(count(map), std::pair(16, 4));

    Array<char> growing = letters("ab");
    for (const char letter : growing) {
        if (growing.size() < 20) growing.add(letter);
    }
    EXPECT_EQ(growing.size(), 20); // the loop saw what it added
}

TEST(ObjectMap, AbsentKeysGiveTheFallback) {
    ObjectIntMap<std::string> locations;
    locations.put("u_color", 3);
    locations.put("u_color", 4);
    EXPECT_EQ(locations.get("u_color", -2), 4);
    EXPECT_EQ(locations.get("u_size", -2), -2);
    EXPECT_EQ(locations.put("u_color", 5), 4);
    EXPECT_EQ(locations.remove("u_color"), 5);
    EXPECT_EQ(locations.size(), 0);
}

TEST(OrderedMap, KeysStayInTheOrderInWhichTheyCame) {
    OrderedMap<std::string, int> map;
    for (const char* key : {"c", "a", "b", "c"}) map.put(key, map.size());
    EXPECT_THAT(std::vector(map.begin(), map.end()),
                ElementsAre(testing::Pair("c", 3), testing::Pair("a", 1), testing::Pair("b", 2)));
    EXPECT_TRUE(map.remove("c"));
    EXPECT_FALSE(map.remove("c"));
    map.put("c", 4);
    EXPECT_EQ(map.put("b", 5), 2);
    EXPECT_EQ(map.toString(), "{a=1, b=5, c=4}");
    EXPECT_TRUE((map == OrderedMap<std::string, int>{{"c", 4}, {"b", 5}, {"a", 1}}));
    EXPECT_EQ(map.get("d", -1), -1);
}

TEST(ArrayMap, EntriesHaveAnIndex) {
    ArrayMap<char, int> map(false), copy;
    for (const char key : {'a', 'b', 'c', 'a'}) map.put(key, map.size());
    copy.putAll(map, 1, 2);
    EXPECT_TRUE(map.removeValue(3));
    EXPECT_EQ(map.toString(), "{c=2, b=1}"); // the last entry fills the gap
    EXPECT_TRUE(map == copy);
    EXPECT_EQ(copy.put('c', 7), 1);
    EXPECT_FALSE(map == copy);
    EXPECT_THROW(map.removeIndex(2), std::out_of_range);
}

TEST(Array, OnlyOrderedOnesAreComparedByWhatTheyHold) {
    EXPECT_TRUE(letters("ab") == letters("ab"));
    EXPECT_FALSE(letters("ab") == letters("ab", false));
    const FloatArray numbers{1, 2.5f};
    EXPECT_TRUE(numbers.epsilonEquals({1.05f, 2.5f}, 0.1f));
    EXPECT_FALSE(numbers.epsilonEquals({1.05f, 2.5f}, 0.01f));
    const Array<const FloatArray*> lists{nullptr, &numbers};
    EXPECT_EQ(lists.toString(), "[, [1, 2.5]]");
}

TEST(Collections, OnlyTheHashOfAListDependsOnItsOrder) {
    EXPECT_EQ((IntArray{1, 2}).hashCode(), 31 * (31 + 1) + 2);
    LongMap<std::string> map;
    ArrayMap<int64_t, std::string> turned;
    map.put(0, "a"), map.put(int64_t{1} << 32, "b");
    turned.put(int64_t{1} << 32, "b"), turned.put(0, "a");
    EXPECT_EQ(unorderedHash(map), 'a' + 31 + 'b');
    EXPECT_EQ(unorderedHash(turned), unorderedHash(map));
}

TEST(ObjectSet, HoldsEachItemOnce) {
    ObjectSet<int> set;
    EXPECT_THROW(set.first(), std::logic_error);
    set.addAll(std::vector{7, 8, 7});
    EXPECT_FALSE(set.add(8));
    EXPECT_TRUE(set.remove(7));
    EXPECT_EQ(set.toString(), "{8}");
}

TEST(SnapshotArray, AWalkVisitsWhatWasThereWhenItBegan) {
    SnapshotArray<char> array;
    for (const char letter : {'a', 'b', 'c'}) array.add(letter);
    std::string visited;
    array.walk([&](char letter) {
        visited += letter;
        array.clear();
        array.add('x');
    });
    EXPECT_EQ(visited + text(array.read()), "abcx");
    array.walk([&](const char& letter) { EXPECT_EQ(&letter, &array.get(0)); }); // nothing changes: no copy
}

TEST(DelayedRemovalArray, RemovalsWaitForTheOutermostWalk) {
    DelayedRemovalArray<char> array;
    for (const char letter : {'a', 'b', 'c', 'd'}) array.add(letter);
    array.walk([&](char letter) {
        if (letter != 'a') return;
        array.walk([&](char) { array.removeIndex(1); });
        EXPECT_TRUE(array.removeValue('d'));
        EXPECT_THROW(array.removeIndex(9), std::out_of_range); // a refused removal is not kept for later
        EXPECT_THROW(array.removeRange(-1, 2), std::out_of_range);
        EXPECT_THROW(array.clear(), std::logic_error);
        EXPECT_EQ(array.size(), 4);
    });
    ASSERT_EQ(array.size(), 2);
    EXPECT_EQ(array.get(1), 'c');
}

struct Spark {
    inline static int resets = 0;
    void reset() { ++resets; }
};

TEST(Pool, TheLastFreedIsTheFirstReused) {
    Pool<Spark> pool(2);
    std::unique_ptr<Spark> sparks[] = {pool.obtain(), pool.obtain(), pool.obtain()};
    const Spark *a = sparks[0].get(), *b = sparks[1].get();
    for (auto& spark : sparks) pool.free(std::move(spark));
    EXPECT_EQ(Spark::resets, 3); // the third too, though the pool has no room for it
    EXPECT_EQ(pool.obtain().get(), b);
    EXPECT_EQ(pool.obtain().get(), a);
    EXPECT_THROW(pool.free(nullptr), std::invalid_argument);
}

TEST(Pools, ARequestThatIsUsedAgainKeepsNothingOfTheLastOne) {
    auto request = Pools::obtain<Net_HttpRequest>();
    const Net_HttpRequest* first = request.get();
    *request = {.httpMethod = "POST", .headers = {{"Cookie", "mine"}}, .followRedirects = false};
    Pools::free(std::move(request));
    request = Pools::obtain<Net_HttpRequest>();
    EXPECT_EQ(request.get(), first);
    EXPECT_TRUE(request->httpMethod.empty() && request->headers.empty() && request->followRedirects);
}

} // namespace
