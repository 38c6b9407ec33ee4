using System.Numerics;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Client.Tools.Editors;

/// <summary>Shows the values of what is selected, and takes changes to them. A row's object is named after its label.</summary>
sealed class PropertyPanel : Behaviour
{
    readonly List<(Property Property, SceneObject Row)> _rows = [];

    [Setting] public Text Title { get; set; } = null!;

    /// <summary>The inactive template of a row, with the children "label", "field" and "box". It lies at the first row's place.</summary>
    [Setting] public RectTransform Row { get; set; } = null!;

    public void Show(string title, params IEnumerable<Property> properties)
    {
        // A field that is being edited hands its text to the old selection first.
        if (UIEvents.Selected.OrNull() is { } selected && selected.Transform.IsBelow(Transform)) UIEvents.Select(null);
        foreach (var (_, old) in _rows)
        {
            old.Name = "";
            old.Active = false;
            old.Destroy();
        }
        _rows.Clear();
        Title.Content = title;
        foreach (var property in properties) AddRow(property);
        Refresh();
    }

    /// <summary>Shows the values as they are now.</summary>
    public void Refresh()
    {
        foreach (var (property, row) in _rows)
        {
            if (property.IsFlag) row.Transform.Require<Toggle>("box").Checked = bool.Parse(property.Get());
            else row.Transform.Require<InputField>("field").SetSilently(property.Get());
        }
    }

    void AddRow(Property property)
    {
        var row = (RectTransform)Row.SceneObject.Copy(Row.Parent).Transform;
        row.Name = property.Label;
        row.SceneObject.Active = true;
        row.Require<Text>("label").Content = property.Label;
        row.AnchoredPosition -= new Vector2(0, _rows.Count * row.Rect.Height);
        row.Find(property.IsFlag ? "field" : "box")!.SceneObject.Active = false;
        row.Require<Toggle>("box").ValueChanged = isOn => Take(property, isOn.ToString());
        row.Require<InputField>("field").EditEnded = text => Take(property, text);
        _rows.Add((property, row.SceneObject));
    }

    void Take(Property property, string text)
    {
        if (text == property.Get()) return;
        try
        {
            property.Set(text);
        }
        catch (FormatException e)
        {
            EditorDesk.Instance.Complain($"{property.Label} stays as it was: {e.Message}");
        }
        Refresh();
    }
}
