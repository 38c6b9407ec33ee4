using Engine.Animating;
using Engine.Drawing;
using Engine.Models;
using Engine.Objects;
using Engine.Sounds;
using Engine.UI.Texts;

namespace Engine.Content;

/// <summary>
/// A class of assets: what reads one from its file, and the endings of such files in the order in which they are tried.
/// A reader that can't fails with an exception, or says so itself and gives null. The stand-in, if there is one, then shows
/// in the scene that something is broken.
/// </summary>
sealed class AssetKind(Type type, Func<AssetFile, EngineObject?> read, params string[] endings)
{
    /// <summary>A load that doesn't care for the type takes the first kind that finds a file.</summary>
    public static readonly AssetKind[] All =
    [
        new(typeof(SceneObject), TemplateReader.Read, ".template.json"),
        new(typeof(SceneObject), static f => f.As<Model>().Template, ".glb", ".gltf") { StandIn = static () => Model.MakeBroken().Template },
        new(typeof(Model), Model.Read, ".glb", ".gltf") { StandIn = Model.MakeBroken },
        new(typeof(AnimatorController), AnimatorController.Read, ".controller.json"),
        new(typeof(AnimationClip), DataFile.Read<AnimationClip>, ".clip.json"),
        new(typeof(Sprite), SpriteFile.Read, ".sprite.json"),
        new(typeof(Sprite), static f => new Sprite(f.As<Texture>()), ".png", ".jpg", ".webp"),
        new(typeof(SpriteAtlas), DataFile.Read<SpriteAtlas>, ".atlas.json"),
        new(typeof(Texture), PictureFile.Read, ".png", ".jpg", ".webp") { StandIn = Texture.MakeBroken },
        new(typeof(Material), MaterialFile.Read, ".material.json") { StandIn = static () => new Material(Shader.Require("Broken")) },
        new(typeof(Shader), static f => Shader.Read(File.ReadAllText(f.FullPath), f.FullPath), ".shader"),
        new(typeof(SoundClip), SoundClip.Read, ".ogg", ".mp3", ".wav"),
        new(typeof(Font), static f => new Font("", f.ReadBytes()), ".ttf", ".otf"),
        new(typeof(TextAsset), static _ => new TextAsset(), ".txt", ".json", ".xml", ".lua", ".bytes"),
    ];

    static readonly Dictionary<Type, AssetKind[]> s_byType = [];

    public string Name => type.Name;
    public Func<AssetFile, EngineObject?> Read => read;
    public string[] Endings => endings;
    public Func<EngineObject>? StandIn { get; private init; }

    /// <summary>The kinds of this class and of those derived from it.</summary>
    public static AssetKind[] For(Type asked)
    {
        if (!s_byType.TryGetValue(asked, out var kinds)) s_byType[asked] = kinds = Array.FindAll(All, k => k.Type.IsAssignableTo(asked));
        return kinds;
    }

    Type Type => type;
}
