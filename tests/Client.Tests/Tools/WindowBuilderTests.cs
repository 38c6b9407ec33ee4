using System.Numerics;
using System.Text;
using Client.App;
using Client.Resources.Pools;
using Client.Tests.UI;
using Client.Tools;
using Client.Tools.Records;
using Client.Tools.Xml;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Statuses;
using Engine;
using Engine.Content;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Samples;
using Xunit;

namespace Client.Tests.Tools;

public sealed class WindowBuilderTests : UITest
{
    public WindowBuilderTests() => WindowBuilder.PrepareStyles(Path.Combine(ProjectFolder.Standard, "styles"));

    static int ObjectCount()
    {
        var all = new List<Transform>();
        foreach (var root in Scene.Roots) root.SceneObject.GetAllBelow(all, activeOnly: false);
        return all.Count;
    }

    /// <summary>The expected rectangle counts from the middle of the window: the centre's x and y, then width and height.</summary>
    [Theory]
    [InlineData("""<page><body obj="it"/><head><empty sz="10,100"/></head><foot><empty sz="10,60"/></foot></page>""", 0, -20, 1334, 590)]
    [InlineData("""<div sz="400,50" align="c"><empty sz="100,50"/><empty obj="it" sz="-20f,50"/></div>""", 40, 0, 280, 50)]
    [InlineData("""<div obj="it" align="c"><empty sz="30,20"/><empty sz="40,25" m="5,0"/></div>""", 0, 0, 75, 25)]
    [InlineData("""<div sz="400,200" align="c"><empty obj="it" sz="20,20" align="tl" m="25%,10%"/></div>""", -90, 70, 20, 20)]
    [InlineData("""<div align="c"><empty sz="100,40"/><img obj="it" align="ext" border="5,10,5,10"/></div>""", 0, 0, 120, 50)]
    [InlineData("""<div align="c"><img obj="it" align="ext" ext_src="a" border="2,2,2,2"/><empty n="a" sz="60,20"/><empty sz="1,1" align="c"/></div>""", 0, 0, 64, 24)]
    [InlineData("""<tab sz="200,100" align="c" active_tab="a"><empty n="a" sz="10,10"/><empty n="b" obj="it" sz="50,20" align="br"/></tab>""", 75, -40, 50, 20)]
    [InlineData("""<btn obj="it" st="gold" align="tr"/>""", 579, 347, 176, 56)]
    [InlineData("""<progress_bar obj="it" st="gold" sz="500," align="c"/>""", 0, 0, 500, 28)]
    public void Elements_are_laid_out(string xml, float x, float y, float width, float height)
    {
        using var built = WindowBuilder.Build("test.xml", $"<win n=\"main_city\">{xml}</win>");
        var rect = (RectTransform)ZVUINew.FindTrans(built.Root, "it", include_unactive: true)!;
        var placed = rect.InSpaceOf(built.Root, rect.Rect);
        Near(x, y, placed.Center);
        Near(width, height, placed.Size);
        Assert.Equal("MainCity_uiwindow", built.Root.Name);
    }

    [Theory]
    [InlineData("<win>\n<frame/></win>", "2: there is no tag <frame>")]
    [InlineData("<win>\n\n<div sz=\"wide,3\"/></win>", "3: div: \"wide\" in sz")]
    [InlineData("<win>\n<div sz=\"1e39,3\"/></win>", "2: div: \"1e39\" in sz")]
    [InlineData("<win>\n<btn n=\"ok\"/></win>", "2: style 不能为空: ok")]
    [InlineData("<win>\n<checkbox st=\"round\"/></win>", "2: there is no style \"Checkbox/round\"")]
    [InlineData("<win>\n<img sp=\"nothing\"/></win>", "2: the UI's atlases have no sprite \"nothing\"")]
    [InlineData("<win>\n<anim_tab n=\"a\" anim=\"spin\"/></win>", "2: anim_tab knows only the animation \"alpha\": anim=spin, name=a")]
    [InlineData("<win>\n<list_view padding=\"99999999999\"/></win>", "2: ")]
    [InlineData("\n<body/>", "2: a body needs a page")]
    [InlineData("\n<!DOCTYPE win [<!ENTITY x SYSTEM \"file:///etc/passwd\">]>\n<win n=\"&x;\"/>", "2: a document type")]
    [InlineData("<win>\n<div>\n</win>", "3: ")]
    public void A_mistake_names_file_and_line_and_leaves_nothing_behind(string xml, string expected)
    {
        var before = ObjectCount();
        Assert.StartsWith("bad.xml:" + expected, Assert.Throws<FormatException>(() => WindowBuilder.Build("bad.xml", xml)).Message);
        Assert.Equal(before, ObjectCount());
    }

