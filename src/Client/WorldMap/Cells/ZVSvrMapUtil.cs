using System.Numerics;
using Client.Resources.Pools;
using Engine.Objects;

namespace Client.WorldMap.Cells;

/// <summary>Fills the slots of the server map. Displaced objects are recycled.</summary>
static class ZVSvrMapUtil
{
    static readonly ZVItemPool s_prefab_pool = new();

    /// <summary>Must come first, since new objects are loaded below this root.</summary>
    public static void InitPrefabRoot(Transform? root) => s_prefab_pool.Init(root);

    /// <summary>Shows the template at path + prefab_name in a slot. An empty name only empties the slot.</summary>
    public static void SetPrefab(Transform root_trans, string? path, string? prefab_name)
    {
        var slot = MapSlot.Ask(root_trans, prefab_name, s_prefab_pool, static old => s_prefab_pool.AddItem(old, insert_from_head: true));
        if (slot.Kept != null || string.IsNullOrEmpty(prefab_name)) return;

        if (s_prefab_pool.HasItem(prefab_name)) Fill(slot, prefab_name);
        else Load(slot, slot.Request, path + prefab_name);
    }

    /// <summary>The first object of a name becomes the pool's template, and the slot gets a copy.</summary>
    static void Load(MapSlot slot, int request, string path)
    {
        var root = s_prefab_pool.GetParent();
        if (root == null) throw new InvalidOperationException($"'{path}' can't be loaded before ZVSvrMapUtil.InitPrefabRoot");
        ResMgr.LoadPrefab(path, (_, loaded) =>
        {
            s_prefab_pool.AddItem(loaded, insert_from_head: true);
            if (slot != null && slot.Request == request) Fill(slot, loaded!.Name);
        }, slot.Transform, root.SceneObject);
    }

    static void Fill(MapSlot slot, string name)
    {
        var item = s_prefab_pool.GetItem(name)!;
        item.SetParent(slot.Transform);
        item.LocalPosition = Vector3.Zero;
    }
}
