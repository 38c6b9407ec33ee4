using System.Collections;
using System.Numerics;
using Client.Tools;
using Client.Tools.Xml;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Widgets;
using Client.UI.Widgets.Lists;
using Engine;
using Engine.Content;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Samples;

/// <summary>
/// The window builder: shows an XML file as a window, builds it anew when the file changes, and saves it as a template. A headless
/// run saves the window. Of the sample window it also opens the saved one, clicks in it, and spoils and mends the file.
/// </summary>
sealed class XmlShow : WindowShow
{
    const string Columns = "main_full_page/body/columns_root/";
    const double WatchSeconds = 0.2;

    ProjectFolder _project = null!;
    string _file = "", _source = "", _lastPrinted = "";
    BuiltWindow? _built;
    SceneObject? _shown;

    /// <summary>The file that the command line names, if it does.</summary>
    public static string? GivenFile { get; set; }

    [Setting] public RectTransform Bar { get; set; } = null!;

    Text Status => Bar.Require<Text>("status");

    string SavedFile => Path.ChangeExtension(_file, TemplateFile.Ending);

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        AssetUpdate.LoadLooks();
        yield return Wait.Until(static () => ZVUITextureIndex.GetSpriteAtlas("Game_ref") != null);
        ZVUIManager.InitViewLayer(["Closed", "Main", "Loading"]);
        RunScript("workshop");
        Backdrop.SiblingIndex = 0;
        Bar.SetParent(ZVUIManager.root, keepWorld: false);
        Bar.Require<ZVUIEvent>("save").onClick = _ => Try(Save);
        Bar.Require<ZVUIEvent>("open").onClick = _ => Try(OpenSaved);

        _project = ProjectFolder.Open();
        _file = GivenFile != null ? Path.GetFullPath(GivenFile) : _project.PathOf("windows/workshop.xml");
        if (IsHeadless) StartRoutine(TryEverything());
        while (true)
        {
            Try(BuildIfChanged);
            yield return Wait.Seconds(WatchSeconds);
        }
    }

    protected override void TellLog(LogLine line)
    {
        base.TellLog(line);
        if (line.Channel == "lua") _lastPrinted = line.Text;
        else if (line.IsFailure && line.Channel is "ui" or "content") Tell(line.Text, isMistake: true);
    }

    void BuildIfChanged()
    {
        var source = File.ReadAllText(_file);
        if (source == _source) return;
        _source = source;
        Tell($"{Path.GetFileName(_file)} is shown, and is built anew whenever it changes.");
        WindowBuilder.PrepareStyles(_project.PathOf("styles"));
        var built = WindowBuilder.Build(Path.GetFileName(_file), source);
        _built?.Dispose();
        _built = built;
        Show(built.ShowPreview(MainLayer));
    }

    void Save()
    {
        // The file as it is now: one with a mistake must not be saved as its last good state.
        using var built = WindowBuilder.Build(Path.GetFileName(_file), File.ReadAllText(_file));
        _project.Write(SavedFile, built.ToTemplate());
        Tell($"Saved {SavedFile}");
    }

    void OpenSaved()
    {
        var template = TemplateFile.Read(SavedFile) ?? throw new FormatException($"{SavedFile} is damaged: save it again");
        var window = template.Copy(MainLayer);
        window.Name = template.Name;
        template.DestroyNow();
        Show(window.Transform);
        if (window.Name == "Workshop_uiwindow") Script<Action<Transform>>("Fill")(window.Transform);
        Tell($"This is {Path.GetFileName(SavedFile)}, as the game opens it.");
    }

    static Transform MainLayer => ZVUIManager.root!.Find("Main")!;

    void Show(Transform window)
    {
        _shown?.DestroyNow();
        _shown = window.SceneObject;
        ZVUIManager.SetViewLayer(window, ZVUIManager.GetViewLayerByName("Main"));
        ZVUIUtils.SetWinDepth(window, ZVUIWindow.WINDOW_SPACING);
    }

    void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception e) when (e is FormatException or IOException or UnauthorizedAccessException)
        {
            Tell(e.Message, isMistake: true);
        }
    }

    void Tell(string text, bool isMistake = false)
    {
        if (Status.Content != text) News.Tell(text);
        Status.Content = text;
        Status.Color = isMistake ? new Color(1, 0.5f, 0.45f) : new Color(0.62f, 0.7f, 0.78f);
    }

    IEnumerator TryEverything()
    {
        yield return Wait.Seconds(0.5);
        Check(_built != null, "the file was built");
        if (_built == null) yield break;
        yield return Click(Bar.Find("save")!);
        Check(Status.Content.StartsWith("Saved", StringComparison.Ordinal), "the window was saved");
        if (Host.QuitRequested) yield break;
        var saved = File.ReadAllBytes(SavedFile);
        var loaded = TemplateFile.Read(SavedFile)!;
        Check(BuiltWindow.TemplateOf(loaded).AsSpan().SequenceEqual(saved) && AreAlike(_built.Root, (RectTransform)loaded.Transform),
            "the saved window is like the built one");
        loaded.DestroyNow();

        if (GivenFile == null && ProjectFolder.Given == null) yield return TryTheCopy(saved);
        Sample.End();
    }

    /// <summary>This spoils the file, so it runs only on the temporary copy of the sample window.</summary>
    IEnumerator TryTheCopy(byte[] saved)
    {
        yield return Click(Bar.Find("open")!);
        var window = _shown!;
        yield return TryWorkshop(window.Transform);

        var good = _source;
        _project.Write(_file, "<win>\n  <frame/>\n</win>"u8);
        yield return Wait.Seconds(0.5);
        yield return Click(Bar.Find("save")!);
        Check(Status.Content.StartsWith(Path.GetFileName(_file) + ":2: ", StringComparison.Ordinal) && window != null,
            "a mistake showed its line over the last good window");
        Check(File.ReadAllBytes(SavedFile).AsSpan().SequenceEqual(saved), "the saved template stayed as it was");
        _project.Write(_file, System.Text.Encoding.UTF8.GetBytes(good));
        yield return Wait.Seconds(0.5);
        Check(window == null && _shown != null, "the mended file was built anew");
    }

    IEnumerator TryWorkshop(Transform window)
    {
        var filter = window.Find(Columns + "orders_root/filter_btn_group")!;
        yield return Click(filter.Find("done_group_btn")!);
        Check(filter.Require<Image>("done_group_btn/back_img").Sprite!.Name == "tab_selected"
            && filter.Require<Image>("all_group_btn/back_img").Sprite!.Name == "tab", "the statuses switched");
        Check(window.Require<ZVUIListView>(Columns + "orders_root/orders_list_view").GetSelectTrans()?.Find("_sel") != null,
            "the script filled the list, and the marker sits on a row");
        yield return Click(window.Find(Columns + "order_root/build_btn")!);
        Check(_lastPrinted.EndsWith("Workshop:action_build_btn", StringComparison.Ordinal) && ZVUINew.GetActive(window, "ask_pop_page"),
            "a click arrived as its message");
    }

    static bool AreAlike(RectTransform a, RectTransform b) =>
        a.Name == b.Name && a.ChildCount == b.ChildCount
            && Vector2.Distance(a.Rect.Size, b.Rect.Size) + Vector3.Distance(a.LocalPosition, b.LocalPosition) < 0.01f
        && Enumerable.Range(0, a.ChildCount).All(i => AreAlike((RectTransform)a.Child(i), (RectTransform)b.Child(i)));
}
