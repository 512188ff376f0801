#include "quillory/base/versions/PackageVersion.h"

#include "quillory/base/versions/ClassRegistry.h"

namespace Quillory {

namespace {

bool IsUpper(char c) {
    return c >= 'A' && c <= 'Z';
}
bool IsLower(char c) {
    return c >= 'a' && c <= 'z';
}

}

std::string PackageVersion::ToString() const {
    return name + ": " + version + " " + GetFormattedDate();
}

std::string PackageVersion::GetFormattedDate() const {
    return date ? date->Format("MMMM dd, yyyy") : std::string();
}

std::string PackageVersion::GetFormattedName() const {
    std::string formatted;
    for (std::size_t i = 0; i < name.size(); ++i) {
        if (IsUpper(name[i]) && i + 1 < name.size() && IsLower(name[i + 1])) formatted += ' ';
        formatted += name[i];
    }
    constexpr std::string_view kind = "Package";
    for (std::size_t at; (at = formatted.find(kind)) != formatted.npos;) formatted.erase(at, kind.size());
    formatted += " Package";
    return formatted.substr(formatted.find_first_not_of(' '));
}

void PackageVersions::Init() {
    for (const auto& provider : ClassRegistry<IOnPackageVersionAdd>::All())
        provider.create()->OnPackageVersionAdd();
}

}
