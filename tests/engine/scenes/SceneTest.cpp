/*
 * Drives actors, their actions, groups and the stage by hand, without a running frame loop. An
 * action gets its actor when it is added, then begins and is updated with a fraction from 0 to 1.
 * Most checks concern who still refers to whom after something is cleared, pooled or destroyed.
 * References held by the tests keep those objects alive, so their state can be read afterwards.
 */
#include "engine/graphics/OrthographicCamera.h"
#include "engine/scenes/OneTimeActions.h"
#include "engine/scenes/Stage.h"

#include <gtest/gtest.h>

#include <functional>

using namespace engine;
using compat::make;
using compat::Ref;

namespace {

// Shared by the stages below. The camera stands first because the viewport is built with it.
OrthographicCamera camera(1, 1);
FitViewport viewport(16, 9, camera);

struct CountingActor : Actor {
    int changes = 0;
    void positionChanged() override { ++changes; }
};

TEST(Actor, IsPlacedByTheCornerOrMiddleThatTheAlignmentNames) {
    const auto actor = make<CountingActor>();
    actor->setSize(4, 6);
    // The size has to be known before this call: the corner is 10 - 4 / 2 = 8 and 20 - 6 / 2 = 17.
    actor->setPosition(10, 20, Align::center);
    EXPECT_EQ(actor->getX(), 8);
    EXPECT_EQ(actor->getY(), 17);
    EXPECT_EQ(actor->getX(Align::center), 10);
    EXPECT_EQ(actor->getY(Align::topRight), 23);
    actor->moveBy(0, 0);
    // Placing the actor counts as one change. Setting its size and moving it by nothing count as
    // none.
    EXPECT_EQ(actor->changes, 1);
}

TEST(Actor, TweensReachTheirGoalFromWhereverTheActorIs) {
    const auto actor = make<Actor>();
    const auto to = make<ToAction>(ActorProperty::POSITION, ActorProperty::Values{10, 20});
    const auto by = make<ByAction>(ActorProperty::POSITION, ActorProperty::Values{100, 0});
    // The first action brings the actor to (10, 20) and the second starts from there. Its three
    // updates add 100 in total, not 25 + 50 + 100, hence 110.
    for (TemporalAction* action :
         {static_cast<TemporalAction*>(to.get()), static_cast<TemporalAction*>(by.get())}) {
        actor->addAction(action);
        action->begin();
        for (const float percent : {0.25f, 0.5f, 1.0f}) action->update(percent);
    }
    EXPECT_EQ(actor->getX(), 110);
    EXPECT_EQ(actor->getY(), 20);
    IntAction number(0, -10);
    number.update(0.99f);
    // -9.9 is cut towards zero.
    EXPECT_EQ(number.value, -9);
}

TEST(Actor, UnbindingReachesActionsInsideOthers) {
    const auto inner = make<AlphaAction>();
    const auto waiting = make<AfterAction>(make<RunnableAction>([] {}).get());
    {
        const auto actor = make<Actor>();
        // Added before the waiting action, which waits for what the actor already has. The alpha
        // action is nested one level down, to show that unbinding reaches it through the sequence.
        actor->addAction(
            make<SequenceAction>(std::initializer_list<Ref<Action>>{inner, make<DelayAction>(1.0f)}).get());
        actor->addAction(waiting.get());
        EXPECT_EQ(waiting->waitForActions.size(), 1u); // the action does not wait for itself
        waiting->setTarget(make<Actor>().get());
        EXPECT_EQ(waiting->waitForActions.size(), 1u); // an actor without actions adds none
        EXPECT_EQ(actor->getActions().get(0)->toString(), "Sequence(Alpha, Delay)");
        EXPECT_EQ(waiting->toString(), "After(Runnable)");
        // A mark that would be lost if unbinding also reset the action.
        inner->time = 5;
    }
    // The actor has gone, its actions stay.
    EXPECT_EQ(inner->time, 5);
    EXPECT_EQ(inner->getTarget(), nullptr);
}

TEST(Actor, AnUnboundActionGoesBackToItsPoolAndLeavesThoseThatHeldIt) {
    // Declared first and so destroyed last, which lets actions still go back to it while the other
    // locals are torn down.
    ActionPool pool(10, [] { return make<AlphaAction>(); });
    const auto actor = make<Actor>();
    const Ref<Action> first = pool.obtain(), second = pool.obtain();
    first->pool = second->pool = &pool;
    // One pooled action is a direct member of the parallel action, the other sits inside a delay.
    const auto both = make<ParallelAction>(
        std::initializer_list<Ref<Action>>{first, make<DelayAction>(1.0f, second.get())});
    actor->addAction(both.get());

    auto& fade = static_cast<AlphaAction&>(*first);
    Color other = Color::RED;
    // With a color of its own the action fades that one and leaves the actor's alone: a quarter of
    // the way from 1 to 0 is 0.75.
    fade.color = &other;
    fade.begin();
    fade.update(0.25f);
    EXPECT_EQ(std::pair(other.a, actor->color.a), std::pair(0.75f, 1.0f));

    actor->clearActions();
    // Both pooled actions have come back. The first was reset and has left the parallel action,
    // which keeps its unpooled delay.
    EXPECT_EQ(pool.peak, 2);
    EXPECT_EQ(fade.color, nullptr);
    EXPECT_EQ(both->toString(), "Parallel(Delay)");
    EXPECT_EQ(both->getTarget(), actor.get());
    // A plain actor cannot be laid out, so it refuses this action.
    EXPECT_THROW(actor->addAction(make<LayoutAction>().get()), EngineRuntimeException);
}

TEST(Group, PassesItsStageDownAndListsWhatItHolds) {
    Stage stage(viewport);
    const auto group = make<Group>();
    const auto a = make<Actor>(), b = make<Actor>();
    stage.root->name = "root";
    a->name = "a";
    stage.root->addActor(a.get());
    stage.root->addActor(group.get());
    // The group is already on the stage, so the actor gets the stage as it is added.
    group->addActor(b.get());
    EXPECT_EQ(stage.root->toString(), "root\n|  a\n|  Group\n|  |  Actor");
    EXPECT_EQ(b->getStage(), &stage);
    stage.clear();
    EXPECT_EQ(b->getStage(), nullptr);
    EXPECT_EQ(a->parent, nullptr);
    // Clearing parts the root from its direct children, but the group keeps its own child.
    EXPECT_EQ(b->parent, group.get());
}

// Counts what it hears before it runs the reaction, so a reaction may call back into the stage.
struct Listener : EventListener {
    std::function<void()> reaction = [] {};
    int heard = 0;
    bool handle(Event&) override {
        ++heard;
        reaction();
        return true;
    }
};

TEST(Stage, EveryClaimedTouchEndsOnce) {
    Stage stage(viewport);
    const auto first = make<Listener>(), second = make<Listener>();
    const auto actor = make<Actor>();
    // Cancels again while the first cancelling is still under way. The first touch must be off the
    // list before its listener is told, or the reaction would cancel it over and over, and the
    // outer pass must not end the second touch again.
    first->reaction = [&] { stage.cancelTouchFocus(); };
    stage.touchFocuses.add({first, actor, actor});
    stage.touchFocuses.add({second, actor, actor});
    stage.cancelTouchFocusExcept(second.get(), nullptr); // spares a touch only if listener and actor match
    EXPECT_EQ(first->heard, 1);
    EXPECT_EQ(second->heard, 1);

    EXPECT_TRUE(actor->addListener(first.get()));
    // Adding the same listener twice is refused with false, while null throws.
    EXPECT_FALSE(actor->addListener(first.get()));
    EXPECT_TRUE(actor->removeListener(first.get()));
    EXPECT_THROW(actor->addListener(nullptr), std::invalid_argument);
}

TEST(FocusListener, HearsOnlyOfFocusAndOfWhichKind) {
    // Notes K or S when focus is gained and the small letter when it is lost.
    struct Field : FocusListener {
        std::string heard;
        void keyboardFocusChanged(FocusEvent&, Actor*, bool focused) override {
            heard += focused ? 'K' : 'k';
        }
        void scrollFocusChanged(FocusEvent&, Actor*, bool focused) override { heard += focused ? 'S' : 's'; }
    };
    const auto field = make<Field>();
    FocusEvent keyboard, scroll;
    ChangeEvent other;
    keyboard.focused = true;
    scroll.type = FocusEvent::Type::scroll;
    // The change event leaves no mark. Handling returns false even for the focus events it reacts
    // to, and the scroll event was never set to focused, so it is heard as a loss.
    for (Event* event : std::initializer_list<Event*>{&keyboard, &other, &scroll})
        EXPECT_FALSE(field->handle(*event));
    EXPECT_EQ(field->heard, "Ks");
}

} // namespace
