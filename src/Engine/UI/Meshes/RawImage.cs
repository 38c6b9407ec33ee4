using Engine.Drawing;
using Engine.Objects;

namespace Engine.UI.Meshes;

/// <summary>Shows a texture, which may be a render texture.</summary>
public class RawImage : Graphic
{
    [Setting]
    public Texture? Texture
    {
        get;
        set
        {
            // Subclasses may build their mesh from the texture's size, or none without a texture.
            if ((field?.Width, field?.Height) != (value?.Width, value?.Height)) SetVerticesDirty();
            ChangeBatch(ref field, value);
        }
    }

    /// <summary>The part of the texture that fills the rectangle.</summary>
    [Setting] public Rect UvRect { get; set => Change(ref field, value); } = new(0, 0, 1, 1);

    public override Texture? MainTexture => Texture.OrNull();

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        var rect = RectTransform.Rect;
        mesh.AddQuad(rect.Min, rect.Max, Color, UvRect.Min, UvRect.Max);
    }
}
