using System.Numerics;

namespace Client.Presentation.Props;

sealed class LightmapInfo
{
    public int lightmapIndex { get; set; }
    public Vector4 lightmapOffset { get; set; }
}
