using System.Numerics;
using Engine.Objects;
using Engine.Settings;
using Engine.UI.Layout;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Engine.UI.Controls;

/// <summary>Shows one of several options, and after a click a list of all of them to choose from.</summary>
public sealed class Dropdown : UIPart, IPointerClickHandler
{
    readonly List<SceneObject> _rows = [];

    [Setting] public Text Caption { get; set; } = null!;

    /// <summary>
    /// Active while the list is open. Give it a canvas that sorts above its neighbours, and a huge graphic: a click on that closes it.
    /// </summary>
    [Setting] public RectTransform List { get; set; } = null!;

    /// <summary>The inactive template of a row, with a text in it. It lies in the list, at the first row's place.</summary>
    [Setting] public Button Row { get; set; } = null!;

    [Setting] public List<string> Options { get; set; } = [];

    /// <summary>The index of the chosen option.</summary>
    public int Value
    {
        get;
        set
        {
            var before = field;
            field = Math.Clamp(value, 0, Math.Max(Options.Count - 1, 0));
            RefreshShownValue();
            if (field != before) ValueChanged?.Invoke(field);
        }
    }

    public Action<int>? ValueChanged { get; set; }

    /// <summary>Call it after changing the options.</summary>
    public void RefreshShownValue() => Caption.Content = Options.ElementAtOrDefault(Value) ?? "";

    public void OnPointerClick(PointerEvent e)
    {
        if (List.SceneObject.Active) Close();
        else if (e.Button == PointerButton.Left) Open();
    }

    protected override void OnEnable()
    {
        Close();
        RefreshShownValue();
    }

    void Open()
    {
        foreach (var (index, option) in Options.Index())
        {
            var row = Row.SceneObject.Copy(Row.Transform.Parent);
            var rect = (RectTransform)row.Transform;
            row.Name = option;
            row.Active = true;
            row.GetBelow<Text>(activeOnly: false)!.Content = option;
            rect.AnchoredPosition -= new Vector2(0, index * rect.Rect.Height);
            row.Get<Button>()!.Clicked += () =>
            {
                Close();
                Value = index;
            };
            _rows.Add(row);
        }
        List.SceneObject.Active = true;
    }

    void Close()
    {
        foreach (var row in _rows) row.Destroy();
        _rows.Clear();
        List.SceneObject.Active = false;
    }
}
