using System.Globalization;
using System.Runtime.InteropServices;
using Engine.Drawing;

namespace Engine.Devices;

/// <summary>
/// Information about the machine for servers, logs and quality settings. Values that the system doesn't report default to those of a fast
/// device, because low values would turn effects off.
/// </summary>
public static class DeviceFacts
{
    /// <summary>The platform whose content is used. SystemName has the real operating system.</summary>
    public const string ContentPlatform = "android";

    /// <summary>The system memory in MB. GraphicsMemory is in MB too.</summary>
    public static int SystemMemory { get; } = (int)Math.Min(int.MaxValue, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
    public static int GraphicsMemory => 4096;

    public static int ProcessorCount => Environment.ProcessorCount;
    public static string ProcessorType { get; } = Find("/proc/cpuinfo", "model name")
        ?? Environment.GetEnvironmentVariable("PROCESSOR_IDENTIFIER") ?? RuntimeInformation.OSArchitecture.ToString();

    /// <summary>The processor's maximum frequency in MHz.</summary>
    public static int ProcessorFrequency { get; } =
        int.TryParse(Find("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq"), CultureInfo.InvariantCulture, out var kilohertz)
            ? kilohertz / 1000
            : 3000;

    public static string GpuName => Graphics.Gpu.Name;
    public static string GpuVersion => Graphics.Gpu.Version;
    public static bool ReadsEtc2 => true;
    public static bool ReadsAstc => false;
    public static bool DrawsInstances => true;
    public static bool RemovesHiddenSurfaces => false;

    /// <summary>The kinds of copies between textures that the GPU can make, as a text for logs.</summary>
    public static string TextureCopies => "Basic, TextureToRenderTexture, RenderTextureToTexture";

    public static string SystemName => RuntimeInformation.OSDescription;
    public static string Model { get; } = Find("/sys/devices/virtual/dmi/id/product_name") ?? "PC";
    public static string Name => Environment.MachineName;

    /// <summary>The same in every run with the same data folder.</summary>
    public static string Id
    {
        get
        {
            var id = Preferences.GetText("DeviceId");
            if (Guid.TryParseExact(id, "N", out _)) return id;

            // The id is missing or damaged. Save the new one at once: an account may be bound to it before the next regular save.
            id = Guid.NewGuid().ToString("N");
            Preferences.Set("DeviceId", id);
            Preferences.Save();
            return id;
        }
    }

    /// <summary>The English name of the system language. Chinese, ChineseSimplified and ChineseTraditional are distinct values.</summary>
    public static string Language { get; internal set; } = "English";

    /// <summary>The region of the system's language, such as "AT"; null if the language names none.</summary>
    public static string? Region { get; internal set; }

    /// <summary>A file's first line, or what stands behind the colon in its first line with this key. Only Linux has such files.</summary>
    static string? Find(string file, string key = "")
    {
        try
        {
            var line = File.Exists(file) ? File.ReadLines(file).FirstOrDefault(l => l.StartsWith(key, StringComparison.Ordinal)) : null;
            return line?[(key == "" ? 0 : line.IndexOf(':') + 1)..].Trim();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
