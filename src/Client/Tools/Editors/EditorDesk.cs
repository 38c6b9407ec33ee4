using System.Numerics;
using System.Text;
using System.Text.Json;
using Client.UI.Facade;
using Engine;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Texts;

namespace Client.Tools.Editors;

/// <summary>
/// What all editors share: the project's files, the status line and the property panel. It must wake before the editor does, so it
/// comes first in an editor's template.
/// </summary>
sealed class EditorDesk : Behaviour
{
    /// <summary>The ending under which a damaged file is kept before it is replaced.</summary>
    public const string DamagedEnding = ".bad";

    static readonly Color s_plain = new(0.96f, 0.94f, 0.89f), s_alarm = new(1, 0.5f, 0.45f);

    readonly HashSet<string> _damaged = [];

    /// <summary>The editor's scene opens it, before the editor wakes.</summary>
    public static ProjectFolder Project { get; set; } = null!;

    /// <summary>
    /// Reads the project as the game's next start will, and returns the mistake that would stop it, or null. An editor's scene sets it.
    /// </summary>
    public static Func<string?>? FindMistake { get; set; }

    public static EditorDesk Instance { get; private set; } = null!;

    [Setting] public Text Status { get; set; } = null!;
    [Setting] public PropertyPanel Properties { get; set; } = null!;

    /// <summary>Where the main camera's ray through a point of the screen meets the height 0. If it never does, its origin.</summary>
    public static Vector3 PlaneRayCast(Vector2 screenPos) => ZVUINew.PlaneRayCast(Camera.Main, screenPos, new Plane(Vector3.UnitY, 0));

    public void Tell(string text)
    {
        Status.Content = text;
        Status.Color = s_plain;
    }

    public void Complain(string text)
    {
        Status.Content = text;
        Status.Color = s_alarm;
        Log.Warning("editor", text);
    }

    /// <summary>Null for a missing file, and for a damaged one, of which the status line tells.</summary>
    /// <param name="read">Throws a JsonException or FormatException if the text is unsound.</param>
    /// <param name="isReplaceable">False for a file that the editor never saves over while it is damaged.</param>
    public T? Load<T>(string name, Func<string, T> read, bool isReplaceable = true) where T : class
    {
        try
        {
            return File.Exists(Project.PathOf(name)) ? read(File.ReadAllText(Project.PathOf(name))) : null;
        }
        catch (Exception e) when (e is JsonException or FormatException or IOException or UnauthorizedAccessException)
        {
            if (isReplaceable) _damaged.Add(name);
            var mistake = e is JsonException json ? JsonMistake.Describe(json) : e.Message;
            Complain($"{name} can't be read: {mistake.TrimEnd('.')}."
                + (isReplaceable ? $" Saving keeps it as {Path.GetFileName(name)}{DamagedEnding}." : ""));
            return null;
        }
    }

    /// <summary>
    /// Writes files whole, and tells the outcome. It stops at the first that fails, and takes all of them back if the game couldn't start
    /// with them.
    /// </summary>
    public bool Save(params IReadOnlyList<(string Name, string Text)> files)
    {
        var current = "";           // for the complaint about a file that another program holds, or that can't be written
        try
        {
            var couldStart = FindMistake?.Invoke() == null;
            List<byte[]?> before = [];
            foreach (var (name, _) in files)
            {
                current = name;
                before.Add(Project.Read(name));
            }
            foreach (var (name, text) in files)
            {
                current = name;
                Write(name, text);
            }
            var mistake = FindMistake?.Invoke();
            if (couldStart && mistake != null)
            {
                foreach (var (file, content) in files.Zip(before))
                {
                    current = file.Name;
                    Project.PutBack(current, content);
                }
                Complain($"Nothing was written, because the game couldn't start with it: {mistake}");
                return false;
            }
            var written = $"Wrote {string.Join(", ", files.Select(static file => file.Name))} in {Project.PathOf(".")}";
            if (mistake == null) Tell(written);
            else Complain($"{written}. The game can't start yet: {mistake}");
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Complain($"{current} wasn't written: {e.Message}");
            return false;
        }
    }

    /// <summary>
    /// Writes a file for the packer. It refuses while a file couldn't be read: that file's layer is empty, and would be missing from
    /// the new export.
    /// </summary>
    public bool Export(string name, string text)
    {
        if (_damaged.Count == 0) return Save((name, text));
        Complain(
            $"Nothing was exported, because {_damaged.First()} couldn't be read. Mend it and open the editor again, or save over it "
                + "first.");
        return false;
    }

    protected override void Awake() => Instance = this;

    void Write(string name, string text)
    {
        if (_damaged.Contains(name) && File.Exists(Project.PathOf(name)))
            Project.Write(name + DamagedEnding, File.ReadAllBytes(Project.PathOf(name)));
        _damaged.Remove(name);
        Project.Write(name, Encoding.UTF8.GetBytes(text));
    }
}
