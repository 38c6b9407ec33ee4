using System.Text.Json;

namespace ZorvGame;

/// <summary>
/// The hashes and dependencies of bundles, by name. Its JSON form is { "model/mo_a": { "hash": "3f", "dependencies": ["shared/b"] } }.
/// </summary>
sealed class BundleManifest(Dictionary<string, BundleManifest.Entry> bundles)
{
    public sealed record Entry(string? hash, string[]? dependencies);

    public IReadOnlyDictionary<string, Entry> Bundles => bundles;

    public static BundleManifest Parse(string json) => new(JsonSerializer.Deserialize<Dictionary<string, Entry>>(json) ?? []);

    public string[] DependenciesOf(string bundle) => bundles.GetValueOrDefault(bundle)?.dependencies ?? [];
}
