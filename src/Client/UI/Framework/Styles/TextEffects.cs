using System.Numerics;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Framework.Styles;

/// <summary>Switches the gradient, shadow and outline of a text, for styles and looks.</summary>
static class TextEffects
{
    public static void SetGradient(SceneObject item, bool isOn, Color[] colors) => Switch<ZVUIGradient>(item, isOn)?.ColorArray = colors;

    /// <summary>Sets a shadow or an outline.</summary>
    public static void Set<T>(SceneObject item, bool isOn, Vector2 distance, Color color) where T : CopyEffect, new()
    {
        if (Switch<T>(item, isOn) is { } effect)
        {
            effect.EffectDistance = distance;
            effect.EffectColor = color;
        }
    }

    /// <summary>Returns the effect if it is on. It is added when it is first needed, and only disabled when it goes off.</summary>
    static T? Switch<T>(SceneObject item, bool isOn) where T : MeshEffect, new()
    {
        var effect = isOn ? item.GetOrAdd<T>() : item.Get<T>();
        effect?.Enabled = isOn;
        return isOn ? effect : null;
    }
}
