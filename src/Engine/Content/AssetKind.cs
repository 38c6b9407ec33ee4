using Engine.Animating;
using Engine.Animating.Timelines;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Engine.Graphs;
using Engine.Models;
using Engine.Objects;
using Engine.Sounds;
using Engine.Trees;
using Engine.UI.Texts;
using Engine.Videos;

namespace Engine.Content;

/// <summary>
/// A class of assets: what reads one from its file, and the endings of such files in the order in which they are tried.
/// A reader that fails throws an exception, or logs the reason itself and returns null. The stand-in, if there is one, then
/// shows in the scene that something is broken.
/// </summary>
sealed class AssetKind(Type type, Func<AssetFile, EngineObject?> read, params string[] endings)
{
    /// <summary>A load that doesn't care for the type takes the first kind that finds a file.</summary>
    public static readonly AssetKind[] All =
    [
        new(typeof(SceneObject), TemplateReader.Read, ".template.json") { HasReferences = true },
        new(typeof(SceneObject), static f => f.Beside<Model>()?.Template, ".glb", ".gltf") { Decode = Nothing, Needs = typeof(Model) },
        new(typeof(Model), static f => f.Decoded<ModelReader>().Read(), ".glb", ".gltf")
        {
            Decode = static f => new ModelReader(f),
            StandIn = Model.MakeBroken,
        },
        new(typeof(AnimatorController), AnimatorController.Read, ".controller.json") { HasReferences = true },
        new(typeof(AnimationClip), DataFile.Read<AnimationClip>, ".clip.json") { HasReferences = true },
        new(typeof(Timeline), DataFile.Read<Timeline>, ".timeline.json") { HasReferences = true },
        new(typeof(Sprite), SpriteFile.Read, ".sprite.json") { HasReferences = true, Needs = typeof(Texture) },
        new(typeof(Sprite), static f => f.Beside<Texture>() is { } all ? new Sprite(all) : null, ".png", ".jpg", ".webp")
        {
            Decode = Nothing,
            Needs = typeof(Texture),
        },
        new(typeof(SpriteAtlas), AtlasFile.Read, ".atlas.json") { HasReferences = true },
        new(typeof(Texture), Decoded, ".png", ".jpg", ".webp") { Decode = PictureFile.Read, StandIn = Texture.MakeBroken },
        new(typeof(Material), MaterialFile.Read, ".material.json")
        {
            HasReferences = true,
            StandIn = static () => new Material(Shader.Require("Broken")),
        },
        new(typeof(Shader), static f => Shader.Read(new TextAsset(f.Decoded<byte[]>()).Text, f.FullPath), ".shader"),
        new(typeof(SoundClip), Decoded, ".ogg", ".mp3", ".wav") { Decode = SoundClip.Read },
        new(typeof(VideoClip), Decoded, ".mp4") { Decode = VideoClip.Read },
        new(typeof(Font), static f => new Font("", f.Decoded<FontFace>()), ".ttf", ".otf")
        {
            Decode = static f => new FontFace(f.ReadBytes()),
        },
        new(typeof(GraphAsset), static f => new GraphAsset(f.FullPath, f.Decoded<byte[]>()), ".graph.json")
        {
            HasReferences = true,
            IsPlayedLater = true,
        },
        new(typeof(TreeAsset), static f => new TreeAsset(f.FullPath, f.Decoded<byte[]>()), ".tree.json"),
        new(typeof(Asset), DataFile.ReadNamedClass, ".asset.json", ".patches.json", ".pattern.json"),
        new(typeof(TextAsset), static f => new TextAsset(f.Decoded<byte[]>()), ".txt", ".json", ".xml", ".lua", ".bytes", ".csv"),
    ];

    public Type Type => type;
    public string Name => type.Name;
    public string[] Endings => endings;

    /// <summary>
    /// The slow half of loading. It may run on a worker, so it must not touch scene, GPU or static
    /// state. By default it only reads the bytes.
    /// </summary>
    public Func<AssetFile, object> Decode { get; private init; } = static f => f.ReadBytes();

    /// <summary>Makes the asset on the main thread, from AssetFile.Decoded.</summary>
    public Func<AssetFile, EngineObject?> Read => read;

    /// <summary>The type of an asset at the same path that the reader builds on.</summary>
    public Type? Needs { get; private init; }

    /// <summary>Whether the file is JSON whose texts may name other assets.</summary>
    public bool HasReferences { get; private init; }

    /// <summary>
    /// Whether the asset only keeps the file's text, and loads what that refers to each time it is played. A request for the asset
    /// decodes those files even if the asset itself is loaded, because they may have been released since. A request for another file
    /// that refers to the asset leaves it out.
    /// </summary>
    public bool IsPlayedLater { get; private init; }

    public Func<EngineObject>? StandIn { get; private init; }

    /// <summary>
    /// Whether its files can be read as this type. A file that names its own class may hold any that the engine doesn't know.
    /// </summary>
    public bool MayBe(Type asked) => type.IsAssignableTo(asked)
        || (type == typeof(Asset) && asked.IsSubclassOf(type) && asked.Assembly != type.Assembly);

    /// <summary>The endings of the files that can be read as this type, for messages.</summary>
    public static string EndingsOf(Type asked) => string.Join(", ", All.Where(k => k.MayBe(asked)).SelectMany(k => k.Endings));

    /// <summary>The reader of kinds whose Decode makes the whole asset.</summary>
    static EngineObject Decoded(AssetFile file) => file.Decoded<EngineObject>();

    /// <summary>The decoder of kinds that only wrap the asset that they need.</summary>
    static object Nothing(AssetFile file) => file;
}
