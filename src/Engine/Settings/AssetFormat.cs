using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

/// <summary>A reference to an asset, by its path in the resources.</summary>
sealed class AssetFormat<T> : ValueFormat<T> where T : EngineObject
{
    protected override T Read(JsonElement json, TemplateReader? template) => TemplateReader.LoadAsset<T>(json);
}
