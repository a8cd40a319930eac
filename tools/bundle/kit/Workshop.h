#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace bundle {

/// Collects everything the bundle is made of, then makes what is new on all cores.
///
/// Each piece of work names the files it writes and its recipe: a text that changes whenever they must. A
/// drawing's recipe is the drawing itself, so neither clocks nor lists of dependencies are needed.
class Workshop {
public:
    using Step = std::function<void()>;

    /// With a `shelf`, what is made is linked into that folder and what lies there already is not made again:
    /// several work trees then share the work and the disk.
    Workshop(std::filesystem::path assets, std::filesystem::path out, std::filesystem::path shelf = {});

    const std::filesystem::path assets;
    const std::filesystem::path out; // file names below are relative to it

    /// `pieces` run side by side, `last` runs when all are done. Same input, same bytes: nothing may depend
    /// on time, threads or the order of work.
    void make(std::vector<std::string> files, std::string recipe, std::vector<Step> pieces, Step last = {});
    void write(std::string file, std::string bytes);
    void copy(const std::filesystem::path& from, std::string file);

    /// For work that learns only while it runs how many files it writes: `file` belongs to `owner`'s recipe.
    void also(const std::string& owner, const std::string& file);

    /// Notes what is missing or wrong; the run fails with the whole list at its end.
    void complain(std::string problem);

    bool holds(const std::string& file) const { return made.contains(file); }
    const std::map<std::string, std::string>& files() const { return made; } // file -> hash of its recipe

    /// Makes what changed since the last run, deletes what nobody makes any more. False if anything failed.
    bool finish();

private:
    struct Job {
        std::vector<std::string> files;
        std::vector<Step> pieces;
        Step last;
    };
    const std::filesystem::path shelf;
    std::vector<Job> jobs;
    std::map<std::string, std::string> made, before;
    std::vector<std::string> problems;
    std::mutex lock;

    void run();
    bool takeFromShelf(const Job& job);
    void fillShelf() const;
};

std::string readText(const std::filesystem::path& file);
void writeFile(const std::filesystem::path& file, std::string_view bytes);

/// The text of every source in tools/bundle/`part`: put it into recipes whose result depends on that code.
const std::string& codeOf(const std::string& part);

/// A table of `a | b | c` lines with the cells trimmed; blank lines and lines starting with # are skipped.
std::vector<std::vector<std::string>> readTable(const std::filesystem::path& file);

} // namespace bundle
