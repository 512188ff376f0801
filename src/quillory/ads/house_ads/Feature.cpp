#include "quillory/ads/house_ads/Feature.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/SkeletonGraphic.h"
#include "engine/files/Content.h"
#include "engine/objects/Scenes.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Image.h"
#include "quillory/ads/house_ads/FilmReel.h"

using engine::Ref;
using engine::SceneObject;
using engine::vec2;

namespace HouseAds {

namespace {

/// As large as it fits on the screen.
class Film final : public Feature {
public:
    explicit Film(const std::string& name) : reel((engine::ContentFolder() / "films" / name).native()) {}

    void Build(SceneObject& place) override {
        screen = Instantiate(engine::Templates::Load("quillory/house-ads/film"), &place);
    }
    void Advance(double seconds) override {
        reel.Advance(seconds);
        const engine::Texture* picture = reel.Picture();
        if (!picture) return;
        const vec2 room = screen->Parent()->LocalRect().size;
        const vec2 size(picture->Size());
        screen->SetRectSize(size * std::min(room.x / size.x, room.y / size.y));
        screen->SetActive(true);
        screen->Child("Picture")->Get<engine::RawImage>().SetTexture(reel.Picture());
    }
    double Total() const override { return reel.Length(); }
    double Left() const override {
        return reel.HasEnded() ? 0 : std::max(reel.Length() - reel.Time(), 0.001);
    }
    std::vector<engine::HeardSound> Sound() const override { return reel.Sound(); }
    std::string Failure() const override { return reel.Failure(); }

private:
    FilmReel reel;
    Ref<SceneObject> screen;
};

/// A scene with animals that live, and music.
class Scene : public Feature {
public:
    explicit Scene(std::string path) : path(std::move(path)) {}

    void Build(SceneObject& place) override { scene = Instantiate(engine::Templates::Load(path), &place); }
    void Advance(double seconds) override {
        time += seconds;
        for (auto* animal : scene->FindAllInChildren<engine::SkeletonGraphic>())
            animal->Update(static_cast<float>(seconds));
    }
    std::vector<engine::HeardSound> Sound() const override {
        constexpr float Softly = 0.6f;
        return {
            {.number = soundNumber, .samples = music.Shared(), .time = time, .loops = true, .gain = Softly}};
    }

protected:
    SceneObject& Root() const { return *scene; }
    double time = 0;

private:
    std::string path;
    Ref<SceneObject> scene;
    engine::Asset<engine::AudioClip> music = engine::Asset<engine::AudioClip>::Load("music/title");
    std::uint64_t soundNumber = engine::Mixer::NextNumber();
};

/// Whoever is touched jumps for joy.
class Picture final : public Scene {
public:
    using Scene::Scene;

    void OnTap(SceneObject& element) override {
        auto* animal = element.FindInChildren<engine::SkeletonGraphic>();
        if (!animal) return;
        animal->Animations().Play("Happy_01", 0, false);
        animal->Animations().Queue(animal->initialAnimation, 0, true);
    }
    double Total() const override { return SecondsToSee; }
    double Left() const override { return std::max(SecondsToSee - time, 0.0); }

private:
    static constexpr double SecondsToSee = 10;
};

/// Eggs that open after some taps, a crack wider each time.
class Hatching final : public Scene {
public:
    using Scene::Scene;

    void Build(SceneObject& place) override {
        Scene::Build(place);
        for (SceneObject* nest : Root().Child("Meadow/Nests")->Children()) eggs.push_back({*nest});
    }
    void Advance(double seconds) override {
        Scene::Advance(seconds);
        for (const Egg& egg : eggs) Rock(egg);
    }
    void OnTap(SceneObject& element) override {
        const auto touched =
            std::ranges::find_if(eggs, [&](const Egg& egg) { return element.IsBelow(*egg.nest); });
        if (touched == eggs.end() || touched->IsOpen()) return;
        ++touched->cracks;
        touched->touchedAt = time;
        SceneObject& shell = *touched->nest->Child("Egg");
        for (SceneObject* crack : shell.Children())
            crack->SetActive(crack->SiblingIndex() + 1 == touched->cracks);
        shell.SetActive(!touched->IsOpen());
        touched->nest->Child("Shadow")->SetActive(!touched->IsOpen());  // the animal has its own
        touched->nest->Child("Animal")->SetActive(touched->IsOpen());
    }
    double Total() const override { return static_cast<double>(eggs.size()); }
    double Left() const override {
        return static_cast<double>(std::ranges::count_if(eggs, [](const Egg& egg) { return !egg.IsOpen(); }));
    }

private:
    struct Egg {
        Ref<SceneObject> nest;
        int cracks = 0;
        double touchedAt = -100;

        bool IsOpen() const { return cracks > 3; }
    };

    /// Now and then by itself, and wildly when it was touched.
    void Rock(const Egg& egg) const {
        const double sinceTouch = time - egg.touchedAt;
        const double wild = 14 * std::exp(-4 * sinceTouch) * std::sin(28 * sinceTouch);
        const double calm = 3 * std::sin(2.4 * time + egg.nest->SiblingIndex());
        egg.nest->Child("Egg")->SetLocalAngles({0, 0, wild + calm});
    }

    std::vector<Egg> eggs;
};

}

std::unique_ptr<Feature> Feature::Of(const Creative& creative) {
    switch (creative.format) {
        case Format::Film:
            return std::make_unique<Film>(creative.shows);
        case Format::Playable:
            return std::make_unique<Hatching>(creative.shows);
        default:
            return std::make_unique<Picture>(creative.shows);
    }
}

}
