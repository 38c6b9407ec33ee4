using System.Globalization;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Samples;

/// <summary>Shows a slider's value as a number and as a filled picture.</summary>
sealed class ValueLabel : Behaviour
{
    [Setting] public Slider? Slider { get; set; }
    [Setting] public Image? Picture { get; set; }

    protected override void Awake()
    {
        Slider!.ValueChanged += Show;
        Show(Slider.Value);
    }

    void Show(float value)
    {
        Require<Text>().Content = value.ToString("0", CultureInfo.InvariantCulture) + " %";
        Picture!.FillAmount = value / 100;
    }
}
