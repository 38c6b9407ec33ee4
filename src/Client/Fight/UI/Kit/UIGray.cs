using Engine.Objects;
using Engine.UI;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>Makes all graphics of an object and its descendants look grey.</summary>
sealed class UIGray : Behaviour
{
    readonly List<Graphic> m_childList = [];
    EffectMaterial m_matGray = new(eShaderRes.eButtonGray);
    bool m_gray;

    public static UIGray Get(SceneObject target) => target.GetOrAdd<UIGray>();

    /// <summary>Adds the graphics of the object and all descendants, inactive ones included.</summary>
    public static void GetAllChild(Transform root, List<Graphic> list) => root.SceneObject.GetAllBelow(list, activeOnly: false);

    /// <param name="isActive">Whether the object takes the pointer's hits.</param>
    public void SetGray(bool isGray, bool isActive)
    {
        m_gray = isGray;
        SetShader(isGray ? eBtnEffectTpye.Gray : eBtnEffectTpye.None);
        SceneObject.GetOrAdd<CanvasGroup>().BlocksRaycasts = isActive;
    }

    public void SetGrayButActive(bool isGray) => SetGray(isGray, isActive: true);

    /// <summary>Every effect but None is grey. While the state is grey, only Gray has an effect.</summary>
    public void SetShader(eBtnEffectTpye effect)
    {
        if (m_gray && effect != eBtnEffectTpye.Gray) return;
        var material = effect == eBtnEffectTpye.None ? null : m_matGray.Get();
        GetAllChild(Transform, m_childList);
        foreach (var graphic in m_childList) graphic.Material = material;
        m_childList.Clear();
    }

    public void DestroyCurBtn() => Destroy();

    protected override void OnDestroy() => m_matGray.Destroy();
}
