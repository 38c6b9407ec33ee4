using Engine.Drawing;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Refers to shaders, so that they are loaded along with its template.</summary>
sealed class WarmShader : Behaviour
{
    [Setting] public Shader[] shader_variants = [];
}
