#include "Club.h"

#include <algorithm>
#include <filesystem>
#include <regex>
#include <set>

#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/objects/ClassInfo.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/widgets/WiredCall.h"
#include "quillory/club/texts/SubscriptionLocalizationManager.h"
#include "quillory/club/texts/SubscriptionUIBinding.h"
#include "Records.h"

using engine::SceneObject;
using namespace Quillory::Subscription;

namespace {

/// As `SceneObject::Call` looks for it: a base class may know it, too.
bool Knows(const SceneObject& object, const std::string& operation) {
    return std::ranges::any_of(object.Components(), [&](const engine::Component* component) {
        return std::ranges::any_of(engine::ClassInfo::All(), [&](const engine::ClassInfo* type) {
            return type->isInstance(*component) &&
                   std::ranges::find(type->operations, operation, &engine::Operation::name) !=
                       type->operations.end();
        });
    });
}

bool IsText(const std::string& key) {
    static const std::set<std::string> keys = [] {
        const auto settings =
            engine::Asset<SubscriptionLocalizationSettings>::Load("club/SubscriptionLocalizationSettings");
        std::set<std::string> found;
        for (const auto& [known, text] : settings->default_translations) found.insert(known);
        return found;
    }();
    return keys.contains(key);
}

std::string NoText(const std::string& key) {
    return "data/club/SubscriptionLocalizationSettings.json has no text \"" + key + "\"";
}

/// The screens and texts that one file of the code names.
class CodeCheck {
public:
    CodeCheck(const std::string& code, std::string file) : code(code), file(std::move(file)) {}

    std::vector<std::string> Faults() {
        ForEach("\\bOpenPopup<(\\w+)>\\(\\s*\"(\\w+)\"", [this](const std::smatch& popup) {
            Template("Popups/" + popup.str(2), popup.str(1));
            Template("Popups/Portrait/" + popup.str(2), popup.str(1));
        });
        ForEach("\\bBringPopup<(\\w+)>\\(GetPopupName\\(\"(\\w+)\"", [this](const std::smatch& popup) {
            Template("Popups/" + popup.str(2), popup.str(1));
            Template("Popups/Portrait/" + popup.str(2), popup.str(1));
        });
        ForEach("\\bBringPopup<(\\w+)>\\(\\s*\"(\\w+)\"",
                [this](const std::smatch& popup) { Template("Popups/" + popup.str(2), popup.str(1)); });
        ForEach("\\bOpenView<(\\w+)>\\(\\s*\"(\\w+)\"", [this](const std::smatch& view) {
            Template("Views/Landscape/" + view.str(2), view.str(1));
            Template("Views/Portrait/" + view.str(2), view.str(1));
        });
        CheckTexts("GetUIValue");
        // Functions of the same file that pass a key on.
        if (code.find("GetUIValue(key)") != code.npos)
            ForEach("(\\w+)(?: = \\[&?\\])?\\([^()]*string_view key\\)",
                    [this](const std::smatch& function) { CheckTexts(function.str(1)); });
        return faults;
    }

private:
    /// Each word in quotes between the brackets of a function's calls is a key.
    void CheckTexts(const std::string& function) {
        ForEach("\\b" + function + "(\\((?:[^()]|\\([^()]*\\))*\\))", [this](const std::smatch& call) {
            const std::string arguments = call.str(1);
            const std::regex word("\"(\\w+)\"");
            for (std::sregex_iterator key(arguments.begin(), arguments.end(), word), end; key != end; ++key)
                if (!IsText(key->str(1))) faults.push_back(file + ": " + NoText(key->str(1)));
        });
    }

    template <class F>
    void ForEach(const std::string& pattern, F take) const {
        const std::regex expression(pattern);
        for (std::sregex_iterator found(code.begin(), code.end(), expression), end; found != end; ++found)
            take(*found);
    }

    void Template(const std::string& path, const std::string& component) {
        const std::string name = "templates/club/" + path + ".json";
        std::vector<std::string> reasons;
        const SceneObject* screen = engine::Templates::TryLoad("club/" + path, reasons);
        const auto isIt = [&](const engine::Component* one) {
            const engine::ClassInfo* type = engine::ClassInfo::Find(component);
            return type && type->isInstance(*one);
        };
        if (!screen) {
            faults.push_back(file + " opens " + name + ", which is missing or has faults");
        } else if (std::ranges::none_of(screen->Components(), isIt)) {
            faults.push_back(file + " opens " + name + ", whose root has no " + component);
        }
    }

    const std::string& code;
    const std::string file;
    std::vector<std::string> faults;
};

/// The panel and its tabs are put together by name, too.
std::vector<std::string> FindMissingTwins() {
    const std::string prefabs = "templates/club/Prefabs/";
    std::vector<std::string> faults;
    for (const auto& [shape, other] : {std::pair("Landscape/", "Portrait/"), {"Portrait/", "Landscape/"}}) {
        for (const auto& path : engine::Files::List(engine::AssetsFolder() / (prefabs + shape))) {
            const std::string name = path.filename().native();
            if (!std::filesystem::exists(engine::AssetsFolder() / (prefabs + other + name)))
                faults.push_back(prefabs + shape + name + " has no twin in " + other);
        }
    }
    return faults;
}

}

void FindClubFaults(engine::Component& component, std::vector<std::string>& faults) {
    ForEachRecord<engine::WiredCall>(component, [&](const engine::WiredCall& call) {
        if (!call.target) {
            faults.push_back("\"" + call.call + "\" is called on nothing");
        } else if (!Knows(*call.target, call.call)) {
            faults.push_back(call.target->name + " has no operation \"" + call.call + "\"");
        }
    });
    ForEachRecord<SubscriptionUIBindingData>(component, [&](const SubscriptionUIBindingData& binding) {
        if (!IsText(binding.binding)) faults.push_back(NoText(binding.binding));
    });
}

std::vector<std::string> CheckClubCode() {
    std::vector<std::string> faults = FindMissingTwins();
    const std::filesystem::path sources = SOURCES;
    for (const auto& path : engine::Files::List(sources / "quillory/club")) {
        if (std::filesystem::is_directory(path)) continue;
        const std::string code = engine::Files::ReadText(path).value();
        const auto found = CodeCheck(code, path.lexically_relative(sources)).Faults();
        faults.insert(faults.end(), found.begin(), found.end());
    }
    return faults;
}
