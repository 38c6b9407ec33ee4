using System.Numerics;
using Engine;
using Engine.Animating;
using Engine.Drawing;
using Engine.Drawing.Skinning;
using Engine.Models;
using Packer.Making;
using Packer.Models;
using Packer.Pictures;
using Testing;
using Xunit;

namespace Client.Tests.Presentation;

public sealed class RecipeTests : Headless
{
    public RecipeTests() => WriteContent("models/palette.json", """{ "red": "#ff0000", "blue": "#0000ff" }""");

    [Theory]
    [InlineData(""" "box": [1, 2, 1] """)]
    [InlineData(""" "box": [1, 2, 1], "bevel": 0.2, "taper": [0.6] """)]
    [InlineData(""" "cylinder": [0.4], "to": [1, 3, 2] """)]
    [InlineData(""" "cone": [1, 2], "turn": [120, 10, 0] """)]
    [InlineData(""" "ball": [1, 2], "size": [-1, 1, 2] """)]
    [InlineData(""" "roof": [2, 1, 1] """)]
    [InlineData(""" "turned": [[0.2, 0], [0.6, 0.5], [0, 1]], "sides": 5 """)]
    public void A_solid_is_closed_and_faces_outwards_also_when_mirrored(string shape)
    {
        var faces = Build($$"""{ "patch": [], "shapes": [{ "at": [9, 5, 0], "mirror": true, "shapes": [{ {{shape}}, "color": "red" }] }] }""");
        var halves = faces.GroupBy(face => face.Corners[0].Position.X > 0).ToArray();
        Assert.Equal(2, halves.Length);
        foreach (var half in halves)
        {
            var corners = half.SelectMany(face => face.Corners).ToArray();
            var centre = corners.Aggregate(Vector3.Zero, (sum, corner) => sum + corner.Position) / corners.Length;
            Assert.All(half, face => Assert.True(Vector3.Dot(face.Normal, face.Corners[0].Position - centre) > 0));
            Assert.All(half, face => Assert.All(face.Corners, corner => Assert.True(Vector3.Dot(corner.Normal, face.Normal) > 0)));
            var edges = half.SelectMany(EdgesOf).ToHashSet();
            Assert.All(edges, edge => Assert.Contains((edge.To, edge.From), edges));
        }

        static IEnumerable<(Vector3 From, Vector3 To)> EdgesOf(Face face) =>
            face.Corners.Select((corner, i) => (corner.Position, face.Corners[(i + 1) % face.Corners.Length].Position));
    }

    [Theory]
    [InlineData(""" "flat": [[0, 0], [2, 0], [2, 1], [1, 1], [1, 2], [0, 2]] """, 3)]
    [InlineData(""" "flat": [[0, 2], [1, 2], [1, 1], [2, 1], [2, 0], [0, 0]], "edge": 0.2 """, 3)]
    [InlineData(""" "flat": [[0, 0], [4, 0], [4, 4]], "width": 1, "mirror": true """, 16)]
    public void A_flat_outline_faces_upwards_and_covers_its_area_once(string shape, float area)
    {
        var faces = Build($$"""{ "shapes": [{ {{shape}}, "color": "red" }] }""");
        Assert.All(faces, face => Assert.Equal(1, face.Normal.Y, 4));
        Assert.Equal(area, faces.Sum(AreaOf), 3);

        static float AreaOf(Face face)
        {
            var first = face.Corners[0].Position;
            var triangles = Enumerable.Range(2, face.Corners.Length - 2);
            return triangles.Sum(i => Vector3.Cross(face.Corners[i - 1].Position - first, face.Corners[i].Position - first).Y) / 2;
        }
    }

    [Theory]
    [InlineData("""{ "box": [1], "color": "mauve" }""", "there is no colour 'mauve'")]
    [InlineData("""{ "box": [1], "color": "red", "bone": "tail" }""", "there is no bone 'tail'")]
    [InlineData("""{ "use": "thing" }""", "the recipe 'thing.recipe.json' uses itself")]
    [InlineData("""{ "use": "nothing" }""", "there is no recipe 'nothing'")]
    [InlineData("""{ "box": [1], "ball": [1] }""", "it needs exactly one of")]
    [InlineData("""{ "use": "./thing" }""", "the recipe 'thing.recipe.json' uses itself")]
    [InlineData("""{ "disc": [1], "color": "red", "round": 40 }""", "round is 40, but must lie between")]
    [InlineData("""{ "repeat": { "count": 1000 }, "shapes": [{ "repeat": { "count": 1000 }, "shapes": [] }] }""", "shape 1: the model has more than")]
    public void A_mistake_names_file_and_shape(string shape, string mistake)
    {
        var error = Assert.Throws<FormatException>(() => Build($$"""{ "shapes": [{ "box": [1], "color": "red" }, {{shape}}] }"""));
        Assert.Contains($"thing.recipe.json, shape 2: {mistake}", error.Message);
    }

