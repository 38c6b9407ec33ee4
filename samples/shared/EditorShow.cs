using System.Collections;
using System.Numerics;
using Client.Tools;
using Client.Tools.Editors;
using Client.UI.Framework;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;

namespace Samples;

/// <summary>
/// The base of the editors' scenes. It opens the editor's template on the project's folder, and has the hands of a headless run.
/// </summary>
abstract class EditorShow : WindowShow
{
    /// <summary>What a headless run edits. The game's own files may have any content that the editors can give them.</summary>
    static readonly string s_tried = Path.Combine(Sample.FolderOf("shared"), "project");

    SceneObject? _editor;
    Transform? _desk;

    /// <summary>The editor's template. Its child "ui" goes to the UI's root.</summary>
    [Setting] public string Template { get; set; } = "";

    protected Transform Editor => _editor!.Transform;

    protected static string Status => EditorDesk.Instance.Status.Content;

    protected sealed override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        AssetUpdate.LoadLooks();
        EditorDesk.Project = ProjectFolder.Open();
        // A headless run changes the files, so it does that only to the temporary copy.
        var isTried = IsHeadless && ProjectFolder.Given == null;
        if (isTried) TakeTriedFiles();
        yield return Prepare();
        yield return Open();
        if (isTried) yield return Try();
        Sample.End();
    }

    static void TakeTriedFiles()
    {
        foreach (var file in Directory.EnumerateFiles(s_tried, "*", SearchOption.AllDirectories))
            EditorDesk.Project.Write(Path.GetRelativePath(s_tried, file), File.ReadAllBytes(file));
    }

    /// <summary>Sets the camera up, and loads what lies beneath the editor.</summary>
    protected abstract IEnumerator Prepare();

    protected abstract IEnumerator Try();

    protected virtual void OnOpened() { }

    /// <summary>Opens the editor anew, from its files.</summary>
    protected IEnumerator Open()
    {
        _desk?.SceneObject.DestroyNow();
        _editor?.DestroyNow();
        _editor = BuiltIn.Load<SceneObject>(Template)!.Copy();
        _desk = Editor.Find("ui")!;
        _desk.SetParent(ZVUIManager.root, keepWorld: false);
        OnOpened();
        yield return null;
        yield return null;
        if (EditorDesk.FindMistake?.Invoke() is { } mistake)
            EditorDesk.Instance.Complain($"The game can't start until this is mended: {mistake}");
    }

    protected Transform Control(string path) =>
        _desk!.Find("panel/" + path) ?? throw new ArgumentException($"The editor's panel has no '{path}'");

    protected IEnumerator Click(string path) => Click(Control(path));

    protected IEnumerator Choose(string dropdown, string option)
    {
        yield return Click(dropdown + "/well");
        yield return Click($"{dropdown}/list/{option}");
    }

    /// <summary>Types over the text of a property's field, which selects all of it when it is clicked.</summary>
    protected IEnumerator Enter(string property, string text)
    {
        yield return Click($"properties/{property}/field");
        Input.Post(InputEvent.Typed(text));
        yield return Press(Key.Enter);
    }

    /// <summary>Drags from one point of the ground to another, or clicks if they are the same.</summary>
    protected static IEnumerator Stroke(Vector3 from, Vector3 to)
    {
        var start = Camera.Main!.WorldToScreen(from).AsVector2();
        Input.Post(InputEvent.Mouse(InputKind.Move, start.X, start.Y));
        yield return null;
        yield return Drag(start, Camera.Main.WorldToScreen(to).AsVector2() - start);
    }

    protected static string Read(string file) => File.ReadAllText(EditorDesk.Project.PathOf(file));

    /// <summary>Whether a headless run's files are still as they were at its start.</summary>
    protected static bool AreUnchanged(params string[] files) =>
        files.All(file => Read(file) == File.ReadAllText(Path.Combine(s_tried, file)));
}
