namespace Engine.Objects;

/// <summary>Each object lies on one of 32 layers; cameras and ray casts choose layers by a mask.</summary>
public static class Layers
{
    public const int Default = 0;
    public const int IgnoredByRays = 2;
    public const int UI = 5;
    public const int HiddenUI = 6;

    static readonly string[] s_names = Name32();

    static string[] Name32()
    {
        var names = new string[32];
        Array.Fill(names, "");
        names[Default] = "Default";
        names[IgnoredByRays] = "Ignore Raycast";
        names[UI] = "UI";
        names[HiddenUI] = "UI_HIDE";
        names[7] = "UI_HIDE_TEMP";
        names[9] = "StoryGameObject";
        names[19] = "UI_19";
        return names;
    }

    /// <summary>The layer's number, or -1 for an unknown name.</summary>
    public static int Number(string name) => name == "" ? -1 : Array.IndexOf(s_names, name);

    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
        {
            var layer = Number(name);
            if (layer >= 0) mask |= 1 << layer;
        }
        return mask;
    }
}
