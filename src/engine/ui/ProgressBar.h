#pragma once

#include "engine/ui/Sprite.h"
#include "engine/ui/TouchArea.h"

/// A bar that shows a value from 0 to 1.
class ProgressBar : public Component {
public:
    void SetValue(float value);
    float Value() const { return value_; }
    void OnCreate() override;
    void Fields(FieldList& field) override;

private:
    float value_ = 0;
    WeakRef<Sprite> bar_;   // is filled
    WeakRef<Object> thumb_; // stands at the end of the filled part
};

/// Lets a finger move the progress bar on the same object.
class Slider : public TouchArea {
public:
    float Value() const { return bar_->Value(); }
    /// Moves the slider without calling the handler of changes.
    void SetValue(float value) { bar_->SetValue(value); }
    void OnChange(Callback<float> callback) { onChange_ = std::move(callback); }

    void Press(Vec2 point) override;
    bool Drag(Vec2 point) override;
    void OnCreate() override;

private:
    WeakRef<ProgressBar> bar_;
    Callback<float> onChange_;
};
