#include "engine/animation/RigReader.h"

#include "engine/animation/AnimationReader.h"
#include "engine/animation/DyedSkins.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"

namespace engine {

namespace {

constexpr float UnitsPerPixel = 1 / Sprite::PixelsPerUnit;
/// The game waits for animations to end, so none is longer.
constexpr float LongestAnimation = 20;

vec2 ReadPoint(const Json& json) {
    if (json.AsList().size() != 2) throw JsonError("a point has two numbers", json.line);
    return {static_cast<float>(json.AsList()[0].AsNumber()), static_cast<float>(json.AsList()[1].AsNumber())};
}

template <class List>
auto* FindNamed(List& list, std::string_view name) {
    for (auto& item : list)
        if (item.name == name) return &item;
    return static_cast<decltype(&list.front())>(nullptr);
}

}

std::shared_ptr<SkeletonData> RigReader::Read(const std::string& path) {
    if (!ReadFile(path)) return nullptr;
    auto rig = std::make_shared<SkeletonData>();
    BuildBones(*rig);
    BuildSlots(*rig);
    BuildSkins(*rig);
    BuildAnimations(*rig);
    return rig;
}

bool RigReader::ReadFile(const std::string& path) {
    const std::string name = "rigs/" + path + ".json";
    auto read = ReadAuthoredFile(name, errors);
    if (!read) return false;
    const Json& json = *files.emplace_back(std::make_unique<Json>(std::move(*read)));
    try {
        if (const Json* like = json.Find("like"); like && !ReadFile(like->AsText())) return false;
        file = name;
        for (const auto& [key, value] : json.AsObject()) ReadSection(key, value);
    } catch (const JsonError& error) {
        Report({name, error.line}, error.reason);
    }
    return true;
}

void RigReader::ReadSection(const std::string& key, const Json& json) {
    if (key == "like") return;
    if (key == "art") {
        art = json.AsText();
    } else if (key == "bones") {
        for (const auto& [name, bone] : json.AsObject()) ReadBone(name, bone);
    } else if (key == "slots") {
        for (const auto& [name, slot] : json.AsObject()) ReadSlot(name, slot);
    } else if (key == "skins") {
        skins.push_back({&json, file});
    } else if (key == "dyes") {
        dyes.push_back({&json, file});
    } else if (key == "wears") {
        wears = json.AsText();
    } else if (key == "animations") {
        for (const Json& path : json.AsList()) animationFiles.push_back(path.AsText());
    } else if (key == "vary") {
        for (const auto& [bone, strength] : json.AsObject())
            variations[bone] = static_cast<float>(strength.AsNumber());
    } else if (key == "vocabulary") {
        vocabulary = json.AsText();
    } else {
        Report({file, json.line}, "a rig has nothing called \"" + key + "\"");
    }
}

// --- bones ---------------------------------------------------------------------------------------

void RigReader::ReadBone(const std::string& name, const Json& json) {
    Bone* known = FindNamed(bones, name);
    Bone& bone = known ? *known : bones.emplace_back();
    bone.name = name;
    bone.place = {file, json.line};
    for (const auto& [key, value] : json.AsObject()) {
        if (key == "in") {
            bone.parent = value.AsText();
        } else if (key == "at") {
            bone.part = value.IsText() ? value.AsText() : "";
            if (!value.IsText()) bone.point = ReadPoint(value);
        } else if (key == "sway") {
            bone.sway = ReadSway(value);
        } else {
            Report({file, value.line}, "a bone has nothing called \"" + key + "\"");
        }
    }
}

Sway RigReader::ReadSway(const Json& json) {
    Sway sway;
    for (const auto& [key, value] : json.AsObject()) {
        if (key == "tip") {
            sway.tip = ReadPoint(value) * UnitsPerPixel;
        } else if (key == "speed") {
            sway.speed = static_cast<float>(value.AsNumber());
        } else if (key == "damping") {
            sway.damping = static_cast<float>(value.AsNumber());
        } else if (key == "most") {
            sway.most = static_cast<float>(value.AsNumber());
        } else {
            Report({file, value.line}, "swaying has nothing called \"" + key + "\"");
        }
    }
    return sway;
}

void RigReader::BuildBones(SkeletonData& rig) {
    for (const Bone& bone : bones) {
        vec2 point = bone.point * UnitsPerPixel;
        if (!bone.part.empty()) point = SpriteOf(bone.part, bone.place)->place * UnitsPerPixel;
        const int parent = rig.FindBone(bone.parent);
        if (parent < 0 && !bone.parent.empty())
            Report(bone.place, "the bone \"" + bone.name + "\" is in \"" + bone.parent +
                                   "\", which is no bone before it");
        const vec2 from = parent < 0 ? vec2(0) : bonePoints[static_cast<std::size_t>(parent)];
        rig.bones.push_back({bone.name, parent, point - from, bone.sway});
        bonePoints.push_back(point);
    }
}

// --- slots ---------------------------------------------------------------------------------------

void RigReader::ReadSlot(const std::string& name, const Json& json) {
    Slot* known = FindNamed(slots, name);
    if (!known) {
        auto at = slots.end();
        if (const Json* over = json.Find("over")) {
            at = std::find_if(slots.begin(), slots.end(),
                              [&](const Slot& slot) { return slot.name == over->AsText(); });
            if (at == slots.end())
                throw JsonError("there is no slot \"" + over->AsText() + "\" before this one", over->line);
            ++at;
        }
        known = &*slots.insert(at, {name, name, {{name, name}}, false, {}});
    }
    Slot& slot = *known;
    slot.place = {file, json.line};
    for (const auto& [key, value] : json.AsObject()) {
        if (key == "bone") {
            slot.bone = value.AsText();
        } else if (key == "show") {
            slot.pictures.clear();
            for (const auto& [attachment, part] : value.AsObject())
                slot.pictures.push_back({attachment, part.AsText()});
        } else if (key == "shadow") {
            slot.isShadow = value.AsBool();
        } else if (key != "over") {
            Report({file, value.line}, "a slot has nothing called \"" + key + "\"");
        }
    }
}

void RigReader::BuildSlots(SkeletonData& rig) {
    for (const Slot& slot : slots) {
        const int bone = rig.FindBone(slot.bone);
        if (bone < 0)
            Report(slot.place, "there is no bone \"" + slot.bone + "\" for the slot \"" + slot.name + "\"");
        const int number = static_cast<int>(rig.slots.size());
        rig.slots.push_back({slot.name, std::max(bone, 0), {}, !slot.isShadow});
        for (const Picture& picture : slot.pictures) {
            const int name = NameAttachment(rig, picture.name);
            if (rig.slots.back().setup.attachment < 0) rig.slots.back().setup.attachment = name;
            // Without a part, a skin will say what is to be seen.
            if (picture.part.empty()) continue;
            rig.defaultSkin.Set(number, picture.name,
                                AsDrawn(rig, number, SpriteOf(picture.part, slot.place)));
        }
    }
}

int RigReader::NameAttachment(SkeletonData& rig, const std::string& name) const {
    const int known = rig.FindAttachmentName(name);
    if (known >= 0) return known;
    rig.attachmentNames.push_back(name);
    return static_cast<int>(rig.attachmentNames.size()) - 1;
}

Attachment RigReader::AsDrawn(const SkeletonData& rig, int slot, Asset<Sprite> sprite) const {
    const auto bone = static_cast<std::size_t>(rig.slots[static_cast<std::size_t>(slot)].bone);
    Attachment attachment;
    attachment.position = sprite->place * UnitsPerPixel - bonePoints[bone];
    attachment.sprite = std::move(sprite);
    return attachment;
}

Asset<Sprite> RigReader::SpriteOf(const std::string& part, const Place& place) {
    const std::string path = part.find('/') == part.npos ? art + "/" + part : part;
    std::string fault;
    if (auto sprite = Assets::TryLoad(TypeName<Sprite>(), path, fault))
        return std::dynamic_pointer_cast<Sprite>(sprite);
    Report(place, "the picture \"" + path + "\" is missing: " + fault);
    return Asset<Sprite>::Load(path);
}

// --- skins ---------------------------------------------------------------------------------------

void RigReader::BuildSkins(SkeletonData& rig) {
    for (const Section& section : dyes) Guard(section, [&] { AddDyedSkins(rig, *section.json); });
    for (const Section& section : skins)
        Guard(section, [&] {
            for (const auto& [name, json] : section.json->AsObject()) BuildSkin(rig, name, json);
        });
    if (wears.empty()) return;
    if (const auto skin = rig.FindSkin(wears)) {
        rig.defaultSkin.Add(*skin);
    } else {
        errors.push_back("assets/" + file + ": there is no skin \"" + wears + "\" to wear");
    }
}

void RigReader::BuildSkin(SkeletonData& rig, const std::string& name, const Json& json) {
    auto skin = std::make_shared<Skin>(name);
    for (const auto& [slotName, pictures] : json.AsObject()) {
        const int slot = rig.FindSlot(slotName);
        if (slot < 0) {
            Report({file, pictures.line}, "there is no slot \"" + slotName + "\"");
            continue;
        }
        for (const auto& [attachmentName, picture] : pictures.AsObject()) {
            NameAttachment(rig, attachmentName);
            Attachment attachment;
            if (const Json* sprite = picture.Find("sprite"))
                attachment = AsDrawn(rig, slot, SpriteOf(sprite->AsText(), {file, sprite->line}));
            if (const Json* at = picture.Find("at")) attachment.position = ReadPoint(*at) * UnitsPerPixel;
            if (const Json* degrees = picture.Find("rotate"))
                attachment.degrees = static_cast<float>(degrees->AsNumber());
            if (const Json* scale = picture.Find("scale"))
                attachment.scale =
                    scale->IsList() ? ReadPoint(*scale) : vec2(static_cast<float>(scale->AsNumber()));
            skin->Set(slot, attachmentName, std::move(attachment));
        }
    }
    rig.skins.push_back(std::move(skin));
}

// --- animations ----------------------------------------------------------------------------------

void RigReader::BuildAnimations(SkeletonData& rig) {
    AnimationReader reader(rig, errors);
    for (const std::string& path : animationFiles) reader.Add(path);
    for (const auto& [bone, strength] : variations) reader.Vary(bone, strength);
    rig.animations = reader.ReadAll();
    for (const auto& animation : rig.animations) {
        if (animation->length <= 0 || animation->length > LongestAnimation)
            errors.push_back(reader.WhereIs(animation->name) + "\"" + animation->name + "\" lasts " +
                             std::to_string(animation->length) + " s");
        for (const auto& event : animation->events)
            if (event.time > animation->length)
                errors.push_back(reader.WhereIs(animation->name) + "\"" + animation->name +
                                 "\" ends before its event \"" + event.name + "\"");
    }
    CheckVocabulary(rig);
}

void RigReader::CheckVocabulary(const SkeletonData& rig) {
    if (vocabulary.empty()) return;
    const std::string name = "rigs/" + vocabulary + ".json";
    const auto words = ReadAuthoredFile(name, errors);
    if (!words) return;
    for (const auto& [word, events] : words->AsObject()) {
        const auto animation = rig.FindAnimation(word);
        if (!animation) {
            Report({name, events.line}, "the rig \"" + art + "\" has no animation \"" + word + "\"");
            continue;
        }
        for (const Json& event : events.AsList())
            if (!FindNamed(animation->events, event.AsText()))
                Report({name, event.line},
                       "\"" + word + "\" of \"" + art + "\" has no event \"" + event.AsText() + "\"");
    }
}

template <class F>
void RigReader::Guard(const Section& section, F&& build) {
    file = section.file;
    try {
        build();
    } catch (const JsonError& error) {
        Report({file, error.line}, error.reason);
    }
}

void RigReader::Report(const Place& place, const std::string& fault) {
    errors.push_back("assets/" + place.file + ":" + std::to_string(place.line) + ": " + fault);
}

}
