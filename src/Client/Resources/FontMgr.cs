using System.Globalization;
using Client.App;
using Client.Common;
using Client.Diagnostics;
using Client.UI.Widgets.Texts;
using Engine.Content;
using Engine.UI.Texts;

namespace Client.Resources;

/// <summary>
/// The downloaded fonts by name. Texts keep the font that they got, but the bundle arrives late and is unloaded at every
/// reload. So each name has one font object for the life of the process, which shows the built-in face until the bundle
/// brings the real one. Main thread only.
/// </summary>
sealed class FontMgr
{
    /// <summary>The text in the bundle that lists, with "|" between, the fonts whose glyphs are drawn in advance.</summary>
    public const string expansion_configPath = "Assets/AssetRes_BaseBundle/font/config/expansion_config.txt";

    /// <summary>The text in the bundle with the characters that are drawn in advance for a language.</summary>
    public const string languagePath = "Assets/AssetRes_BaseBundle/font/config/font_texture_{0}.txt";

    static FontMgr? instance;

    readonly Dictionary<string, Font> fontDic = [];
    readonly Dictionary<string, Font> _handedOut = [];          // unlike fontDic, it is never emptied
    AssetBundle? fontBundle;

    public static FontMgr GetInsance() => instance ??= new FontMgr();

    public void InitData()
    {
        Debuger.LogRoutineError("[FontMgr] 初始化");
        Reset();
        ZVUITextAutoSize.UnInit();          // it remembers how high lines are in the built-in face
        LoadAssetBundle();
    }

    /// <summary>Fonts that were handed out keep their faces.</summary>
    public void Reset()
    {
        BundleFile.Unload(fontBundle);
        fontBundle = null;
        fontDic.Clear();
    }

    public void LoadAssetBundle()
    {
        fontBundle = BaseBundleMgr.BaseBundleInfoDic["font"].Open();
        if (fontBundle == null)
        {
            Debuger.LogError("字体bundle加载不存在");
            return;
        }
        var warmed = fontBundle.Load<TextAsset>(expansion_configPath)?.Text.Split('|') ?? [];
        var characters = CharactersOf(Util.GetCurLanguageString(ConfigUtil.GetIntField(ConfigType.LanguageId))) ?? CharactersOf("english");
        foreach (var font in fontBundle.LoadAll<Font>())
        {
            AddFont(font.Name, font);
            if (characters == null || !warmed.Contains(font.Name)) continue;
            GlyphWarmer.Add(fontDic[font.Name], characters, 22);
            GlyphWarmer.Add(fontDic[font.Name], characters, 20);
        }
    }

    string? CharactersOf(string language) =>
        fontBundle!.Load<TextAsset>(string.Format(CultureInfo.InvariantCulture, languagePath, language))?.Text;

    /// <summary>A second font of the same name is an error, and is ignored.</summary>
    public void AddFont(string name, Font font)
    {
        if (fontDic.ContainsKey(name))
        {
            Debuger.LogError("[FontMgr] 添加字体重复:" + name);
            return;
        }
        if (!_handedOut.TryGetValue(name, out var lasting) || lasting == null)
        {
            lasting = new Font();
            _handedOut[name] = lasting;
        }
        lasting.TakeFace(font);
        fontDic[name] = lasting;
    }

    /// <summary>A name that the bundle doesn't have gives a font with the built-in face.</summary>
    public Font GetFont(string name) => Get(name, Font.BuiltIn);

    /// <summary>The font of the same name that outlives every bundle.</summary>
    internal Font Lasting(Font font) => Get(font.Name, font);

    Font Get(string name, Font otherwise)
    {
        if (!fontDic.ContainsKey(name)) AddFont(name, otherwise);
        return fontDic[name];
    }

    /// <summary>Always null; there is no editor to ask.</summary>
    public Font? GetFontFromEditor(string name) => null;

    /// <summary>Does nothing: the manager and its fonts last as long as the process.</summary>
    public void DestroyInst() { }
}
