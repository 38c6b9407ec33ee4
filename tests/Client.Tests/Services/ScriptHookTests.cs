using Client.Script;
using Client.Services.Analytics;
using Client.Services.Outside;
using Engine.Lua;
using Xunit;

namespace Client.Tests.Services;

/// <summary>What the outside services are given when a script calls ZVUtil.</summary>
public sealed class ScriptHookTests : ServiceTest
{
    static object?[] Run(params string[] scripts)
    {
        UseStandIns();
        using var lua = new LuaEnv();
        Classes.AddAll(lua);
        object?[] results = [];
        foreach (var script in scripts)
        {
            results = lua.Run("local U = ZVUtil " + script, "test.lua");
            Pass(0.2);
        }
        return results;
    }

    [Theory]
    [InlineData("TrackFaceBookEvent('level', '2.5')", "social", "^event level 2.5$")]
    [InlineData("TrackFaceBookEvent('level', 'abc')", "social", "^event level 0$")]
    [InlineData("TrackFacebookPurchase(0.5, 'EUR', 60)", "social", "^purchase 0.5 EUR gems=60$")]
    [InlineData("TrackAdjustEvent('t1', { count = 3, hour = '7' })", "attribution", @"^event t1 .* time=\S+ hour=7$")]
    [InlineData("TrackAdjustEvent('t2', nil)", "attribution", @"^event t2 .* time=\S+$")]
    [InlineData("TrackRevenueToken('t3', 1.5, 'EUR', 'receipt', 'gems')", "attribution",
        "^event t3 productID=gems transactionID=receipt .*1.5, EUR")]
    [InlineData("UpdateAIHelpSupportLanguage('de')", "support", "^language de$")]
    [InlineData("OpenMaxSdkDebug()", "ads", "^show the debugger$")]
    [InlineData("OpenCmpPop()", "consent", "^show the dialog$")]
    public void A_call_reaches_its_service(string call, string service, string pattern)
    {
        Run("U.InitSdk({ 'facebook', 'ai_help' })", "U." + call);
        Assert.Matches(pattern, Given(service)[^1]);
    }

    [Fact]
    public void Scripts_read_the_ids_of_the_services()
    {
        var ids = Run("return U.GetAdjustAppToken(), U.GetFirebaseAppId(), U.GetFacebookAppId(), U.GetFacebookClientToken()");
        var settings = OutsideServices.Settings;
        Assert.Equal([settings.AttributionAppToken, FirebaseUtil.GetFirebaseAppId(), settings.SocialAppId,
            settings.SocialClientToken], ids);
    }
}
