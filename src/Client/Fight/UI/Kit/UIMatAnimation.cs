using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>Plays a raw image's texture as a strip of frames. The shader does the playing.</summary>
sealed class UIMatAnimation : Behaviour
{
    RawImage? m_rawImage;
    Material? m_mat;

    public static UIMatAnimation? Get(Transform? target) => target.OrNull()?.SceneObject.GetOrAdd<UIMatAnimation>();

    public RawImage? GetImage() => m_rawImage ??= Get<RawImage>();

    /// <summary>The number after the name's last "@" is the count of frames.</summary>
    public void SetAnimTexture(string textureName)
    {
        if (m_mat == null && ShaderMgr.Instance?.GetShader(eShaderRes.eUIMatAnim) is { } shader) m_mat = new Material(shader);
        if (m_mat == null || GetImage() is not { } image)
        {
            Log.Error("fight", "UIMatAnimation Material created error !");
            return;
        }
        image.Material = m_mat;
        var frames = int.TryParse(textureName.AsSpan(textureName.LastIndexOf('@') + 1), out var count) ? Math.Max(count, 1) : 1;
        m_mat.Values.SetFloat("_RowCount", 1);
        m_mat.Values.SetFloat("_ColCount", frames);
    }

    /// <summary>Switches the animation on or off. An image that has some other material is left unchanged.</summary>
    public void EnableAnim(bool enable)
    {
        if (GetImage() is not { } image || m_mat == null) return;
        if (image.Material == null || image.Material == m_mat) image.Material = enable ? m_mat : null;
        else if (enable) Log.Error("fight", "ui shader 和其他的冲突");
    }

    protected override void OnDestroy() => m_mat?.DestroyNow();
}
