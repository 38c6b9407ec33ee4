using Client.App;
using Client.UI.Kit;
using Engine;
using Engine.Objects;
using Engine.UI.Texts;

namespace Client.Resources.Pools;

// The fonts of canvas texts, by language. They come from a template whose children are named after them, each with a label.
sealed partial class ResMgr
{
    const int Thai = 10;

    public static string FontLoadPath = "prefab/ui/label_font";

    static readonly Dictionary<string, Font> m_font_dict = [];
    static bool m_font_inited, s_toldOfMissingFont;

    /// <summary>Reads the font template once. If it isn't on the device yet, a later call tries again.</summary>
    public static void InitFont()
    {
        if (m_font_inited) return;
        LoadObject(FontLoadPath, static obj =>
        {
            if (m_font_inited || obj is not SceneObject { Transform: var template }) return;
            SetWhiteList(POOL_TYPE.Prefab, FontLoadPath, true);
            for (var i = 0; i < template.ChildCount; i++)
            {
                // The label's own font is destroyed with its bundle at a reload; FontMgr's lasts.
                var font = template.Child(i).SceneObject.Get<KitLabel>()?.Font;
                if (font != null) m_font_dict[template.Child(i).Name] = FontMgr.GetInsance().Lasting(font);
            }
            m_font_inited = true;
        });
    }

    /// <summary>Null for a name that the font template doesn't have.</summary>
    public static Font? GetFont(string fontName) => m_font_dict.GetValueOrDefault(fontName);

    /// <summary>Gives every text in a tree, inactive ones too, the font for the player's language and the text's style.</summary>
    public static void ProcessUGUITextFont(SceneObject obj)
    {
        InitFont();
        ForAllBelow<Text>(obj, static text =>
        {
            var isBold = text.FontStyle == FontStyle.Bold;
            var isThai = ConfigUtil.GetIntField(ConfigType.LanguageId) == Thai;
            var name = (isThai, isBold) switch
            {
                (true, true) => "ugui_thai_text_bold",
                (true, false) => "ugui_thai_text",
                (false, true) => "ugui_text_bold",
                (false, false) => "ugui_text",
            };
            if (GetFont(name) is { } font) text.Font = font;
            else if (!s_toldOfMissingFont)
            {
                s_toldOfMissingFont = true;
                Log.Error(Channel, $"Texts keep their own fonts: the template '{FontLoadPath}' "
                    + (m_font_inited ? $"has no font '{name}'" : "isn't on the device yet"));
            }
        });
    }
}
