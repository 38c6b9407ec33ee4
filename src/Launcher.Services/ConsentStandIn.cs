/*
 * Plays the consent dialog and stores its answer in the preferences. Initialize reports whether to
 * collect and for which country; ShowFirstLayer asks, stores the choice with a new consent string,
 * and hands back the records. Consents reads the stored choice afresh at each call.
 */
using Client.Services.Consent;
using Client.Services.Outside;
using Engine;
using ZV.Tcf;

namespace Launcher.Services;

/// <summary>Succeed agrees and Cancel refuses. With Fail the service doesn't start.</summary>
sealed class ConsentStandIn() : StandIn("consent"), IConsentService
{
    const string AnswerKey = Mark + "consent";

    public bool ShouldCollect { get; set; } = true;
    public string Country { get; set; } = "AT";

    /// <summary>
    /// Setting Fail makes a started service look unstarted at once; lifting it restores the earlier
    /// state.
    /// </summary>
    public bool IsInitialized { get => field && Forced != Outcome.Fail; private set; }

    public IReadOnlyList<ConsentRecord> Consents =>
        [new(Mark + "other", true), new(CmpUtil.AdvertisingTemplate, Preferences.GetInt(AnswerKey) == 1)];

    public void Initialize(string settingsId, bool isDebug, Action<bool, string> onReady, Action<string> onError)
    {
        Note("start with the settings " + settingsId);
        Answer(outcome =>
        {
            IsInitialized = outcome != Outcome.Fail;
            if (outcome == Outcome.Fail) onError(Trouble);
            else onReady(ShouldCollect, Country);
        });
    }

    public void ShowFirstLayer(Action<string, IReadOnlyList<ConsentRecord>> onDismiss)
    {
        Note("show the dialog");
        Ask("May adverts be chosen for you?\nSucceed agrees, Cancel refuses.", outcome =>
        {
            // Stored before onDismiss, because Consents reads it back from the preferences. A
            // forced Fail counts as a refusal here.
            Preferences.Set(AnswerKey, outcome == Outcome.Succeed ? 1 : 0);
            Preferences.Set(CmpUtil.PREF_KEY_TC_STRING, ConsentString());
            onDismiss(outcome == Outcome.Succeed ? "AcceptAll" : "DenyAll", Consents);
        }, canFail: false);
    }

    /// <summary>Only the beginning of one: version 2 in six bits, then twice the present time in 36.</summary>
    static string ConsentString()
    {
        var tenths = (UInt128)(OutsideServices.Clock.GetUtcNow().ToUnixTimeMilliseconds() / 100);
        var bytes = new byte[16];
        // The version takes bits 127 to 122, the first time 121 to 86 and the second 85 to 50.
        // Big-endian order puts the version into the first byte.
        System.Buffers.Binary.BinaryPrimitives.WriteUInt128BigEndian(bytes, (UInt128)2 << 122 | tenths << 86 | tenths << 50);
        return BriefBase64Converter.Encode(bytes);
    }
}
