using System.Numerics;
using Engine;
using Engine.Models;
using Packer.Making;
using Packer.Pictures;

namespace Packer.Models;

/// <summary>Draws a figure in its rest pose as a picture, without a GPU, so that portraits are in the figures' own style.</summary>
static class PortraitMaker
{
    /// <summary>Each pixel is the mean of this many in a row and in a column.</summary>
    const int Samples = 4;

    /// <summary>
    /// The share of the picture's height that stays free above the figure, and of its width on both sides of the head together.
    /// </summary>
    const float Margin = 0.04f;

    /// <summary>Wide horns may reach beyond the picture, rather than make the face smaller than this share of its best size.</summary>
    const float Smallest = 0.8f;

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

        var canvas = new Canvas(recipe.Width * Samples, recipe.Height * Samples);
        foreach (var (a, b, c) in Triangles(recipe, new ModelBuilder(library.Find(recipe.Model, job.Source), library), canvas))
            canvas.Fill(a, b, c);
        var back = recipe.Back == null ? ((Color, Color)?)null : (library.ColorOf(recipe.Back[0]), library.ColorOf(recipe.Back[1]));
        var picture = canvas.Shrink(back);
        if (recipe.Round > 0) CutCorners(picture, recipe.Round);
        picture.SpreadColors();
        job.Write(job.Stem + ".png", picture.ToPng());
    }

    static IEnumerable<(Point A, Point B, Point C)> Triangles(PortraitRecipe recipe, ModelBuilder model, Canvas canvas)
    {
        var joints = model.Skeleton.Joints;
        var scale = model.RootScale / model.RootScale.Y;
        var turn = Matrix4x4.CreateScale(scale)
            * Matrix4x4.CreateRotationY(-recipe.Turn * Maths.DegreesToRadians) * Matrix4x4.CreateRotationX(Tilt * Maths.DegreesToRadians);

        // Hands would be cut off by the picture's edge, with what they hold.
        var faces = model.Parts.Where(part => part.Key != ModelExtras.PatchShader).SelectMany(part => part)
            .Where(face => !s_hands.Contains(BoneOf(face))).ToList();
        var head = faces.Where(face => BoneOf(face) == "m_head").SelectMany(face => face.Corners)
            .Select(corner => Vector3.Transform(corner.Position, turn)).ToList();
        if (head.Count == 0) throw new FormatException($"nothing of '{recipe.Model}' hangs on the bone 'm_head'");
        var (left, right, top) = (head.Min(at => at.X), head.Max(at => at.X), head.Max(at => at.Y));
        var bottom = Vector3.Transform(new Vector3(model.Skeleton.Find("chest").At), turn).Y;
        var best = (1 - Margin) * canvas.Height / (top - bottom);
        var pixels = Math.Clamp((1 - Margin) * canvas.Width / (right - left), Smallest * best, best);

        foreach (var face in faces)
        {
            var corners = Array.ConvertAll(face.Corners, Project);
            for (var i = 2; i < corners.Length; i++) yield return (corners[0], corners[i - 1], corners[i]);
        }

        string BoneOf(Face face) => joints[face.Corners[0].Joint].Name;

        // The viewer stands before the figure, so its x axis runs to the left.
        Point Project(Corner corner)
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

    /// <summary>A corner in the picture: x and y in samples from the upper left, and the greater depth is the nearer.</summary>
    readonly record struct Point(float X, float Y, float Depth, Vector3 Color);

    /// <summary>A picture with a depth for each sample.</summary>
    sealed class Canvas(int width, int height)
    {
        readonly float[] _depths = [.. Enumerable.Repeat(float.NegativeInfinity, width * height)];
        readonly Vector3[] _colors = new Vector3[width * height];

        public int Width => width;
        public int Height => height;

        /// <summary>Draws a triangle that faces the viewer, which means that its corners run clockwise.</summary>
        public void Fill(Point a, Point b, Point c)
        {
            var area = Side(a, b, c.X, c.Y);
            if (area <= 0) return;
            var (left, right) = ((int)MathF.Max(0, MathF.Min(a.X, MathF.Min(b.X, c.X))),
                (int)MathF.Min(width - 1, MathF.Max(a.X, MathF.Max(b.X, c.X))));
            var (top, bottom) = ((int)MathF.Max(0, MathF.Min(a.Y, MathF.Min(b.Y, c.Y))),
                (int)MathF.Min(height - 1, MathF.Max(a.Y, MathF.Max(b.Y, c.Y))));
            for (var y = top; y <= bottom; y++)
            {
                for (var x = left; x <= right; x++)
                {
                    var (shareA, shareB) = (Side(b, c, x + 0.5f, y + 0.5f) / area, Side(c, a, x + 0.5f, y + 0.5f) / area);
                    var shareC = 1 - shareA - shareB;
                    if (shareA < 0 || shareB < 0 || shareC < 0) continue;
                    var depth = a.Depth * shareA + b.Depth * shareB + c.Depth * shareC;
                    if (depth <= _depths[y * width + x]) continue;
                    _depths[y * width + x] = depth;
                    _colors[y * width + x] = a.Color * shareA + b.Color * shareB + c.Color * shareC;
                }
            }
        }

        /// <summary>The picture at its final size, over a background that runs from the first colour at the top to the second.</summary>
        public Pixels Shrink((Color Top, Color Bottom)? back)
        {
            var picture = new Pixels(width / Samples, height / Samples);
            for (var y = 0; y < picture.Height; y++)
            {
                for (var x = 0; x < picture.Width; x++)
                {
                    var (sum, covered) = (Vector3.Zero, 0);
                    for (var i = 0; i < Samples * Samples; i++)
                    {
                        var sample = (y * Samples + i / Samples) * width + x * Samples + i % Samples;
                        if (float.IsNegativeInfinity(_depths[sample])) continue;
                        sum += Vector3.Min(_colors[sample], Vector3.One);
                        covered++;
                    }
                    var share = covered / (float)(Samples * Samples);
                    var own = covered == 0 ? default : new Color(sum.X / covered, sum.Y / covered, sum.Z / covered);
                    picture[x, y] = back is { } colors
                        ? Color.Lerp(Color.Lerp(colors.Top, colors.Bottom, (float)y / picture.Height), own, share)
                        : own.WithAlpha(share);
                }
            }
            return picture;
        }

        /// <summary>Twice the area of the triangle between the edge and the point; positive on the inner side.</summary>
        static float Side(Point from, Point to, float x, float y) => (to.X - from.X) * (y - from.Y) - (to.Y - from.Y) * (x - from.X);
    }
}
