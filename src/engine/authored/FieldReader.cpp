#include "engine/authored/FieldReader.h"

#include "engine/files/Content.h"
#include "engine/log/Log.h"
#include "engine/maths/Easing.h"

namespace engine {

namespace {

Color ReadColor(const Json& json) {
    Color color;
    if (!Color::FromHex(json.AsText(), color))
        throw JsonError("\"" + json.AsText() + "\" is no colour", json.line);
    return color;
}

/// Reads each member into the field of its name and notes those that no field has.
class MemberReader final : public FieldVisitor {
public:
    MemberReader(FieldReader& reader, const Json& json)
        : reader(reader), json(json), isKnown(json.AsObject().size()) {}

    void Finish() {
        for (std::size_t i = 0; i < isKnown.size(); ++i) {
            const auto& [key, value] = json.AsObject()[i];
            if (!isKnown[i]) reader.Report(value.line, "there is no field \"" + key + "\"" + Nearest(key));
        }
    }

private:
    void Visit(const char* name, const FieldType& type, void* value) override {
        names.emplace_back(name);
        const auto& members = json.AsObject();
        for (std::size_t i = 0; i < members.size(); ++i) {
            if (members[i].first != name) continue;
            isKnown[i] = true;
            reader.Read(type, value, members[i].second);
        }
    }

    std::string Nearest(const std::string& key) const {
        for (const std::string& name : names) {
            const auto common =
                std::mismatch(key.begin(), key.end(), name.begin(), name.end()).first - key.begin();
            if (common >= 3) return "; did you mean \"" + name + "\"?";
        }
        return "";
    }

