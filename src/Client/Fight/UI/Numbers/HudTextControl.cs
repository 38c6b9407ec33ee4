using System.Numerics;
using Client.Common;
using Client.Resources.Older;
using Client.UI.Facade;
using Client.UI.Kit;
using Engine;
using Engine.Objects;

namespace Client.Fight.UI.Numbers;

/// <summary>Gives an object the older kit's floating text, for scripts.</summary>
static class HudTextControl
{
    const string RootName = "HudTextRoot";

    public static string m_hudtextroot_path = "prefab/ui/hudtextprefab/HudTextRoot";

    /// <summary>The floating text of the root that was made last.</summary>
    public static KitHudText? hudText;

    /// <summary>Does nothing if the parent has a root already.</summary>
    /// <param name="needPanel">The texts get a panel of their own, on the sorting layer sortingId.</param>
    public static void InitHudText(Transform? parent, Vector2 textOffset, bool needPanel, int sortingId)
    {
        if (parent == null)
        {
            Log.Error("ui", "Error:partent cant null");
            return;
        }
        if (ZVUINew.FindTrans(parent, RootName, include_unactive: true) != null
            || ResourceManager.LoadInstantiate(m_hudtextroot_path, parent) is not { } root) return;
        root.Name = RootName;
        root.Transform.LocalScale = Vector3.One;
        root.Transform.LocalPosition = Vector3.Zero;
        Util.SetLayer(root, parent.SceneObject.Layer);

        var target = root.Transform.Require<Transform>("target");
        target.LocalPosition = (target.LocalPosition + new Vector3(textOffset, 0)) with { Z = 0 };
        hudText = root.GetBelow<KitHudText>(activeOnly: false);
        if (needPanel) hudText?.SceneObject.Add<KitPanel>().SortingLayer = sortingId;
    }
}
