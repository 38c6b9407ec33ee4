/*
 * Checks how template JSON becomes a tree of scene objects and how such a tree is copied. Make
 * turns a text into a template, which stays outside the scene, and Copy puts a working duplicate
 * into it. Probe notes in AtWake what it could see when it woke, so the tests can tell whether
 * settings and references were complete by then. The last test feeds in mistakes and compares the
 * messages.
 */
using System.Numerics;
using System.Text;
using Engine.Content;
using Engine.Objects;
using Engine.Scenes;
using Testing;
using Xunit;

namespace Engine.Tests.Content;

public sealed class TemplateTests : Headless
{
    public enum Mood { Calm, Angry }

    /// <summary>
    /// A plain object inside a setting, whose members need no Setting attribute. Its reference To
    /// has to be resolved on reading and redirected on copying, like one held directly by a
    /// component.
    /// </summary>
    public sealed class Link
    {
        public Probe? To { get; set; }
        public string Label { get; set; } = "";
    }

    /// <summary>Has a setting of each format, and records what was set when its Awake ran.</summary>
    public sealed class Probe : Behaviour
    {
        [Setting] public int Count { get; set; }
        [Setting] public string Text = "";
        [Setting] public Mood Mood { get; set; }
        [Setting] public Color Tint { get; set; }
        [Setting] public Vector2[] Points { get; set; } = [];
        [Setting] public Probe? Other { get; set; }
        [Setting] public SceneObject? Target;
        [Setting] public List<Transform> Places { get; set; } = [];
        [Setting] public Link? Link { get; set; }
        [Setting] public TextAsset? Words { get; set; }

        /// <summary>
        /// Has no Setting attribute, so a copy must leave it null.
        /// </summary>
        public Action? Handler;
        /// <summary>
        /// Isn't a setting either: a copy starts with this text even when its source has woken, so
        /// it reliably shows whether the copy's own Awake ran.
        /// </summary>
        public string AtWake = "never woke";

        /// <summary>
        /// Reads through the references and not just the own values, so a child that was filled in
        /// too late would leave a gap in the text.
        /// </summary>
        protected override void Awake() =>
            AtWake =
                $"{SceneObject.Path}: "
                    + $"{Count} {Text} {Other?.Text} {Target?.Name} {string.Join(",", Places.Select(p => p.Name))} {Link?.To?.Text}";
    }

    /// <summary>
    /// Reads the text directly, without Resources. The file name serves the messages, and no such
    /// file has to exist.
    /// </summary>
    static SceneObject Make(string json, string file = "test.json") => TemplateReader.Read(file, Encoding.UTF8.GetBytes(json))!;

    /// <summary>
    /// Object paths count from the object that holds the component: "." on the child means the
    /// child itself, and "child/grandchild" starts at family. A layer is given by name or by
    /// number, and several components of one class are written as an array.
    /// </summary>
    const string Family = """
        { "name": "family", "tag": "MainCamera", "layer": "UI",
          "Transform": { "LocalPosition": [1, 2, 3], "LocalRotation": [0, 90, 0] },
          "Probe": { "Count": 7, "Text": "parent", "Mood": "Angry", "Tint": "#ff000080", "Points": [[1, 2], [3, 4]],
                     "Other": "child", "Target": "child/grandchild", "Places": [".", "child"], "Link": { "To": "child", "Label": "down" } },
          "children": [
            { "name": "child", "Probe": { "Text": "son", "Other": "." }, "children": [{ "name": "grandchild", "layer": 9 }] },
            { "name": "off", "active": false, "Probe": [{ "Text": "one" }, { "Text": "two", "Enabled": false }] } ] }
        """;

    [Fact]
    public void A_template_is_whole_before_its_copy_wakes()
    {
        var template = Make(Family);
        // Reading alone neither adds a root to the scene nor wakes a component.
        Assert.Empty(Scene.Roots);
        Assert.Equal("never woke", template.Get<Probe>()!.AtWake);

        var copy = template.Copy();
        var probe = copy.Get<Probe>()!;
        // In order: path, Count, own Text, text of Other, name of Target, names of Places, text of
        // Link.To. "son" belongs to the child, so the child's settings were in place before the
        // parent woke.
        Assert.Equal("family(Clone): 7 parent son grandchild family(Clone),child son", probe.AtWake);
        // The last two digits of #ff000080 are the alpha: hexadecimal 80 is 128, so 128 / 255.
        Assert.Equal((Mood.Angry, new Color(1, 0, 0, 128 / 255f), new Vector2(3, 4), "down"),
            (probe.Mood, probe.Tint, probe.Points[1], probe.Link!.Label));
        // A turn of 90 degrees about Y takes (0, 0, 1) to (1, 0, 0), and the position (1, 2, 3) is
        // added: (2, 2, 3).
        Assert.True(Maths.Same(new Vector3(2, 2, 3), copy.Transform.ToWorld(Vector3.UnitZ)));
        Assert.Equal((Tag.MainCamera, Layers.UI, 9), (copy.Tag, copy.Layer, probe.Target!.Layer));
        Assert.Equal("never woke", copy.Transform.Find("off")!.Get<Probe>()!.AtWake);
        Assert.Single(Scene.Roots);
    }

