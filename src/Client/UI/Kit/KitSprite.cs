using Client.UI.Facade;
using Engine;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Kit;

/// <summary>The older kit's sprite. One that is tinted opaque black is drawn in grey.</summary>
sealed class KitSprite : Image, IKitWidget
{
    public KitSprite() => RaycastTarget = false;

    [Setting] public int Depth { get => DrawDepth; set => DrawDepth = value; }

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        base.OnPopulateMesh(mesh);
        var isGrey = Color == Color.Black && Sprite != null;
        if (isGrey) Material = ZVUINew.Graphics_Grey;
        else if (Material != null && Material == ZVUINew.Graphics_Grey) Material = null;
        if (!isGrey) return;
        foreach (ref var vertex in mesh.Vertices) vertex.Color = Color.White;
    }

    /// <summary>With an atlas, the widget shows that atlas's sprite of the name SpriteName.</summary>
    [Setting]
    public KitAtlas? Atlas
    {
        get;
        set
        {
            field = value;
            ShowChosen();
        }
    }

    [Setting]
    public string SpriteName
    {
        get;
        set
        {
            field = value;
            ShowChosen();
        }
    } = "";

    /// <summary>
    /// Destroys this widget and puts an empty texture widget of the same depth and colour on its object,
    /// which has room for one graphic only.
    /// </summary>
    public KitTexture ReplaceWithTexture()
    {
        var owner = SceneObject;
        var depth = Depth;
        var color = Color;
        DestroyNow();
        var widget = owner.GetOrAdd<KitTexture>();
        widget.Depth = depth;
        widget.Color = color;
        return widget;
    }

    void ShowChosen()
    {
        if (Atlas != null) Sprite = Atlas.Find(SpriteName);
    }
}
