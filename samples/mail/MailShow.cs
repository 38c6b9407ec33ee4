/*
 * Drives the mailbox through the same buttons and labels that a player sees, and checks what they
 * show. Play brings the game up and, without a window, runs twice on the same object: first
 * TryMail and TrySettings, then, after the language button has caused a reload, LookAgain. The
 * field _hasReloaded picks the pass and must therefore outlive the reload. LookAgain compares with
 * the numbers that the first pass left behind, and it alone ends the run.
 */
using System.Collections;
using System.Numerics;
using Client.App;
using Client.Data;
using Client.Net;
using Client.Presentation.Sounds;
using Client.Script;
using Client.UI.Facade;
using Client.UI.Widgets.Lists;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using ZorvGame;

namespace Samples;

/// <summary>
/// Starts the game's scripts on the mailbox. A headless run plays through Mail and Settings, and looks again after the reload.
/// </summary>
sealed class MailShow : WindowShow
{
    const string Letter = "frame/letter/", Email = "ada@example.org", Password = "river-secret";

    bool _hasReloaded;

    protected override IEnumerator Play()
    {
        // The order matters: the update ends before the looks are read, and the message goes out
        // when the tables and the LuaManager are there.
        yield return AssetUpdate.Run();
        AssetUpdate.LoadLooks();
        FightGameLoading.LoadConfigByStaticFile();          // the scripts show only heroes whom the tables have
        SceneObject.Add<LuaManager>();
        MsgManager.Broadcast("system:loadingover");
        if (!IsHeadless) yield break;

        yield return Until(() => Shown("Mail", Letter + "subject") != "" && Shown("TopBar", "gold/label") != "",
            "the mailbox and the top bar opened");
        // This pause is the glance that TryMail judges: the badge must still say 6 after it.
        yield return Wait.Seconds(0.5);
        if (_hasReloaded) LookAgain();
        else
        {
            yield return TryMail();
            yield return TrySettings();
        }
    }

    static string Unread => Shown("TopBar", "[2]btn_screen/badge/label");

    IEnumerator TryMail()
    {
        Check(Unread == "6", "a glance at the mailbox read no letter");
        yield return Until(() => Unread == "5", "the first of six unread letters counted as read after a while");

        // The fault has to reach the server before the click, so that it is the answer to this
        // very take that gets lost.
        NetSocketProtocol.AddRequest(Fault("drop mail_take 1"));
        yield return Click("Mail", Letter + "btn_take");
        yield return Until(() => Shown("TopBar", "wood/label") == "1,700" && Shown("TopBar", "gold/label") == "350",
            "the gift had come, although its answer was lost");
        Check(Part("Notice", "") == null, "nobody was asked to try again");

        yield return Click("Mail", Letter + "btn_take");
        // Nothing is expected to happen, so there is no condition to wait for. The pause gives a
        // wrong deletion time to show.
        yield return Wait.Seconds(0.5);
        Check(Shown("Mail", Letter + "subject").StartsWith("Welcome", StringComparison.Ordinal),
            "a press where the gift was taken deletes nothing");
        yield return Click("Mail", Letter + "btn_delete");
        yield return Until(() => Shown("Mail", Letter + "subject").StartsWith("What I can see", StringComparison.Ordinal),
            "the next letter took the deleted one's place");
        yield return Wait.Seconds(1);

        var list = Part("Mail", "frame/list")!;
        yield return Hand.Drag(list, new Vector2(0, 200));
        yield return Wait.Seconds(0.2);
        // The drag covers 200, and the check leaves 50 of that as slack.
        Check(list.Get<ZVUIListView>()!.GetScrollPos().Y > 150, "the list scrolled");
    }

    IEnumerator TrySettings()
    {
        yield return Click("TopBar", "[1]btn_screen");
        yield return Until(() => Part("Settings", "") != null && Part("Mail", "") == null, "Settings took the place of Mail");
        yield return Click("Settings", "frame/game/btn_music");
        // If both clicks counted, the second would undo the first and the music would play on.
        yield return Click("Settings", "frame/game/btn_music");
        Check(!SoundManager.IsMusicOn() && SoundManager.IsSoundOn(), "a double click switched the music off, and the sound stayed on");

        foreach (var (field, text) in ((string, string)[])[("email", Email), ("password", Password)])
        {
            // The click comes first because the typed event names no field and goes to the one
            // with the focus.
            yield return Click("Settings", "frame/account/" + field);
            Input.Post(InputEvent.Typed(text));
            yield return Press(Key.End);
        }
        Check(Shown("Settings", "frame/account/password/text") != Password, "the password is hidden");
        yield return Click("Settings", "frame/account/btn_sign_in");
        yield return Until(() => Shown("Settings", "frame/account/status").Contains(Email), "the player signed in");

        // Set before the click, since the click sets off the reload and the next Play reads the
        // flag.
        _hasReloaded = true;
        yield return Click("Settings", "frame/game/[1]btn_language");
    }

    /// <summary>All tables have come anew, so this also checks what the server has kept.</summary>
    void LookAgain()
    {
        Check(Shown("Mail", "frame/title/label") == "Post", "the language changed");
        Check(Shown("Mail", Letter + "subject").StartsWith("Was ich", StringComparison.Ordinal), "the server deleted the first letter");
        // This is the same 350 as after the take. A gift booked twice would show more.
        Check(Shown("TopBar", "gold/label") == "350", "the server gave the gift once");
        Check(!SoundManager.IsMusicOn(), "the music stayed off");
        // Only the length is compared: 12 characters were typed, so 32 can't be the plain text.
        Check(AccountUtil.AccountEmail == Email && AccountUtil.AccountPassword.Length == 32, "the account was saved enciphered");
        Sample.End();
    }

    /// <summary>
    /// Puts the line into the JSON unescaped, so it must hold no quote or backslash: "drop
    /// mail_take 1" becomes {"line":"drop mail_take 1"}. The service type is the one a fresh NetReq
    /// has.
    /// </summary>
    static NetReq Fault(string line)
    {
        var request = new NetReq("add_fault", new NetReq().m_service_type, 0);
        request.AddJsonParam($$"""{"line":"{{line}}"}""");
        return request;
    }
}
