#pragma once
#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "quillory/club/AccountStage.h"
#include "quillory/club/catalogue/media/MediaTroubles.h"
#include "quillory/club/catalogue/SubscriptionAssets.h"
#include "quillory/club/config/SubscriptionDataConfig.h"

namespace Quillory::Subscription {

inline std::string CatalogueUrl(const std::string& address, int version) {
    return address + "/catalogue/games_media_" + std::to_string(version) + ".zip";
}

/// A phone and the publisher's catalogue.
class MediaStage : public AccountStage {
protected:
    MediaStage() { SubscriptionAssets::Start(); }
    ~MediaStage() override {
        SubscriptionAssets::GamesTab = nullptr;
        SubscriptionAssets::VezaRureTab = nullptr;
    }

    /// What the server's configuration says in these days.
    SubscriptionData Document(int version) const {
        SubscriptionData document;
        document.media_files.app_assets = CatalogueUrl(publisher.Address(), version);
        document.R2_url_endpoint = publisher.Address() + "/catalogue/links";
        return document;
    }
    void Load(int version) const {
        SubscriptionAssets::Init(Document(version));
        const std::string name = "games_media_" + std::to_string(version) + ".zip";
        ASSERT_TRUE(RunUntil([&] { return !SubscriptionAssets::IsMediaFileDownloadInProgress(name); }));
    }

    /// What was tried in vain may be tried again.
    static void PassADay() {
        for (const auto& trouble : engine::Files::List(MediaTroubles::Folder()))
            std::filesystem::last_write_time(
                trouble, std::filesystem::file_time_type::clock::now() - std::chrono::hours(25));
        MediaTroubles::ForgetOld();
    }

    /// Names below the folder that the club keeps its media in.
    static std::vector<std::string> Kept() {
        std::vector<std::string> names;
        const auto folder = SubscriptionAssets::SubscriptionFilesPath();
        for (const auto& path : engine::Files::List(folder))
            if (path.parent_path() != MediaTroubles::Folder())
                names.push_back(path.lexically_relative(folder));
        return names;
    }
    static std::string Archive(const std::string& name, const std::string& contents,
                               engine::ZipLevel level = engine::ZipLevel::None) {
        const auto folder = engine::DataFolder::Get() / "packing";
        const auto archive = engine::DataFolder::Get() / "packed.zip";
        engine::Files::Delete(folder);
        engine::Files::Delete(archive);
        std::filesystem::create_directories(folder);
        engine::Files::Write(folder / std::string(name.size(), 'x'), contents);
        engine::MakeZip(folder, archive, level);
        std::string bytes = engine::Files::Read(archive).value();
        // Both in the entry and in the archive's list; a packer would refuse such names.
        for (std::size_t at = 0; (at = bytes.find(std::string(name.size(), 'x'), at)) != bytes.npos;)
            bytes.replace(at, name.size(), name);
        return bytes;
    }
};

}