    [Theory]
    [InlineData("""{ "extends": "NEXT" }""", "recipes extend one another")]
    [InlineData("""{ "shapes": [{ "use": "NEXT" }] }""", "recipes use one another")]
    public void A_very_long_chain_of_recipes_is_refused(string link, string mistake)
    {
        for (var i = 0; i < 40; i++) WriteContent($"models/r{i}.recipe.json", link.Replace("NEXT", $"r{i + 1}"));
        Assert.Contains(mistake, Assert.Throws<FormatException>(() => Build("""{ "extends": "r0" }""")).Message);
    }

    [Fact]
    public void A_model_is_packed_again_when_a_recipe_that_it_uses_changes()
    {
        WriteContent("models/parts/pot.recipe.json", """{ "colors": { "clay": "red" }, "shapes": [{ "box": [1], "color": "clay" }] }""");
        WriteContent("packages/p/shelf.recipe.json", """{ "shapes": [{ "use": "pot", "colors": { "clay": "blue" }, "scatter": { "count": 3, "seed": 1, "area": [[0, 0], [9, 9]] } }] }""");
        var workshop = new Workshop(Path.Combine(OwnContent, "cache"), Assert.Fail);
        var shelf = Path.Combine(OwnContent, "packages", "p", "shelf.recipe.json");
        var first = workshop.Make(shelf).Single();
        Assert.Equal((first.Md5, 1), (workshop.Make(shelf).Single().Md5, workshop.Runs));
        Assert.Equal(first.Read(), ModelMaker.Make(shelf));
        Assert.All(Load(first.Read()).Template.GetBelow<MeshFilter>(activeOnly: false)!.Mesh!.Colors!.Where(color => color.G == 0),
            color => Assert.Equal(0, color.R));

        WriteContent("models/parts/pot.recipe.json", """{ "shapes": [{ "ball": [1], "color": "clay" }] }""");
        Assert.NotEqual(first.Md5, workshop.Make(shelf).Single().Md5);
    }

    [Fact]
    public void A_figure_that_has_died_stands_up_straight_in_its_next_clip()
    {
        var model = Load(ModelMaker.Make(Path.Combine(Folders.Content, "models", "people", "shield_bearer.recipe.json")));
        var figure = model.Template.Copy();
        var animator = figure.Add<Animator>();
        animator.Controller = new AnimatorController
        {
            Layers = [new AnimatorLayer { States = [.. model.Clips.Select(clip => new AnimatorState { Name = clip.Name, Clip = clip })] }]
        };
        var renderer = figure.GetBelow<SkinnedRenderer>()!;
        animator.Advance(0);
        var standing = renderer.Bounds;
        Assert.InRange(standing.Max.Y, 1.8f, 2.05f);
        animator.Play("die");
        animator.Advance(2);
        Assert.InRange(figure.Transform.Find("Root/hips/chest/m_head")!.Position.Y, 0.1f, 0.5f);
        animator.Play("stand");
        animator.Advance(0);
        Assert.Equal(standing, renderer.Bounds);
    }

    /// <summary>The nearer of two shapes covers the other, and the figure's right hand lies on the picture's left.</summary>
    [Fact]
    public void A_portrait_shows_a_figure_from_the_front()
    {
        WriteContent("models/guard.recipe.json", """
            {
              "bones": [{ "name": "chest", "at": [0, 0, 0] }, { "name": "m_head", "at": [0, 1, 0], "parent": "chest" }],
              "shapes": [
                { "box": [1], "at": [0, 1, 0], "color": "red", "bone": "m_head" }, { "box": [1, 1, 0.5], "at": [0, 1, -1], "color": "blue", "bone": "m_head" },
                { "box": [0.5, 1, 1], "at": [1, 0, 0], "color": "blue", "bone": "chest" }
              ]
            }
            """);
        WriteContent("packages/p/guard.portrait.json", """{ "model": "guard", "width": 80, "height": 80, "turn": 0 }""");
        var workshop = new Workshop(Path.Combine(OwnContent, "cache"), Assert.Fail);
        var made = workshop.Make(Path.Combine(OwnContent, "packages", "p", "guard.portrait.json")).Single();
        var picture = Pixels.Decode(made.Read(), made.Name);
        Assert.Equal((0, 0), (picture[0, 0].A, picture[70, 70].A));
        Assert.True(picture[40, 20] is { A: 255, R: > 100, B: 0 });
        Assert.True(picture[6, 60] is { A: 255, R: 0, B: > 100 });
    }

    Model Load(byte[] glb)
    {
        WriteContent("resources/made.glb", glb);
        Engine.Content.Resources.AddFolder(Path.Combine(OwnContent, "resources"));
        return Engine.Content.Resources.Load<Model>("made")!;
    }

    List<Face> Build(string recipe)
    {
        WriteContent("models/thing.recipe.json", recipe);
        var file = Path.Combine(OwnContent, "models", "thing.recipe.json");
        var library = new RecipeLibrary(file, _ => { });
        return [.. new ModelBuilder(library.Read(file), library).Parts.SelectMany(part => part)];
    }
}
