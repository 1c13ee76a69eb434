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
    Ref<Sprite> bar_;   // is filled
    Ref<Object> thumb_; // stands at the end of the filled part
};

/// Lets a finger move the progress bar beside it.
class Slider : public TouchArea {
public:
    float Value() const { return bar_->Value(); }
    /// Moves the slider without calling the handler of changes.
    void SetValue(float value) { bar_->SetValue(value); }
    void OnChange(Call<float> call) { onChange_ = std::move(call); }

    void Press(Vec2 point) override;
    bool Drag(Vec2 point) override;
    void OnCreate() override;

private:
    Ref<ProgressBar> bar_;
    Call<float> onChange_;
};
