using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Client.UI.Framework;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Texts;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Client.UI.Facade;

// Input fields of every kind. A callback replaces the one that was set before for the same event.
static partial class ZVUINew
{
    public static string GetInputText(Transform? trans, string? path = null) => Find<InputField>(trans, path)?.Text ?? "";

    /// <summary>With ignore_callback, the change is not announced. updateNativeInput has no effect.</summary>
    public static void SetInputText(string? str, Transform? trans, string? path = null, bool ignore_callback = false,
        bool updateNativeInput = false)
    {
        if (Find<InputField>(trans, path) is not { } input) return;
        if (ignore_callback) input.SetSilently(str ?? "");
        else input.Text = str ?? "";
    }

    public static void SetInputDefaultText(string? str, Transform? trans, string? path = null) => SetInputText(str, trans, path);

    /// <summary>Sets the text and gives the field the focus. In a ZVUIInputField, the player goes on behind the prefix.</summary>
    public static void InputActive(Transform? trans, string? prefix)
    {
        SetInputText(prefix, trans);
        if (Find<ZVUIInputField>(trans) is { } input) input.originCaret = input.Text.Length;
        SetInputSelected(true, trans);
    }

    /// <summary>Gives the field the focus, whatever `selected` says.</summary>
    public static void SetInputSelected(bool selected, Transform? trans, string? path = null)
    {
        if (Find<InputField>(trans, path) is { } input) UIEvents.Select(input.SceneObject);
    }

    public static void SetInputCharacterLimit(int limit, Transform? trans, string? path = null) =>
        Find<InputField>(trans, path)?.CharacterLimit = limit;

    public static void SetInputValidateInt(Transform? trans, string? path = null) =>
        Find<InputField>(trans, path)?.ContentType = ContentType.Integer;

    /// <summary>A desktop has no input box above its keyboard to hide, so this only reports a missing field.</summary>
    public static void SetInputHide(Transform? trans, string? path = null)
    {
        if (CheckCompFail(ref trans, path, out InputField? _) && trans != null) Debuger.LogError("SetInputHide: no InputField " + trans);
    }

    public static void SetInputAllTextOnFocus(bool selectOnFocus, Transform? trans, string? path = null)
    {
        if (!CheckCompFail(ref trans, path, out ZVUIInputField? input)) input.selectAllTextUponFocus = selectOnFocus;
        else if (trans != null) Debuger.LogError("SetInputAllTextOnFocus error: no ZVUIInputField " + trans);
    }

    /// <summary>Like SetInputInteractable, but logs a miss.</summary>
    public static void InteractableInputField(bool interactable, Transform? trans, string? path = null) =>
        FindOrLog<InputField>(trans, path, "component")?.Interactable = interactable;

    public static void SetInputInteractable(bool interactable, Transform? trans, string? path = null) =>
        Find<InputField>(trans, path)?.Interactable = interactable;

    public static void SetInputChangeCallback(Action<string>? callback, Transform? trans, string? path = null) =>
        Find<InputField>(trans, path)?.ValueChanged = text => callback.CallAll(text, nameof(SetInputChangeCallback));

    /// <summary>The callback runs whenever editing ends.</summary>
    public static void SetInputSubmitCallback(Action? callback, Transform? trans, string? path = null) =>
        Find<InputField>(trans, path)?.EditEnded = _ => callback?.Invoke();

    /// <summary>The callback runs at Escape.</summary>
    public static void SetInputCancelCallback(Action? callback, Transform? trans, string? path = null) =>
        BindInputEvent(EventTriggerType.Cancel, callback, trans, path, nameof(SetInputCancelCallback));

    public static void SetInputTouchCallback(Action? callback, Transform? trans, string? path = null) =>
        BindInputEvent(EventTriggerType.PointerDown, callback, trans, path, nameof(SetInputTouchCallback));

    public static void SetInputSelectCallback(Action? callback, Transform? trans, string? path = null) =>
        BindInputEvent(EventTriggerType.Select, callback, trans, path, nameof(SetInputSelectCallback));

    /// <summary>The object's entry for a kind of event (see EventTriggerType), created if need be.</summary>
    public static EventTrigger.Entry? BindEventTrigger(int eventTriggerType, Transform? trans) =>
        FindOrAdd<EventTrigger>(trans)?.Bind((EventTriggerType)eventTriggerType);

    /// <summary>The height that the field's whole text needs at its width, in canvas units.</summary>
    public static float CalculateInputTextHeight(Transform? trans, string? path = null)
    {
        if (GetTransOrLog(trans, path) is not { } target) return 0;
        if (target.Get<InputField>() is not { } input)
        {
            Debuger.LogError("CalculateInputTextHeight: input is null");
            return 0;
        }
        if (input.Label.OrNull() is not { } label) return 0;
        var text = input is EmojiInputField { imgText: { } emojiLabel } ? emojiLabel.GetProcessTextString_Quad(input.Text) : input.Text;
        return HeightOf(label, text, label.GetSettings(new Vector2(label.RectTransform.Rect.Width, 0)));
    }

    /// <summary>Resizes a chat box and its label for a text of this height. Fractions are cut.</summary>
    public static void UpdateChatInputSize(Transform? trans, float minHeight, float height)
    {
        if (GetRectTrans(trans) is not { } box || FindBelow<Text>(box) is not { RectTransform: var label }
            || FindBelow<ZVUILayout>(box) is not { padding: var padding }) return;
        var least = (int)minHeight;
        var needed = (int)height;
        label.LocalPosition = label.LocalPosition with { Y = needed / 2 };
        ZVUIUtils.SetSize(label, new Vector2(label.Rect.Width, Math.Max(least, needed)));
        ZVUIUtils.SetSize(box, new Vector2(box.Rect.Width, Math.Max(least, needed + padding.top + padding.bottom)));
    }

    static void BindInputEvent(EventTriggerType type, Action? callback, Transform? trans, string? path, string operation)
    {
        if (GetTarget(trans, path) is not { } target) return;
        if (target.Get<InputField>() == null) Debuger.LogError($"{operation} input is null, path = {path}");
        var entry = BindEventTrigger((int)type, target)!;
        entry.RemoveAllListeners();
        entry.AddListener(_ => callback.CallAll(operation));
    }
}
