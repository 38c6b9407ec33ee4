/*
 * Looks up a button and its label in the first step and, on each click, hands the privacy alert a
 * text with two links in the notation that ParseText reads.
 */
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Texts;

namespace Client.Services.Consent;

/// <summary>Tries out the privacy alert when its child "Button" is clicked.</summary>
sealed class PrivacyAlertTest : Behaviour
{
    protected override void FirstStep()
    {
        var text = Require<Text>("Button/Text");
        Require<Button>("Button").Clicked += () =>
        {
            PrivacyAlert.Show("Your privacy",
                "Please read our {terms@https://example.org/terms} and our {policy@https://example.org/privacy}.", "Continue");
            // The callback is a static field, so this assignment replaces whatever was set there
            // before.
            PrivacyAlert.onClickButton = _ => text.Content = "已点击";
        };
    }
}
