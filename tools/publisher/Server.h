#pragma once
#include <atomic>
#include <deque>

#include "Mishaps.h"
#include "Service.h"

namespace publisher {

/// Serves everything that is offered, on a free port of this machine only.
///
/// "/" shows people what was received. Programs read it as JSON from "/publisher/received" (with "?path=..."
/// only what begins like that), and plan mishaps by posting a form to "/publisher/mishaps" whose fields are
/// those of `Mishap`: `curl -d path=/analytics -d kind=late -d seconds=3 ADDRESS/publisher/mishaps`. Posting
/// "seconds" to "/publisher/clock" lets so much time pass for whatever comes to an end by itself.
class Server {
public:
    /// Takes the port; whoever connects now waits until `Serve`.
    Server();

    std::string Address() const { return address; }
    /// What leads a game here, as JSON.
    std::string Settings() const;

    /// Never returns.
    void Serve(Store& store);

private:
    struct Received {
        std::string time;
        std::string method;
        std::string path;
        std::string query;
        std::string type;
        std::string body;
    };

    void Add(const Route& route);
    void Remember(const Request& request, bool isSecret);
    void List(const Request& request, Response& response);
    void Show(Response& response);
    void PlanMishap(const Request& request, Response& response);

    httplib::Server server;
    std::string address;
    Store* store = nullptr;
    Mishaps mishaps;
    std::mutex mutex;
    std::deque<Received> received;
};

}
