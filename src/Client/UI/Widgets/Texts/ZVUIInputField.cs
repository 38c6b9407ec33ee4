using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Pointers;

namespace Client.UI.Widgets.Texts;

/// <summary>An input field that puts the caret where the player pressed, instead of selecting its whole text.</summary>
class ZVUIInputField : InputField
{
    /// <summary>Makes it select its whole text after all.</summary>
    [Setting] public bool selectAllTextUponFocus;

    /// <summary>Where the press that is about to give the focus has hit the text.</summary>
    int? originCaret;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (IsFocused || selectAllTextUponFocus || e.Button != PointerButton.Left || Label == null) return;
        if (Label.RectTransform.TryGetLocalPoint(e.Position, e.PressCamera, out var point)) originCaret = PositionAt(point);
    }

    protected override void OnFocusTaken()
    {
        if (originCaret is { } position)
        {
            SelectionEnd = position;
            Caret = position;
        }
        else base.OnFocusTaken();
        originCaret = null;
    }
}
