using System.Text.Json;
using Engine.Content;
using Engine.Objects;

namespace Engine.Settings;

/// <summary>The format of an asset reference, written as the asset's resource path.</summary>
sealed class AssetFormat<T> : ValueFormat<T> where T : EngineObject
{
    protected override T Read(JsonElement json, TemplateReader? template) => TemplateReader.LoadAsset<T>(json);

    protected override void Check(JsonElement json, IReferenceCheck references) =>
        references.Asset(ValueFormats.Get<string>().ReadOrNull(json, null), typeof(T));
}
