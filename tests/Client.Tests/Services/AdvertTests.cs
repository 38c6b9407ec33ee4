using Advertisement;
using Engine;
using Engine.Devices;
using Engine.Frames;
using Launcher.Services;
using Xunit;

namespace Client.Tests.Services;

public sealed class AdvertTests : ServiceTest
{
    /// <summary>A defined generator whose adverts fail at once.</summary>
    sealed class Failing() : BaseVideoAdvertisementGenerator("failing", null)
    {
        public override IVideoAdvertisement Generate() => new InvalidAdvertisement();
        protected override bool IsDefine() => true;
        protected override string GetTestPlacementId(string id) => id;
    }

    readonly List<string> _heard = [];
    VideoAdvertisementManager? _manager;            // kept, since the waits hold it only weakly

    public AdvertTests() => UseStandIns("video succeed");

    VideoAdvertisementManager Manager(int reserve, params IVideoAdvertisementGenerator[] generators)
    {
        _manager = new VideoAdvertisementManager(generators, null, reserve)
            .SetOnLoadAdvertisementFailedListener(HearFailure)
            .SetOnLoadAdvertisementSuccessfullyListener((count, priority) => _heard.Add($"loaded {count} {priority}"))
            .SetOnAdvertisementPerformCompleteListener(priority => _heard.Add($"watched {priority}"));
        return _manager;

        void HearFailure(int left, bool isFinal, int priority, string reason) =>
            _heard.Add($"{(int)Clock.RealTime} s: failed {left} {isFinal} {priority}");
    }

    [Fact]
    public void Retries_wait_longer_and_longer_then_a_fixed_time_and_then_end()
    {
        Manager(0, new Failing()).EnableRetry(2, 30_000, 3, 5000).Load(reset: true);
        Pass(200, step: 0.25);
        Assert.Equal(((int[])[0, 5, 15, 30, 60, 90]).Select((time, i) => $"{time} s: failed {5 - i} True 0"), _heard);
    }

    [Fact]
    public void A_failure_while_the_manager_is_stopped_makes_no_later_wait_longer()
    {
        var manager = Manager(0, new Failing()).EnableRetry(0, 0, 2, 5000);
        manager.Stop();
        manager.DisableGeneratorByPriority(0);
        manager.EnableGeneratorByPriority(0);
        manager.Load(reset: false);
        Pass(8, step: 0.25);
        Assert.Equal(["0 s: failed 2 True 0", "5 s: failed 1 True 0"], _heard);
    }

    [Fact]
    public void A_load_falls_through_the_generators_while_the_game_is_paused()
    {
        Clock.Scale = 0;
        var manager = Manager(0, new Failing(), new GoogleVideoAdvertisementGenerator("a", "i"), StandIns.Video.NewGenerator("third"));
        manager.Load(reset: true);
        Pass(1);
        Assert.Equal(2, manager.GetCurrentLoadedAdvertisementPriority());
        Assert.Equal((true, false), (manager.Show(), manager.Show()));
        Pass(1);
        Assert.Equal(["0 s: failed 0 False 0", "loaded 1 2", "1 s: failed 0 False 0", "watched 2", "loaded 1 2"], _heard);
    }

    [Fact]
    public void The_adverts_of_a_disabled_generator_are_replaced_by_those_of_the_next()
    {
        var manager = Manager(1, StandIns.Video.NewGenerator("first", isSingleton: true), StandIns.Video.NewGenerator("second"));
        manager.Load(reset: true);
        Pass(1);
        manager.DisableGeneratorByPriority(0);
        Assert.False(manager.IsLoaded());
        Pass(1);
        Assert.Equal(1, manager.GetCurrentLoadedAdvertisementPriority());
        Assert.Equal(["load first", "load second", "load second"], Given("video"));
    }

    [Fact]
    public void An_advert_is_replaced_ten_minutes_before_it_expires()
    {
        Manager(0, StandIns.Video.NewGenerator("only")).Load(reset: true);
        Pass(1);
        Pass(2990, step: 10);
        Assert.Single(Given("video"));
        Pass(20, step: 1);
        Assert.Equal(["loaded 1 0", "loaded 1 0"], _heard);
        Pass(700, step: 10);
        Assert.True(_manager!.IsLoaded());
    }

    [Fact]
    public void Stop_silences_the_loads_under_way_and_the_listeners_that_were_due()
    {
        Set("video succeed 1");
        var manager = Manager(2, new Failing(), StandIns.Video.NewGenerator("slow"));
        manager.Load(reset: true);
        manager.Load(reset: true);
        manager.Stop();
        Pass(3);
        Assert.Equal((2, 0, false), (Given("video").Length, _heard.Count, manager.IsLoaded()));
    }

    [Fact]
    public void A_singleton_advert_fills_the_stock_and_loads_again_only_after_its_show()
    {
        var manager = Manager(2, StandIns.Video.NewGenerator("one", isSingleton: true));
        manager.Load(reset: true);
        Pass(1);
        Set("video succeed 2");
        Assert.True(manager.Show());
        manager.Load(reset: false);
        Pass(1.5);
        Assert.Equal(["load one", "show one"], Given("video"));
        Pass(4);
        Assert.Equal(["loaded 3 0", "watched 0"], _heard[..2]);
        Assert.True(manager.IsLoaded());
    }

    [Fact]
    public void A_generator_whose_load_failed_rests_for_five_minutes()
    {
        AdvertisementAdvancedSettings.Instance.IsDisableGeneratorIfLoadFailed = true;
        var manager = Manager(0, new Failing(), StandIns.Video.NewGenerator("second"));
        manager.Load(reset: true);
        Pass(290, step: 10);
        Assert.Equal((false, true), (manager.IsGeneratorEnable(0), manager.IsGeneratorEnable(1)));
        manager.DisableGeneratorByPriority(1);
        Pass(20, step: 10);
        Assert.Equal((true, false), (manager.IsGeneratorEnable(0), manager.IsGeneratorEnable(1)));
        manager.EnableGeneratorByPriority(1);
        Assert.True(manager.IsGeneratorEnable(1));
    }

    [Fact]
    public void A_network_that_withdraws_its_video_is_asked_for_another_and_a_click_counts_only_during_the_show()
    {
        var generator = StandIns.Video.NewGenerator("one", isSingleton: true);
        var network = ((SingletonAdvertisement)generator.Generate()).GetGlobalAdapter();
        var manager = Manager(0, generator).SetOnAdvertisementClickListener(priority => _heard.Add($"clicked {priority}"))
            .SetOnNoAdvertisementAvailableListener(() => _heard.Add("none"));
        manager.Load(reset: true);
        Pass(1);
        network.OnAdvertisementClicked("one");
        network.OnAdvertisementInvalid("one");
        Pass(1);
        Assert.Equal(["loaded 1 0", "none", "loaded 1 0"], _heard);
        Assert.True(manager.Show());
        network.OnAdvertisementClicked("one");
        Pass(1);
        Assert.Single(_heard, "clicked 0");
    }

    [Fact]
    public void A_network_hears_of_each_pause_once_until_it_stops_listening()
    {
        var helper = AdvertisementUtils.GetHelper();
        var window = (NoWindow)Host.Window;
        void Hear(bool isPaused) => _heard.Add($"{isPaused}");
        for (var i = 0; i < 2; i++) helper.OnApplicationPauseEvent += Hear;
        for (var i = 0; i < 3; i++)
        {
            if (i == 2) helper.OnApplicationPauseEvent -= Hear;
            window.Minimised ^= true;
            Frame();
        }
        Assert.Equal(["True", "False"], _heard);
    }
}
