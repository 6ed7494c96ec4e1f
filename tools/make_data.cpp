// Makes the design data that the client reads out of the lists that people write.
//
//     make_data CONTENT-FOLDER GAME-FOLDER
//     make_data --check GAME-FOLDER
//
// Each manager becomes one file below "data_bin", named in its "list.txt". The server list isn't named there:
// the client reads it before all others. --check looks through the finished folder and tells what is missing.
#include <fstream>
#include <iostream>

#include "make_data/check.h"
#include "make_data/short_forms.h"
#include "make_data/walk.h"

#include "stage/world.h"
#include "talvek/core/data/amf_writer.h"
#include "talvek/core/data/data_manager.h"
#include "talvek/core/data/record_json.h"

using namespace make_data;
using namespace talvek;
namespace fs = std::filesystem;

namespace {

// A manager's JSON by the name of its class.
std::map<std::string, Json> readManagers(const fs::path& content) {
    // Collects the JSON of the managers in three stages: the lists with short forms are worked
    // out, finished files are read in, and last come the steps that need both. The keys become the
    // names of the files in data_bin.
    const Cards cards(content / "cards");
    const auto read = [&](const char* name) { return readJson(content / "data" / name); };
    std::map<std::string, Json> managers;

    const Json heroes = read("heroes.json"), skills = read("skills.json");
    managers["HeroManager"] = makeHeroes(heroes, skills.at("combinedSkills"), cards);
    managers["HandBookManager"] = makeHandbook(heroes, cards);
    managers["SkillManager"] = makeSkills(skills, cards);
    // Changes the skills made just above, so it has to follow them.
    addSkillLooks(managers["SkillManager"], read("skill_looks.json"));
    managers["HeroGuardManager"] = makeGuards(read("guards.json"));
    managers["EquipManager"] = makeEquipment(read("equipment.json"), cards);
    managers["ItemManager"] = makeItems(read("items.json"), cards);
    const Json fragments = read("fragments.json");
    managers["FragmentsManager"] = makeFragments(fragments, cards);
    // Draws on the finished heroes and fragments. If it came earlier, the square brackets would
    // quietly create empty entries for them.
    managers["DecomposeManager"] = makeDecomposition(fragments.at("decomposition"), managers["HeroManager"],
                                                     managers["FragmentsManager"]);
    managers["ArtOfWarManager"] = makeBooks(read("books.json"), cards);
    Campaign campaign = makeCampaign(read("campaign.json"));
    managers["InstanceManager"] = std::move(campaign.instances);
    managers["MonsterGroupManager"] = std::move(campaign.monsters);

    // Files here are taken as they are, under their own name without ".json". One that bears the
    // name of a manager made above replaces it.
    for (const auto& file : fs::directory_iterator(content / "data/managers")) {
        if (file.path().extension() == ".json") managers[file.path().stem()] = readJson(file.path());
    }
    // Runs after the folder is read, so that the tutorial is added to a GuideManager from there
    // and isn't overwritten by it.
    addTutorial(managers["GuideManager"], read("tutorial.json"), cards);
    // Gets the whole map, so it has to wait until the managers are complete. writeOut comes last
    // and thereby covers what the steps before it added.
    addFoundAt(managers);
    writeOut(managers);
    return managers;
}

// People write the ids of design data once, as keys.
void nameByKeys(Record& record, const std::string&) {
    // Called for each record in a manager. Looks only at maps whose entries are records and gives
    // an entry its key as id, if it is DesignData and has none. An id that was written out stays.
    for (const MemberDescription* member : record.recordClass().allMembers()) {
        const TypeDescription& type = *member->type;
        if (type.kind != TypeKind::Map || type.element->kind != TypeKind::Record) continue;
        // The lambda captures nothing, so the entries' type travels to it through the void
        // pointer.
        type.visitMap(member->in(record), const_cast<TypeDescription*>(type.element),
                      [](void* element, const std::string& key, const void* entry) {
                          const auto record = static_cast<const TypeDescription*>(element)->getRecord(entry);
                          const auto data = std::dynamic_pointer_cast<DesignData>(record);
                          if (data && data->id.empty()) data->id = key;
                      });
    }
}

void write(const fs::path& path, std::string_view content) {
    std::ofstream file(path, std::ios::binary);
    // Flushing before the test brings out errors that would otherwise surface only when the file
    // closes, such as a full disk.
    if (!file.write(content.data(), std::streamsize(content.size())).flush())
        throw std::runtime_error(path.string() + " can't be written");
}

// Starts with an empty data_bin, so files of managers that no longer exist don't linger. The list
// is written at the very end; if anything throws before that, the folder has no list.txt.
void make(const fs::path& content, const fs::path& game) {
    fs::remove_all(game / "data_bin");
    fs::create_directories(game / "data_bin");
    std::string list;
    for (const auto& [name, json] : readManagers(content)) {
        std::shared_ptr<Record> manager;
        try {
            manager = recordFromJson(json);
        } catch (const JsonError& error) {
            // Puts the manager's name in front, as the error from the JSON alone wouldn't tell
            // which one it concerns.
            throw std::runtime_error(name + ": " + error.what());
        }
        // Has to happen before the bytes are written, or the ids taken from keys would be missing
        // in them.
        forEachRecord(manager, name, &nameByKeys);
        const ByteArray bytes = AmfWriter::write(*manager);
        write(game / "data_bin" / name, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        if (name != "ServerManager") list += name + "\n";
    }
    write(game / "data_bin/list.txt", list);
}

// The result is the exit code: 0 for success, 1 for problems found by --check and 2 for wrong
// arguments. Failures while making the data arrive in main as exceptions and give 1.
int run(const std::vector<std::string>& arguments) {
    if (arguments.size() != 2) {
        std::cerr << "make_data CONTENT-FOLDER GAME-FOLDER\nmake_data --check GAME-FOLDER\n";
        return 2;
    }
    if (arguments[0] != "--check") {
        const stage::World world;  // some defaults ask it
        make(arguments[0], arguments[1]);
        return 0;
    }
    const auto problems = check(arguments[1]);
    for (const std::string& problem : problems) std::cout << problem << '\n';
    return problems.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char** words) {
    try {
        // The two pointers are taken as the beginning and end of a range, so the vector holds the
        // arguments without the program's name.
        return run({words + 1, words + count});
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
