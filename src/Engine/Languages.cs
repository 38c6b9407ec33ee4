namespace Engine;

/// <summary>The English names of languages, by the codes that systems report.</summary>
public static class Languages
{
    static readonly Dictionary<string, string> s_names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["ar"] = "Arabic", ["cs"] = "Czech", ["da"] = "Danish", ["de"] = "German", ["el"] = "Greek", ["en"] = "English",
        ["es"] = "Spanish", ["fi"] = "Finnish", ["fr"] = "French", ["he"] = "Hebrew", ["hu"] = "Hungarian", ["id"] = "Indonesian",
        ["it"] = "Italian", ["ja"] = "Japanese", ["ko"] = "Korean", ["ms"] = "Malay", ["nb"] = "Norwegian", ["nl"] = "Dutch",
        ["pl"] = "Polish", ["pt"] = "Portuguese", ["ro"] = "Romanian", ["ru"] = "Russian", ["sv"] = "Swedish", ["th"] = "Thai",
        ["tr"] = "Turkish", ["uk"] = "Ukrainian", ["vi"] = "Vietnamese",
        ["zh"] = "Chinese", ["zh-CN"] = "ChineseSimplified", ["zh-SG"] = "ChineseSimplified", ["zh-Hans"] = "ChineseSimplified",
        ["zh-TW"] = "ChineseTraditional", ["zh-HK"] = "ChineseTraditional", ["zh-MO"] = "ChineseTraditional",
        ["zh-Hant"] = "ChineseTraditional",
    };

    public static IEnumerable<string> Names => s_names.Values.Distinct();

    /// <summary>The English name for a code such as "de" or "zh-TW". Unknown codes give "English".</summary>
    public static string NameOf(string code) =>
        s_names.TryGetValue(code, out var name) || s_names.TryGetValue(code.Split('-')[0], out name) ? name : "English";

    /// <summary>The two letters of the region in a code such as "de-AT" or "zh-Hant-TW"; null if it has none.</summary>
    public static string? RegionOf(string code) =>
        code.Split('-').Skip(1).FirstOrDefault(static part => part.Length == 2)?.ToUpperInvariant();
}
