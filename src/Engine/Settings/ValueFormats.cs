/*
 * Finds the format that reads, checks and copies values of a given type. Get looks in the table;
 * for a type that isn't there, Make chooses a format class by the kind of type, and Get adds the
 * result. Array and list formats call Get again while they are constructed, so a List<int[]> also
 * brings in the format of int[]. The helpers at the end signal a misfit by a bare exception, which
 * SimpleFormat turns into a message with the expected form and the JSON found.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using Engine.Animating;
using Engine.Animating.Timelines;
using Engine.Objects;
using Engine.Particles;
using Engine.Tweens;

namespace Engine.Settings;

/// <summary>The registry of formats by type. To support a new simple type, add a line to the table.</summary>
static class ValueFormats
{
    /// <summary>
    /// A type listed here doesn't reach Make, so it keeps its own form even if it is a class that
    /// would pass for a data class. SimpleFormat is plain: a copied object gets the same value, not
    /// a deep copy.
    /// </summary>
    static readonly ConcurrentDictionary<Type, object> s_formats = new()
    {
        [typeof(string)] = new SimpleFormat<string>("a text", static j => j.GetString()!),
        [typeof(bool)] = new SimpleFormat<bool>("true or false", static j => j.GetBoolean()),
        [typeof(int)] = Number<int>("a whole number"),
        [typeof(long)] = Number<long>("a whole number"),
        [typeof(uint)] = Number<uint>("a whole number from 0"),
        [typeof(short)] = Number<short>("a whole number"),
        [typeof(byte)] = Number<byte>("a whole number from 0 to 255"),
        [typeof(float)] = Number<float>("a number"),
        [typeof(double)] = Number<double>("a number"),
        [typeof(Vector2)] = Numbers("[x, y]", 2, static n => new Vector2(n)),
        [typeof((int, int))] = new SimpleFormat<(int, int)>("two whole numbers [x, y]",
            static j => j.GetArrayLength() == 2 ? (j[0].GetInt32(), j[1].GetInt32()) : throw new FormatException()),
        [typeof(Vector3)] = Numbers("[x, y, z]", 3, static n => new Vector3(n)),
        [typeof(Vector4)] = Numbers("[x, y, z, w]", 4, static n => new Vector4(n)),
        [typeof(Quaternion)] = Numbers("the angles [x, y, z]", 3, static n => Maths.FromEuler(new Vector3(n))),
        [typeof(Rect)] = Numbers("[x, y, width, height]", 4, static n => new Rect(n[0], n[1], n[2], n[3])),
        [typeof(Color)] = new SimpleFormat<Color>("a colour such as \"#ff8000\" or \"orange\"", ReadColor),
        [typeof(Color32)] = new SimpleFormat<Color32>("a colour such as \"#ff8000\" or \"orange\"", static j => ReadColor(j)),
        [typeof(AnimationCurve)] = new SimpleFormat<AnimationCurve>("keys [time, value, slope in, slope out]",
            static j => new AnimationCurve(j.EnumerateArray().Select(ReadKey))),
        [typeof(AnimationTrack)] = new TrackFormat(),
        [typeof(TimelineTrack)] = new TimelineTrackFormat(),
        [typeof(Gradient)] = new SimpleFormat<Gradient>("a list of [time, colour]",
            static j => new Gradient(j.EnumerateArray().Select(k => (k[0].GetSingle(), ReadColor(k[1]))))),
        [typeof(MinMax)] = new SimpleFormat<MinMax>("a number or [least, greatest]",
            static j => j.ValueKind == JsonValueKind.Array ? new MinMax(j[0].GetSingle(), j[1].GetSingle()) : j.GetSingle()),
        [typeof(Tag)] = new SimpleFormat<Tag>("a text", static j => new Tag(j.GetString()!)),
    };

    public static ValueFormat<T> Get<T>()
    {
        if (!s_formats.TryGetValue(typeof(T), out var format))
        {
            format = Make(typeof(T));
            // Threads that race here may each make a format. The last one stays, but either works,
            // because the formats from Make hold no changing state.
            s_formats[typeof(T)] = format;
        }
        return (ValueFormat<T>)format;
    }

    static object Make(Type type)
    {
        // The order counts: a List<> also has an empty constructor, and as a data class it would
        // be read member by member. Parts come before assets because they are engine objects too.
        var (format, argument) = type switch
        {
            { IsEnum: true } => (typeof(EnumFormat<>), type),
            { IsArray: true } => (typeof(ArrayFormat<>), type.GetElementType()!),
            { IsGenericType: true } when type.GetGenericTypeDefinition() == typeof(List<>) =>
                (typeof(ListFormat<>), type.GetGenericArguments()[0]),
            _ when type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component)) => (typeof(PartFormat<>), type),
            _ when type.IsAssignableTo(typeof(EngineObject)) => (typeof(AssetFormat<>), type),
            { IsClass: true, IsAbstract: false } when type.GetConstructor(Type.EmptyTypes) != null => (typeof(DataFormat<>), type),
            _ => throw new NotSupportedException($"A setting can't be of type {type.Name}: there is no form of it in ValueFormats"),
        };
        // An unsupported item type fails inside the constructor, so its NotSupportedException
        // arrives wrapped in a TargetInvocationException.
        return Activator.CreateInstance(format.MakeGenericType(argument))!;
    }

    /// <summary>
    /// The Float style lets a whole number be written as 2.0 or 1e3, while 2.5 or, for a byte, 300
    /// overflows and is refused.
    /// </summary>
    static SimpleFormat<T> Number<T>(string form) where T : INumberBase<T> => new(form, static j => j.ValueKind == JsonValueKind.Number
        ? T.Parse(j.GetRawText(), NumberStyles.Float, CultureInfo.InvariantCulture)
        : throw new FormatException());

    static SimpleFormat<T> Numbers<T>(string form, int count, Func<float[], T> make) => new(form, j =>
    {
        var numbers = new float[count];
        // For a Vector3, [1, 2] ends as "needs [x, y, z], not [1, 2]". GetArrayLength itself
        // throws if the JSON is no array.
        if (j.GetArrayLength() != count) throw new FormatException();
        for (var i = 0; i < count; i++) numbers[i] = j[i].GetSingle();
        return make(numbers);
    });

    static CurveKey ReadKey(JsonElement json) => json.GetArrayLength() switch
    {
        2 => new CurveKey(json[0].GetSingle(), json[1].GetSingle()),
        4 => new CurveKey(json[0].GetSingle(), json[1].GetSingle(), json[2].GetSingle(), json[3].GetSingle()),
        _ => throw new FormatException(),
    };

    /// <summary>
    /// A bad colour inside a gradient is reported with the JSON of the whole gradient, since that
    /// is the value SimpleFormat wraps.
    /// </summary>
    static Color ReadColor(JsonElement json) => Color.TryParse(json.GetString(), out var color) ? color : throw new FormatException();
}
