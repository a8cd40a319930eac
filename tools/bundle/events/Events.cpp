#include "events/Events.h"
#include "creatures/Figure.h"
#include <fmt/format.h>
#include <iterator>
#include <regex>
#include <set>
#include <sstream>

namespace bundle {
namespace {

constexpr int side = 600;

std::string attribute(const std::string& tag, const std::string& name) {
    std::smatch found;
    return std::regex_search(tag, found, std::regex(" " + name + "=\"([^\"]*)\"")) ? found.str(1) : "";
}

std::set<std::string> wordsOf(const std::string& text) {
    std::istringstream words(text);
    return {std::istream_iterator<std::string>(words), {}};
}

/// Keeps the gradients and filters of a drawing apart from those of the one that takes it in.
std::string withOwnIds(const std::string& markup, const std::string& prefix) {
    static const std::regex id(R"re( id="|url\(#|href="#)re");
    return std::regex_replace(markup, id, "$&" + prefix);
}

class Stage {
public:
    explicit Stage(const std::filesystem::path& assets) : assets(assets), tokens(creatureTokens(assets)) {}

    std::string set(const std::string& drawing) const {
        std::string svg;
        std::istringstream lines(Role{}.paint(drawing, tokens));
        for (std::string line; std::getline(lines, line); svg += '\n')
            svg += line.starts_with("<backdrop ") ? backdrop(line)
                   : line.starts_with("<figure ") ? figure(line)
                                                  : line;
        return svg.insert(svg.rfind("</svg>"), mirroredLight());
    }

private:
    std::string backdrop(const std::string& tag) const {
        const std::string scene = fill(readText(assets / "scenes" / (attribute(tag, "of") + ".svg")), tokens);
        return fmt::format(R"(<svg width="{0}" height="{0}" viewBox="{1} 150 666 666")", side,
                           attribute(tag, "left")) +
               withOwnIds(scene.substr(scene.find('>', scene.find("<svg"))), "scene-");
    }

    std::string figure(const std::string& tag) const {
        Role role;
        for (const std::string& colour : wordsOf(attribute(tag, "colours")))
            role.colours[colour.substr(0, colour.find('='))] = colour.substr(colour.find('=') + 1);
        const Drawing drawing(readText(assets / "creatures" / (attribute(tag, "of") + ".svg")));
        const auto with = wordsOf(attribute(tag, "with")), without = wordsOf(attribute(tag, "without"));
        for (const auto* names : {&with, &without})
            for (const std::string& name : *names) drawing.find(name);

        const bool turned = attribute(tag, "looks") == "right";
        const double size = std::stod(attribute(tag, "size"));
        std::string group = fmt::format(R"svg(<g class="{}" transform="translate({} {}) scale({} {})">)svg",
                                        turned ? "turned" : "", attribute(tag, "x"), attribute(tag, "y"),
                                        turned ? -size : size, size);
        for (int index : drawing.order) {
            const Part& part = drawing.parts[index];
            if (part.alpha > 0 ? !without.contains(part.name) : with.contains(part.name))
                // Painted only now: the parts left out may want colours that nobody has given.
                group += role.paint(part.markup, tokens);
        }
        return group + "</g>";
    }

    /// For a figure that is turned round: its planes of light and shade are cut from the other side.
    std::string mirroredLight() const {
        const std::string light = fill(tokens.at("light"), tokens);
        std::string filters = withOwnIds(light.substr(light.find("<defs>")), "turned-");
        filters = std::regex_replace(filters, std::regex(R"(dx=")"), "$&-");
        return std::regex_replace(filters, std::regex(R"(dx="--)"), "dx=\"") +
               "<style>.turned .form{filter:url(#turned-form)} .turned .bit{filter:url(#turned-bit)}</style>";
    }

    const std::filesystem::path assets;
    const Tokens tokens;
};

} // namespace

void makeEvents(Workshop& workshop) {
    const Stage stage(workshop.assets);
    for (const auto& entry : std::filesystem::directory_iterator(workshop.assets / "events")) try {
            const std::string file = "images/events/" + entry.path().stem().string() + ".jpg";
            const std::string svg = stage.set(readText(entry.path()));
            workshop.make({file}, codeOf("kit") + svg, {[svg, to = workshop.out / file] {
                              writeKtx(to, drawSvg(svg, side, side, 2), Alpha::Straight, true);
                          }});
        } catch (const std::exception& problem) {
            workshop.complain("events/" + entry.path().filename().string() + ": " + problem.what());
        }
}

} // namespace bundle
