using System.Numerics;
using Client.UI.Facade;
using Client.UI.Widgets.Lists;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace ZorvGame;

// The icons on a head: buffs, and the mark, level and stars of a camp head.
sealed partial class CThingHead
{
    /// <summary>How many running buffs show each icon.</summary>
    readonly Dictionary<int, int> m_icon_id_count_dic = [];

    static readonly Color s_leaderColor = new(1, 0.79f, 0.24f);

    /// <summary>In the order of their arrival.</summary>
    readonly List<int> m_buff_icon_id_list = [];

    public void ShowIconBuff(int iconId)
    {
        var count = m_icon_id_count_dic.GetValueOrDefault(iconId);
        m_icon_id_count_dic[iconId] = count + 1;
        if (count > 0) return;
        m_buff_icon_id_list.Add(iconId);
        ShowBuffIcons();
    }

    public void RemoveShowIconBuff(int iconId)
    {
        if (!m_icon_id_count_dic.TryGetValue(iconId, out var count)) return;
        m_icon_id_count_dic[iconId] = count - 1;
        if (count > 1) return;
        m_icon_id_count_dic.Remove(iconId);
        m_buff_icon_id_list.Remove(iconId);
        ShowBuffIcons();
    }

    void ShowBuffIcons()
    {
        if (m_headObj == null || m_headObj.Find("Buff/skill_list")?.Get<ZVUIList>() is not { } list) return;
        foreach (var id in m_buff_icon_id_list)
        {
            if (id < 1) list.AddItems("empty_item", [1], null);
            else list.AddItems("skill_item", [id], static (item, data, _) => ZVUINew.SetImg($"423-{data}", item, "Icon"));
        }
        list.UpdateView();
    }

    // ---- portraits

    Image? Portrait => m_headObj?.Find("Portrait/Face")?.Get<Image>();

    /// <summary>The picture by which one finds a hero in a crowd. Heads without a place for it, or 0, show none.</summary>
    public void SetPortrait(int textureId, bool isLeader)
    {
        if (textureId < 1 || Portrait is not { } face) return;
        var frame = face.Transform.Parent!;
        frame.SceneObject.Active = UIPanelHead.LoadSprite(face, textureId);
        if (isLeader) frame.Require<Image>().Color = s_leaderColor;
    }

    // ---- camp heads

    Component? CampIcon => Part("campicon") is { } icon ? icon.Get<SpriteRenderer>() ?? (Component?)icon.Get<Image>() : null;

    bool IsCampHead => headType == eShowHeadType.PVP_Camp;

    /// <summary>Only the text is shown.</summary>
    public void SetLevel(int level, string text)
    {
        if (IsCampHead) Part("level")?.Get<Text>()?.Content = text;
    }

    /// <summary>The icon is the row of the texture table with the camp's id.</summary>
    public void SetCampIcon(int campId)
    {
        if (IsCampHead && CampIcon is { } icon) UIPanelHead.LoadSprite(icon, campId);
    }

    /// <summary>Mirrors the head, for the other side.</summary>
    public void RevertCampIcon()
    {
        if (!IsCampHead) return;
        foreach (var name in (ReadOnlySpan<string>)["HP", "campicon", "level"]) Part(name)?.LocalScale *= new Vector3(-1, 1, 1);
    }

    /// <summary>Shows full stars, then one that is filled up to the stage, then empty ones.</summary>
    public void SetStarList(int stars, int stage)
    {
        if (!IsCampHead || stars < 0 || stage < 0 || Part("star_list")?.Get<ZVUIList>() is not { } list) return;
        for (var i = 0; i < UIPanelHead.HEAD_STAR_NUM; i++)
        {
            var filled = 0;
            if (i < stars) filled = UIPanelHead.HEAD_STAGE_NUM;
            else if (i == stars) filled = stage;
            list.AddItems("star_item", [filled], static (item, value, _) => ZVUINew.SetIcon($"1284-{value}-0", item, "star_icon_img"));
        }
        list.UpdateView();
    }
}
