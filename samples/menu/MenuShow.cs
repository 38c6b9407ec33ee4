/*
 * Tests the developers' menu by typing and clicking in it, then compares the started game with
 * what was entered. FirstStep opens the scene and, without a window, starts Play next to the real
 * loading. Play waits for the menu, enters each value through Enter and makes the other choices
 * through ClickNamed. Hear then reports the end of loading through _isLoaded, and only after that
 * are the results checked.
 */
using System.Collections;
using Client.App;
using Client.Common.Json;
using Client.Data;
using Client.Diagnostics.Overlays;
using Client.Presentation.Quality;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.UI.Controls;

namespace Samples;

/// <summary>
/// The plain start, with a configuration that names no environment, so that it stops at the developers' menu. A headless run fills
/// the menu in, wrongly at first, and checks that the game starts with those choices.
/// </summary>
sealed class MenuShow : WindowShow
{
    const int UserId = 4711, Rate = 45;

    /// <summary>
    /// Hear sets it with |=, so later messages with other keys can't clear it before Play looks.
    /// </summary>
    bool _isLoaded;

    protected override void FirstStep()
    {
        Scene.Open("start");
        if (IsHeadless) StartRoutine(Play());
    }

    /// <summary>Unlike the base, it leaves the real loading in charge.</summary>
    protected override void Hear(string key) => _isLoaded |= key == "system:loadingover";

    protected override IEnumerator Play()
    {
        yield return Wait.Until(static () => ZVUINew.GetActive(Named("AMeau", "list_meau_page")));
        yield return Wait.Seconds(0.3);
        ConfigUtil.ModifyField(ConfigType.PrivacyNotify, new JSONObject(true));
        var server = LocalHost.Address;
        Check(Named("AMeau", "local_host_input")!.Get<InputField>()!.Text == server, "the field shows the server in force");

        // Each wrong value has to bring up the error window, or the wait below never ends. Rate,
        // for example, is refused at 61 and taken at 45.
        foreach (var (field, wrong, right) in ((string, string, string)[])[("uid", "-3", $"{UserId}"), ("rate", "61", $"{Rate}"),
            ("local_host", "nowhere", server)])
        {
            yield return Enter(field, wrong);
            yield return Wait.Until(static () => ZVUINew.GetActive(Named("Error", "error_desc")));         // loaded in the background
            yield return ClickNamed("Error", "center_btn");
            yield return Enter(field, right);
            Check(!ZVUINew.GetActive(Named("Error", "error_desc")), $"'{right}' was taken");
        }
        // The order counts: beta_btn is pressed between two presses of dev_platform_btn, and
        // dev_use_btn comes last, when all other choices are made.
        foreach (var control in (string[])["device_low_checkbox", "fps_checkbox", "dev_platform_btn", "beta_btn", "dev_platform_btn",
            "dev_use_btn"]) yield return ClickNamed("AMeau", control);

        yield return Wait.Until(() => _isLoaded);
        Check(BinDatabase.UserId == UserId, $"the server logged in the user {UserId}, not {BinDatabase.UserId}");
        Check(UrlReplaceModel.BACKSTAGE_SELECT == BACKSTAGE_SELECT_TYPE.beta_dev, "the environment is that of the platform");
        Check(Host.Window.FrameRate == Rate, "the frame rate stayed");
        Check(ConfigUtil.GetIntField(ConfigType.DeviceType) == (int)DeviceManager.DeviceType.Low,
            "the low level is stored for the next start");
        Check(Scene.Find("Game")!.Get<ShowFPS>() is { Enabled: true } && Named("AMeau", "info") == null,
            "the overlay shows, and the menu is gone");
        Sample.End();
    }

    /// <summary>
    /// Replaces a field's text and confirms it. The uid breaks the naming pattern: its input is
    /// login_uid_input but its button set_uid_btn, while rate has rate_input and set_rate_btn.
    /// </summary>
    static IEnumerator Enter(string field, string text)
    {
        var input = (field == "uid" ? "login_uid" : field) + "_input";
        yield return ClickNamed("AMeau", input);
        // End puts the caret behind the text, then one Backspace goes out for each character: two
        // for "-3". The length is read after the click, from what the field holds then.
        yield return Press([Key.End, .. Enumerable.Repeat(Key.Backspace, Named("AMeau", input)!.Get<InputField>()!.Text.Length)]);
        Input.Post(InputEvent.Typed(text));
        // Gives the typed text a frame to arrive before the button reads the field.
        yield return null;
        yield return ClickNamed("AMeau", $"set_{field}_btn");
    }

    /// <summary>
    /// Finds hidden items too, so a result doesn't mean that the item is visible. Callers who need
    /// that ask GetActive.
    /// </summary>
    static Transform? Named(string window, string name) =>
        ZVUINew.FindTrans(ZVUIManager.GetViewTrans(window), name, include_unactive: true);

    static IEnumerator ClickNamed(string window, string name) => Click(Named(window, name)!);
}