    [Theory]
    [InlineData("<btn obj=\"it\" st=\"golden\"/>", "there is no style \"Button/golden\"", false)]
    [InlineData("<div obj=\"it\" st=\"pannel\" sz=\"9,9\"/>", "there is no style \"View/pannel\"", true)]
    [InlineData("<lbl obj=\"it\" st=\"titel\" txt=\"a\"/>", "there is no text style \"titel\"", true)]
    [InlineData("<lbl obj=\"it\" txt=\"a\" sz=\"90,40\"><st n=\"off\" st=\"titel\"/></lbl>", "there is no text style \"titel\"", true)]
    [InlineData("<btn obj=\"it\" st=\"gold\" text=\"Yes\"/>", "the attribute \"text\" has no effect on this <btn>", true)]
    [InlineData("<div obj=\"it\" sz=\"9,9\"><st n=\"a\" activ=\"f\"/></div>", "the attribute \"activ\" has no effect on this <st>", true)]
    [InlineData("<empty obj=\"it\" sz=\"f,9\" align=\"c\"/>", "\"f\" in sz has no effect together with \"align\"", false)]
    public void A_smaller_mistake_is_logged_with_file_and_line_and_the_window_opens(string element, string expected, bool isVisible)
    {
        Expect("odd.xml:2: " + expected);
        using var built = WindowBuilder.Build("odd.xml", $"<win>\n{element}</win>");
        var size = ((RectTransform)built.Root.Find("it")!).Rect.Size;
        Assert.Equal(isVisible, size is { X: > 0, Y: > 0 });
    }

    [Fact]
    public void References_to_siblings_of_one_name_and_statuses_survive_saving()
    {
        using var built = WindowBuilder.Build("test.xml", """
            <win><div obj="group" status="t">
              <lbl txt="one" sz="80,30"><st n="off" active="f"/></lbl>
              <lbl txt="two" sz="80,30"><st n="off" sz="40,30"/></lbl>
            </div></win>
            """);
        var file = Path.Combine(Folders.Temporary, "saved" + TemplateFile.Ending);
        File.WriteAllBytes(file, built.ToTemplate());
        Assert.Contains("group/_lb#2", File.ReadAllText(file));

        var loaded = TemplateFile.Read(file)!;
        Assert.Equal(File.ReadAllText(file), Encoding.UTF8.GetString(BuiltWindow.TemplateOf(loaded)));
        var group = loaded.Copy(Root).Transform.Find("group")!;
        group.Get<ZVUIStatusGroup>()!.SetStatus("off");
        Assert.Equal((false, new Vector2(40, 30)), (group.Child(0).SceneObject.Active, ((RectTransform)group.Child(1)).Rect.Size));
    }

    [Fact]
    public void A_window_whose_references_could_not_be_read_again_is_not_saved()
    {
        using var built = WindowBuilder.Build("test.xml", """<win><list n="in/out"/></win>""");
        Assert.Contains("in/out_list", Assert.Throws<FormatException>(built.ToTemplate).Message);
    }

    [Fact]
    public void A_password_field_keeps_its_validation()
    {
        using var built = WindowBuilder.Build("test.xml", """<win><input obj="it" st="plain" sz="200,60" input_type="pw" valid="int"/></win>""");
        var file = Path.Combine(Folders.Temporary, "saved" + TemplateFile.Ending);
        File.WriteAllBytes(file, built.ToTemplate());

        Assert.Equal(ContentType.Password | ContentType.Integer, TemplateFile.Read(file)!.Transform.Require<InputField>("it").ContentType);
    }

    [Fact]
    public void The_kept_templates_are_what_their_files_give_and_building_leaks_nothing()
    {
        StartSampleServer("xml");
        ResMgr.Init();
        UpdateAssets();
        AssetUpdate.LoadLooks();
        var before = ObjectCount();
        foreach (var file in Directory.GetFiles(Path.Combine(ProjectFolder.Standard, "windows"), "*.xml"))
        {
            using var built = WindowBuilder.Build(file, File.ReadAllText(file));
            Assert.True(File.ReadAllBytes(Path.ChangeExtension(file, TemplateFile.Ending)).AsSpan().SequenceEqual(built.ToTemplate()),
                $"The saved template is out of date: ./run.sh --scene xml --headless --project content/tools --file {file}");
        }
        Assert.Equal(before, ObjectCount());
    }

    [Fact]
    public void A_tool_writes_only_into_its_folder_and_never_in_a_release_build()
    {
        Assert.Throws<InvalidOperationException>(ProjectFolder.Open);
        Const.IS_RELEASE = false;
        Assert.Throws<UnauthorizedAccessException>(() => ProjectFolder.Open().Write("../outside.txt", []));
    }

    [Fact]
    public void A_plain_element_changes_its_size_and_hides_by_its_status()
    {
        using var built = WindowBuilder.Build("test.xml", """<win><empty obj="it" sz="10,20"><st n="wide" sz="80,20"/><st n="off" active="false"/></empty></win>""");
        var rect = (RectTransform)ZVUINew.FindTrans(built.Root, "it", include_unactive: true)!;
        foreach (var (status, width, isActive) in ((string, float, bool)[])[("wide", 80, true), ("off", 80, false), ("", 10, true)])
        {
            rect.Get<ZVUIStatusTrans>()!.SetStatus(status);
            Assert.Equal((width, isActive), (rect.Rect.Width, rect.SceneObject.Active));
        }
    }

    [Fact]
    public void A_tree_of_containers_prints_each_level_four_spaces_deeper()
    {
        static RenderTree Node(string name, params RenderTree[] children)
        {
            var node = new RenderTree { m_node = new SceneObject(name).Add<RenderContainer>() };
            node.m_child_list.AddRange(children);
            return node;
        }
        Assert.Equal("root\n    a\n        b\n    c\n", Node("root", Node("a", Node("b")), Node("c")).Print(""));
    }
}