    FieldReader& reader;
    const Json& json;
    std::vector<bool> isKnown;
    std::vector<std::string> names;
};

}

void FieldReader::Report(int line, const std::string& fault) {
    errors.push_back("assets/" + file + ":" + std::to_string(line) + ": " + fault);
}

void FieldReader::ReadInto(const std::function<void(FieldVisitor&)>& fields, const Json& json) {
    if (!json.IsObject()) return Report(json.line, "fields in braces are expected here");
    MemberReader members(*this, json);
    fields(members);
    members.Finish();
}

void FieldReader::Read(const FieldType& type, void* value, const Json& json) {
    using Kind = FieldType::Kind;
    try {
        // clang-format off
        switch (type.kind) {
            case Kind::Bool: *static_cast<bool*>(value) = json.AsBool(); break;
            case Kind::Int: *static_cast<int*>(value) = static_cast<int>(json.AsInteger()); break;
            case Kind::Int64: *static_cast<std::int64_t*>(value) = json.AsInteger(); break;
            case Kind::Float: *static_cast<float*>(value) = static_cast<float>(json.AsNumber()); break;
            case Kind::Double: *static_cast<double*>(value) = json.AsNumber(); break;
            case Kind::Text: *static_cast<std::string*>(value) = json.AsText(); break;
            case Kind::Vector2: ReadNumbers(static_cast<float*>(value), 2, 2, json); break;
            case Kind::Vector3: ReadNumbers(static_cast<float*>(value), 3, 2, json); break;
            case Kind::Vector4: ReadNumbers(static_cast<float*>(value), 4, 4, json); break;
            case Kind::Color: *static_cast<Color*>(value) = ReadColor(json); break;
            case Kind::Curve: ReadCurve(*static_cast<Curve*>(value), json); break;
            case Kind::Gradient: ReadGradient(*static_cast<Gradient*>(value), json); break;
            case Kind::List: ReadList(type, value, json); break;
            case Kind::Map: ReadMap(type, value, json); break;
            // clang-format on
            case Kind::Optional:
                type.resize(value, json.IsNull() ? 0 : 1);
                if (!json.IsNull()) Read(type.element(), type.at(value, 0), json);
                break;
            case Kind::Record:
                ReadInto([&](FieldVisitor& visitor) { type.visitRecord(value, visitor); }, json);
                break;
            case Kind::Enum: {
                const auto number = type.names().ValueOf(json.AsText());
                if (!number)
                    throw JsonError("\"" + json.AsText() + "\" is no " + std::string(type.name), json.line);
                type.setEnum(value, *number);
                break;
            }
            case Kind::Reference:
                if (!json.IsNull()) references.push_back({&type, value, json.AsText(), json.line});
                break;
            case Kind::Asset: {
                if (json.IsNull()) break;
                std::string error;
                auto asset = Assets::TryLoad(type.assetKind, json.AsText(), error);
                if (!asset) {
                    Report(json.line, "\"" + json.AsText() + "\": " + error);
                    asset = Assets::StandIn(type.assetKind);
                }
                type.setAsset(value, asset);
                break;
            }
        }
    } catch (const JsonError& error) {
        Report(json.line, error.reason);
    }
}

void FieldReader::ReadNumbers(float* numbers, int count, int atLeast, const Json& json) {
    const auto& items = json.AsList();
    const int given = static_cast<int>(items.size());
    if (given < atLeast || given > count)
        throw JsonError("a list of " + std::to_string(count) + " numbers is expected here", json.line);
    for (int i = 0; i < given; ++i) numbers[i] = static_cast<float>(items[i].AsNumber());
}

void FieldReader::ReadList(const FieldType& type, void* value, const Json& json) {
    const auto& items = json.AsList();
    type.resize(value, items.size());
    for (std::size_t i = 0; i < items.size(); ++i) Read(type.element(), type.at(value, i), items[i]);
}

void FieldReader::ReadMap(const FieldType& type, void* value, const Json& json) {
    const auto& members = json.AsObject();
    type.resize(value, members.size());
    for (std::size_t i = 0; i < members.size(); ++i) {
        type.keyAt(value, i) = members[i].first;
        Read(type.element(), type.at(value, i), members[i].second);
    }
}

/// `[[0, 0], [0.5, 1.2], [1, 1]]`, with tangents `[time, value, in, out]`, or the name of an easing.
void FieldReader::ReadCurve(Curve& curve, const Json& json) {
    curve.keys.clear();
    if (json.IsText()) {
        const auto ease = ValueOf<Ease>(json.AsText());
        if (!ease) throw JsonError("\"" + json.AsText() + "\" is no easing", json.line);
        constexpr int Pieces = 32;
        for (int i = 0; i <= Pieces; ++i) {
            const auto time = static_cast<float>(i) / Pieces;
            curve.keys.push_back({time, Eased(*ease, time)});
        }
    } else {
        for (const Json& item : json.AsList()) {
            Curve::Key key;
            ReadNumbers(&key.time, 4, 2, item);
            curve.keys.push_back(key);
        }
        if (std::any_of(json.AsList().begin(), json.AsList().end(),
                        [](const Json& key) { return key.AsList().size() > 2; }))
            return;
    }
    // Without tangents the curve goes straight from key to key, softly round each.
    auto& keys = curve.keys;
    for (std::size_t i = 0; i < keys.size(); ++i) {
        const Curve::Key& before = keys[i > 0 ? i - 1 : 0];
        const Curve::Key& after = keys[std::min(i + 1, keys.size() - 1)];
        const float length = after.time - before.time;
        keys[i].in = keys[i].out = length > 0 ? (after.value - before.value) / length : 0;
    }
}

/// `[[0, "#ffffff"], [1, "#ffffff00"]]`, or one colour.
void FieldReader::ReadGradient(Gradient& gradient, const Json& json) {
    gradient.keys.clear();
    if (json.IsText()) {
        gradient.keys.push_back({0, ReadColor(json)});
        return;
    }
    for (const Json& item : json.AsList()) {
        if (item.AsList().size() != 2) throw JsonError("a time and a colour are expected here", item.line);
        gradient.keys.push_back(
            {static_cast<float>(item.AsList()[0].AsNumber()), ReadColor(item.AsList()[1])});
    }
}

std::optional<Json> ReadAuthoredFile(const std::string& path, AuthoringErrors& errors) {
    try {
        const auto text = ReadPackagedText(path);
        if (text) return Json::Parse(*text, {.allowComments = true, .refuseRepeatedKeys = true});
        errors.push_back("assets/" + path + ": there is no such file");
    } catch (const JsonError& error) {
        errors.push_back("assets/" + path + ":" + std::to_string(error.line) + ": " + error.reason);
    } catch (const std::filesystem::filesystem_error& error) {
        errors.push_back("assets/" + path + ": " + error.code().message());
    }
    return {};
}

void LogFaults(const AuthoringErrors& errors) {
    for (const std::string& error : errors) Log::Error(error);
}

}
