#pragma once
// What can be done at a rest site. A relic adds an option in `offerCampfireOptions`:
//     options.push_back(std::make_unique<LiftOption>(counter < 3));
// and forbids an option in `allowsCampfireOption`:
//     return !option.is<RestOption>();
#include <string>

#include "game/base/input/Hitbox.h"

namespace quillmarn {

class Texts;

class AbstractCampfireOption {
public:
    virtual ~AbstractCampfireOption() = default;
    template <class Option> bool is() const { return dynamic_cast<const Option*>(this) != nullptr; }

    virtual void useOption() = 0;         // starts the effect that does it
    virtual std::string describe() const; // what it does, or why it cannot be used

    void setPosition(float x, float y) { hitbox.moveCenter(x, y); }
    bool update(bool isOpen, bool isSelected); // true when the player chooses it
    void render(SpriteBatch& batch) const;
    void renderLabel(SpriteBatch& batch) const; // after all pictures: the option below may be raised
    float glow() const;                         // 1 while it is pointed at

    Hitbox hitbox;
    bool usable;

protected:
    // The texts of `textsId` are the label, the description, and why the option cannot be used.
    AbstractCampfireOption(const char* textsId, const TextureRef& img, bool usable = true);

    const Texts& texts;

private:
    const TextureRef img;
    float drawScale;
};

struct RestOption final : AbstractCampfireOption {
    RestOption();
    std::string describe() const override;
    void useOption() override;
};

struct SmithOption final : AbstractCampfireOption {
    explicit SmithOption(bool isUsable);
    void useOption() override;
};

struct RecallOption final : AbstractCampfireOption { // takes the red key
    RecallOption();
    void useOption() override;
};

struct DigOption final : AbstractCampfireOption { // digs up a relic
    DigOption();
    void useOption() override;
};

struct LiftOption final : AbstractCampfireOption {
    explicit LiftOption(bool isUsable);
    void useOption() override;
};

struct TokeOption final : AbstractCampfireOption { // removes a card
    explicit TokeOption(bool isUsable);
    void useOption() override;
};

} // namespace quillmarn
