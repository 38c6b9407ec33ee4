using Advertisement;
using Client.App;
using Client.City;
using Client.Common;
using Client.Common.Files;
using Client.Common.Json;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using Client.Net;
using Client.Presentation;
using Client.Presentation.Sounds;
using Client.Presentation.Videos;
using Client.Resources;
using Client.Resources.Update;
using Client.Services;
using Client.Services.Analytics;
using Client.Services.Consent;
using Client.Services.Social;
using Client.Story.Graph;
using Client.Tools;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Handlers;
using Client.UI.Framework.Motions;
using Client.UI.Kit;
using Client.UI.Widgets;
using Client.UI.Widgets.Lists;
using Client.UI.Widgets.Texts;
using Engine.Lua;
using ZVLoginService;

namespace Client.Script;

/// <summary>Registers all client and engine classes that scripts can use. Each line adds the list of one folder.</summary>
static class Classes
{
    public static void AddAll(LuaEnv env)
    {
        AppClasses.AddTo(env);
        HelperClasses.AddTo(env);
        FileClasses.AddTo(env);
        JsonClasses.AddTo(env);
        TimingClasses.AddTo(env);
        DataClasses.AddTo(env);
        DiagnosticsClasses.AddTo(env);
        NetClasses.AddTo(env);
        ResourceClasses.AddTo(env);
        UpdateClasses.AddTo(env);
        SoundClasses.AddTo(env);
        VideoClasses.AddTo(env);
        ServiceClasses.AddTo(env);
        ConsentClasses.AddTo(env);
        AnalyticsClasses.AddTo(env);
        SignInClasses.AddTo(env);
        AdvertClasses.AddTo(env);
        SocialClasses.AddTo(env);
        FrameworkClasses.AddTo(env);
        HandlerClasses.AddTo(env);
        MotionClasses.AddTo(env);
        WidgetClasses.AddTo(env);
        ListClasses.AddTo(env);
        TextClasses.AddTo(env);
        FacadeClasses.AddTo(env);
        KitClasses.AddTo(env);
        ToolClasses.AddTo(env);
        LookClasses.AddTo(env);
        CityClasses.AddTo(env);
        ZorvGame.FightClasses.AddTo(env);
        ZorvGame.CardClasses.AddTo(env);
        ZorvGame.PanelClasses.AddTo(env);
        ZorvGame.ViewClasses.AddTo(env);
        StoryClasses.AddTo(env);
        BTGuide.GuideClasses.AddTo(env);
        ZorvGame.TimelineClasses.AddTo(env);
        WorldMap.WorldMapClasses.AddTo(env);
        ScriptClasses.AddTo(env);
        EngineClasses.AddTo(env);
    }
}
