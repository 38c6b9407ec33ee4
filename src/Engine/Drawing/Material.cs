using Engine.Drawing.Shaders;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>A shader with values for it. Objects may share one.</summary>
public sealed class Material(Shader shader) : Asset
{
    static Material? s_sprite, s_solid, s_patch;

    int? _queue;

    /// <summary>The default material of sprites.</summary>
    public static Material Sprite => s_sprite ??= new Material(Shader.Require("Sprites/Default")) { Name = "Sprites-Default" };

    /// <summary>The default material of models.</summary>
    public static Material Solid => s_solid ??= new Material(Shader.Require("Models/Lit")) { Name = "Models-Lit" };

    /// <summary>Draws the ground patches of all meshes.</summary>
    internal static Material Patch => s_patch ??= new Material(Shader.Require("Models/Patch")) { Name = "Models-Patch" };

    /// <summary>
    /// The material keeps its values when the shader is swapped. A destroyed shader is replaced by the one that now has its name.
    /// </summary>
    public Shader Shader
    {
        get
        {
            if (field.IsDestroyed) field = Shader.Known(field.Name) ?? field;
            return field;
        }
        set;
    } = shader;

    public ValueSet Values { get; } = new();

    /// <summary>Whether the shader declares a property of this name.</summary>
    public bool Has(ValueId name) => Shader.Properties.ContainsKey(name);

    /// <summary>The material's own value, or else the shader's default.</summary>
    public ShaderValue Get(ValueId name) =>
        Values.TryGet(name, out var value) || Shader.Properties.TryGetValue(name, out value) ? value : default;

    /// <summary>
    /// The render queue, by default the shader's. Lower queues are drawn first. Queues up to 2500 are opaque; higher ones are sorted
    /// from back to front.
    /// </summary>
    public int Queue
    {
        get => _queue ?? Shader.Queue;
        set => _queue = value < 0 ? null : value;
    }

    /// <summary>Overrides the render state of the shader's passes.</summary>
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
