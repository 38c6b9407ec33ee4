using Engine.Content;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Sprites that are loaded together and found by name. As a file: { "Sprites": ["ui/frame", "ui/button"] }.</summary>
public sealed class SpriteAtlas : Asset
{
    static readonly Dictionary<string, SpriteAtlas> s_known = [];
    static readonly List<(string Tag, Sprite Sprite)> s_waiting = [];

    public Sprite[] Sprites { get; set; } = [];

    public Sprite? Find(string name) => Array.Find(Sprites, s => s.Name == name);

    /// <summary>
    /// Brings the atlases that sprites name by their tags. Hands each over at once or later, or null if there is none yet;
    /// it is then asked again when the next sprite names the tag.
    /// </summary>
    public static Action<string, Action<SpriteAtlas?>>? Bringer
    {
        get;
        set
        {
            field = value;
            foreach (var tag in s_waiting.Select(w => w.Tag).Distinct().ToArray()) Ask(tag);
        }
    }

    internal static void Ask(string tag, Sprite sprite)
    {
        s_waiting.Add((tag, sprite));
        if (s_known.TryGetValue(tag, out var atlas) && atlas != null) Fill(tag, atlas);
        else Ask(tag);
    }

    internal static void Forget()
    {
        s_known.Clear();
        s_waiting.Clear();
        Bringer = null;
    }

    static void Ask(string tag) => Bringer?.Invoke(tag, atlas => Fill(tag, atlas));

    static void Fill(string tag, SpriteAtlas? atlas)
    {
        if (atlas == null) return;
        s_known[tag] = atlas;
        for (var i = s_waiting.Count - 1; i >= 0; i--)
        {
            if (s_waiting[i].Tag != tag) continue;
            var sprite = s_waiting[i].Sprite;
            s_waiting.RemoveAt(i);
            if (sprite == null) continue;
            if (atlas.Find(sprite.Name) is { } found) sprite.Take(found);
            else Log.Warning("drawing", $"The atlas '{tag}' has no sprite '{sprite.Name}'");
        }
    }
}
