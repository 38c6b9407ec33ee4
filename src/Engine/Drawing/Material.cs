using Engine.Objects;

namespace Engine.Drawing;

/// <summary>A shader with values for it. Objects may share one.</summary>
public sealed class Material(Shader shader) : Asset
{
    static Material? s_sprite, s_solid;

    int? _queue;

    /// <summary>What sprites have that name none.</summary>
    public static Material Sprite => s_sprite ??= new Material(Shader.Require("Sprites/Default")) { Name = "Sprites-Default" };

    /// <summary>What models have that name none.</summary>
    public static Material Solid => s_solid ??= new Material(Shader.Require("Models/Lit")) { Name = "Models-Lit" };

    /// <summary>Another shader finds the same values under the same names. When the shader is destroyed, the one that now has its name takes over.</summary>
    public Shader Shader
    {
        get => field.IsDestroyed ? field = Shader.Known(field.Name) ?? field : field;
        set;
    } = shader;

    public ValueSet Values { get; } = new();

    /// <summary>Whether the shader declares a property of this name.</summary>
    public bool Has(ValueId name) => Shader.Properties.ContainsKey(name);

    /// <summary>Its own value, else the shader's default.</summary>
    public ShaderValue Get(ValueId name) =>
        Values.TryGet(name, out var value) || Shader.Properties.TryGetValue(name, out value) ? value : default;

    /// <summary>Earlier queues are drawn first; the shader's unless set. Up to 2500 things hide each other by depth, later ones are drawn from back to front.</summary>
    public int Queue
    {
        get => _queue ?? Shader.Queue;
        set => _queue = value < 0 ? null : value;
    }

    /// <summary>In place of what the shader's passes say.</summary>
    internal RenderState? State { get; set; }

    /// <summary>The renderer that made this copy for itself, if one did.</summary>
    internal Renderer? Owner { get; set; }

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, State = State, _queue = _queue };
        copy.Values.CopyFrom(Values);
        return copy;
    }
}
