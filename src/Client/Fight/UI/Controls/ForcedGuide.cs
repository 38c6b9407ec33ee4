using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>A hand with a text that makes the player press one place of the control panel.</summary>
sealed class ForcedGuide
{
    readonly Text _tip;

    public ForcedGuide(Transform root, string buttonPath, string tipPath, Action pressed)
    {
        Root = root.SceneObject;
        PressArea = root.Require<Button>(buttonPath);
        _tip = root.Require<Text>(tipPath);
        PressArea.Clicked += pressed;
    }

    public SceneObject Root { get; }
    public Button PressArea { get; }

    /// <summary>Set by scripts; runs when the guide is pressed.</summary>
    public Action? Action { get; set; }

    /// <summary>An empty text hides the label together with its bubble.</summary>
    public void Show(bool active, string? text)
    {
        Root.Active = active;
        if (!active) return;
        _tip.Content = text ?? "";
        var hasTip = _tip.Content != "";
        _tip.Transform.Parent!.SceneObject.Active = hasTip;
        _tip.SceneObject.Active = hasTip;
    }
}
