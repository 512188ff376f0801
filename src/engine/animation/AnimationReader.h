#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/SkeletonData.h"
#include "engine/authored/FieldReader.h"

namespace engine {

/// Reads the animations of a rig from files that several rigs share; `assets/rigs/README.md` describes them.
/// Where two files know an animation of one name, the later one counts.
class AnimationReader {
public:
    AnimationReader(const SkeletonData& rig, AuthoringErrors& errors);

    /// A path below `assets/rigs`, without ".json".
    void Add(const std::string& path);
    /// `name` stands for the file in messages.
    void Add(const std::string& name, Json json);
    /// Makes what animations do with the bones of that name larger or smaller.
    void Vary(std::string_view bone, float strength);

    std::vector<std::shared_ptr<const Animation>> ReadAll();
    /// Where an animation is written, as "assets/rigs/animals/idle.json:12: ".
    std::string WhereIs(std::string_view animation) const;

private:
    struct Source {
        std::string file;
        const Json* json = nullptr;
    };
    using Sources = std::map<std::string, Source, std::less<>>;

    /// A bone or slot that a name such as "arm-*" means.
    struct Match {
        int index;
        bool isMirrored;
    };

    const Animation& Read(const std::string& name);
    Animation ReadBody(const Source& source);
    void ReadLater(Animation& into, const Source& source, const Json& with);
    void ReadTarget(Animation& into, const std::string& name, const Json& keys);
    bool ReadBoneChannel(Animation& into, std::string_view name, const std::string& channel,
                         const Json& keys);
    bool ReadSlotChannel(Animation& into, std::string_view name, const std::string& channel,
                         const Json& keys);
    void ReadEvents(Animation& into, const Json& keys);
    void ReadOrder(Animation& into, const Json& keys);
    template <class List>
    static std::vector<Match> FindAll(const List& list, std::string_view pattern);
    void Report(int line, const std::string& fault);

    const SkeletonData& rig;
    AuthoringErrors& errors;
    std::vector<std::unique_ptr<Json>> files;
    Sources moves;
    Sources animations;
    std::map<std::string, Animation, std::less<>> done;
    std::vector<std::string> underWay;
    std::vector<float> strengths;
    /// For messages.
    std::string file;
};

}