    /// <summary>
    /// References to objects inside the copied tree are redirected to their counterparts in the
    /// copy, while those to objects outside it stay as they are. Places holds both kinds in one
    /// list, and its order has to survive.
    /// </summary>
    [Fact]
    public void A_copy_points_into_itself_and_keeps_outer_references()
    {
        var outside = new SceneObject("outside").Add<Probe>();
        // The source is itself a copy and has woken, hence the doubled (Clone) in the path below.
        var source = Make(Family).Copy().Get<Probe>()!;
        source.Handler = () => { };
        source.Count = 8;
        source.Places.Add(outside.Transform);
        source.Transform.Find("off")!.Get<Probe>()!.Other = outside;

        // Below an inactive parent the copy doesn't wake, so its Awake runs when the parent is
        // activated and sees the final path.
        var parent = new SceneObject("parent") { Active = false };
        var copy = source.SceneObject.Copy(parent.Transform).Get<Probe>()!;
        var child = copy.Transform.Find("child")!;
        Assert.Equal("never woke", copy.AtWake);
        parent.Active = true;
        Assert.StartsWith("parent/family(Clone)(Clone): 8 parent son grandchild", copy.AtWake);
        Assert.Same(child.Get<Probe>(), copy.Other);
        Assert.Same(child.Get<Probe>(), copy.Link!.To);
        Assert.Same(copy, child.Get<Probe>()!.Other);
        Assert.Equal([copy.Transform, child, outside.Transform], copy.Places);
        Assert.Same(outside, copy.Transform.Find("off")!.Get<Probe>()!.Other);
        Assert.Null(copy.Handler);
        // The array is duplicated, so changing the points of one doesn't change the other.
        Assert.NotSame(source.Points, copy.Points);
        Assert.Equal(source.Points, copy.Points);

        // A copy can be placed inside its own source tree.
        Assert.Equal(2, source.SceneObject.Copy(source.Transform).Transform.ChildCount);
    }

    /// <summary>
    /// A mistake costs the faulty entry and not the template: the object a comes back regardless.
    /// The message names the file, the path of the object and the setting, and where a choice is
    /// limited, what would have been accepted.
    /// </summary>
    [Theory]
    [InlineData("""{ "name": "a", "Prob": {} }""", "object 'a', Prob: there is no component class")]
    [InlineData("""{ "name": "a", "children": [{ "name": "b", "Probe": { "Cuont": 1 } }] }""", "object 'a/b', Probe.Cuont: there is no such setting, only Enabled, Text, Target, Count")]
    [InlineData("""{ "name": "a", "Probe": { "Count": "x" } }""", "object 'a', Probe.Count: needs a whole number, not \"x\"")]
    [InlineData("""{ "name": "a", "Probe": { "Mood": "Glad" } }""", "object 'a', Probe.Mood: needs one of Calm, Angry")]
    [InlineData("""{ "name": "a", "Probe": { "Link": { "To": "b" } } }""", "object 'a', Probe.Link: To: there is no object at \"b\"")]
    [InlineData("""{ "name": "a", "Probe": { "Other": "b" }, "children": [{ "name": "b" }] }""", "object 'a', Probe.Other: the object at \"b\" has no Probe")]
    [InlineData("""{ "name": "a", "Probe": { "Words": "none" } }""", "object 'a', Probe.Words: there is no TextAsset \"none\" in the resources")]
    [InlineData("""{ "name": "a", "layer": "UO" }""", "object 'a', layer: there is no layer 'UO'")]
    [InlineData("""{ "name": "a", "tag": null }""", "object 'a', tag: needs a text, not null")]
    [InlineData("""{ "name": "a", "children": [{ "name": "b", "template": null }] }""", "object 'a/b', template: there is no SceneObject null")]
    [InlineData("""{ "name": "a", "children": [{ "name": "b", "template": "none" }] }""", "object 'a/b', template: there is no SceneObject \"none\"")]
    public void A_mistake_says_file_object_and_setting(string json, string error)
    {
        Expect("Template 'bad.json', " + error);
        Assert.Equal("a", Make(json, "bad.json").Name);
    }
}
