#pragma once
#include "engine/ui/widgets/WiredCall.h"
#include "quillory/Quillory.h"

namespace Quillory::Subscription::UI {

/// Copies a length of another element when it is switched on, when it is told to and, once the safe area has
/// changed, in every frame.
class LengthMatcher : public engine::Component {
public:
    /// Now.
    void Execute();

    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnEnable() override;
    void OnStart() override { Execute(); }
    void OnUpdate() override;

    virtual void Match(const engine::SceneObject& reference) = 0;

private:
    Ref<engine::SceneObject> referenceRect;
    bool updateNextFrame = false;
    bool updatedNextFrame = true;
};

/// As high as the other one appears in its parent.
class MatchHeight : public LengthMatcher {
protected:
    void Match(const engine::SceneObject& reference) override;
};

/// As wide as the other one, whatever this one and its parent are scaled by.
class MatchWidth : public LengthMatcher {
protected:
    void Match(const engine::SceneObject& reference) override;
};

/// Copies the size when it is told to.
class MatchSizeDelta : public engine::Component {
public:
    void Execute();
    void Fields(engine::FieldVisitor& field) override;

private:
    Ref<engine::SceneObject> target;
    Ref<engine::SceneObject> reference;
};

/// As wide as the widest of several.
class MatchWidestTarget : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    Ref<engine::SceneObject> local;
    std::vector<Ref<engine::SceneObject>> targets;
};

class MatchLocalScale : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    Ref<engine::SceneObject> target;
    Ref<engine::SceneObject> reference;
};

class MatchPosition : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnUpdate() override;

private:
    Ref<engine::SceneObject> target;
    Ref<engine::SceneObject> reference;
};

/// Fills the canvas with an element that is turned by a quarter.
class RotatedRTFitter : public engine::Component {
public:
    void UpdateLayout();

protected:
    void OnEnable() override;
};

/// Makes calls whenever its element has another size.
class OnRectTransformDimensionsChanged : public engine::Component {
public:
    void Fields(engine::FieldVisitor& field) override;

protected:
    void OnRectChanged() override { engine::CallAll(onChanged); }

private:
    std::vector<engine::WiredCall> onChanged;
};

}
