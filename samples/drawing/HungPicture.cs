using Engine.Drawing;
using Engine.Objects;

namespace Samples;

/// <summary>Shows what a camera of its own sees.</summary>
sealed class HungPicture : Behaviour
{
    RenderTexture? _picture;

    [Setting] public Camera? Camera { get; set; }

    protected override void Awake()
    {
        _picture = new RenderTexture(480, 360) { Name = "hung picture" };
        if (Camera != null) Camera.Target = _picture;
        Require<SpriteRenderer>().Sprite = new Sprite(_picture);
    }

    protected override void OnDestroy() => _picture?.DestroyNow();
}
