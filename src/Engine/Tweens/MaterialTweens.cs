using Engine.Drawing;

namespace Engine.Tweens;

public static class MaterialTweens
{
    public static Tween TweenColor(this Material target, ValueId name, Color end, float duration) =>
        Tween.Of(target, m => m.Get(name).Color, (m, v) => m.Values.SetColor(name, v), end, duration);

    public static Tween TweenFloat(this Material target, ValueId name, float end, float duration) =>
        Tween.Of(target, m => m.Get(name).Float, (m, v) => m.Values.SetFloat(name, v), end, duration);
}
