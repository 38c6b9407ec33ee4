using Client.Common;
using Engine.Objects;
using Engine.UI.Texts;

namespace Client.UI.Kit;

/// <summary>The older kit's text input.</summary>
sealed class KitInput : Behaviour
{
    /// <summary>The text that shows the value, if any.</summary>
    [Setting] public Text? Label { get; set; }

    [Setting]
    public string Value
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (Label != null) Label.Content = value;
            Changed.CallAll();
        }
    } = "";

    public List<Callback> Changed { get; } = [];
}
