#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/authored/Fields.h"
#include "quillory/base/snapshots/GameSnapshot.h"

namespace Quillory::SavedDataManager::Data {

/// What the snapshot server says of a request.
struct ResponseCodes {
    static constexpr std::string_view STATUS_SUCCESS = "success";
    static constexpr std::string_view STATUS_FAILED = "failed";
    static constexpr std::string_view STATUS_UNAUTHENTICATED = "unauthenticated";
};

struct BaseResponse {
    std::string status;

    void Fields(engine::FieldVisitor& field) { field("status", status); }
};

struct LoginResponse : BaseResponse {
    /// The session's token, empty without one.
    std::string SID;

    void Fields(engine::FieldVisitor& field) {
        BaseResponse::Fields(field);
        field("SID", SID);
    }
};

struct GetSnapshotsResponse : BaseResponse {
    struct File {
        std::string creation_date;
        std::string name;
        std::string url;

        void Fields(engine::FieldVisitor& field) {
            field("creation_date", creation_date);
            field("name", name);
            field("url", url);
        }
    };
    std::vector<File> files;

    void Fields(engine::FieldVisitor& field) {
        BaseResponse::Fields(field);
        field("files", files);
    }
    /// Throws `std::invalid_argument` when a date cannot be read.
    std::vector<GameSnapshot> GetGameSnapshots() const;
};

struct UploadResponse : BaseResponse {};

}
