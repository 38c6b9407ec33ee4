using System.Collections;
using Client.App;
using Client.Presentation.Sounds;
using Client.Script;
using Engine.Lua;
using Engine.Objects;
using Xunit;

namespace Client.Tests.Presentation;

public sealed class MusicManagerTests : SoundTest
{
    public MusicManagerTests()
    {
        AddClips("main_scene1", "main_scene2", "world_scene", "click_common", "click_vip", "click_gems", "horn", "drum");
        ConfigUtil.Init();
        AudioModel.Init();
        AudioModel.InitMusicData();
    }

    static void Switch(string kind, bool on) =>
        MsgManager.Broadcast($"music:action_{kind}_switch_update", new Hashtable { ["turn_on"] = on });

    [Fact]
    public void Each_kind_obeys_its_own_switch_and_a_sound_that_has_ended_is_forgotten()
    {
        using var lua = new LuaEnv();
        Classes.AddAll(lua);
        Switch("background", false);
        lua.Run("""
            MusicManager.InitBackgoundMusic({ "drum" })
            assert(MusicManager.Play("drum", false, 1, true) and MusicManager.Play("a_normal_click") and not MusicManager.Play("missing"))
            """, "test");
        Assert.Equal("drum 0, click_common 1", Playing);
        Switch("background", true);
        Switch("sound", false);
        Assert.Equal(("drum 1, click_common 0", true), (Playing, MusicManager.IsPlaying("Click_Common")));
        Pass(2.3);
        Assert.Equal(("drum 1", false), (Playing, MusicManager.IsPlaying("Click_Common")));
    }

    [Theory]
    [InlineData("world_scene", 0.5f, 0.5f, true, "world_scene 1")]
    [InlineData("world_scene", 0f, 0f, true, "world_scene 1")]
    [InlineData("main_scene1", 1f, 0f, true, "main_scene1 1")]
    [InlineData("world_scene", 0.5f, 2f, false, "world_scene 0")]
    public void A_change_of_music_leaves_only_the_new_one(string next, float fall, float rise, bool staysOn, string sources)
    {
        MusicManager.Play("main_scene1", is_loop: true);
        MusicManager.DelayChangeBGM(next, fall, rise);
        Pass(1);
        if (!staysOn) MusicManager.SetBackgoundSwitch(false);
        Pass(4);
        Assert.Equal((sources, next), (Playing, MusicManager.GetCurPlayingBGM()));
    }

    [Theory]
    [InlineData("main_scene2")]
    [InlineData("world_scene")]
    public void A_second_change_lets_the_old_music_fall_to_its_end(string next)
    {
        MusicManager.Play("main_scene1", is_loop: true);
        MusicManager.DelayChangeBGM("world_scene", 2, 0.5f);
        Pass(1);
        var volume = MusicManager.GetMusicVolume("main_scene1");
        MusicManager.DelayChangeBGM(next, 2, 0.5f);
        Pass(0.8);
        Assert.InRange(MusicManager.GetMusicVolume("main_scene1"), 0.1f, volume);
        Pass(3);
        Assert.Equal(next + " 1", Playing);
    }

    [Fact]
    public void A_lowering_to_more_than_the_present_volume_disturbs_no_fade()
    {
        MusicManager.Play("main_scene1", is_loop: true);
        MusicManager.DynamicAddMusicVolume("main_scene1", start: 0, duration: 1, type: 0);
        Pass(0.4);
        MusicManager.DynamicReduceMusicVolume("main_scene1", 0.6f, 0.5f, type: 0, null);
        Pass(1);
        Assert.Equal("main_scene1 1", Playing);
        MusicManager.DynamicReduceMusicVolume("main_scene1", 0, 1, type: 0, null);
        Pass(0.5);
        MusicManager.DynamicReduceMusicVolume("main_scene1", 0.5f, 0.5f, type: 0, null);
        Pass(1);
        Assert.Equal("main_scene1 0", Playing);
    }

    [Fact]
    public void The_scene_music_rises_only_after_all_prominent_pieces()
    {
        MusicManager.Play("main_scene1", is_loop: true);
        MusicManager.StartPlayProminentMusic("horn", 0.2f, 0.2f);
        Pass(1);
        MusicManager.StartPlayProminentMusic("drum", 0.2f, 0.2f);
        Pass(1.8);
        Assert.Equal("main_scene1 0, drum 1", Playing);
        Pass(1.5);
        Assert.Equal("main_scene1 1", Playing);

        MusicManager.DynamicAddMusicVolume("main_scene1", start: 1, duration: 1, type: 0);
        Pass(0.5);
        MusicManager.SetMusicVolume("main_scene1", 0.5f);
        MusicManager.DynamicReduceMusicVolume("main_scene1", 0, 0.1f, type: 1, null);
        Pass(0.5);
        Assert.Equal("main_scene1 0.5", Playing);

        MusicManager.StartPlayProminentMusic("horn", reduce_duration: 5, add_duration: 1);
        Pass(6);
        Assert.Equal("main_scene1 1", Playing);
    }

    [Theory]
    [InlineData("Main_uiwindow", "vip_btn", "click_vip 1")]
    [InlineData("Shop_uiwindow", "vip_btn", "click_common 1")]
    [InlineData("Shop_uiwindow", "gem_btn", "click_gems 1")]
    public void Window_and_button_choose_the_click_sound(string window, string button, string sound)
    {
        AudioModel.HandleClickAudio(new SceneObject(button, new SceneObject(window).Transform).Transform, Enum_Music.a_normal_click);
        Assert.Equal(sound, Playing);
    }
}
