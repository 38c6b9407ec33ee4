using System.Collections.Immutable;
using System.Numerics;
using Engine;
using Engine.Models;

namespace Packer.Models;

/// <summary>Walks through a recipe's shapes, and collects their faces in the model's space: placed, painted and bound to bones.</summary>
sealed class ModelBuilder
{
    /// <summary>What a shape inherits from the groups and recipes around it. Users are the files of those recipes.</summary>
    sealed record Scope(Matrix4x4 Place, ImmutableDictionary<string, string> Colors, ImmutableList<string> Users)
    {
        public string? Color { get; init; }
        public string? Bone { get; init; }
        public int Sides { get; init; } = 8;
        public float Sway { get; init; }
        public bool Glow { get; init; }
        public string Shader { get; init; } = ModelExtras.LitShader;
        public bool IsMirrored { get; init; }
    }

    /// <summary>Upward faces below this height are ground: they aren't darkened and cast no shadow.</summary>
    const float GroundHeight = 0.03f;

    // Colours are darkened to this share at the ground, and are full from this height upwards.
    const float FootShade = 0.86f, FullHeight = 0.9f;

    /// <summary>The share by which a face's brightness may differ from its colour's, as if painted by hand.</summary>
    const float Variation = 0.025f;

    const float PatchOpacity = 0.42f;

    /// <summary>Limits that end a recipe whose copies multiply beyond reason. Groups and used recipes count as copies too.</summary>
    const int MostFaces = 200_000, MostCopies = 100_000;

    /// <summary>Faces that look down more steeply than this can't be seen from above.</summary>
    const float UndersideNormal = -0.85f;

    readonly RecipeLibrary _library;
    readonly List<(string Shader, Face Face)> _faces = [];
    readonly bool _isSeenFromAbove;
    int _shapeCount, _copyCount, _faceCount;

    public ModelBuilder(Recipe recipe, RecipeLibrary library)
    {
        _library = library;
        _isSeenFromAbove = recipe.IsSeenFromAbove;
        Skeleton = new Skeleton(recipe);
        var scope = new Scope(Matrix4x4.Identity, [], []);
        // A figure is built at size 1, because its first bone carries the size.
        RootScale = SizeOf(recipe);
        if (RootScale.X * RootScale.Y * RootScale.Z == 0) throw new FormatException($"{recipe.File}: its size must not be 0");
        if (Skeleton.Bones.Count > 0) scope = scope with { Place = Matrix4x4.CreateScale(Vector3.One / RootScale) };
        AddRecipe(recipe, scope);
        if (_faces.Count == 0) throw new FormatException($"{recipe.File}: the recipe has no shapes");
        if (recipe.Chain.All(link => link.Patch == null)) AddDefaultPatch();
    }

    /// <summary>A model of finished faces, for a template that gives it a material of its own.</summary>
    public ModelBuilder(IEnumerable<Face> faces, RecipeLibrary library)
    {
        _library = library;
        Skeleton = new Skeleton(new Recipe());
        RootScale = Vector3.One;
        _faces.AddRange(faces.Select(face => (ModelExtras.LitShader, face)));
    }

    public Skeleton Skeleton { get; }
    public Vector3 RootScale { get; }

    /// <summary>The faces for each shader; the ground patches come last.</summary>
    public IEnumerable<IGrouping<string, Face>> Parts =>
        _faces.GroupBy(item => item.Shader, item => item.Face).OrderBy(part => part.Key == ModelExtras.PatchShader);

    static Vector3 SizeOf(Recipe recipe) => Numbers.Size(recipe.Chain.LastOrDefault(link => link.Size != null)?.Size, "size");

