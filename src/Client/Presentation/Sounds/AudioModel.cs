using System.Collections;
using Client.App;
using Client.Common;
using Client.UI.Framework.Older;
using Client.UI.Kit;
using Engine.Objects;

namespace Client.Presentation.Sounds;

/// <summary>
/// Connects MusicManager to the rest of the client: its switch messages, its list of scene music and the click sounds of buttons.
/// Whoever uses that player calls Init and InitMusicData after MusicManager.Init.
/// </summary>
static class AudioModel
{
    const string Plugin = "music";

    static readonly Enum_Music[] s_sceneMusic =
        [Enum_Music.main_scene1, Enum_Music.main_scene2, Enum_Music.o_comming_attack, Enum_Music.start_music, Enum_Music.world_scene,
            Enum_Music.dragon_scene];

    /// <summary>The click sounds of the window "Main", by the button's name.</summary>
    static readonly Dictionary<string, Enum_Music> s_mainButtons = new()
    {
        ["server_map_btn"] = Enum_Music.Click_Map,
        ["main_scene_btn"] = Enum_Music.Click_Map,
        ["kindom_server_btn"] = Enum_Music.Click_Map,
        ["world_map_btn"] = Enum_Music.Click_Map,
        ["server_btn"] = Enum_Music.Click_Map,
        ["main_items_btn"] = Enum_Music.Click_Menu,
        ["main_alliance_btn"] = Enum_Music.Click_Menu,
        ["main_more_btn"] = Enum_Music.Click_Menu,
        ["main_quests_btn"] = Enum_Music.Click_Menu,
        ["main_mail_btn"] = Enum_Music.Click_Menu,
        ["iap_promote_box"] = Enum_Music.Click_Gems,
        ["gems_info_root"] = Enum_Music.Click_Gems,
        ["vip_btn"] = Enum_Music.Click_VIP,
    };

    public static void Init()
    {
        MsgManager.AddListener(MsgHelper.Action(Plugin, nameof(action_background_switch_update)),
            (Callback<Hashtable>)action_background_switch_update);
        MsgManager.AddListener(MsgHelper.Action(Plugin, nameof(action_sound_switch_update)),
            (Callback<Hashtable>)action_sound_switch_update);
    }

    public static void InitMusicData()
    {
        MusicManager.InitBackgoundMusic([.. s_sceneMusic.Select(static music => music.ToString())]);
        MusicManager.InitMusicSwitch(ConfigUtil.GetBoolField(ConfigType.MusicOn), ConfigUtil.GetBoolField(ConfigType.SoundOn));
    }

    public static void action_background_switch_update(Hashtable param) => MusicManager.SetBackgoundSwitch(param["turn_on"] is true);

    public static void action_sound_switch_update(Hashtable param) => MusicManager.SetSoundSwitch(param["turn_on"] is true);

    /// <summary>The present name of a clip that was renamed; all other names stay.</summary>
    public static string? MapAudioClip(string? old_clip_name) =>
        old_clip_name == nameof(Enum_Music.a_normal_click) ? nameof(Enum_Music.Click_Common) : old_clip_name;

    /// <summary>Plays the sound that belongs to the button's name, or else the given one.</summary>
    public static void HandleClickAudio(Transform btn_trans, Enum_Music music)
    {
        if (GetAudioClipName(btn_trans).m_music is not Enum_Music.none and var own) music = own;
        if (music != Enum_Music.none) MusicManager.Play(music.ToString(), restart: true);
    }

    public static AudioData GetAudioClipName(Transform btn_trans)
    {
        var data = WindowManager.GetWindowName(btn_trans) == "Main" ? HandleMainUiwindowClickName(btn_trans) : new AudioData();
        if (btn_trans.Name == "gem_btn") data.m_music = Enum_Music.Click_Gems;
        return data;
    }

    public static AudioData HandleMainUiwindowClickName(Transform btn_trans) =>
        new() { m_music = s_mainButtons.GetValueOrDefault(btn_trans.Name) };

    public static string GetBtnLabelText(Transform btn_trans) => Util.GetOneWidget<KitLabel>(btn_trans)?.Content ?? "";
}
