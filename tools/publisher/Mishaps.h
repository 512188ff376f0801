#pragma once
#include <httplib.h>

#include <mutex>
#include <string>
#include <vector>

namespace publisher {

/// What goes wrong at an address.
struct Mishap {
    enum class Kind {
        Well,   ///< nothing
        Late,   ///< the right answer after `seconds`
        Wrong,  ///< `status` and `body` instead of it
        Half,   ///< it breaks off in the middle
        Never,  ///< the connection stays open, nothing is done, and nothing comes
        Lost    ///< the same, but the work is done
    };
    static Kind KindNamed(const std::string& name);
    static std::string NameOf(Kind kind);

    /// It happens at every path that begins like this.
    std::string path;
    /// Only to requests whose body holds this.
    std::string about;
    Kind kind = Kind::Well;
    double seconds = 5;
    int status = 500;
    std::string body = "<html>We are sorry.</html>";
    /// After so many times all is well again.
    int times = 1'000'000'000;
};

/// From any thread.
class Mishaps {
public:
    /// Replaces what was planned for the same.
    void Plan(Mishap mishap);
    std::vector<Mishap> Planned() const;

    /// Lets `answer` fill the response as far as the path's mishap allows.
    template <class F>
    void Answer(const httplib::Request& request, httplib::Response& response, F&& answer) {
        const Mishap mishap = Take(request);
        Delay(mishap);
        answer();
        if (mishap.kind == Mishap::Kind::Lost) KeepSilent();
        Spoil(response, mishap);
    }

private:
    Mishap Take(const httplib::Request& request);
    static void Delay(const Mishap& mishap);
    static void KeepSilent();
    static void Spoil(httplib::Response& response, const Mishap& mishap);

    mutable std::mutex mutex;
    std::vector<Mishap> planned;
};

}
