#include "kit/Workshop.h"
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <fcntl.h>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>
#include <thread>
#include <unistd.h>

namespace fs = std::filesystem;

namespace bundle {
namespace {

constexpr const char* manifest = "contents.txt"; // every file of the bundle and the hash of its recipe
constexpr const char* END = "end";               // its last word: a list that was cut off vouches for nothing

constexpr std::chrono::hours SHELF_LIFE{1}; // how long the shelf keeps what no work tree asks for

/// Says how far the work is: on a terminal in one line that changes, in a file now and then.
class Progress {
public:
    explicit Progress(std::size_t pieces) : pieces(pieces) {}
    ~Progress() {
        if (isSeen && told) std::printf("\n");
    }
    void countOne() {
        std::lock_guard guard(lock);
        const int percent = int(++done * 100 / pieces);
        if (percent < told + (isSeen ? 1 : 20)) return;
        std::printf("%sPictures and sounds: %d %%%s", isSeen ? "\r" : "", told = percent, isSeen ? "" : "\n");
        std::fflush(stdout);
    }

private:
    const std::size_t pieces;
    const bool isSeen = isatty(STDOUT_FILENO);
    std::size_t done = 0;
    int told = 0;
    std::mutex lock;
};

/// The list of contents is the newest file of a bundle. What is newer than the list was changed by somebody else.
bool isDamaged(const fs::path& file, fs::file_time_type listed) {
    std::error_code isGone;
    return fs::file_size(file, isGone) == 0 || fs::last_write_time(file, isGone) > listed || isGone;
}

bool linkFile(const fs::path& from, const fs::path& to) {
    std::error_code problem;
    fs::create_directories(to.parent_path(), problem);
    fs::remove(to, problem);
    fs::create_hard_link(from, to, problem);
    return !problem;
}

/// Waits until the disk has what was written. A list of contents that reached it before the files did would
/// vouch for empty ones.
void waitForDisk(const fs::path& folder) {
    const int disk = open(folder.c_str(), O_RDONLY);
    if (disk < 0) return;
    syncfs(disk);
    close(disk);
}

std::string hashOf(const std::vector<std::string>& files, std::string_view recipe) {
    std::uint64_t a = 0xcbf29ce484222325, b = 0x9e3779b97f4a7c15;
    auto add = [&](std::string_view text) {
        for (unsigned char c : text) {
            a = (a ^ c) * 0x100000001b3;
            b = (b + c) * 0xd6e8feb86659fd93;
            b ^= b >> 29;
        }
    };
    for (auto& file : files) add(file + "\n");
    add(recipe);
    char text[33];
    std::snprintf(text, sizeof text, "%016llx%016llx", (unsigned long long)a, (unsigned long long)b);
    return text;
}

} // namespace

Workshop::Workshop(fs::path assets, fs::path out, fs::path shelf)
    : assets(std::move(assets)), out(std::move(out)), shelf(std::move(shelf)) {
    fs::create_directories(this->out);
    std::error_code isNew;
    const auto listed = fs::last_write_time(this->out / manifest, isNew);
    std::set<std::string> damaged; // recipes
    std::ifstream in(this->out / manifest);
    std::string hash, file;
    while (in >> hash && in.ignore() && std::getline(in, file)) {
        before[file] = hash;
        if (isDamaged(this->out / file, listed)) damaged.insert(hash);
    }
    if (hash != END) before.clear();
    std::erase_if(before, [&](const auto& entry) { return damaged.contains(entry.second); });
    if (!this->shelf.empty()) // it holds links to the very same files
        for (const auto& hash : damaged) fs::remove_all(this->shelf / hash);
}

void Workshop::make(std::vector<std::string> files, std::string recipe, std::vector<Step> pieces, Step last) {
    const std::string hash = hashOf(files, recipe);
    for (auto& file : files) {
        if (made.contains(file)) complain(file + " is made twice");
        made[file] = hash;
    }
    if (auto old = before.find(files.front()); old != before.end() && old->second == hash) {
        for (auto& [file, recorded] : before)
            if (recorded == hash) made[file] = hash;
        return;
    }
    jobs.push_back({std::move(files), std::move(pieces), std::move(last)});
}

void Workshop::copy(const fs::path& from, std::string file) { write(std::move(file), readText(from)); }

void Workshop::write(std::string file, std::string bytes) {
    make({file}, bytes, {[to = out / file, bytes] { writeFile(to, bytes); }});
}

void Workshop::also(const std::string& owner, const std::string& file) {
    std::lock_guard guard(lock);
    made[file] = made.at(owner);
}

void Workshop::complain(std::string problem) {
    std::lock_guard guard(lock);
    problems.push_back(std::move(problem));
}

bool Workshop::finish() {
    // What is about to change leaves the list first: an interrupted run then makes it again.
    const std::size_t changed = jobs.size();
    for (auto& job : jobs)
        for (auto& file : job.files) before.erase(file);
    auto note = [&](const std::map<std::string, std::string>& list) {
        std::string text;
        for (auto& [file, hash] : list) text += hash + " " + file + "\n";
        writeFile(out / manifest, text + END);
    };
    if (changed) note(before);
    if (!shelf.empty()) std::erase_if(jobs, [&](const Job& job) { return takeFromShelf(job); });
    run();
    if (!problems.empty()) {
        for (auto& problem : problems) std::fprintf(stderr, "  %s\n", problem.c_str());
        std::fprintf(stderr, "The bundle is not complete: %zu problem(s)\n", problems.size());
        return false;
    }
    std::vector<fs::path> stale;
    for (auto& entry : fs::recursive_directory_iterator(out))
        if (entry.is_regular_file())
            if (auto file = fs::relative(entry.path(), out).string();
                file != manifest && file != ".lock" && !made.contains(file))
                stale.push_back(entry.path());
    for (auto& file : stale) fs::remove(file);
    if (changed) waitForDisk(out);
    if (changed || !stale.empty() || made != before) note(made);
    fs::last_write_time(out / manifest, fs::file_time_type::clock::now()); // see isDamaged
    if (!shelf.empty()) fillShelf();
    std::printf("Bundle: %zu files, %zu made anew\n", made.size(), changed);
    return true;
}

bool Workshop::takeFromShelf(const Job& job) {
    const std::string hash = made.at(job.files.front());
    std::error_code problem;
    for (auto& entry : fs::recursive_directory_iterator(shelf / hash, problem)) {
        if (!entry.is_regular_file()) continue;
        const fs::path file = entry.path().lexically_relative(shelf / hash);
        if (!linkFile(entry.path(), out / file)) return false;
        made[file.string()] = hash;
    }
    return !problem;
}

// The shelf only saves time: where it cannot be filled, the next tree does the work itself.
void Workshop::fillShelf() const {
    std::map<std::string, std::vector<std::string>> filesOf;
    for (auto& [file, hash] : made) filesOf[hash].push_back(file);
    std::error_code ignored;
    const auto now = fs::file_time_type::clock::now();
    for (auto& [hash, files] : filesOf) {
        if (!fs::exists(shelf / hash)) { // the folder appears whole or not at all
            const fs::path draft = shelf / (hash + "." + std::to_string(getpid()));
            if (std::ranges::all_of(files, [&](auto& file) { return linkFile(out / file, draft / file); }))
                fs::rename(draft, shelf / hash, ignored);
            fs::remove_all(draft, ignored);
        }
        fs::last_write_time(shelf / hash, now, ignored);
    }
    for (auto& entry : fs::directory_iterator(shelf, ignored))
        if (const auto used = entry.last_write_time(ignored); !ignored && now - used > SHELF_LIFE)
            fs::remove_all(entry.path(), ignored);
}

void Workshop::run() {
    struct Piece {
        Job* job;
        std::size_t index;
        std::atomic<std::size_t>* left;
    };
    std::vector<std::atomic<std::size_t>> left(jobs.size());
    std::vector<Piece> pieces;
    for (std::size_t i = 0; i < jobs.size(); ++i) {
        left[i] = jobs[i].pieces.size();
        for (std::size_t p = 0; p < jobs[i].pieces.size(); ++p) pieces.push_back({&jobs[i], p, &left[i]});
    }
    std::atomic<std::size_t> next = 0;
    Progress progress(pieces.size());
    auto work = [&] {
        for (std::size_t i; (i = next++) < pieces.size();) {
            auto& [job, index, open] = pieces[i];
            try {
                job->pieces[index]();
                if (--*open == 0 && job->last) job->last();
            } catch (const std::exception& e) {
                complain(job->files.front() + ": " + e.what());
            }
            progress.countOne();
        }
    };
    std::vector<std::jthread> threads;
    int count = std::max(1u, std::thread::hardware_concurrency());
    if (const char* most = std::getenv("QUILLMARN_JOBS")) count = std::clamp(std::atoi(most), 1, count);
    while (count--) threads.emplace_back(work);
    threads.clear();
    jobs.clear();
}

std::string readText(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw std::runtime_error("cannot read " + file.string());
    std::ostringstream text;
    text << in.rdbuf();
    return std::move(text).str();
}

void writeFile(const fs::path& file, std::string_view bytes) {
    fs::create_directories(file.parent_path());
    fs::remove(file); // not overwritten: other work trees may share the old file
    std::ofstream stream(file, std::ios::binary);
    stream.write(bytes.data(), std::streamsize(bytes.size()));
    if (!stream.flush()) throw std::runtime_error("cannot write " + file.string());
}

const std::string& codeOf(const std::string& part) {
    static std::mutex lock;
    static std::map<std::string, std::string> known;
    std::lock_guard guard(lock);
    auto& text = known[part];
    if (text.empty()) {
        std::set<fs::path> sources;
        for (auto& entry : fs::recursive_directory_iterator(fs::path("tools/bundle") / part))
            if (entry.is_regular_file()) sources.insert(entry.path());
        for (auto& source : sources) text += readText(source);
    }
    return text;
}

std::vector<std::vector<std::string>> readTable(const fs::path& file) {
    std::vector<std::vector<std::string>> rows;
    std::istringstream in(readText(file));
    for (std::string line; std::getline(in, line);) {
        if (line.find_first_not_of(" \t\r") == std::string::npos || line[0] == '#') continue;
        auto& row = rows.emplace_back();
        std::istringstream cells(line + "|");
        for (std::string cell; std::getline(cells, cell, '|');) {
            const auto from = cell.find_first_not_of(" \t\r"), to = cell.find_last_not_of(" \t\r");
            row.push_back(from == std::string::npos ? "" : cell.substr(from, to - from + 1));
        }
    }
    return rows;
}

} // namespace bundle
