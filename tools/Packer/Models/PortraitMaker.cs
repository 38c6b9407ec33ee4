using System.Numerics;
using Engine;
using Engine.Models;
using Packer.Making;
using Packer.Pictures;

namespace Packer.Models;

/// <summary>Draws a figure in its rest pose as a picture, without a GPU, so that portraits are in the figures' own style.</summary>
static class PortraitMaker
{
    /// <summary>
    /// The share of the picture's height that stays free above the figure, and of its width on both sides of head and hands together.
    /// </summary>
    const float Margin = 0.04f;

    /// <summary>Wide horns may reach beyond the picture, rather than make the face smaller than this share of its best size.</summary>
    const float Smallest = 0.8f;

    /// <summary>No hand reaches further from its bone than this, in the model's units.</summary>
    const float HandRadius = 0.15f;

    /// <summary>The viewer looks down by this many degrees.</summary>
    const float Tilt = 6;

    static readonly Vector3 s_sun = Vector3.Normalize(new Vector3(-0.55f, 0.75f, 0.8f));
    static readonly Vector3 s_sunlight = new(0.62f, 0.56f, 0.46f), s_skylight = new(0.56f, 0.59f, 0.66f);

    static readonly string[] s_hands = ["m_right_hand", "m_left_hand"];

    public static void Make(Job job)
    {
        var library = new RecipeLibrary(job.Source, file => job.Uses(file));
        var recipe = library.Parse<PortraitRecipe>(job.Source);
        Pixels.CheckSize("it", recipe.Width, recipe.Height);
        if (recipe.Back is { Length: not 2 }) throw new FormatException("'back' needs two colours");

        var canvas = new ModelCanvas(recipe.Width, recipe.Height);
        foreach (var (a, b, c) in Triangles(recipe, new ModelBuilder(library.Find(recipe.Model, job.Source), library), canvas))
            canvas.Fill(a, b, c);
        var back = recipe.Back == null ? ((Color, Color)?)null : (library.ColorOf(recipe.Back[0]), library.ColorOf(recipe.Back[1]));
        var picture = canvas.Shrink(back);
        if (recipe.Round > 0) CutCorners(picture, recipe.Round);
        picture.SpreadColors();
        job.Write(job.Stem + ".png", picture.ToPng());
    }

    static IEnumerable<(CanvasPoint A, CanvasPoint B, CanvasPoint C)> Triangles(PortraitRecipe recipe, ModelBuilder model,
        ModelCanvas canvas)
    {
        var joints = model.Skeleton.Joints;
        var scale = model.RootScale / model.RootScale.Y;
        var turn = Matrix4x4.CreateScale(scale)
            * Matrix4x4.CreateRotationY(-recipe.Turn * Maths.DegreesToRadians)
            * Matrix4x4.CreateRotationX(Tilt * Maths.DegreesToRadians);

        var faces = model.Parts.Where(part => part.Key != ModelExtras.PatchShader).SelectMany(part => part)
            .Where(face => !IsHeld(face)).ToList();
        var head = CornersOf("m_head").ToList();
        if (head.Count == 0) throw new FormatException($"nothing of '{recipe.Model}' hangs on the bone 'm_head'");
        var bottom = Vector3.Transform(new Vector3(model.Skeleton.Find("chest").At), turn).Y;
        if (recipe.WithPack)
            head.AddRange(CornersOf("chest").Where(at => at.Y > bottom));
        var top = head.Max(at => at.Y);
        var best = (1 - Margin) * canvas.Height / (top - bottom);

        // The picture is wide enough for the hands, too, unless the face would get too small for that.
        List<Vector3> withHands = [.. head, .. s_hands.SelectMany(CornersOf)];
        var (left, right) = Sides(withHands);
        if ((1 - Margin) * canvas.Width / (right - left) < Smallest * best) (left, right) = Sides(head);
        var pixels = Math.Clamp((1 - Margin) * canvas.Width / (right - left), Smallest * best, best);

        foreach (var face in faces)
        {
            var corners = Array.ConvertAll(face.Corners, Project);
            for (var i = 2; i < corners.Length; i++) yield return (corners[0], corners[i - 1], corners[i]);
        }

        IEnumerable<Vector3> CornersOf(string bone) => faces.Where(face => BoneOf(face) == bone).SelectMany(face => face.Corners)
            .Select(corner => Vector3.Transform(corner.Position, turn));

        static (float Left, float Right) Sides(List<Vector3> corners) => (corners.Min(at => at.X), corners.Max(at => at.X));

        string BoneOf(Face face) => joints[face.Corners[0].Joint].Name;

        // What a hand holds would be cut off by the picture's edge. It hangs on the same bone as the hand, but reaches further.
        bool IsHeld(Face face)
        {
            var bone = joints[face.Corners[0].Joint];
            if (!s_hands.Contains(bone.Name)) return false;
            var palm = new Vector3(bone.At);
            return Array.Exists(face.Corners, corner => Vector3.Distance(corner.Position, palm) > HandRadius);
        }

        // The viewer stands before the figure, so its x axis runs to the left.
        CanvasPoint Project(Corner corner)
        {
            var at = Vector3.Transform(corner.Position, turn);
            var normal = Vector3.Normalize(Vector3.TransformNormal(corner.Normal / (scale * scale), turn));
            var isGlowing = corner.Marks.Y > 0;
            var light = isGlowing ? Vector3.One : s_skylight + s_sunlight * MathF.Max(0, Vector3.Dot(normal, s_sun));
            Color color = corner.Color;
            return new(canvas.Width / 2f + ((left + right) / 2 - at.X) * pixels, canvas.Height * Margin + (top - at.Y) * pixels, at.Z,
                new Vector3(color.R, color.G, color.B) * light);
        }
    }

    static void CutCorners(Pixels picture, int radius)
    {
        for (var y = 0; y < picture.Height; y++)
        {
            for (var x = 0; x < picture.Width; x++)
            {
                var inwards = new Vector2(Math.Min(x, picture.Width - 1 - x), Math.Min(y, picture.Height - 1 - y)) + new Vector2(0.5f);
                var beyond = Vector2.Max(new Vector2(radius) - inwards, Vector2.Zero).Length() - radius;
                ref var pixel = ref picture[x, y];
                pixel = pixel with { A = (byte)(pixel.A * Math.Clamp(0.5f - beyond, 0, 1)) };
            }
        }
    }
}
