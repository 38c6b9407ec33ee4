using Engine.Frames;
using Engine.Objects;
using Engine.Scenes;

namespace Engine.Drawing;

/// <summary>
/// Sprites that are loaded together and found by name; AtlasFile describes the file. A sprite may name its atlas by a tag.
/// It then shows nothing until the atlas has been brought, and again after the atlas was destroyed.
/// </summary>
public sealed class SpriteAtlas : Asset
{
    /// <summary>Real seconds between two requests for an atlas that hasn't come.</summary>
    const double AskInterval = 1;

    static readonly Dictionary<string, SpriteAtlas> s_known = [];
    static readonly List<Sprite> s_waiting = [];
    static readonly Dictionary<string, double> s_askedAt = [];
    static double s_nextLook;

    readonly List<Sprite> _borrowers = [];

    public Sprite[] Sprites { get; set; } = [];

    /// <summary>The sprites that are no assets of their own, and are destroyed with the atlas.</summary>
    internal Sprite[] OwnSprites { get; init; } = [];

    public Sprite? Find(string name) => Array.Find(Sprites, s => s.Name == name);

    /// <summary>
    /// Brings the atlas of a tag, at once or later. It answers null if there is none yet; it is then asked again, at most
    /// once a second, while an active object shows a sprite that needs the atlas. Whoever sets this may have new atlases, so all are asked
    /// for anew. Until they come, their sprites show what they did.
    /// </summary>
    public static Action<string, Action<SpriteAtlas?>>? Bringer
    {
        get;
        set
        {
            field = value;
            s_askedAt.Clear();
            ReturnAll();
            foreach (var sprite in s_waiting.ToArray())
                if (sprite is { IsWaiting: true, IsDestroyed: false }) Ask(sprite.AtlasTag!);
        }
    }

    /// <summary>Fills a new sprite from its atlas, now or later.</summary>
    internal static void Supply(Sprite sprite)
    {
        if (!s_known.ContainsKey(sprite.AtlasTag!)) Ask(sprite.AtlasTag!);
        if (s_known.TryGetValue(sprite.AtlasTag!, out var atlas)) atlas.Lend(sprite);
        else s_waiting.Add(sprite);
    }

    /// <summary>The frame's step that repeats the requests for missing atlases.</summary>
    internal static void AskAgain()
    {
        if (s_waiting.Count == 0 || Clock.RealTime < s_nextLook) return;
        s_nextLook = Clock.RealTime + AskInterval;
        s_waiting.RemoveAll(static s => s.IsDestroyed);
        using var users = PooledList<ISpriteUser>.Rent();
        Scene.GetAll(users.Items);
        foreach (var user in users.Items)
            if (user.Sprite is { IsWaiting: true, IsDestroyed: false } sprite) Ask(sprite.AtlasTag!);
    }

    internal static void Forget()
    {
        s_known.Clear();
        s_waiting.Clear();
        s_nextLook = 0;
        Bringer = null;
    }

    /// <summary>Takes all sprites back from their atlases, so that they wait for new ones.</summary>
    static void ReturnAll()
    {
        foreach (var atlas in s_known.Values)
        {
            foreach (var sprite in atlas._borrowers)
            {
                if (sprite.IsDestroyed || sprite.Lender != atlas) continue;
                sprite.WaitAgain();
                s_waiting.Add(sprite);
            }
        }
        s_known.Clear();
    }

    static void Ask(string tag)
    {
        if (Bringer == null || s_askedAt.TryGetValue(tag, out var last) && Clock.RealTime < last + AskInterval) return;
        s_askedAt[tag] = Clock.RealTime;
        Bring(tag);
    }

    static void Bring(string tag) => Bringer!(tag, atlas => Fill(tag, atlas));

    static void Fill(string tag, SpriteAtlas? atlas)
    {
        if (atlas == null) return;
        s_known[tag] = atlas;
        s_askedAt.Remove(tag);
        var filled = s_waiting.FindAll(s => s.AtlasTag == tag);
        s_waiting.RemoveAll(s => s.AtlasTag == tag);
        foreach (var sprite in filled) atlas.Lend(sprite);
        TellUsers(filled);
    }

    void Lend(Sprite sprite)
    {
        if (sprite.IsDestroyed) return;
        var found = Find(sprite.Name);
        if (found is null)
            Log.Error("drawing", $"{sprite.User ?? "A sprite"}: the atlas '{sprite.AtlasTag}' has no sprite '{sprite.Name}'");
        sprite.Show(found, isWaiting: false);
        if (sprite.Lender == this) return;
        sprite.Lender = this;
        if (_borrowers.Count == _borrowers.Capacity) _borrowers.RemoveAll(static s => s.IsDestroyed);
        _borrowers.Add(sprite);
    }

    static void TellUsers(List<Sprite> changed)
    {
        if (changed.Count == 0) return;
        using var users = PooledList<ISpriteUser>.Rent();
        Scene.GetAll(users.Items);
        foreach (var user in users.Items)
            if (user.Sprite is { AtlasTag: not null } sprite && changed.Contains(sprite)) user.OnSpriteChanged();
    }

    protected override void Free()
    {
        if (!IsDoomed) return;
        foreach (var (tag, atlas) in s_known)
            if (ReferenceEquals(atlas, this)) s_known.Remove(tag);
        _borrowers.RemoveAll(s => s.IsDestroyed || s.Lender != this);
        foreach (var sprite in _borrowers)
        {
            if (!sprite.IsWaiting) s_waiting.Add(sprite);
            sprite.Show(null, isWaiting: true);
            sprite.Lender = null;
        }
        TellUsers(_borrowers);
        foreach (var sprite in OwnSprites) sprite.DestroyNow();
    }
}
