#pragma once
// The page that sets sound, picture, language and the pace of play. Its owner may add buttons below.
#include <memory>
#include <span>

#include "game/base/widgets/ConfirmPopup.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/screens/options/OptionLines.h"
#include "game/run/screens/options/OptionsPage.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

struct Switch;

class OptionsPanel final : public OptionsPage {
public:
    using Deed = OptionLine::Deed;

    explicit OptionsPanel(Deed applyAmbience);
    // `id` is the label's key in the page's texts. If they hold `id` + "?" too, that is asked first.
    void addButton(const std::string& id, Deed deed, const TextureRef& picture,
                   ConfirmPopup::Weight weight = ConfirmPopup::LIGHT);

    void update() override;
    void render(SpriteBatch& batch) override;
    bool isAsking() const override;

    struct Action {
        Button button;
        Deed deed;
        std::unique_ptr<ConfirmPopup> question;
        std::string id;
    };
    std::vector<std::unique_ptr<OptionLine>> lines; // the left column, then the right
    std::vector<Action> actions;

private:
    void addSoundLines(Deed applyAmbience);
    void addDisplayLines();
    void addLanguageLine();
    void addVolume(const char* key, float& volume);
    void addSwitches(Prefs& store, std::span<const Switch> switches, Deed apply = {});
    template <class Line, class... Parts> void add(const char* id, Parts... parts);
    size_t rows() const; // of the left column
    void placeLines();
    void askForRestart();
    void updateFocus();

    int focus = NO_FOCUS; // counts the lines, then the buttons
    std::vector<Ref<AbstractGameEffect>> notices;
};

} // namespace quillmarn
