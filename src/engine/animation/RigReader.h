#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/SkeletonData.h"
#include "engine/authored/FieldReader.h"

namespace engine {

/// Reads a rig from its file, which `assets/rigs/README.md` describes. A rig can be like another one and say
/// only where it differs.
class RigReader {
public:
    explicit RigReader(AuthoringErrors& errors) : errors(errors) {}

    /// `path` lies below `assets/rigs`. Nothing when the file cannot be read; smaller faults leave something
    /// out.
    std::shared_ptr<SkeletonData> Read(const std::string& path);

private:
    struct Place {
        std::string file;
        int line = 0;
    };
    struct Bone {
        std::string name;
        std::string parent;
        /// Where a part of the art is held, or else a point in art pixels from the ground.
        std::string part;
        vec2 point{0};
        std::optional<Sway> sway;
        Place place;
    };
    struct Picture {
        std::string name;
        std::string part;
    };
    struct Slot {
        std::string name;
        std::string bone;
        std::vector<Picture> pictures;
        bool isShadow = false;
        Place place;
    };
    struct Section {
        const Json* json;
        std::string file;
    };

    bool ReadFile(const std::string& path);
    void ReadSection(const std::string& key, const Json& json);
    void ReadBone(const std::string& name, const Json& json);
    Sway ReadSway(const Json& json);
    void ReadSlot(const std::string& name, const Json& json);

    void BuildBones(SkeletonData& rig);
    void BuildSlots(SkeletonData& rig);
    void BuildSkins(SkeletonData& rig);
    void BuildSkin(SkeletonData& rig, const std::string& name, const Json& json);
    void BuildAnimations(SkeletonData& rig);
    void CheckVocabulary(const SkeletonData& rig);

    int NameAttachment(SkeletonData& rig, const std::string& name) const;
    Attachment AsDrawn(const SkeletonData& rig, int slot, Asset<Sprite> sprite) const;
    /// A part of the rig's art, or a whole path. A missing one is reported and shows its stand-in.
    Asset<Sprite> SpriteOf(const std::string& part, const Place& place);
    template <class F>
    void Guard(const Section& section, F&& build);
    void Report(const Place& place, const std::string& fault);

    AuthoringErrors& errors;
    std::vector<std::unique_ptr<Json>> files;
    /// The one being read, for messages.
    std::string file;

    std::string art;
    std::vector<Bone> bones;
    std::vector<Slot> slots;
    /// From the ground, in world units.
    std::vector<vec2> bonePoints;
    std::vector<Section> skins;
    std::vector<Section> dyes;
    std::map<std::string, float> variations;
    std::vector<std::string> animationFiles;
    std::string wears;
    std::string vocabulary;
};

}
