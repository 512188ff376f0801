#pragma once
#include <algorithm>
#include <vector>

namespace engine {

/// Those who take part in a step of the frame, in the order in which they joined. They may leave and others
/// join while the step runs; who joins then is not called by it any more.
template <class T>
class Roster {
public:
    void Join(T& member) { members.push_back(&member); }
    void Leave(T& member) {
        const auto found = std::find(members.begin(), members.end(), &member);
        if (found == members.end()) return;
        if (running > 0) {
            *found = nullptr;
        } else {
            members.erase(found);
        }
    }

    template <class F>
    void ForEach(F&& call) {
        ++running;
        const std::size_t count = members.size();
        for (std::size_t i = 0; i < count; ++i)
            if (members[i]) call(*members[i]);
        if (--running == 0) std::erase(members, nullptr);
    }

private:
    std::vector<T*> members;
    int running = 0;
};

}
