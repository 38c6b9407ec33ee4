namespace ZorvGame;

sealed class BuildShaderData
{
    [Column(0)] public string ShaderPath = "";
}
