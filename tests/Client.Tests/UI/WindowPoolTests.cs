/*
 * Follows windows from template to destruction: how they are created by name, kept while hidden,
 * reused, and destroyed to make room or on request. Most tests write small templates into the data
 * folder with Template and then call UseStored, which makes that folder a source of resources;
 * only then can ZVUIManager.CreateWindow find them. The plugin test goes through messages instead,
 * and the last one plays a whole sample scene.
 */
using System.Collections;
using Client.App;
using Client.UI.Framework;
using Engine;
using Engine.Objects;
using Samples;
using Xunit;

namespace Client.Tests.UI;

public sealed class WindowPoolTests : UITest
{
    readonly List<string> _destroyed = [];

    /// <summary>
    /// Sits on a window and notes its name when it is destroyed, so the order of destruction can be
    /// compared too.
    /// </summary>
    sealed class Witness : Behaviour
    {
        public List<string> Destroyed { get; set; } = [];

        protected override void OnDestroy() => Destroyed.Add(Name.Replace(ZVUIManager.WINDOW_END, ""));
    }

    /// <summary>Writes a window's template, with as many children as its name has letters.</summary>
    static void Template(string plugin, bool hasView = true, string more = "")
    {
        // One empty child for each letter: "aa" has two children and "ccccccc" seven. The pool
        // test depends on these counts.
        var children = string.Join(',', plugin.Select(static _ => "{}"));
        var folder = Directory.CreateDirectory($"{Folders.Data}/templates/prefab/ui/ui_window");
        File.WriteAllText($"{folder}/{plugin}_uiwindow.template.json",
            $$"""{ "name": "{{plugin}}_uiwindow", "layer": "UI", "RectTransform": {}, {{(hasView ? "\"WindowBaseView\": {}," : "")}} {{more}} "children": [{{children}}] }""");
    }

    static void UseStored() => Engine.Content.Resources.AddFolder(Folders.Data + "/templates");

    // "-" marks a hidden window, "?" a hidden one without a view.
    [Theory]
    [InlineData("-aa -b -ccccccc -dddd -eee -fffff -gggggg", "ccccccc gggggg fffff dddd eee aa b", "new")]
    [InlineData("a b c d e f g", "", "a b c d e f g new")]
    [InlineData("a b c -Chat d e f", "", "a b c Chat d e f new")]
    [InlineData("a ?b ?c d e f g", "b", "a c d e f g new")]
    [InlineData("-a -b c d e f", "", "a b c d e f new")]
    public void A_full_pool_makes_room(string pooled, string destroyed, string left)
    {
        var marked = pooled.Split(' ');
        foreach (var name in marked.Append("new")) Template(name.Trim('-', '?'), hasView: name[0] != '?');
        UseStored();
        foreach (var name in marked)
        {
            var window = ZVUIManager.CreateWindow(name.Trim('-', '?'), true, null, 1)!.SceneObject;
            Assert.False(window.Active);
            // A new window is hidden. It is switched on while the witness is added and only then
            // put into the state that its mark asks for.
            window.Active = true;
            window.Add<Witness>().Destroyed = _destroyed;
            window.Active = char.IsLetter(name[0]);
            if (name[0] == '?') Expect("[ERROR]NO WindowBaseView: " + window.Name);
        }
        ZVUIManager.CreateWindow("new", true, null, 1);
        Assert.Equal((destroyed, left), (string.Join(' ', _destroyed), ChildNames(Root.Find("Loading")!)));
        // The manager must still know the windows that are left, under their full names.
        Assert.All(left.Split(' '), static name => Assert.NotNull(ZVUIManager.GetWindow(name + ZVUIManager.WINDOW_END)));
    }