    void AddRecipe(Recipe recipe, Scope scope)
    {
        if (scope.Users.Contains(recipe.File)) throw new FormatException($"the recipe '{Path.GetFileName(recipe.File)}' uses itself");
        if (scope.Users.Count == RecipeLibrary.LongestChain)
            throw new FormatException($"more than {RecipeLibrary.LongestChain} recipes use one another");
        scope = scope with { Place = Matrix4x4.CreateScale(SizeOf(recipe)) * scope.Place, Users = scope.Users.Add(recipe.File) };
        // A recipe's own colour names are defaults: those of its users, and of recipes that extend it, go first.
        foreach (var (name, color) in recipe.Chain.Reverse().SelectMany(link => link.Colors))
            if (!scope.Colors.ContainsKey(name))
                scope = scope with { Colors = scope.Colors.Add(name, scope.Colors.GetValueOrDefault(color, color)) };
        foreach (var link in recipe.Chain) AddShapes(link.Shapes, link.File, scope, $"{link.File}, shape");
        if (recipe.Chain.LastOrDefault(link => link.Patch != null)?.Patch is [_, ..] patch) AddPatch(patch, scope.Place);
    }

    void AddShapes(Shape[] shapes, string file, Scope scope, string label)
    {
        for (var i = 0; i < shapes.Length; i++)
        {
            try
            {
                AddCopies(shapes[i], file, scope);
            }
            catch (FormatException e)
            {
                throw new FormatException($"{label} {i + 1}: {e.Message}", e);
            }
        }
    }

    void AddCopies(Shape shape, string file, Scope outer)
    {
        object?[] kinds = [shape.Box, shape.Cylinder, shape.Cone, shape.Ball, shape.Roof, shape.Turned, shape.Flat, shape.Disc,
            shape.Use, shape.Shapes];
        if (kinds.Count(kind => kind != null) != 1)
            throw new FormatException("it needs exactly one of box, cylinder, cone, ball, roof, turned, flat, disc, use and shapes");
        shape.CheckCounts();
        var scope = outer with
        {
            Colors = outer.Colors.SetItems(
                shape.Colors.Select(entry => KeyValuePair.Create(entry.Key, outer.Colors.GetValueOrDefault(entry.Value, entry.Value)))),
            Color = shape.Color ?? outer.Color,
            Bone = shape.Bone ?? outer.Bone,
            Sides = shape.Sides ?? outer.Sides,
            Sway = shape.Sway ?? outer.Sway,
            Glow = shape.Glow ?? outer.Glow,
            Shader = shape.Shader ?? outer.Shader,
        };
        var at = Numbers.Point(shape.At, "at");
        var rod = shape.To == null ? (Vector3?)null : Numbers.Point(shape.To, "to") - at;
        var own = Maths.Compose(at, Along(rod ?? Vector3.UnitY) * Maths.FromEuler(Numbers.Point(shape.Turn, "turn")),
            Numbers.Size(shape.Size, "size"));
        foreach (var repeated in shape.Repeat?.Places() ?? [Matrix4x4.Identity])
        {
            foreach (var scattered in shape.Scatter?.Places() ?? [Matrix4x4.Identity])
            {
                var place = own * repeated * scattered;
                AddShape(shape, file, scope with { Place = place * outer.Place }, rod?.Length());
                if (shape.Mirror)
                    AddShape(shape, file, scope with
                    {
                        Place = place * Matrix4x4.CreateScale(-1, 1, 1) * outer.Place,
                        IsMirrored = !scope.IsMirrored
                    }, rod?.Length());
            }
        }
    }

    /// <summary>The shortest rotation that takes the y axis to this direction.</summary>
    static Quaternion Along(Vector3 direction)
    {
        if (direction == Vector3.Zero) throw new FormatException("'to' must differ from 'at'");
        var way = Vector3.Normalize(direction);
        if (way.Y < -0.9999f) return new Quaternion(1, 0, 0, 0);
        return Quaternion.Normalize(new Quaternion(Vector3.Cross(Vector3.UnitY, way), 1 + way.Y));
    }

