/*
 * Each step compares the four animatable settings with the values last applied and passes on only
 * the differences, the switch to PostProcessingManager and the numbers to the material. Enabling
 * brings settings, applied values, switch and material to one neutral state, so that the
 * comparison starts out true. Disabling resets just the switch and the material.
 */
using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Rendering;

/// <summary>
/// Drives the radial blur from settings that clips can animate. Only changes are applied, so others may write the switch too.
/// </summary>
sealed class RadialBlurControl : Behaviour
{
    /// <summary>The material that RadialBlurFeature uses.</summary>
    [Setting] public Material? radialBlurMaterial;

    [Setting] public bool radialBlurEffectOn;
    [Setting] public float radialBlurRadius;
    [Setting] public float raidalCenterX = 0.5f;
    [Setting] public float radialCenterY = 0.5f;

    // The values that were last applied.
    bool _radialBlurEffectOn;
    /// <summary>
    /// These must match what SwitchOff writes, or a step would skip a change that the material
    /// still needs.
    /// </summary>
    float _radialBlurRadius, _raidalCenterX = 0.5f, _radialCenterY = 0.5f;

    /// <summary>
    /// Values set before enabling are lost here; those written afterwards are applied by the next
    /// step.
    /// </summary>
    protected override void OnEnable()
    {
        SwitchOff();
        radialBlurEffectOn = false;
        radialBlurRadius = 0;
        raidalCenterX = 0.5f;
        radialCenterY = 0.5f;
        _radialBlurEffectOn = false;
        _radialBlurRadius = 0;
        _raidalCenterX = 0.5f;
        _radialCenterY = 0.5f;
    }

    protected override void Step()
    {
        if (radialBlurEffectOn != _radialBlurEffectOn)
        {
            _radialBlurEffectOn = radialBlurEffectOn;
            PostProcessingManager.OpenRadialGrab = radialBlurEffectOn;
        }
        SetIfChanged("_BlurRadius", radialBlurRadius, ref _radialBlurRadius);
        SetIfChanged("_RadialCenter_X", raidalCenterX, ref _raidalCenterX);
        SetIfChanged("_RadialCenter_Y", radialCenterY, ref _radialCenterY);
    }

    protected override void OnDisable() => SwitchOff();

    void SwitchOff()
    {
        PostProcessingManager.OpenRadialGrab = false;
        Set("_BlurRadius", 0);
        Set("_RadialCenter_X", 0.5f);
        Set("_RadialCenter_Y", 0.5f);
    }

    /// <summary>
    /// If a radius goes from 0 to 0.3 and stays there, the material is written once.
    /// </summary>
    void SetIfChanged(string name, float value, ref float applied)
    {
        if (value == applied) return;
        applied = value;
        Set(name, value);
    }

    void Set(ValueId name, float value) => radialBlurMaterial?.Values.SetFloat(name, value);
}
