namespace Engine.Models;

/// <summary>What the packer adds to glTF, and ModelReader understands. Other tools ignore it.</summary>
static class ModelExtras
{
    /// <summary>A vertex attribute: sway, glow, "is ground" and nearness to the shore. It becomes Uv2 and Uv3; see Surface.glsl.</summary>
    public const string Marks = "_MARKS";

    /// <summary>A key in a material's extras: the name of its shader.</summary>
    public const string Shader = "shader";

    /// <summary>A key in an animation's extras: true if the clip loops.</summary>
    public const string Loops = "loops";

    public const string LitShader = "Models/Lit";

    /// <summary>A mesh's last primitive is its ground patch if it has this shader.</summary>
    public const string PatchShader = "Models/Patch";
}
