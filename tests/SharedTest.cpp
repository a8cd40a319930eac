#include "compat/Shared.h"

#include <gtest/gtest.h>

#include <string>

using compat::make;
using compat::Ref;
using compat::Shared;

namespace {

struct Listener : Shared {
    explicit Listener(std::string name) : name(std::move(name)) {
        // A constructor that queues its object takes such a Ref.
        Ref<Listener> passing(this);
    }
    void init() override { name += "!"; }
    std::string name;
};

TEST(Shared, AReferenceTakenInAConstructorDoesNotDeleteTheObject) {
    const Ref<Listener> one = make<Listener>("one");
    EXPECT_EQ(one->name, "one!");
    EXPECT_EQ(one->refCount(), 1);
}

TEST(Shared, AWalkTellsThoseWhoWereThereWhateverTheyDoToTheList) {
    std::vector<Ref<Listener>> list{make<Listener>("a"), make<Listener>("b"), make<Listener>("c")};
    std::string told;
    compat::walk(list, [&](Listener& listener) {
        told += listener.name;
        list.clear();
        list.push_back(make<Listener>("new"));
    });
    EXPECT_EQ(told, "a!b!c!");
    EXPECT_EQ(list.size(), 1u);
}

} // namespace