    [Fact]
    public void A_plugin_gets_its_window_once_and_reuses_it()
    {
        Sample.AddResources("windows");
        GamePlugin.Plugins.Add(("Note", EnumPluginType.UI, typeof(NoteCtl)));
        PluginManager.RegistPlugin("Note", (int)EnumPluginType.UI);
        var inits = 0;
        MsgManager.AddListener("Note_uiwindow:action_init:begin", (Hashtable _) => inits++);
        // With false and no "Note" window made yet, the answer is null; it is the open message
        // that brings the window.
        Assert.Null(ZVUIManager.CreateWindow("Note", false, null, 1));

        MsgManager.Broadcast("Note:action_open", new Hashtable { ["text"] = "first" });
        var note = ZVUIManager.GetViewTrans("Note")!;
        Assert.Equal(("first", "1", "card"),
            (ZVUIUtils.GetLabel(note.Find("card/text")), note.Get<ZVUIWindow>()!.SortingLayerName, HitAt(120, -236)));
        // Closing only hides the window: "note" is used again below, and the count of inits stays
        // at 1.
        MsgManager.Broadcast("Note:action_close");
        Assert.Null(HitAt(120, -236));

        // A window opened in between, so that the order "Other Note" shows that reopening moves
        // "Note" to the end.
        Window("Other");
        MsgManager.Broadcast("Note:action_open", new Hashtable { ["text"] = "second" });
        Assert.Equal((1, "Other Note", "second"), (inits, ChildNames(note.Parent!), ZVUIUtils.GetLabel(note.Find("card/text"))));

        // A reload hides it and keeps it. One that other code destroyed is made again.
        ZVUIManager.UnInit();
        ZVUIManager.Init(null);
        Assert.False(ZVUIManager.GetWindow("Note_uiwindow")!.SceneObject.Active);
        // The manager is not told, so it has to notice by itself that its window is gone. The
        // second init proves that a new one was made.
        note.SceneObject.DestroyNow();
        MsgManager.Broadcast("Note:action_open");
        Assert.Equal(2, inits);
    }

    [Fact]
    public void A_window_may_remove_itself_from_its_own_routine()
    {
        Template("Loading");
        UseStored();
        var window = ZVUIManager.CreateWindow("Loading", true, null, 1)!;
        Assert.Equal("1", window.SortingLayerName);         // its template has no canvas
        var steps = "";
        IEnumerator Finish()
        {
            yield return null;
            // The step that is running goes on to its next yield, so "after" is added. The routine
            // is then not resumed, and " too late" never appears.
            ZVUIManager.RemoveWindow("Loading_uiwindow");
            steps += "after";
            yield return null;
            steps += " too late";
        }
        window.SceneObject.Active = true;
        window.StartRoutine(Finish());
        // One frame more than the two steps need, so that a third step would show if it ran.
        Frames(3);
        Assert.Equal(("after", false), (steps, window.IsAlive()));
        Assert.Null(ZVUIManager.GetWindow("Loading_uiwindow"));
    }

    [Fact]
    public void A_missing_or_broken_template_is_named_in_the_log()
    {
        // A number stands where the colour belongs. The message names file, object and property,
        // and the window is made nevertheless.
        Template("Broken", more: """ "Image": { "Color": 5 }, """);
        UseStored();
        Expect("[GetPluginTrans]: window not exist! : Missing");
        Assert.Null(ZVUIManager.CreateWindow("Missing", true, null, 1));
        // A failed creation must not leave an entry behind.
        Assert.Null(ZVUIManager.GetWindow("Missing_uiwindow"));
        Expect("Broken_uiwindow.template.json', object 'Broken_uiwindow', Image.Color");
        Assert.NotNull(ZVUIManager.CreateWindow("Broken", true, null, 1));
    }

    [Fact]
    public void The_windows_scene_plays()
    {
        Restart();
        var told = PlaySample("windows");
        Assert.Contains("  Note: layer Loading, depth 0, sibling 0", told);
        Assert.Contains("  Ranking: layer Dialog, depth 3000, sibling 2", told);
    }
}
