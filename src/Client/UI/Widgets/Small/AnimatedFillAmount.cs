using Client.UI.Kit;
using Engine.Objects;

namespace Client.UI.Widgets.Small;

/// <summary>Copies fillAmount, which an animation drives, to the older kit's sprite on this object.</summary>
sealed class AnimatedFillAmount : Behaviour
{
    [Setting] public float fillAmount = 1;

    KitSprite? mBasicSprite;

    protected override void OnEnable()
    {
        mBasicSprite = Get<KitSprite>();
        LateStep();
    }

    protected override void LateStep()
    {
        if (mBasicSprite != null) mBasicSprite.FillAmount = fillAmount;
    }
}
