#pragma once
// Twenty rows of a board, with the buttons that page through it. Its owner says which board that is, as
// DailyScreen::showDay does.
#include <memory>
#include <vector>

#include "game/base/widgets/Button.h"
#include "platform/console/PublisherIntegration.h"

namespace quillmarn {

using LeaderboardEntry = platform::PublisherIntegration::LeaderboardRow;

class LeaderboardTable {
public:
    using Request =
        std::function<void(int first, int last, bool aroundPlayer, platform::PublisherIntegration::Reply)>;

    explicit LeaderboardTable(float middleX); // from the middle of a screen 1920 wide
    LeaderboardTable(const LeaderboardTable&) = delete;

    enum class Count : int8_t { POINTS, SECONDS, WINS };
    void show(Request board, Count scores = Count::POINTS); // from the top
    void update();
    void render(SpriteBatch& batch) const;
    void addBoxesTo(std::vector<const Hitbox*>& boxes) const; // for stepFocusAmong

    static constexpr float WIDTH = 840;
    std::vector<LeaderboardEntry> entries;
    bool waiting = false;
    struct Pager : Button { // smaller than a usual button: three share the table's width
        Pager(float x, std::string label);
        void render(SpriteBatch& batch) const;
    } previous, myRank, next;

private:
    void ask(int first, bool aroundPlayer = false);
    void renderEntry(SpriteBatch& batch, const LeaderboardEntry& entry, float y) const;

    const float left;
    Request request;
    Count counted = Count::POINTS;
    int firstRank = 1;
    const std::shared_ptr<char> life = std::make_shared<char>(); // tells a late reply that the table is gone
};

} // namespace quillmarn
