using Engine.Objects;

namespace Engine.Content;

/// A class of assets: what reads one from its file, and the endings of such files in the order in which they are tried.
/// A reader gives null if the file is of no use, and has said so in the log.
sealed class AssetKind(Type type, Func<AssetFile, EngineObject?> read, params string[] endings)
{
    public static readonly AssetKind[] All =
    [
        new(typeof(SceneObject), TemplateReader.Read, ".template.json"),
        Of<TextAsset>(".txt", ".json", ".xml", ".lua", ".bytes"),
    ];

    static readonly Dictionary<Type, AssetKind[]> s_byType = [];

    public Func<AssetFile, EngineObject?> Read => read;
    public string[] Endings => endings;

    /// The kinds of this class and of those derived from it.
    public static AssetKind[] For(Type asked)
    {
        if (!s_byType.TryGetValue(asked, out var kinds)) s_byType[asked] = kinds = Array.FindAll(All, k => k.Type.IsAssignableTo(asked));
        return kinds;
    }

    Type Type => type;

    static AssetKind Of<T>(params string[] endings) where T : Asset, new() => new(typeof(T), Asset.Open<T>, endings);
}
