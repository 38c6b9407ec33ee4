using System.Collections;
using Client.Common;
using Engine.Objects;

namespace Client.UI.Framework.Older;

/// <summary>Finds the objects of one window by name. Of several with one name, the nearest to the root is taken.</summary>
sealed class TransContainer(Transform? root)
{
    readonly Dictionary<string, UITransform> m_hash = [];
    readonly Transform? m_root = root;

    public UITransform? this[string? name] => GetTrans(name);

    internal UITransform? this[Transform? trans] => trans == null ? null : new UITransform(trans);

    internal UITransform? this[SceneObject? go] => go == null ? null : new UITransform(go);

    /// <summary>Finds all these names in one pass and caches them. A new find replaces the cached one.</summary>
    public void Prepare(string[] names)
    {
        var found = new Hashtable();
        Util.GetAllTrans(m_root, names, found);
        foreach (DictionaryEntry pair in found) m_hash[(string)pair.Key] = new UITransform((Transform?)pair.Value);
    }

    /// <summary>
    /// A name that wasn't prepared is searched each time, and gives an empty wrapper if it is missing. An empty name gives null.
    /// </summary>
    public UITransform? GetTrans(string? name) =>
        string.IsNullOrEmpty(name) ? null : m_hash.GetValueOrDefault(name) ?? new UITransform(Util.GetTrans(m_root, name));
}
