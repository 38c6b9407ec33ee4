/*
 * Fills a row with copies of the object look_button and lets each run an action when clicked. Fill
 * gives a copy its name, its action and perhaps a test of whether it is on. Step asks that test
 * again each time, so the colours follow the state whoever changed it.
 */
using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Samples;

/// <summary>A button that gives when it is pressed, and is golden while what it stands for is on.</summary>
sealed class LookButton : Behaviour, IPointerClickHandler
{
    const float Pitch = 136;

    static readonly Color s_night = new Color32(0x1d, 0x2b, 0x3a), s_gold = new Color32(0xf5, 0xb9, 0x42),
        s_text = new Color32(0xf4, 0xef, 0xe3);

    Action _press = null!;
    Func<bool>? _isOn;

    [Setting] public Image Face { get; set; } = null!;
    [Setting] public Text Label { get; set; } = null!;

    /// <summary>Replaces a row's buttons, and centres the new ones.</summary>
    public static void Fill(RectTransform row, params (string Name, Action Press, Func<bool>? IsOn)[] entries)
    {
        while (row.ChildCount > 0) row.Child(0).SceneObject.DestroyNow();
        foreach (var (name, press, isOn) in entries)
        {
            // The copy is already a child of the emptied row, so ChildCount - 1 is its index:
            // three entries land at -136, 0 and 136.
            var button = BuiltIn.Load<SceneObject>("look_button")!.Copy(row).Get<LookButton>()!;
            button.Name = name;
            button.Label.Content = name;
            button._press = press;
            button._isOn = isOn;
            ((RectTransform)button.Transform).AnchoredPosition = new Vector2((row.ChildCount - 1 - (entries.Length - 1) / 2f) * Pitch, 0);
            // Colours the button now instead of at its own first step.
            button.Step();
        }
    }

    public void OnPointerClick(PointerEvent e)
    {
        Transform.LocalScale = new Vector3(0.88f);
        Transform.TweenScale(Vector3.One, 0.25f).SetEase(Ease.OutBack);
        _press();
    }

    /// <summary>
    /// A button without a test stays in the dark colours.
    /// </summary>
    protected override void Step() => (Face.Color, Label.Color) = _isOn?.Invoke() == true ? (s_gold, s_night) : (s_night, s_text);
}
