#pragma once
#include <string>
#include <vector>

#include "engine/authored/Fields.h"
#include "engine/files/Json.h"

namespace engine {

/// What is wrong in an authored file, as "assets/templates/ui/badge.json:12: ...".
using AuthoringErrors = std::vector<std::string>;

/// Reads authored values into fields. A fault is noted with file and line; the field keeps its default.
class FieldReader {
public:
    FieldReader(std::string file, AuthoringErrors& errors) : file(std::move(file)), errors(errors) {}

    /// A reference that waits until everything in the file exists.
    struct OpenReference {
        const FieldType* type;
        void* value;
        std::string target;
        int line;
    };

    /// Reads the members of an object into the fields of a component, a record or a data asset.
    void ReadInto(const std::function<void(FieldVisitor&)>& fields, const Json& json);
    void Read(const FieldType& type, void* value, const Json& json);
    void Report(int line, const std::string& fault);

    std::vector<OpenReference> references;

private:
    void ReadNumbers(float* numbers, int count, int atLeast, const Json& json);
    void ReadList(const FieldType& type, void* value, const Json& json);
    void ReadMap(const FieldType& type, void* value, const Json& json);
    void ReadCurve(Curve& curve, const Json& json);
    void ReadGradient(Gradient& gradient, const Json& json);

    std::string file;
    AuthoringErrors& errors;
};

/// Reads a file below `assets` as JSON with comments. Nothing, and the reason in `errors`, when it cannot.
std::optional<Json> ReadAuthoredFile(const std::string& path, AuthoringErrors& errors);

/// Logs faults of a file that is used all the same.
void LogFaults(const AuthoringErrors& errors);

}