    void AddShape(Shape shape, string file, Scope scope, float? rodLength)
    {
        if (++_copyCount > MostCopies) throw new FormatException($"the model has more than {MostCopies} shapes");
        if (shape.Use != null) AddRecipe(_library.Find(shape.Use, file), scope);
        else if (shape.Shapes != null) AddShapes(shape.Shapes, file, scope, "shape");
        else
        {
            var seed = ++_shapeCount;
            var isFlat = shape.Flat != null || shape.Disc != null;
            var isOneFace = isFlat || Solids.IsSmooth(shape);
            var joint = Skeleton.JointOf(scope.IsMirrored && scope.Bone != null ? Bone.Twin(scope.Bone) : scope.Bone);
            foreach (var face in isFlat ? Outlines.Make(shape, scope.Sides, seed) : Solids.Make(shape, scope.Sides, rodLength, seed))
            {
                var tone = 1 + Variation * (isOneFace ? Numbers.Jitter(seed) / 2 : Numbers.Jitter(seed, face.Band, face.Side));
                AddFace(face.Placed(scope.Place), shape, scope, tone, joint);
            }
        }
    }

    void AddFace(Face face, Shape shape, Scope scope, float tone, int joint)
    {
        if (++_faceCount > MostFaces) throw new FormatException($"the model has more than {MostFaces} faces");
        var name = scope.Color;
        if (shape.Bands is [_, ..] bands) name = bands[face.Band % bands.Length];
        else if (shape.Stripes is [_, ..] stripes) name = stripes[face.Side % stripes.Length];
        var color = ColorOf(name ?? throw new FormatException("it has no colour"), scope);
        var edge = shape.EdgeColor == null ? color : ColorOf(shape.EdgeColor, scope);
        var isLow = face.Corners.All(corner => corner.Position.Y <= GroundHeight);
        if (isLow && face.Normal.Y < -0.99f && Skeleton.Bones.Count == 0) return;           // it lies on the ground, where nobody sees it
        if (_isSeenFromAbove && face.Normal.Y < UndersideNormal) return;
        var isGround = isLow && face.Normal.Y > 0.5f;
        _faces.Add((scope.Shader, face.With(corner =>
        {
            var height = MathF.Max(corner.Position.Y, 0);
            var light = isGround || scope.Glow ? 1 : tone * float.Lerp(FootShade, 1, MathF.Min(height / FullHeight, 1));
            return corner with
            {
                Color = Color.Lerp(color, edge, corner.Rim) * new Color(light, light, light),
                Marks = new Vector4(scope.Sway * height, scope.Glow ? 1 : 0, isGround ? 1 : 0, corner.Rim),
                Joint = joint,
            };
        })));
    }

    Color ColorOf(string name, Scope scope) => _library.ColorOf(scope.Colors.GetValueOrDefault(name, name));

    void AddPatch(float[] size, Matrix4x4 place)
    {
        foreach (var face in Outlines.Patch(size))
            _faces.Add((ModelExtras.PatchShader,
                face.Placed(place).With(corner => corner with { Color = Color.White.WithAlpha(PatchOpacity * (1 - corner.Rim)) })));
    }

    /// <summary>
    /// A recipe that says nothing of its patch gets one around its lower part, unless it is a piece of ground or has patches already.
    /// </summary>
    void AddDefaultPatch()
    {
        var corners = _faces.SelectMany(item => item.Face.Corners).Where(corner => corner.Position.Y < FullHeight).ToList();
        if (corners.Count == 0 || corners.Exists(corner => corner.Marks.Z > 0)
            || _faces.Exists(item => item.Shader == ModelExtras.PatchShader)) return;
        var box = corners.Aggregate(new Bounds(corners[0].Position, default), (all, corner) => all.Including(corner.Position));
        AddPatch([box.Size.X * 1.8f, box.Size.Z * 1.8f], Matrix4x4.CreateTranslation(box.Center with { Y = 0 }));
    }
}
